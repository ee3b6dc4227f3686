/*
 * Holds two pages of things that move under the finger. Tabs joins a tab bar, dots and a pager
 * through one PagerController, with a refreshable list on each page. Movement keeps slider and
 * selector values in React state, links a scroll area to its edge fade through a ScrollController,
 * and answers a tapped emoji with a toast.
 */
import { useState } from 'react'
import { usePageContext } from '../../src/platform/page_views'
import { DotsPageIndicator } from '../../src/ui/dots_page_indicator'
import { DropDownSelector } from '../../src/ui/drop_down_selector'
import { EmojiPanel } from '../../src/ui/emoji_panel'
import { Pager } from '../../src/ui/pager'
import { PagerController } from '../../src/ui/pager_controller'
import { RippleRingsView } from '../../src/ui/ripple_rings_view'
import { ScrollArea } from '../../src/ui/scroll_area'
import { ScrollController } from '../../src/ui/scroll_controller'
import { ScrollEdgeFade } from '../../src/ui/scroll_edge_fade'
import { DotSliderThumbShape, RangeSlider, RingSliderThumbShape, Slider } from '../../src/ui/slider'
import { SwipeTabBar } from '../../src/ui/swipe_tab_bar'
import { TextLabel } from '../../src/ui/text_label'
import { showToast } from '../../src/ui/toast'
import { RefreshedList } from './lists'
import { Section } from './section'

/**
 * The length sets the count for the bar, the dots and the pager alike, so a title added here adds
 * a page too.
 */
const TABS = ['直播', '关注', '附近']

/** Lists that can be pulled, on pages that can be turned. */
export function Tabs() {
  // Made once per mount and given to bar, dots and pager; it is their one link, so they must not
  // get separate ones.
  const [controller] = useState(() => new PagerController())
  // `renderPage` ignores the page number: the three pages show the same component, but each
  // mounted one has its own state and loads its own rows. `minHeight: 0` lets the flex child
  // shrink below its content, so the page scrolls inside instead of stretching the column.
  return (
    <div style={{ display: 'flex', flexDirection: 'column', height: '100%' }}>
      <div
        style={{
          display: 'flex',
          alignItems: 'center',
          justifyContent: 'space-between',
          padding: '0 15px 10px',
        }}
      >
        <SwipeTabBar
          controller={controller}
          itemCount={TABS.length}
          itemWidth={44}
          itemBuilder={place => <span style={{ width: 44, fontSize: 21 }}>{TABS[place]}</span>}
          label="列表"
        />
        <DotsPageIndicator controller={controller} itemCount={TABS.length} color="#cccccc" />
      </div>
      <div style={{ flex: 1, minHeight: 0 }}>
        <Pager controller={controller} count={TABS.length} renderPage={() => <RefreshedList />} keepPages />
      </div>
    </div>
  )
}

export function Movement() {
  // The toast needs the page's context, and a hook may not be called in the tap handler, so it is
  // fetched here.
  const context = usePageContext()
  const [value, setValue] = useState(40)
  // Lower age first. Both values must lie within the slider's 18 to 60; 18 sits right on the lower
  // end and is spoken of as "18岁".
  const [ages, setAges] = useState<[number, number]>([18, 35])
  const [count, setCount] = useState(1)
  // Shared by the fade and the area inside it, so that the fade can follow the position of that
  // area's scrolling.
  const [scroll] = useState(() => new ScrollController())
  // Spreading the emoji string splits it by code point. Splitting by UTF-16 unit would cut each of
  // these faces into two broken halves.
  return (
    <>
      <Section title="滑块">
        <div style={{ width: '100%' }}>
          <Slider label="磨皮" value={value} max={100} onChange={setValue} thumbShape={DotSliderThumbShape} />
          <RangeSlider
            labels={['最小年龄', '最大年龄']}
            values={ages}
            min={18}
            max={60}
            onChange={setAges}
            thumbShape={RingSliderThumbShape}
            valueText={age => `${age}岁`}
          />
        </div>
      </Section>
      <Section title="数量与光圈">
        <DropDownSelector
          label="数量"
          value={count}
          items={[1, 10, 66, 188, 520, 1314].map(value => ({ value, view: <span>{value}</span> }))}
          onChanged={setCount}
        >
          <span style={{ padding: '6px 20px', border: '1px solid var(--line)', borderRadius: 16 }}>
            {count}
          </span>
        </DropDownSelector>
        <RippleRingsView size={120} />
      </Section>
      <div style={{ height: 120 }}>
        <ScrollEdgeFade controller={scroll}>
          <ScrollArea controller={scroll}>
            <TextLabel text={'星光不问赶路人🌟\n'.repeat(20)} textAlign="center" />
          </ScrollArea>
        </ScrollEdgeFade>
      </div>
      <EmojiPanel
        emojis={[...'😀😃😄😁😆😅😂🙂🙃😉😊😇😍😘😗😚😙😋😛😜😝😎😏😒😞😔😟😕🙁😣😖😫😩😢😭😤😠😡']}
        onEmojiTap={item => showToast(item.emoji, context)}
      />
    </>
  )
}
