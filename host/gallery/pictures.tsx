import { useState } from 'react'
import { newRecord } from '../../src/models/record'
import { RoomInfo } from '../../src/models/room_info'
import { UserInfoModel } from '../../src/models/user_info_model'
import { TypedInfoItem } from '../../src/net/live/recommended_lives_reply'
import { gradientPillButton } from '../../src/ui/controls/gradient_pill_button'
import { RoomCoverCard } from '../../src/ui/people/room_cover_card'
import { buildAvatar, NetworkImage } from '../../src/ui/pictures/network_image'
import { Section } from './section'

const PICTURE = '/assets/images/app_icon_512.png'

function room(nick: string, name: string, live_cover: string, gender: number) {
  const userInfo = newRecord(UserInfoModel, { nick, live_cover, gender, birth: '1998-08-20' })
  return newRecord(TypedInfoItem, { info: newRecord(RoomInfo, { name, userInfo }) })
}

export function Pictures() {
  const [late, setLate] = useState('')
  const rooms = [
    room('星星', '今晚唱歌', PICTURE, 0),
    room('一个名字特别特别长的主播小仙女🧚‍♀️', '一个特别特别特别长的直播间标题🎤', PICTURE, 1),
    room('没有封面', '', '', 0),
    room('坏封面', '封面打不开', '/nowhere.png', 1),
  ]
  return (
    <>
      <Section title="头像">
        {buildAvatar(PICTURE, 60)}
        {buildAvatar(PICTURE, 54, { borderColor: '#ffba4a', borderWidth: 1.5 })}
        {buildAvatar(PICTURE, 32, { borderWidth: 0 })}
        {buildAvatar('', 54)}
        {buildAvatar('/nowhere.png', 54, { borderWidth: 0 })}
        {buildAvatar(PICTURE, 25, { borderWidth: 0 })}
      </Section>
      <Section title="慢的图片">
        <NetworkImage
          url={late}
          width={150}
          height={100}
          unscaled
          style={{ borderRadius: 8 }}
          fallback={null}
        />
        {gradientPillButton('#fff', '再来', () => setLate(`${PICTURE}?${Date.now()}`), 13, 34, 80, {
          backgroundColor: '#ff464f',
        })}
      </Section>
      <Section title="直播间">
        {rooms.map((item, place) => (
          <div key={item.info?.userInfo?.nick ?? place} style={{ width: 'calc(50% - 5px)', aspectRatio: 1 }}>
            <RoomCoverCard item={item} onTap={() => {}} />
          </div>
        ))}
      </Section>
    </>
  )
}
