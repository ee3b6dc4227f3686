import { observer } from 'mobx-react-lite'
import { nameOf } from '../../models/user_info_model'
import type { LinkPkMessage } from '../../net/pk/link_pk_messages'
import type { LinkUserModel } from '../../net/pk/link_user_model'
import { usePageContext } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { Sheet } from '../../ui/dialogs/sheet'
import { Avatar } from '../../ui/pictures/avatar'
import type { LinkPkState } from '../link_pk_state'
import styles from './link_control_panel.module.css'

interface LinkControlPanelProps {
  state: LinkPkState
  /** As it is when the panel opens; it closes with it. */
  link: LinkPkMessage
  isPk: boolean
}

/** Goes on with a link or ends it. */
export const LinkControlPanel = observer(function LinkControlPanel(props: LinkControlPanelProps) {
  const { route } = usePageContext()
  const { link, isPk, state } = props
  // In its penalty a PK is decided.
  const canBeLost = state.phase === 'intro' || state.phase === 'pk'
  return (
    <Sheet dark title={isPk ? 'PK' : '视频连线'}>
      {canBeLost && <p className={styles.warning}>正在PK环节，结束会直接为负</p>}
      <div className={styles.sides}>
        <Side person={link.home} colour="#c65719" />
        <span className={styles.dots}>
          {['#ff00414c', '#ff004196', '#ff0041', '#0076ff', '#0076ff96', '#0076ff4c'].map(colour => (
            <i key={colour} style={{ background: colour }} />
          ))}
        </span>
        <Side person={link.away} colour="#27e7ff" />
      </div>
      <div className={styles.buttons}>
        <Button acts className={styles.end} busy={state.stop.busy} onTap={() => void state.stop()}>
          结束连线
        </Button>
        <Button className={styles.goOn} onTap={() => route.close()}>
          继续连线
        </Button>
      </div>
    </Sheet>
  )
})

function Side({ person, colour }: { person: LinkUserModel | null; colour: string }) {
  return (
    <div className={styles.side}>
      <Avatar url={person?.portrait} size={60} ring={colour} />
      <span className={styles.nick}>{nameOf(person)}</span>
    </div>
  )
}
