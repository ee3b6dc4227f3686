import { nameOf, type UserInfoModel } from '../../models/user_info_model'
import { UserLevelBadge } from '../../ui/people/level_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { localImageUrl } from '../../ui/pictures/image_url'
import { isBigSpeaker, type RoomBarrageMessage } from '../room_messages'
import styles from './gift_barrage.module.css'

type Look = 'rocket' | 'honey' | 'horn'

/** What trails the text box and sits on its corner: picture, width, and its distance from the right and the bottom. */
const ornaments: Record<Look, [string, number, number, number][]> = {
  rocket: [
    ['barrage_tail_rock', 45, -34, -3.2],
    ['barrage_choice_rock', 40, -10, 15],
  ],
  honey: [['honey_friend_privilege_chat', 35, -3, 18]],
  horn: [
    ['barrage_tail_plat', 25, -10, 0],
    ['barrage_tail_dot_plat', 7, -1.5, 8.5],
    ['barrage_choice_plat', 42, -10, 18],
  ],
}

function lookOf(message: RoomBarrageMessage): Look {
  if (isBigSpeaker(message)) return 'horn'
  return message.type === 'private_friend_barrage' ? 'honey' : 'rocket'
}

interface GiftBarrageProps {
  message: RoomBarrageMessage
  /** A tap beside the portrait. Without it such touches go to the room. */
  onTap?: () => void
  /** A tap on the sender's portrait. */
  onSenderTap: () => void
}

/** One line on its way from the right edge to the left one. */
export function GiftBarrage({ message, onTap, onSenderTap }: GiftBarrageProps) {
  const look = lookOf(message)
  const Line = onTap ? 'button' : 'div'
  return (
    <div className={styles.crossing} data-look={look}>
      <Line className={styles.barrage} onClick={onTap}>
        <NameRow user={message.from} />
        <span className={styles.box}>
          <span className={styles.text}>{message.c}</span>
          {ornaments[look].map(([name, width, right, bottom]) => (
            <img
              key={name}
              className={styles.ornament}
              src={localImageUrl(name)}
              alt=""
              style={{ width, right, bottom }}
            />
          ))}
        </span>
        {look === 'horn' && (
          <img className={styles.head} src={localImageUrl('barrage_head_plat')} alt="" width={54} />
        )}
      </Line>
      <Avatar
        className={styles.portrait}
        url={message.from?.portrait}
        size={look === 'horn' ? 35 : 34}
        ring="#fff"
        ringWidth={0.5}
        label={nameOf(message.from)}
        onTap={onSenderTap}
      />
    </div>
  )
}

function NameRow({ user }: { user: UserInfoModel | null }) {
  return (
    <span className={styles.name}>
      <span className={styles.nick}>{nameOf(user)}</span>
      <UserLevelBadge level={user?.level} height={16} />
    </span>
  )
}
