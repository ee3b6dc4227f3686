import type { NoblePrivilege } from '../../net/money/noble_records'
import type { PageContext } from '../../platform/pages/page_state'
import { dialogRoute } from '../../platform/pages/route'
import { Button } from '../../ui/controls/button'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './noble_notice.module.css'

/** Shows what a privilege looks like. */
export function showNoblePrivilege(context: PageContext, { name, img, body }: NoblePrivilege): void {
  context.openOver(
    dialogRoute({
      build: route => (
        <section className={styles.dialog} aria-label={name ?? undefined}>
          <h2 className={styles.name}>{name}</h2>
          <NetworkImage url={img} width={260} height={120} fit="contain" fallback={null} />
          {body && <p className={styles.body}>{body}</p>}
          <Button className={styles.button} onTap={() => route.close()}>
            知道了
          </Button>
        </section>
      ),
    }),
  )
}
