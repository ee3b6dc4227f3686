import { observer } from 'mobx-react-lite'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import styles from './avatar_editor.module.css'
import type { ProfileEditPageState } from './profile_edit_page_state'

/** The user's picture; a tap changes it. A new one is seen at once, darker as long as it is on its way. */
export const AvatarEditor = observer(function AvatarEditor({ state }: { state: ProfileEditPageState }) {
  const { newPortrait, isUploading, model } = state
  return (
    <div className={styles.place}>
      <Avatar url={model.user.portrait} size={90} label="更换头像" onTap={state.showAvatarSheet}>
        {newPortrait && (
          <span className={styles.new} data-uploading={isUploading || undefined}>
            <img src={newPortrait} alt="" />
            {isUploading && <ProgressRing size={28} />}
          </span>
        )}
        <span className={styles.badge}>
          <Icon name="edit_icon" size={12} />
        </span>
      </Avatar>
    </div>
  )
})
