import type { PageContext } from '../../platform/pages/page_state'
import { dialogRoute } from '../../platform/pages/route'
import { IconButton } from '../../ui/controls/icon_button'
import styles from './ranking_rules_dialog.module.css'

const RULES =
  '1.土豪榜单按照用户送礼排行，前30名即可上榜，送礼越多排名越靠前哦～\n2.榜单奖励暂未上线，敬请期待。'

/** How somebody comes onto the ranking. */
export function showRankingRules(context: PageContext): void {
  context.openOver(
    dialogRoute({ build: route => <RankingRulesDialog text={RULES} onClose={() => route.close()} /> }),
  )
}

function RankingRulesDialog({ text, onClose }: { text: string; onClose: () => void }) {
  return (
    <div className={styles.dialog}>
      <IconButton
        className={styles.close}
        icon="overall_list_help"
        size={22.5}
        label="关闭"
        onTap={onClose}
      />
      <section className={styles.card}>
        <h2 className={styles.title}>如何上榜</h2>
        <p className={styles.rules}>{text}</p>
      </section>
    </div>
  )
}
