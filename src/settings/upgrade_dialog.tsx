import { usePageContext } from '../platform/pages/page_views'
import { Button } from '../ui/controls/button'
import { IconButton } from '../ui/controls/icon_button'
import { localImageUrl } from '../ui/pictures/image_url'
import type { UpgradeController } from './upgrade_controller'
import styles from './upgrade_dialog.module.css'

interface UpgradeDialogProps {
  controller: UpgradeController
  onWifi: boolean
}

/** Says what a new version brings, and leads to the store. */
export function UpgradeDialog({ controller, onWifi }: UpgradeDialogProps) {
  const context = usePageContext()
  return (
    <section className={styles.card} aria-label="发现新版本">
      <header className={styles.header}>
        <img src={localImageUrl('upgrade_dialog')} alt="" />
        <span className={styles.version}>{controller.info?.version}</span>
        {controller.isForced || (
          <IconButton
            className={styles.close}
            icon="close_icon"
            size={22.5}
            label="关闭"
            onTap={() => context.route.close()}
          />
        )}
      </header>
      <ul className={styles.notes}>
        {controller.noteLines.map(line => (
          <li key={line}>{line}</li>
        ))}
      </ul>
      <Button className={styles.upgrade} onTap={() => void controller.openStore(context)}>
        立即升级
      </Button>
      <p className={styles.hint}>{onWifi && '温馨提示：您当前在wifi环境下，可以放心下载'}</p>
    </section>
  )
}
