import { AppRouter } from '../../app/router/app_router'
import type { PageContext } from '../../platform/pages/page_state'
import { Button } from '../../ui/controls/button'
import { CardPlace, cardRoute } from '../../ui/dialogs/card_dialog'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './noble_dialogs.module.css'

/** Invites whoever wants to give what only nobles can. */
export function showJoinNoble(context: PageContext): void {
  context.openOver(
    cardRoute({
      barrierColor: 'rgb(0 0 0 / 70%)',
      build: route => (
        <CardPlace>
          <JoinNobleDialog
            onClose={() => route.close()}
            onSeePrivileges={() => AppRouter.openPage(context, 'noble')}
          />
        </CardPlace>
      ),
    }),
  )
}

interface JoinNobleDialogProps {
  onClose: () => void
  onSeePrivileges: () => void
}

function JoinNobleDialog({ onClose, onSeePrivileges }: JoinNobleDialogProps) {
  const open = () => {
    onClose()
    onSeePrivileges()
  }
  return (
    <section
      className={styles.dialog}
      style={{ backgroundImage: `url(${localImageUrl('jion_noble_dialog_bg')})` }}
    >
      <Icon name="jion_noble_dialog_top" size={[200, 46]} label="成为尊贵贵族" />
      <Icon name="jion_noble_dialog_mid" size={130} />
      <p className={styles.text}>累计消费10000钻石即可开通贵族身份</p>
      <div className={styles.buttons}>
        <Button look="outline" className={styles.button} onTap={onClose}>
          知道了
        </Button>
        <Button className={`${styles.button} ${styles.gold}`} onTap={open}>
          查看特权
        </Button>
      </div>
    </section>
  )
}
