/*
 * Serves the fixed texts of a room's chat: quick phrases to tap and the chat types with their
 * length limits. The phrases follow from whether the caller has a room of their own open; the
 * types are the same for everyone.
 */
import { get, type Services } from './service'

const viewersPhrases = [
  '主播好呀～',
  '晚上好！',
  '唱得真好听',
  '再来一首！',
  '哈哈哈哈哈',
  '点赞点赞',
  '第一次来，关注了',
  '去忙啦，晚点再来',
]

const broadcastersPhrases = [
  '欢迎新来的朋友！',
  '谢谢大家的礼物～',
  '喜欢的话点个关注呀',
  '想听什么，打在公屏上',
  '我先喝口水，马上回来',
  '有想连线的朋友吗',
  '大家从哪里来的？',
  '今天就到这里，晚安！',
]

/**
 * The position becomes the id that clients get, 0 to 3, so new types belong at the end.
 */
const chatTypes = [
  { name: '公聊消息', comment: '和大家说点什么', comment_limit: 400 },
  { name: '火箭弹幕', comment: '10钻石/条，全房间飘过', comment_limit: 15 },
  { name: '蜜友弹幕', comment: '蜜友专属，免费发送', comment_limit: 15 },
  { name: '全站喇叭', comment: '200钻石/条，全站可见', comment_limit: 15 },
]

export const chatServices: Services = {
  ROOM_CONFIG_GET: get(({ world, me }) => {
    const isLive = world.rooms.own.openOf(me.id)
    const quick_chat_phrase = isLive ? broadcastersPhrases : viewersPhrases
    return { data: { quick_chat_phrase, gift_barrage_price: 10 } }
  }),

  KADU_ROOM_CHAT_TYPE_LIST: get(() => ({
    chat_type_list: chatTypes.map((type, id) => ({ id, ...type })),
  })),
}
