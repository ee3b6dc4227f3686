import { chosenFew } from './chance'

/** What people can say of themselves, by title. */
export const tagGroups: readonly { title: string; tags: string[] }[] = [
  ['性格', '慢热 话痨 乐天派 社恐 直爽 细心 有点懒 夜猫子 完美主义 佛系'],
  ['音乐', '民谣 流行 摇滚 古典 爵士 说唱 老歌 钢琴 吉他 K歌'],
  ['美食', '火锅 奶茶 烘焙 咖啡 烧烤 无辣不欢 甜食控 家常菜 海鲜 素食'],
  ['运动', '跑步 篮球 瑜伽 游泳 骑行 羽毛球 滑雪 健身 爬山 跳舞'],
  ['旅行', '看海 自驾 露营 古镇 雪山 摄影 说走就走 城市漫步 草原 潜水'],
  ['休闲', '追剧 看书 打游戏 养猫 养狗 画画 手工 园艺 桌游 睡觉'],
].map(([title = '', tags = '']) => ({ title, tags: tags.split(' ') }))

const allTags = tagGroups.flatMap(({ tags }) => tags)

/** A few for whoever has chosen none. */
export const tagsOf = (uid: number): string[] => chosenFew(2 + (uid % 5), allTags, uid)
