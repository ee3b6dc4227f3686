/*
 * Lets the user put together their tags from groups that the service offers. The chosen tags stand
 * above with a cross to remove each, the groups below with buttons to add from. Both parts read
 * workingTags from one TagSelectionPageState and change it only through addTag and removeTag, so a
 * tap in one part shows in the other. Nothing chosen leaves the page except through saveSelection.
 */
import { observer } from 'mobx-react-lite'
import type { PageValues } from '../../app/router/pages'
import { present } from '../../models/record'
import type { TagGroup } from '../../net/people/tag_group_list_response'
import { usePageState } from '../../platform/pages/page_views'
import { ListLoadingView, NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Section } from '../../ui/section'
import { EditingPage } from './editing_page'
import { MOST_TAGS } from './profile_fields'
import { TagChip, TagIcon } from './tag_chip'
import styles from './tag_selection_page.module.css'
import { TagSelectionPageState } from './tag_selection_page_state'

/** Up to six words that the user gives themselves. */
export const TagSelectionPage = observer(function TagSelectionPage(props: PageValues['tagSelection']) {
  const state = usePageState(parent => new TagSelectionPageState(parent, props))
  return (
    <EditingPage title="我的标签" onSave={state.saveSelection}>
      <ScrollArea className={styles.body}>
        <ChosenTags state={state} />
        <Groups state={state} />
      </ScrollArea>
    </EditingPage>
  )
})

interface PartProps {
  state: TagSelectionPageState
}

/**
 * The name is the key of each chip, so workingTags must not hold a name twice. The cross has no
 * text, which is why its button carries a label with the tag's name.
 */
const ChosenTags = observer(function ChosenTags({ state }: PartProps) {
  const { workingTags } = state
  return (
    <Section
      title="已选择标签"
      action={
        <span className={styles.count}>
          {workingTags.length}/{MOST_TAGS}
        </span>
      }
    >
      <div className={styles.selection}>
        {workingTags.map(name => (
          <span key={name} className={styles.chosen}>
            <TagChip name={name} isChosen />
            <button
              type="button"
              className={styles.remove}
              data-reach
              aria-label={`删除${name}`}
              onClick={() => state.removeTag(name)}
            >
              <TagIcon icon="cross" />
            </button>
          </span>
        ))}
      </div>
    </Section>
  )
})

const Groups = observer(function Groups({ state }: PartProps) {
  const { groups, unanswered, loadTagGroups } = state
  // Asked before the groups are looked at: without an answer there may be no groups either, and
  // the loading view would hide that the network is the trouble.
  if (unanswered) return <NoNetworkEmptyView onRetry={loadTagGroups} />
  if (!groups) return <ListLoadingView onRetry={loadTagGroups} />
  return groups.map((group, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the groups do not change
    <TagGroupSection key={place} group={group} state={state} />
  ))
})

/**
 * An observer of its own, because it reads workingTags while rendering; the check marks follow
 * when a tag is removed above.
 */
const TagGroupSection = observer(function TagGroupSection({ group, state }: PartProps & { group: TagGroup }) {
  return (
    <Section title={group.title ?? ''}>
      <div className={styles.chips}>
        {present(group.data).map(tag => {
          // A tag without a name becomes an empty one, which also serves as its key and as what
          // addTag receives.
          const name = tag.name ?? ''
          const isChosen = state.workingTags.includes(name)
          // A tap calls addTag even for a tag that is chosen already; taking one away is left to
          // the cross above.
          return (
            <button key={name} type="button" aria-pressed={isChosen} onClick={() => state.addTag(name)}>
              <TagChip name={name} isChosen={isChosen} icon={isChosen ? 'check' : 'plus'} />
            </button>
          )
        })}
      </div>
    </Section>
  )
})
