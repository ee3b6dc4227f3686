// All pieces of the kit on pages of their own: /host/gallery.html, or …#people for one of them; ?platform=ios for an iPhone.
import { configure } from 'mobx'
import type { ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { windowMetrics } from '../../src/platform/host/window_metrics'
import { Navigator } from '../../src/platform/pages/navigator'
import { NavigatorView } from '../../src/platform/pages/navigator_view'
import { usePageContext } from '../../src/platform/pages/page_views'
import { pageRoute } from '../../src/platform/pages/route'
import { SettingsRowItem } from '../../src/ui/controls/settings_row_item'
import { ScrollArea } from '../../src/ui/lists/scroll_area'
import { PageBar } from '../../src/ui/page_bar'
import { Icon } from '../../src/ui/pictures/icon'
import '../../src/ui/theme.css'
import { Buttons } from './buttons'
import { Colours } from './colours'
import { Dialogs } from './dialogs'
import { Forms } from './forms'
import { connectFriendlyHost } from './friendly_host'
import styles from './gallery.module.css'
import { Icons } from './icons'
import { ListOfThousands, RefreshedList } from './lists'
import { Motion } from './motion'
import { Emojis, Pagers } from './pagers'
import { People } from './people'
import { Pictures } from './pictures'
import { Texts } from './texts'

/**
 * `view` is an element made once while the module loads. It is just a description: the component's
 * own state begins when the page is mounted.
 */
interface GalleryPage {
  title: string
  view: ReactNode
  /** Scrolls by itself. */
  full?: boolean
}

/** Add a page here. */
const groups: Record<string, GalleryPage>[] = [
  {
    colours: { title: '颜色', view: <Colours /> },
    icons: { title: '图标', view: <Icons />, full: true },
    texts: { title: '文字与空页', view: <Texts /> },
  },
  {
    buttons: { title: '按钮', view: <Buttons /> },
    forms: { title: '设置与表单', view: <Forms /> },
    dialogs: { title: '提示与弹层', view: <Dialogs /> },
  },
  {
    people: { title: '头像与徽章', view: <People /> },
    pictures: { title: '图片与视频', view: <Pictures /> },
    motion: { title: '动画', view: <Motion /> },
  },
  {
    pagers: { title: '翻页', view: <Pagers />, full: true },
    emojis: { title: '表情', view: <Emojis />, full: true },
    refresh: { title: '下拉刷新', view: <RefreshedList />, full: true },
    thousands: { title: '五千行', view: <ListOfThousands />, full: true },
  },
]

/**
 * Looks the name up in each group and takes the first hit, so a name should occur once across the
 * groups. "forms" is found in the second group; an unknown name leaves an empty list, and nothing
 * is pushed.
 */
function open(navigator: Navigator, name: string): void {
  const page = groups.flatMap(pages => pages[name] ?? [])[0]
  if (!page) return
  // A page marked `full` is placed bare, because it brings its own scrolling; wrapping it as well
  // would put one scroll area inside another.
  const build = () => (
    <div className={styles.page}>
      <PageBar title={page.title} />
      <div className={styles.view}>{page.full ? page.view : <ScrollArea>{page.view}</ScrollArea>}</div>
    </div>
  )
  navigator.push(pageRoute({ name, build }))
}

/**
 * Builds the menu from `groups`, so a new entry there shows up without a change here. The first
 * name of a group serves as its key, which is why a group must not be empty.
 */
function Contents() {
  const { navigator } = usePageContext()
  return (
    <ScrollArea>
      <main className={styles.contents}>
        <header className={styles.head}>
          <Icon name="login_logo" size={52} />
          <div>
            <h1>星澜直播</h1>
            <p>界面的每一块积木</p>
          </div>
        </header>
        {groups.map(pages => (
          <div key={Object.keys(pages)[0]} className={styles.group}>
            {Object.entries(pages).map(([name, { title }]) => (
              <SettingsRowItem
                key={name}
                title={title}
                valueText={name}
                onTap={() => open(navigator, name)}
              />
            ))}
          </div>
        ))}
      </main>
    </ScrollArea>
  )
}

// Lets MobX state change outside actions without a warning.
configure({ enforceActions: 'never' })
// `platform` is matched exactly: "ios" gives iOS, while a missing or different value gives
// Android. The host is connected before the first page is pushed and rendered.
connectFriendlyHost(new URLSearchParams(location.search).get('platform') === 'ios' ? 'ios' : 'android')
windowMetrics.read()
/**
 * Hides the browser's global `navigator` within this module.
 */
const navigator = new Navigator()
// The contents go in first, so that a page opened from the address lies above them and going back
// leads to the menu.
navigator.push(pageRoute({ name: '/', build: () => <Contents /> }))
// "#people" becomes "people"; an unknown name leaves the contents showing.
if (location.hash) open(navigator, location.hash.slice(1))
createRoot(document.getElementById('root') as HTMLElement).render(<NavigatorView navigator={navigator} />)
