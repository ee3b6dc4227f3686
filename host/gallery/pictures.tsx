/*
 * Shows pictures in the states a user may meet: room covers good and bad, a carousel, a reloaded
 * image, a blurred cover, cropping and a short film. The records are built once at load by the
 * same model classes the components take. Pictures holds the state of the reload and the blur,
 * while each Crop keeps its own result.
 */
import { useState } from 'react'
import { newRecord } from '../../src/models/record'
import { RoomInfo } from '../../src/models/room_info'
import { UserInfoModel, VideoInfoModel } from '../../src/models/user_info_model'
import { TypedInfoItem } from '../../src/net/live/recommended_lives_reply'
import { usePageContext } from '../../src/platform/pages/page_views'
import { Button } from '../../src/ui/controls/button'
import { cropPicture } from '../../src/ui/media/crop_page'
import { BannerCarousel } from '../../src/ui/pagers/banner_carousel'
import { RoomCoverCard } from '../../src/ui/people/room_cover_card'
import { BlurCover } from '../../src/ui/pictures/blur_cover'
import { NetworkImage } from '../../src/ui/pictures/network_image'
import { VideoPlayerView } from '../../src/ui/pictures/video_player_view'
import { cover, Samples } from './samples'

/**
 * Nests the records as the card expects them: the item holds a room, which holds its user. The
 * cover belongs to the user, while `name` is the title of the room.
 */
function room(nick: string, name: string, live_cover: string, gender: number) {
  const userInfo = newRecord(UserInfoModel, { nick, live_cover, gender, birth: '1998-08-20' })
  return newRecord(TypedInfoItem, { info: newRecord(RoomInfo, { name, userInfo }) })
}

/**
 * A plain room, one with overlong texts, one with no cover, and one whose cover path is
 * /nowhere.png. Nicks must differ, as they are the React keys of the cards.
 */
const rooms = [
  room('晚风小鹿', '晚风里的情歌', cover(1), 0),
  room('一个名字特别特别长的主播小仙女🧚‍♀️', '一个特别特别特别长的直播间标题🎤', cover(2), 1),
  room('没有封面', '', '', 0),
  room('坏封面', '封面打不开', '/nowhere.png', 1),
]

const banners = [1, 2, 3].map(number => ({ image: `/host/banners/b${number}.webp` }))
/**
 * 9 by 12 is a shape of 3:4, not a size in pixels; at the width of 180 used below, that shape is
 * 240 high.
 */
const film = newRecord(VideoInfoModel, {
  url: '/assets/video/login_bg.mp4',
  cover: cover(3),
  width: 9,
  height: 12,
})

export function Pictures() {
  // The button appends the current time as a query. The changed address is a new one to the
  // browser's cache, so the picture is fetched again and its arrival can be watched.
  const [late, setLate] = useState(cover(5))
  // Flipped by the button, whose label follows it: 开始 while blurred, 再等等 once the cover is gone.
  const [blurred, setBlurred] = useState(true)
  return (
    <>
      <Samples title="直播间">
        {rooms.map(item => (
          <div key={item.info?.userInfo?.nick} style={{ width: 'calc(50% - 6px)', aspectRatio: 1 }}>
            <RoomCoverCard item={item} onTap={() => {}} />
          </div>
        ))}
      </Samples>
      <Samples title="轮播">
        <BannerCarousel banners={banners} onTap={() => {}} position="mePage" />
      </Samples>
      <Samples title="慢的图片">
        <NetworkImage
          url={late}
          width={150}
          height={150}
          unscaled
          style={{ borderRadius: 'var(--corner)' }}
          fallback={null}
        />
        <Button look="yellow" onTap={() => setLate(`${cover(5)}?${Date.now()}`)}>
          再来
        </Button>
      </Samples>
      <Samples title="视频开始之前">
        <div style={{ position: 'relative', width: 150, height: 200, background: 'var(--pink-gradient)' }}>
          <BlurCover url={cover(6)} shown={blurred} />
        </div>
        <Button look="yellow" onTap={() => setBlurred(!blurred)}>
          {blurred ? '开始' : '再等等'}
        </Button>
      </Samples>
      <Samples title="裁剪">
        <Crop width={500} height={500} />
        <Crop width={1080} height={1920} />
      </Samples>
      <Samples title="短视频">
        <VideoPlayerView video={film} width={180} />
      </Samples>
    </>
  )
}

/**
 * The props object itself is passed on as the size limit, so a further prop added here would reach
 * cropPicture too.
 */
function Crop(largest: { width: number; height: number }) {
  const context = usePageContext()
  // Null until a crop has come back. A later null result replaces the earlier picture and so
  // removes it.
  const [result, setResult] = useState<string | null>(null)
  return (
    <>
      <Button look="yellow" onTap={async () => setResult(await cropPicture(context, cover(1), largest))}>
        {`${largest.width} × ${largest.height}`}
      </Button>
      {result && <img src={result} alt="" height={100} />}
    </>
  )
}
