import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { Sheet } from '../../ui/dialogs/sheet'
import { ManagedUsers } from './managed_users'
import { type ManagedKind, type ManagedRoom, ManagedUsersState } from './managed_users_state'

export const SHEET_HEIGHT = 450

interface ManagedUsersSheetProps {
  /** Whose people they are. */
  home: ManagedRoom
  kind: ManagedKind
  title: string
}

/** Those who are muted, kicked or administrators in a live room, in the place of the menu that led there. */
export const ManagedUsersSheet = observer(function ManagedUsersSheet(props: ManagedUsersSheetProps) {
  const { home, kind, title } = props
  const state = usePageState(parent => new ManagedUsersState(parent, home, kind))
  return (
    <Sheet
      dark
      height={SHEET_HEIGHT}
      title={kind === 'managers' ? `${title}（${state.counts}）` : title}
      showBack
    >
      <ManagedUsers dark state={state} />
    </Sheet>
  )
})
