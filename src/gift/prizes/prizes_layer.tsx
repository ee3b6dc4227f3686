import { observable, observableRef, reaction } from 'mobx'
import { LayerState, layer } from '../../live/layer'
import type { ItemTakers, PrizeNews, PrizeReward } from '../../live/room_messages'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { dialogRoute, type Route } from '../../platform/pages/route'
import { PrizeWinBoard } from './prize_win_board'
import { PrizeWinBroadcast } from './prize_win_broadcast'

/** News goes by itself; what concerns the user waits for them. */
const NEWS_STAYS = 8000
/** So long it waits for its turn. */
const NEWS_WAITS = 10_000
/** Between two pieces of news, which would else leave no live to look at. Broadcasters thank their own viewers. */
const REST = { own: 10_000, others: 30_000 }

interface Waiting {
  show: () => Route | null
  /** Somebody else's luck: only the newest waits. */
  isNews: boolean
}

/** Dialogs for those who have won, and for everybody when it was much. */
export class PrizesState extends LayerState {
  @observableRef accessor #waiting: readonly Waiting[] = []
  @observable accessor #isResting = false

  override readonly items: ItemTakers = this.room.isOwn
    ? { popup_liveOwner: reward => this.showReward(reward) }
    : {
        popup: news => this.showNews(news),
        // It is the user's own, whomever it names.
        prize_pop: reward => this.showReward({ ...reward, sender: null }),
      }

  protected override start(): void {
    // One after the other, and never into the middle of something.
    const next = () =>
      this.context.isInFront ? this.#waiting.find(({ isNews }) => !(isNews && this.#isResting)) : undefined
    this.own(
      reaction(next, first => {
        if (!first) return
        this.#waiting = this.#waiting.filter(one => one !== first)
        const dialog = first.show()
        this.closeAtEnd(dialog)
        if (first.isNews) this.#restAfter(dialog)
      }),
    )
  }

  showReward(reward: PrizeReward): void {
    const build = (route: Route) => <PrizeWinBoard reward={reward} onTap={() => route.close()} />
    const show = () => this.context.openOver(dialogRoute({ build, comesByItself: true }))
    this.#wait({ show, isNews: this.room.isOwn })
  }

  #restAfter(dialog: Route | null): void {
    this.#isResting = true
    const goOn = () => {
      this.#isResting = false
    }
    void dialog?.closed.then(() => this.after(REST[this.room.isOwn ? 'own' : 'others'], goOn))
  }

  showNews({ sender, receiver, liveid }: PrizeNews): void {
    if (sender?.id === this.room.ownUid || appLifecycle.isUnseen) return
    const show = () => {
      const dialog = this.context.openOver(
        dialogRoute({
          comesByItself: true,
          barrierColor: 'rgb(0 0 0 / 30%)',
          build: route => (
            <PrizeWinBroadcast
              winner={sender}
              owner={receiver}
              onTap={() => {
                route.close()
                this.#goTo(liveid)
              }}
            />
          ),
        }),
      )
      // A slow phone draws it late.
      this.context.navigator.afterDrawing(() => {
        this.after(NEWS_STAYS, () => dialog?.close())
      })
      return dialog
    }
    const news = { show, isNews: true }
    this.#wait(news)
    this.after(NEWS_WAITS, () => {
      this.#waiting = this.#waiting.filter(one => one !== news)
    })
  }

  #wait(one: Waiting): void {
    // What has not been told by now is no news any more.
    this.#waiting = [...this.#waiting.filter(({ isNews }) => !(isNews && one.isNews)), one]
  }

  #goTo(liveId: string | null): void {
    if (liveId && liveId !== this.room.liveId) this.room.goToRoom?.(liveId, 'broadcast')
  }
}

export const prizesLayer = layer(PrizesState)
