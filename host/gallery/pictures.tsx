import { useState } from 'react'
import { newRecord } from '../../src/models/record'
import { RoomInfo } from '../../src/models/room_info'
import { UserInfoModel } from '../../src/models/user_info_model'
import { TypedInfoItem } from '../../src/net/live/recommended_lives_reply'
import { Button } from '../../src/ui/controls/button'
import { RoomCoverCard } from '../../src/ui/people/room_cover_card'
import { Avatar } from '../../src/ui/pictures/avatar'
import { NetworkImage } from '../../src/ui/pictures/network_image'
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
        <Avatar url={PICTURE} size={60} ring="#fff" />
        <Avatar url={PICTURE} size={54} ring="#ffba4a" ringWidth={1.5} />
        <Avatar url={PICTURE} size={32} />
        <Avatar url="" size={54} />
        <Avatar url="/nowhere.png" size={54} />
        <Avatar url={PICTURE} size={25} />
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
        <Button size="small" onTap={() => setLate(`${PICTURE}?${Date.now()}`)}>
          再来
        </Button>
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
