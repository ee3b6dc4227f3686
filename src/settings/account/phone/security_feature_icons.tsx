/*
 * Draws a list of one or two features: the security one in either case, the phone login only while
 * phoneStatus is exactly 1. As an observer it draws again when the shared status changes; it loads
 * nothing itself.
 */
import { observer } from 'mobx-react-lite'
import { usersOwn } from '../../../platform/shared'
import { Icon } from '../../../ui/pictures/icon'
import { PhoneStatusController } from './phone_status_controller'
import styles from './security_feature_icons.module.css'

/** What a bound phone is good for. */
export const SecurityFeatureIcons = observer(function SecurityFeatureIcons() {
  return (
    <ul className={styles.features}>
      {usersOwn(PhoneStatusController).phoneStatus === 1 && (
        <Feature icon="bind_phone_icon" text="手机号登录" />
      )}
      <Feature icon="bind_secure_icon" text="安全认证" />
    </ul>
  )
})

function Feature({ icon, text }: { icon: string; text: string }) {
  return (
    <li className={styles.feature}>
      <Icon name={icon} size={48} />
      {text}
    </li>
  )
}
