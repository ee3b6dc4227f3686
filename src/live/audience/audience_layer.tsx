import { nameOf } from '../../models/user_info_model'
import type { RoomGoldUsers } from '../../net/live/audience_list_response'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import { layer } from '../layer'
import { PeopleState } from '../people/people_layer'
import styles from './audience_layer.module.css'
import { RoomAudienceState } from './audience_state'

/** Places that have a frame of their own. */
const FRAMES = 3

export const audienceLayer = layer(RoomAudienceState, {
  overlay: ({ state: { room, audience } }) => (
    <div className={styles.place}>
      <ul className={styles.row} aria-label="贡献最多的观众">
        {audience.map(person => (
          // Some services name somebody twice, or give no ids.
          <li key={`${person.rank} ${person.users?.id}`} className={styles.person}>
            <AudienceAvatar person={person} onTap={() => room.showPerson(person.users, { pos: 2 })} />
          </li>
        ))}
      </ul>
      <button
        type="button"
        className={styles.everyone}
        data-reach
        aria-label="在线列表"
        onClick={() => room.layer(PeopleState)?.showOnlineUsers()}
      >
        <PeopleIcon />
      </button>
    </div>
  ),
})

function AudienceAvatar({ person, onTap }: { person: RoomGoldUsers; onTap: () => void }) {
  const { users: user, gold_num, rank } = person
  const hasFrame = (gold_num ?? 0) > 0 && rank <= FRAMES
  return (
    <Avatar url={user?.portrait} size={32} label={nameOf(user)} onTap={onTap}>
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
  )
}

function PeopleIcon() {
  return (
    <svg width="20" height="20" viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <circle cx="9" cy="8" r="3.6" />
      <path d="M2 18.6c0-3.4 3.1-5.4 7-5.4s7 2 7 5.4c0 .8-.6 1.2-1.3 1.2H3.3c-.7 0-1.3-.4-1.3-1.2Z" />
      <path d="M15.3 4.6a3.5 3.5 0 0 1 0 6.8 5.4 5.4 0 0 0 0-6.8ZM17.9 19.8c.2-.4.3-.8.3-1.3 0-2.1-.9-3.8-2.4-5 3.6 0 6.2 1.9 6.2 5.1 0 .8-.5 1.2-1.2 1.2h-2.9Z" />
    </svg>
  )
}
