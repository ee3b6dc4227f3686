import { observer } from 'mobx-react-lite'
import type { PageContext } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { bottomPopupRoute } from '../../platform/pages/route'
import { Button } from '../controls/button'
import { ProgressRing } from '../controls/progress_ring'
import styles from './crop_page.module.css'
import { CropPageState } from './crop_page_state'
import type { Size } from './zoom'

/**
 * Lets the user choose a part of a picture. Gives it as the address of its data: a JPEG of at most this size and of its
 * shape. Null when they turn back, "" when the picture cannot be read.
 */
export async function cropPicture(context: PageContext, url: string, largest: Size): Promise<string | null> {
  const route = context.navigator.push(
    bottomPopupRoute<string>({
      barrierColor: '#000',
      build: route => <CropPage url={url} largest={largest} onDone={result => route.close(result)} />,
    }),
  )
  return (await route.closed) ?? null
}

interface CropPageProps {
  url: string
  largest: Size
  onDone: (result?: string) => void
}

const CropPage = observer(function CropPage({ url, largest, onDone }: CropPageProps) {
  const state = usePageState(parent => new CropPageState(parent, largest, onDone))
  const { frame, shown, size } = state
  return (
    <div className={styles.page} data-surface="dark">
      <div className={styles.stage} ref={state.zoom.attach}>
        <img
          src={url}
          // Without it a picture of another origin could be shown but not read.
          crossOrigin="anonymous"
          alt="要裁剪的照片"
          className={styles.picture}
          style={{ width: shown.width, height: shown.height, visibility: size ? undefined : 'hidden' }}
          onLoad={event => state.open(event.currentTarget)}
          onError={state.fail}
        />
        <div className={styles.frame} style={frame} />
        {!size && <ProgressRing />}
      </div>
      <footer className={styles.bar}>
        <Button look="plain" onTap={() => onDone()} className={styles.cancel}>
          取消
        </Button>
        <Button look="yellow" disabled={!size} onTap={state.finish}>
          完成
        </Button>
      </footer>
    </div>
  )
})
