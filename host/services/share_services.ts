import { Refusal } from '../refusal'
import { get, type Services } from './service'

export const shareServices: Services = {
  // Whoever opens the link finds the app there, with the room or the profile on top.
  KADU_SHARE_INFO: get(({ world, me, params }) => {
    const user = world.people.find(params.int('sharedUserId') || me.id)
    if (!user) throw new Refusal('用户不存在')
    const room = world.rooms.known(params.text('liveId'))
    const place = room ? `open_live&live=${room.id}` : 'personalhome'
    const link = `lorvan://pname=${place}&user=${user.id}`
    return {
      data: {
        share_title: room ? `${user.nick}正在直播` : `${user.nick}的主页`,
        share_des: (room ? room.name : user.description) || '来星澜直播，遇见有趣的人',
        share_img: user.portrait,
        share_link: new URL(`../?link=${encodeURIComponent(link)}`, world.site).href,
        width: 300,
        height: 300,
      },
    }
  }),
}
