/*
 * Keeps the selected tab and one movie player for each tab. Touches and the event that asks for
 * the messages both change the tab through `#change`, but only a touch plays a movie. The movies
 * load one after the other, and loading is tried again with the network's help.
 */
import { observable } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { ShowMessagesTabEvent } from '../../base/events'
import { loadWithNetwork } from '../../platform/host/connectivity'
import { SvgaPlayer } from '../../platform/movies/svga_player'
import { type PageContext, PageState } from '../../platform/pages/page_state'

const MOVIES = ['living', 'discovery', 'msg', 'mine'].map(
  name => `/assets/svga/svga_home_${name}_button.svga`,
)

export class HomeTabBarState extends PageState {
  @observable accessor selectedIndex: number
  /** True once every tab's movie is there; until then, and when one is missing, the icons do not move. */
  @observable accessor loaded = false
  readonly players: SvgaPlayer[]

  constructor(
    parent: PageState | PageContext,
    initialIndex: number,
    readonly count: number,
    private readonly onTap?: (index: number) => void,
  ) {
    super(parent)
    this.selectedIndex = initialIndex
    this.players = Array.from({ length: count }, () => new SvgaPlayer())
  }

  protected override start(): void {
    this.on(AppEventBus, ShowMessagesTabEvent, ({ index }) => this.#change(index))
    for (const player of this.players) this.own(() => player.clear())
    // Tells `loadWithNetwork` by its result whether every movie has arrived.
    const load = () => this.loadMovies().then(() => this.loaded)
    this.own(loadWithNetwork(load))
  }

  /** A touch plays the tab's movie, also on the tab that is selected already. */
  touch(index: number): void {
    void this.players[index]?.playOnce()
    this.#change(index)
  }

  #change(index: number): void {
    // The selected tab is not reported again, however often it is touched.
    if (index === this.selectedIndex) return
    this.selectedIndex = index
    this.onTap?.(index)
  }

  readonly loadMovies = this.once(async wait => {
    for (const [index, player] of this.players.entries()) {
      // Tabs beyond the fourth share the last movie: index 4 gives min(4, 3) = 3.
      const movie = MOVIES[Math.min(index, MOVIES.length - 1)] as string
      // The first failure ends the run, so `loaded` stays false.
      if (!(await wait(player.load(movie)))) return
    }
    this.loaded = true
    void this.players[this.selectedIndex]?.playOnce()
  })
}
