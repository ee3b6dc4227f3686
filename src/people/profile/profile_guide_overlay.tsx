import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Icon } from '../../ui/pictures/icon'
import styles from './profile_guide_overlay.module.css'

/** Points at the private album, step by step. Whoever shows it takes it away. */
export class ProfileGuideOverlayState extends PageState {
  @observable accessor showHighlight = false
  @observable accessor showText = false
  @observable accessor showPointer = false

  protected override start(): void {
    this.after(600, () => {
      this.showHighlight = true
    })
    this.after(1000, () => {
      this.showText = true
    })
    this.after(3000, () => {
      this.showText = false
      this.showPointer = true
    })
  }
}

export const ProfileGuideOverlay = observer(function ProfileGuideOverlay() {
  const { showHighlight, showText, showPointer } = usePageState(
    parent => new ProfileGuideOverlayState(parent),
  )
  return (
    <div className={styles.cover}>
      <div className={styles.guide}>
        {showHighlight && (
          <div className={styles.highlight}>
            <Icon name="user_homepage_secret_img" fit="cover" />
          </div>
        )}
        {showText && (
          <Icon
            className={styles.text}
            name="user_guide_1"
            size={[280, 60]}
            label="这里是你的私密档案，放进照片，只给蜜友看"
          />
        )}
        {showPointer && <Icon className={styles.pointer} name="user_guide_2" size={50} />}
      </div>
    </div>
  )
})
