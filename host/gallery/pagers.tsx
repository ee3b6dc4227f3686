/*
 * Shows pagers alone and nested, and an emoji panel that writes into a text. Pagers is the outer
 * frame: one controller links its tab bar to its pager, and `tabs` tells which component fills a
 * page. Those components make controllers of their own, so turning an inner page does not go
 * through the outer controller. Emojis stands apart and keeps its text in React state.
 */
import { useState } from 'react'
import { EmojiPanel } from '../../src/ui/controls/emoji_panel'
import { ScrollArea } from '../../src/ui/lists/scroll_area'
import { ScrollController } from '../../src/ui/lists/scroll_controller'
import { ScrollEdgeFade } from '../../src/ui/lists/scroll_edge_fade'
import { Pager } from '../../src/ui/pagers/pager'
import { PagerController } from '../../src/ui/pagers/pager_controller'
import { PeriodPager } from '../../src/ui/pagers/period_pager'
import { SwipeTabBar } from '../../src/ui/pagers/swipe_tab_bar'
import styles from './gallery.module.css'
import { numbers, RefreshedList } from './lists'

const colours = ['#ffe3ea', '#fff2cc', '#dcf1ff', '#e3f7e4', '#eee6ff']

function Lines() {
  // The fade and the area must share this controller for the fade to follow the scrolling.
  const [scroll] = useState(() => new ScrollController())
  return (
    <ScrollEdgeFade controller={scroll}>
      <ScrollArea controller={scroll}>
        {numbers(40).map(line => (
          <div key={line} style={{ margin: 10, padding: 14, borderRadius: 8, background: colours[0] }}>
            第 {line + 1} 条
          </div>
        ))}
      </ScrollArea>
    </ScrollEdgeFade>
  )
}

/** Pages beside one another inside pages below one another. */
function Feed() {
  const [cards] = useState(() => new PagerController())
  // One controller per card, made together at mount, so a card's album keeps its controller when
  // the card is rendered again. The 5 must agree with the `count` of the outer pager.
  const [albums] = useState(() => numbers(5).map(() => new PagerController()))
  const buildCard = (card: number) => {
    // A card without an album draws nothing; this also satisfies the type check on the array
    // access.
    const album = albums[card]
    if (!album) return null
    // Shifts the colour by card and picture and wraps at the five colours: card 4 with picture 2
    // gives 6 % 5 = 1, the second colour.
    const buildPicture = (picture: number) => (
      <div style={{ height: '100%', padding: 30, background: colours[(card + picture) % 5], fontSize: 24 }}>
        第 {card + 1} 张卡片，第 {picture + 1} 幅图
      </div>
    )
    return <Pager controller={album} count={3} renderPage={buildPicture} label="相册" />
  }
  return <Pager controller={cards} count={5} axis="y" renderPage={buildCard} label="发现" />
}

function Periods() {
  const [periods] = useState(() => new PagerController())
  return (
    <div className={styles.page}>
      <PeriodPager
        controller={periods}
        titles={['日榜', '周榜', '月榜']}
        renderPage={index => <div style={{ height: '100%', margin: 10, background: colours[index] }} />}
        label="榜单周期"
        barClass={styles.periods ?? ''}
      />
    </div>
  )
}

/**
 * Holds components, not elements, so a page is created when it is rendered. The place in this
 * array is the index for both bar and pager.
 */
const tabs = [
  { title: '直播', View: RefreshedList },
  { title: '关注', View: Lines },
  { title: '卡片', View: Feed },
  { title: '榜单', View: Periods },
]

export function Pagers() {
  const [pages] = useState(() => new PagerController())
  // Turns the scale into opacity: 6/7 gives 26%, 13/14 gives 56.5%, and 1 gives 87%. The 6/7 here
  // must equal the bar's `minScale`, or the fully shrunken tab would miss the 26% end.
  const buildTab = (index: number, scale: number) => (
    <span
      style={{
        display: 'block',
        width: 44,
        color: `rgb(0 0 0 / ${26 + ((scale - 6 / 7) / (1 / 7)) * 61}%)`,
        fontSize: 21,
        fontWeight: 700,
      }}
    >
      {tabs[index]?.title}
    </span>
  )
  // An index outside `tabs` gives undefined, which React draws as nothing.
  const buildPage = (index: number) => {
    const View = tabs[index]?.View
    return View && <View />
  }
  return (
    <div style={{ display: 'flex', flexDirection: 'column', height: '100%' }}>
      <div style={{ padding: '6px 15px 10px' }}>
        <SwipeTabBar
          controller={pages}
          itemCount={tabs.length}
          itemBuilder={buildTab}
          itemWidth={44}
          minScale={6 / 7}
          label="直播分类"
        />
      </div>
      <div style={{ flex: 1, minHeight: 0 }}>
        <Pager controller={pages} count={tabs.length} renderPage={buildPage} keepPages />
      </div>
    </div>
  )
}

/**
 * Runs through the 80 code points from 0x1f600 to 0x1f64f twice and then adds the first 7 again,
 * 167 in total.
 */
const faces = numbers(167).map(place => String.fromCodePoint(0x1f600 + (place % 80)))

export function Emojis() {
  // Both handlers below pass a function to setText, so several taps before a render build on one
  // another. Deleting spreads the text by code point, which removes a whole face instead of half a
  // surrogate pair; on an empty text it stays empty.
  const [text, setText] = useState('')
  return (
    <div style={{ display: 'flex', flexDirection: 'column', justifyContent: 'flex-end', height: '100%' }}>
      <p style={{ flex: 1, padding: 15, overflowWrap: 'anywhere', fontSize: 24 }}>{text}</p>
      <EmojiPanel
        emojis={faces}
        onEmojiTap={item => setText(before => before + item.emoji)}
        onDelete={() => setText(before => [...before].slice(0, -1).join(''))}
      />
    </div>
  )
}
