import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { PageBar } from '../../ui/page_bar'
import { localImageUrl } from '../../ui/pictures/image_url'
import styles from './user_data_page.module.css'
import { UserDataPageState } from './user_data_page_state'

/** How a picture would look as the user's own. Nothing is saved. */
export const UserDataPage = observer(function UserDataPage() {
  const state = usePageState(parent => new UserDataPageState(parent))
  return (
    <div className={styles.page}>
      <PageBar title="完善资料" />
      <img className={styles.picture} src={state.pickedImage || localImageUrl('default_head')} alt="头像" />
      <IconButton
        className={styles.pick}
        icon="edit_icon"
        size={24}
        label="选择照片"
        onTap={state.showSourceChooser}
      />
    </div>
  )
})
