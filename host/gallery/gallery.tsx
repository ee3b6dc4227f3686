// All pieces of the kit on pages of their own, without a host: /host/gallery.html, or …#pictures for one of them.
import { configure } from 'mobx'
import type { ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { Navigator } from '../../src/platform/navigator'
import { NavigatorView } from '../../src/platform/navigator_view'
import { usePageContext } from '../../src/platform/page_views'
import { pageRoute } from '../../src/platform/route'
import { windowMetrics } from '../../src/platform/window_metrics'
import { SettingsRowItem } from '../../src/ui/controls/settings_row_item'
import { ScrollArea } from '../../src/ui/lists/scroll_area'
import { PageBar } from '../../src/ui/page_bar'
import '../../src/ui/theme.css'
import { Badges } from './badges'
import { Controls } from './controls'
import { ListOfThousands, RefreshedList } from './lists'
import { Emojis, Pagers } from './pagers'
import { Pictures } from './pictures'
import { Sliders } from './sliders'

/** Add a page here; those that scroll by themselves are `full`. */
const pages: Record<string, { title: string; view: ReactNode; full?: boolean }> = {
  controls: { title: '文字与控件', view: <Controls /> },
  pictures: { title: '图片', view: <Pictures /> },
  badges: { title: '徽章', view: <Badges /> },
  pagers: { title: '翻页', view: <Pagers />, full: true },
  emojis: { title: '表情', view: <Emojis />, full: true },
  sliders: { title: '滑块与动画', view: <Sliders /> },
  refresh: { title: '下拉刷新', view: <RefreshedList />, full: true },
  thousands: { title: '五千行', view: <ListOfThousands />, full: true },
}

function GalleryPage({ name }: { name: string }) {
  const page = pages[name]
  if (!page) return null
  return (
    <div style={{ display: 'flex', flexDirection: 'column', height: '100%' }}>
      <PageBar title={page.title} />
      <div style={{ flex: 1, minHeight: 0 }}>
        {page.full ? page.view : <ScrollArea>{page.view}</ScrollArea>}
      </div>
    </div>
  )
}

function open(navigator: Navigator, name: string): void {
  navigator.push(pageRoute({ name, build: () => <GalleryPage name={name} /> }))
}

function Contents() {
  const { navigator } = usePageContext()
  return (
    <div style={{ padding: '0 15px' }}>
      {Object.entries(pages).map(([name, page]) => (
        <SettingsRowItem key={name} title={page.title} valueText={name} onTap={() => open(navigator, name)} />
      ))}
    </div>
  )
}

configure({ enforceActions: 'never' })
windowMetrics.read()
const navigator = new Navigator()
navigator.push(pageRoute({ name: '/', build: () => <Contents /> }))
if (location.hash) open(navigator, location.hash.slice(1))
createRoot(document.getElementById('root') as HTMLElement).render(<NavigatorView navigator={navigator} />)
