import { useState } from 'react'
import { LongList } from '../../src/ui/lists/long_list'
import { LVRefreshIndicator } from '../../src/ui/lists/lv_refresh_indicator'
import { UserNameAndGenderColumn } from '../../src/ui/people/user_badges'
import { Avatar } from '../../src/ui/pictures/avatar'

const wait = (milliseconds: number) => new Promise(done => setTimeout(done, milliseconds))
export const numbers = (count: number, from = 0) => Array.from({ length: count }, (_, place) => from + place)

function UserRow({ number }: { number: number }) {
  const user = {
    nick: `第 ${number} 位用户${'很长'.repeat(number % 20)}`,
    gender: number % 2,
    level: number % 100,
  }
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

export function RefreshedList() {
  const [rows, setRows] = useState(() => numbers(20))
  const refresh = async () => {
    await wait(1500)
    if (Math.random() < 0.3) throw new Error('The reload fails now and then')
    setRows(before => numbers(20, (before[0] ?? 0) + 1))
  }
  const loadMore = async () => {
    await wait(700)
    setRows(before => [...before, ...numbers(20, (before.at(-1) ?? 0) + 1)])
  }
  return (
    <LVRefreshIndicator onRefresh={refresh} onLoadMore={loadMore} hasMore={rows.length < 80}>
      <div style={{ padding: 15, background: 'var(--page-grey)' }}>列表上方的内容</div>
      <LongList rows={rows} rowKey={row => row}>
        {row => <UserRow number={row} />}
      </LongList>
    </LVRefreshIndicator>
  )
}

const thousands = numbers(5000)

export function ListOfThousands() {
  return (
    <LVRefreshIndicator onRefresh={() => wait(500)}>
      <LongList rows={thousands} rowKey={row => row} rowHeight={66}>
        {row => <UserRow number={row} />}
      </LongList>
    </LVRefreshIndicator>
  )
}
