import { type ReactNode, useState } from 'react'
import type { PageContext } from '../../platform/pages/page_state'
import { usePageContext } from '../../platform/pages/page_views'
import { dialogRoute } from '../../platform/pages/route'
import { IconButton } from '../../ui/controls/icon_button'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { ScrollController } from '../../ui/lists/scroll_controller'
import { ScrollEdgeFade } from '../../ui/lists/scroll_edge_fade'
import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './honey_friend_explanations.module.css'
import { guideLines, type Rule, ruleTexts } from './honey_friend_texts'

/** Tells what close friends may do, and what it costs. */
export function showHoneyFriendGuide(context: PageContext): void {
  context.openOver(dialogRoute({ build: () => <HoneyFriendGuidePage /> }))
}

/** The rules, for broadcasters or for those who pay. */
export function showHoneyFriendRule(context: PageContext, rule: Rule): void {
  context.openOver(dialogRoute({ build: () => <HoneyFriendRuleDialog rule={rule} /> }))
}

function HoneyFriendGuidePage() {
  const ground = `url(${localImageUrl('honey_friend_guide_open_bg', 'jpg')})`
  return (
    <section
      className={styles.guide}
      data-surface="dark"
      aria-label="蜜友说明"
      style={{ backgroundImage: ground }}
    >
      <CloseButton />
      <LongText className={styles.guideText}>
        {guideLines.map(line => (
          <p key={line}>{line}</p>
        ))}
      </LongText>
    </section>
  )
}

function HoneyFriendRuleDialog({ rule }: { rule: Rule }) {
  return (
    <section className={styles.rules} aria-label="规则说明">
      <h2 className={styles.head}>规则说明</h2>
      <CloseButton />
      <LongText className={styles.list}>
        {ruleTexts[rule]?.map(({ rowId, rowDetails }) => (
          <p key={rowDetails} className={styles.row}>
            <span>{rowId}</span>
            {rowDetails}
          </p>
        ))}
      </LongText>
    </section>
  )
}

function CloseButton() {
  const { route } = usePageContext()
  return (
    <IconButton
      className={styles.close}
      icon="close_icon"
      size={17}
      label="关闭"
      onTap={() => route.close()}
    />
  )
}

/** Fades out where there is more of it. */
function LongText({ children, className }: { children: ReactNode; className?: string }) {
  const [scroll] = useState(() => new ScrollController())
  return (
    <ScrollEdgeFade controller={scroll}>
      <ScrollArea controller={scroll} className={className}>
        {children}
      </ScrollArea>
    </ScrollEdgeFade>
  )
}
