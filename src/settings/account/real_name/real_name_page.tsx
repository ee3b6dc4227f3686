/*
 * Chooses one of four views from what RealNamePageState has loaded: the masked name and number,
 * the way to verification, a retry after a failure, or the loading view. The detail holds name and
 * number in full; they are masked only as they are drawn.
 */
import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../../app/router/app_router'
import { usePageContext, usePageState } from '../../../platform/pages/page_views'
import { Button } from '../../../ui/controls/button'
import { ListLoadingView, NoNetworkEmptyView } from '../../../ui/lists/empty_views'
import { ScrollArea } from '../../../ui/lists/scroll_area'
import { Page } from '../../../ui/page_bar'
import { RealNameRow } from '../../../ui/people/real_name_form'
import { Icon } from '../../../ui/pictures/icon'
import styles from './real_name_page.module.css'
import { maskIdNumber, maskRealName, RealNamePageState } from './real_name_page_state'

/** The user's verified name, or why it is needed and the way to it. */
export const RealNamePage = observer(function RealNamePage() {
  // The detail is asked before the progress, so a verified name stays on screen while a later load
  // runs or when it fails.
  const { detail, progress, load } = usePageState(parent => new RealNamePageState(parent))
  // 'loaded' without a detail means that the name is not verified or that the service refused to
  // tell; both lead to the start of verification.
  return (
    <Page className={styles.page} title="实名认证">
      {detail ? (
        <RealNameInfo name={detail.real_name ?? ''} idNumber={detail.cert_no ?? ''} />
      ) : progress === 'loaded' ? (
        <RealNameStart />
      ) : progress === 'failed' ? (
        <NoNetworkEmptyView onRetry={load} />
      ) : (
        <ListLoadingView onRetry={load} />
      )}
    </Page>
  )
})

/**
 * A field that the detail lacks comes in as an empty string, for which maskIdNumber gives an empty
 * string back.
 */
function RealNameInfo({ name, idNumber }: { name: string; idNumber: string }) {
  return (
    <>
      <h2 className={styles.head}>实名认证信息</h2>
      <RealNameRow label="真实姓名">{maskRealName(name)}</RealNameRow>
      <RealNameRow label="身份证号">{maskIdNumber(idNumber)}</RealNameRow>
    </>
  )
}

/**
 * The button only opens the next page. This one closes later, when RealNamePageState hears
 * RealNameVerifiedEvent and still has no detail.
 */
function RealNameStart() {
  const context = usePageContext()
  return (
    <ScrollArea>
      <div className={styles.start}>
        <Icon name="identify_default" size={[164.4, 120]} fit="cover" />
        <p className={styles.notice}>
          {'根据相关法规，直播需要实名认证\n实名认证不涉及金钱账户\n认证信息星澜直播会严格保密'}
        </p>
        <Button
          look="yellow"
          size="large"
          className={styles.button}
          onTap={() => AppRouter.openPage(context, 'verifyRealName')}
        >
          实名认证开始
        </Button>
      </div>
    </ScrollArea>
  )
}
