import { chosen } from './chance'
import { details, faceOf } from './details'
import { diamondsAt, progress } from './levels'
import { nobleOf } from './nobles'
import { nobleConsume } from './spending'
import { makeUser, type User } from './user'

const nicks = `
小满不困 一只荔枝 山有木兮 奶茶三分糖 南城旧梦 今天也要早睡 月亮打烊了 西瓜中间那口 老猫烧须 北方有雪
糯米团子 追风的阿杰 云边小卖部 打工人小王 爱吃鱼的喵 柚子皮 海边的卡夫 一叶知秋 胖虎不胖 听风
橙子味汽水 半夏微凉 江南雨 大海里的针 慢半拍 隔壁老张 晚安玛卡 好运来 阿拉蕾 二两小面
秋刀鱼 花生酥 麦田守望 冬瓜排骨 小怪兽 路过的风 七里香 蓝莓酱 铁锅炖自己 不加香菜
深夜加班中 芋圆波波 老李头 白日梦想家 葡萄成熟时 小鱼干 行走的表情包 清风徐来 豆沙包 阿尔卑斯
一杯敬明天 下雨天 佛系青年 松鼠囤粮 咸鱼翻身 长安某 草莓大福 夜归人 阿福 番茄炒蛋
星河滚烫 纸飞机 逆风的鱼 暴富小王子 椰子鸡 青山 甜豆花 拾光 土豆丝 小森林
旺仔 今晚打老虎 热干面 桃之夭夭 静静的湖 开心果 大熊 三月 芝麻糊 晴天娃娃
人间清醒 喝水长胖 小楼听雨 阳光正好 辣条自由 山茶花 老王修车 猫薄荷 春风十里 团子
抹茶拿铁 扬帆 一口小酥肉 不想上班 木木 夏天的风 卷心菜 阿北 雪糕刺客 四季豆
灯火阑珊 小熊软糖 海阔天空 豆浆油条 微醺 蒲公英 大白 六六大顺 沙发土豆 远山
`
  .trim()
  .split(/\s+/)

export const cities = '北京 上海 广州 深圳 成都 杭州 武汉 西安 重庆 南京 长沙 青岛 沈阳 昆明 厦门 郑州'.split(
  ' ',
)
export const signatures = (
  '今天也要开心/慢一点没关系/想去看海/认真吃饭，按时睡觉/喜欢晚风和老歌/一个普通人/只看不说话/周末别找我，在睡觉/' +
  '会做三道菜/在学吉他，别催/爱听故事的人/正在努力早起/有猫，勿念/生活明朗，万物可爱/路过，打个招呼/今天的云很好看'
).split('/')
const professions = '学生 IT/互联网 教育/科研 医药/健康 商业/零售 自由职业者 文化/艺术 金融/投资'.split(' ')
/** Every eleventh of them is a noble: their ranks. */
const nobleRanks = [2, 11, 1, 6, 3, 11, 1, 4, 6, 2]

const firstViewer = 4001

/** Has blocked everyone: 人间清醒 wants to be alone. */
export const recluse = 4081
/** Sells diamonds on the side, and is blocked by the phone's owner: 暴富小王子. */
export const dealer = 4064
/** Looks after the whole platform: 远山. */
const warden = 4110
/** Have closed their accounts: 长安某 and 一叶知秋. */
const gone = [4056, 4018]

/** Those who come to watch. */
export function makeViewers(site: string): User[] {
  return nicks.map((nick, index) => {
    const rank = index % 11 === 4 ? (nobleRanks[Math.floor(index / 11)] ?? 0) : 0
    const id = firstViewer + index
    const gender = index % 2
    if (gone.includes(id)) return makeUser({ id, nick: '已注销用户', updated: 2 })
    const isNew = rank === 0 && index % 17 === 3
    const level = isNew ? 1 + (index % 4) : 1 + ((index * 23) % 38)
    const consume = rank > 0 ? nobleConsume(id, rank) : diamondsAt(level)
    return makeUser({
      ...details(id, site),
      id,
      nick,
      description: index % 5 === 2 ? '' : chosen(signatures, id),
      profession: chosen(professions, id),
      height: 155 + ((index * 11) % 32),
      gender,
      birth: `${1985 + ((index * 7) % 20)}-${String(1 + (index % 12)).padStart(2, '0')}-16`,
      location: cities[index % cities.length] ?? '',
      // Nobles are at the top of every list, and do not hide.
      portrait: faceOf(id, gender, site) || (rank > 0 ? faceOf(id + 1000, gender, site) : ''),
      level: progress(consume).level,
      consume,
      role: id === warden ? 1 : 0,
      new_user: isNew ? 1 : 0,
      num_followers: (index * 37) % 400,
      noble: nobleOf(rank, site),
    })
  })
}
