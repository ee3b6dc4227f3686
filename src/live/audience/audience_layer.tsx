import type { RoomGoldUsers } from '../../net/live/audience_list_response'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import { layer } from '../layer'
import styles from './audience_layer.module.css'
import { RoomAudienceState } from './audience_state'

/** Places that have a frame of their own. */
const FRAMES = 3

export const audienceLayer = layer(RoomAudienceState, {
  overlay: ({ state }) => (
    <ul className={styles.row} aria-label="贡献最多的观众" data-own-drag>
      {state.audience.map(person => (
        <AudienceAvatar key={person.users?.id ?? `place ${person.rank}`} person={person} />
      ))}
    </ul>
  ),
})

function AudienceAvatar({ person: { users: user, gold_num, rank } }: { person: RoomGoldUsers }) {
  const hasFrame = (gold_num ?? 0) > 0 && rank <= FRAMES
  return (
    <li className={styles.person} aria-label={user?.nick ?? undefined}>
      <Avatar url={user?.portrait} size={32}>
        {hasFrame && (
          <Icon className={styles.frame} name={`audience_border_${rank}`} size={[36, 44]} fit="fill" />
        )}
        {user?.noble?.icon && (
          <NetworkImage
            className={styles.badge}
            url={user.noble.icon}
            width={36}
            height={20}
            fit="contain"
            unscaled
            fallback={null}
          />
        )}
      </Avatar>
    </li>
  )
}
