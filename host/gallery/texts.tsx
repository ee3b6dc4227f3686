/*
 * Shows text labels, long and unbroken ones included, and the views that stand in for a list which
 * is loading, offline or empty. One retry function serves both the loading and the offline view;
 * it raises a toast in the page's context, so a retry can be seen without any list behind it. The
 * boxes have fixed heights because the views have no list around them to give them one.
 */
import { usePageContext } from '../../src/platform/pages/page_views'
import { showToast } from '../../src/ui/dialogs/toast'
import {
  ListEmptyView,
  ListLoadingView,
  NoNetworkEmptyView,
  SearchEmptyView,
} from '../../src/ui/lists/empty_views'
import { TextLabel } from '../../src/ui/text_label'
import { LONG, Samples } from './samples'

export function Texts() {
  const context = usePageContext()
  const retry = () => showToast('刷新', context)
  return (
    <>
      <Samples title="文字">
        <TextLabel text={LONG} maxLines={1} style={{ fontSize: 15 }} />
        <TextLabel text={LONG.repeat(2)} maxLines={2} />
        <TextLabel
          text={'Averyveryverylongwordwithoutanyspacesatallthatcouldrunoutofitsboxandoverthescreen'}
        />
      </Samples>
      <Samples title="加载中">
        <div data-wide style={{ height: 220 }}>
          <ListLoadingView onRetry={retry} />
        </div>
      </Samples>
      <Samples title="没有网络">
        <div data-wide style={{ height: 300 }}>
          <NoNetworkEmptyView onRetry={retry} />
        </div>
      </Samples>
      <Samples title="没有内容">
        <div data-wide style={{ height: 260 }}>
          <ListEmptyView picture="live_empty" text="没有搜到您要找的内容哦" />
        </div>
        <div data-wide style={{ height: 220 }}>
          <SearchEmptyView />
        </div>
      </Samples>
    </>
  )
}
