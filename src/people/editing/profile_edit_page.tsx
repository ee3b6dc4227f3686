/*
 * Shows the user's own profile for editing and passes each tap on to a ProfileEditPageState. The
 * three cards take their values and counts from the state's model and keep no copies of their own,
 * so an edit made in a sheet or picker appears here once the model has it. Rows hand their field
 * to the state's editField, and the tags card opens the tag selection. While the profile request
 * is without an answer, a view for trying again takes the place of the cards.
 */
import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import type { PageValues } from '../../app/router/pages'
import { usePageState } from '../../platform/pages/page_views'
import { NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Icon } from '../../ui/pictures/icon'
import { AvatarEditor } from './avatar_editor'
import { EditingPage } from './editing_page'
import styles from './profile_edit_page.module.css'
import { ProfileEditPageState } from './profile_edit_page_state'
import {
  MOST_TAGS,
  nickField,
  type ProfileField,
  personalFields,
  signatureField,
  textOfField,
} from './profile_fields'
import { TagChip } from './tag_chip'

/** The user's own profile, to be changed. */
export const ProfileEditPage = observer(function ProfileEditPage(props: PageValues['profileEdit']) {
  const state = usePageState(parent => new ProfileEditPageState(parent, props))
  // Saving is disabled only while unanswered; a save tapped before the profile has come is turned
  // away by the state itself.
  return (
    <EditingPage title="编辑资料" onSave={state.saveProfile} busy={state.isBusy} disabled={state.unanswered}>
      {state.unanswered ? (
        <NoNetworkEmptyView onRetry={state.loadProfile} />
      ) : (
        // What is changed while it is being saved would go with the page.
        <ScrollArea inert={state.saveProfile.busy}>
          <AccountCard state={state} />
          <PersonalCard state={state} />
          <TagsCard state={state} />
        </ScrollArea>
      )}
    </EditingPage>
  )
})

interface PartProps {
  state: ProfileEditPageState
}

/**
 * The account number has no onTap and so cannot be changed; the count of 4 includes it and the
 * picture.
 */
const AccountCard = observer(function AccountCard({ state }: PartProps) {
  return (
    <Part title="账号信息" count={state.model.accountCount} of={4}>
      <AvatarEditor state={state} />
      <FieldRow state={state} field={nickField} />
      <Row label="账号" value={String(state.options.uid)} />
      <FieldRow state={state} field={signatureField} isTall />
    </Part>
  )
})

const PersonalCard = observer(function PersonalCard({ state }: PartProps) {
  return (
    <Part title="个人信息" count={state.model.personalCount} of={personalFields.length}>
      {personalFields.map(field => (
        <FieldRow key={field.name} state={state} field={field} />
      ))}
    </Part>
  )
})

const TagsCard = observer(function TagsCard({ state }: PartProps) {
  // The model gives the user's choice if there is one, otherwise the loaded tags. With 4 tags the
  // count reads 4/6 and the plus chip follows them; from 6 on the chip is left out. An older
  // profile with 8 tags still shows all of them, as 8/6.
  const { tags } = state.model
  return (
    <Part title="我的标签" count={tags.length} of={MOST_TAGS}>
      <button type="button" className={styles.tags} onClick={state.openTagSelection}>
        <span className={styles.label}>标签</span>
        <span className={styles.chips}>
          {tags.map(tag => (
            <TagChip key={tag} name={tag} isChosen />
          ))}
          {tags.length < MOST_TAGS && <TagChip name="添加我的标签" icon="plus" />}
        </span>
      </button>
    </Part>
  )
})

function Part(props: { title: string; count: number; of: number; children: ReactNode }) {
  const { title, count, of: total, children } = props
  return (
    <section className={styles.part} aria-label={title}>
      <h2 className={styles.title}>
        {title}
        <span>
          {count}/{total}
        </span>
      </h2>
      <div className={styles.card}>{children}</div>
    </section>
  )
}

const FieldRow = observer(function FieldRow(props: PartProps & { field: ProfileField; isTall?: boolean }) {
  const { state, field, isTall } = props
  const { label, hint } = field
  // This is the same text that personalCount counts, so a field whose usual text stands in for a
  // missing value shows as filled.
  const value = textOfField(field, state.model.user)
  return <Row label={label} value={value} hint={hint} isTall={isTall} onTap={() => state.editField(field)} />
})

interface RowProps {
  label: string
  value: string
  /** In place of a value that is missing. */
  hint?: string
  isTall?: boolean
  /** Without it, the row only shows. */
  onTap?: () => void
}

/**
 * An empty value gives way to the hint and marks the span as missing. The attribute is undefined
 * rather than false, because React would write a false data attribute out as "false", and a
 * selector for its presence would still match.
 */
function Row({ label, value, hint, isTall, onTap }: RowProps) {
  const content = (
    <>
      <span className={styles.label}>{label}</span>
      <span className={styles.value} data-missing={!value || undefined}>
        {value || hint}
      </span>
      {onTap && <Icon name="grey_more_icon" size={[8, 14]} />}
    </>
  )
  const look = { className: styles.row, 'data-tall': isTall || undefined }
  // A row without a handler is a plain div, so that the keyboard does not stop at something that
  // does nothing.
  if (!onTap) return <div {...look}>{content}</div>
  return (
    <button type="button" {...look} onClick={onTap}>
      {content}
    </button>
  )
}
