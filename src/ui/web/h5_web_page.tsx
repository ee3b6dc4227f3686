import { observer } from 'mobx-react-lite'
import { ListLoadingView, NoNetworkEmptyView } from '../lists/empty_views'
import styles from './h5_web_page.module.css'
import type { JsBridgeMessenger } from './js_bridge_messenger'

/** A web page of somebody else's inside the client. It fills its place. */
export const H5WebPage = observer(function H5WebPage({ messenger }: { messenger: JsBridgeMessenger }) {
  const { url, tries, failed, pageLoaded, hasOwnSite, load } = messenger
  const isThere = failed || pageLoaded
  return (
    <div className={styles.page}>
      {failed && <NoNetworkEmptyView onRetry={load} />}
      {!failed && tries > 0 && (
        <iframe
          key={tries}
          ref={frame => {
            messenger.frame = frame
          }}
          src={url}
          title="活动"
          sandbox={`allow-scripts allow-forms${hasOwnSite ? ' allow-same-origin' : ''}`}
          allow="autoplay 'none'"
          referrerPolicy="no-referrer"
          onLoad={messenger.onLoaded}
          onMouseEnter={messenger.touches.onPointer}
        />
      )}
      <div className={styles.cover} data-hidden={isThere || undefined}>
        {!isThere && <ListLoadingView onRetry={load} />}
      </div>
    </div>
  )
})
