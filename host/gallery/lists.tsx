/*
 * Supplies two lists of made-up users, one loaded page by page with failures, one complete from
 * the start. In the first, NumbersState owns a PagedList whose replies are invented after a delay,
 * and the observer component draws its rows again as they change. Both draw their rows with
 * UserRow, which derives a user from a bare number.
 */
import { observer } from 'mobx-react-lite'
import { REQUEST_FAILED, type ServiceFailure } from '../../src/net/service_reply'
import { PageState } from '../../src/platform/pages/page_state'
import { usePageState } from '../../src/platform/pages/page_views'
import { LongList } from '../../src/ui/lists/long_list'
import { LVRefreshIndicator } from '../../src/ui/lists/lv_refresh_indicator'
import { PagedList } from '../../src/ui/lists/paged_list'
import { PagedListView } from '../../src/ui/lists/paged_list_view'
import { UserNameAndGenderColumn } from '../../src/ui/people/user_badges'
import { Avatar } from '../../src/ui/pictures/avatar'

const wait = (milliseconds: number) => new Promise(done => setTimeout(done, milliseconds))
/**
 * Counts up from `from`: numbers(3, 20) gives 20, 21, 22, and a count of 0 gives an empty array.
 */
export const numbers = (count: number, from = 0) => Array.from({ length: count }, (_, place) => from + place)

/**
 * Returned as a reply, not thrown, so the list meets it as an ordinary refusal with `accepted`
 * false.
 */
const offline: ServiceFailure = {
  accepted: false,
  answered: false,
  code: -1,
  message: '',
  text: REQUEST_FAILED,
}

function UserRow({ number }: { number: number }) {
  // The remainders vary the rows but keep them repeatable: 41 gives one 很长 in the nick, gender 1
  // and level 41, while 40 gives none, gender 0 and level 40.
  const user = {
    id: 2001,
    nick: `第 ${number} 位用户${'很长'.repeat(number % 20)}`,
    gender: number % 2,
    level: number % 100,
  }
  // Multiples of 5 get an empty url, so rows with and without a picture are mixed.
  return (
    <button
      type="button"
      style={{
        display: 'flex',
        alignItems: 'center',
        gap: 10,
        width: '100%',
        padding: '8px 15px',
        textAlign: 'left',
      }}
    >
      <Avatar url={number % 5 ? '/assets/images/app_icon_192.png' : ''} size={50} />
      <UserNameAndGenderColumn user={user} />
    </button>
  )
}

class NumbersState extends PageState {
  readonly list = new PagedList(this, {
    // About three requests in ten fail after the 700 ms wait. A success holds 20 numbers counted
    // from `start`, which is 0 when no start is given.
    ask: async (start = 0) => {
      await wait(700)
      return Math.random() < 0.3 ? offline : { accepted: true, record: numbers(20, start) }
    },
    // Starts of 0, 20 and 40 lead on to 20, 40 and 60. The page from 60 has no next, so the list
    // ends at number 79, after 80 rows.
    read: (page: number[], start = 0) => ({ rows: page, next: start < 60 ? start + page.length : undefined }),
    keyOf: number => number,
  })

  protected override start(): void {
    void this.list.load()
  }
}

/** Its service is out of reach now and then. */
export const RefreshedList = observer(function RefreshedList() {
  // Needs the surrounding observer: `list.rows` is read during render, and without it new rows
  // would not cause another one.
  const { list } = usePageState(parent => new NumbersState(parent))
  const head = <div style={{ padding: 15, background: 'var(--page-grey)' }}>列表上方的内容</div>
  return (
    <PagedListView list={list} emptyText="空空如也" head={head}>
      <LongList rows={list.rows} rowKey={list.keyOf}>
        {row => <UserRow number={row} />}
      </LongList>
    </PagedListView>
  )
})

/**
 * Made once outside the component, so renders share one array.
 */
const thousands = numbers(5000)

/**
 * Refreshing just waits half a second and leaves the rows as they are.
 */
export function ListOfThousands() {
  return (
    <LVRefreshIndicator onRefresh={() => wait(500)}>
      <LongList rows={thousands} rowKey={row => row} rowHeight={66}>
        {row => <UserRow number={row} />}
      </LongList>
    </LVRefreshIndicator>
  )
}
