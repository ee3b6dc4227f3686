/*
 * Turns a fixed table of people into user records for broadcasters, for the phone's owner and for
 * the filler of long lists. A row's position settles its id, its picture files and its number of
 * followers, while chance seeded with the id picks education, tags and albums. makeOwner takes one
 * person out of the array that makeCast gave, and makeExtras clones whoever is left in the array
 * it gets. So the order of calls matters: extras made after the owner never show the owner's face.
 */
import { details, secretsOf } from './details'
import { broadcasterLevel, diamondsAt } from './levels'
import { madeUpName } from './names'
import { makeUser, type User } from './user'

/**
 * The broadcasters: name, 1 man or 0 woman, birthday, place, work, title of the room, line about themselves, and what
 * the room is about. In the order of the pictures, which show them at their work.
 */
type Role = [string, 0 | 1, string, string, string, string, string, RoomKind]

/**
 * Roles are typed with this union, so a misspelt kind in a row does not compile.
 */
export type RoomKind =
  | 'sing'
  | 'music'
  | 'chat'
  | 'talk'
  | 'cosplay'
  | 'art'
  | 'game'
  | 'dance'
  | 'cook'
  | 'travel'
  | 'science'
  | 'magic'
  | 'study'
  | 'pets'
  | 'fashion'
  | 'outdoors'
  | 'health'
  | 'sport'

/**
 * Append new people at the end: a row put in the middle moves everyone below it to another id and
 * another picture. The film list in films.ts names broadcasters by id, and makeOwner picks its
 * model by position, so both would then point at other people. Neighbouring strings, such as city
 * and profession, can be swapped without a type error.
 */
const roles: Role[] = [
  ['晚风小鹿', 0, '1999-04-12', '杭州', '歌手', '晚风里的情歌', '唱歌给认真听的人，每晚八点见。', 'sing'],
  ['梨涡', 0, '2000-02-14', '长沙', '情感主播', '喝杯热茶，聊聊今天', '笑起来的时候，烦恼会少一点。', 'chat'],
  ['阿澈弹吉他', 1, '1997-09-03', '成都', '音乐人', '木吉他点歌台', '六根弦，一杯茶，慢慢弹。', 'sing'],
  ['苏打公主', 0, '2001-06-21', '厦门', '汉服模特', '花园里的茶会', '今天也要漂漂亮亮。', 'cosplay'],
  ['星野', 0, '1998-12-30', '北京', '电台主播', '深夜电台 · 说说话', '有什么心事，可以说给我听。', 'talk'],
  ['林深见鹿', 0, '1997-11-11', '昆明', '插画师', '画一只发光的鹿', '水彩、森林和小动物。', 'art'],
  ['小北同学', 1, '2001-03-07', '哈尔滨', '游戏主播', '今晚一定上分', '输了唱歌，赢了也唱。', 'game'],
  ['糖糖爱跳舞', 0, '2000-10-10', '广州', '舞蹈老师', '跟我跳一支舞', '零基础也能跟上的舞蹈课。', 'dance'],
  ['奶油小方', 0, '1998-07-07', '上海', '甜品师', '草莓蛋糕的秘密', '小时候的味道，一个都不能少。', 'cook'],
  ['阿布去旅行', 1, '1995-04-24', '三亚', '摄影师', '沿着海岸线一直走', '下一站，你来定。', 'travel'],
  ['鹿饮溪', 0, '1996-10-27', '苏州', '小提琴手', '小提琴与晚霞', '溪水边长大，琴声里有水。', 'sing'],
  ['可可别送了', 0, '2001-08-19', '武汉', '游戏主播', '一局定胜负', '操作不行，嘴很行。', 'game'],
  ['老周的厨房', 1, '1988-03-16', '重庆', '厨师', '手工饺子，热气腾腾', '三十道家常菜，一天教一道。', 'cook'],
  ['小满的猫', 0, '1997-05-20', '上海', '宠物医生', '和猫一起发呆', '猫不理我，你们理理我。', 'chat'],
  ['观星者小远', 0, '1994-07-28', '拉萨', '天文老师', '今晚看土星环', '抬头，宇宙正在直播。', 'science'],
  ['石头画画', 1, '1993-09-21', '景德镇', '画家', '用蜡笔画一座城', '画不好也没关系，开心就好。', 'art'],
  ['桃子汽水', 0, '2002-04-02', '福州', '花艺师', '向日葵与兔子', '花开的时候，心情也好。', 'chat'],
  ['半夏占星', 0, '1998-06-06', '贵阳', '魔术师', '水晶球里有什么', '猜你在想什么。', 'magic'],
  ['顾先生的琴', 1, '1990-05-21', '天津', '提琴手', '一个人的音乐会', '拉琴二十年，仍然喜欢巴赫。', 'music'],
  ['温老师读书', 0, '1992-10-08', '南京', '语文老师', '今晚读一首诗', '好的句子，值得读两遍。', 'study'],
  ['甜甜圈', 0, '2000-04-29', '石家庄', '街舞老师', '街舞入门', '节奏对了，什么都对了。', 'dance'],
  ['程序员阿伟', 1, '1992-02-29', '深圳', '程序员', '桌游之夜', '修好一个，又来一个。', 'game'],
  ['小荷才露', 0, '2002-07-01', '合肥', '学生', '一起自习到十点', '陪你写作业，互相监督。', 'study'],
  ['沐沐和旺财', 0, '1999-12-01', '青岛', '训犬师', '教小狗握手', '旺财今天也很努力。', 'pets'],
  ['夜航船', 1, '1995-02-20', '宁波', '电台主播', '一首歌一个故事', '航行在夜里的人，这里有灯。', 'talk'],
  ['蓝调青柠', 0, '1996-01-13', '上海', '萨克斯手', '蓝色的夜晚', '吹一首你心里的歌。', 'music'],
  ['云朵的嫁纱', 0, '1995-09-15', '杭州', '婚纱师', '挑一件白纱', '每个人都有自己的白月光。', 'fashion'],
  ['阿泽露营', 1, '1994-11-23', '张家口', '领队', '篝火边烤棉花糖', '背上包，跟我走。', 'outdoors'],
  ['飞行员小七', 0, '1993-08-26', '广州', '飞行员', '从云上看日落', '三万英尺，也有人间烟火。', 'travel'],
  ['鼓点小姐', 0, '1999-07-15', '银川', '鼓手', '把烦恼敲掉', '安静的人也可以很摇滚。', 'music'],
  ['北巷', 1, '1998-01-25', '长春', '歌手', '翻唱之夜', '唱你心里的那一首。', 'sing'],
  ['暖暖营养课', 0, '1991-12-22', '太原', '营养师', '好好吃饭', '一天一个小习惯。', 'health'],
  ['橘子可颂', 0, '1997-05-31', '珠海', '烘焙师', '出炉啦，可颂', '今天想吃什么？', 'cook'],
  ['江湖说书人', 1, '1986-12-12', '扬州', '说书人', '雾夜里的脚步声', '醒木一响，故事开始。', 'talk'],
  ['精灵阿狸', 0, '2001-08-13', '成都', '声优', '森林里的故事会', '一人分饰十个声音。', 'cosplay'],
  ['月半弯', 0, '1996-09-09', '西安', '歌手', '老歌新唱', '唱爸妈年轻时听的歌。', 'sing'],
  ['木子李先生', 1, '1995-05-27', '武汉', '魔术师', '近景魔术', '看好了，硬币在这儿。', 'magic'],
  ['白桃芭蕾', 0, '2000-01-30', '大连', '舞者', '足尖上的月光', '跳舞的时候，世界很轻。', 'dance'],
  ['果园小夏', 0, '1994-06-18', '烟台', '果农', '草莓熟了', '从枝头到你手边。', 'outdoors'],
  ['远方的阿良', 1, '1989-09-28', '酒泉', '领航员', '带你认识星座', '方向对了，就不怕远。', 'travel'],
  ['闪电小妹', 0, '1999-10-20', '沈阳', '脱口秀演员', '今天不许不笑', '东北人，开口就是节目。', 'cosplay'],
  ['海盐柚子', 0, '1998-03-18', '海口', '潜水教练', '海边的傍晚', '带你看看水面下的颜色。', 'travel'],
  ['阿木和橘猫', 1, '1996-08-18', '大理', '木匠', '给猫做一张小床', '木头会说话，慢一点就能听见。', 'pets'],
  ['绣娘阿朵', 0, '1990-03-03', '凯里', '绣娘', '一针一线绣蝴蝶', '奶奶教的针法，我想传下去。', 'art'],
  ['芝芝穿搭', 0, '1999-11-16', '深圳', '造型师', '三件衣服穿一周', '不买新的，也能好看。', 'fashion'],
  [
    '大鹏讲历史',
    1,
    '1987-01-25',
    '西安',
    '历史老师',
    '长安城的一天',
    '把课本上没有的故事讲给你听。',
    'study',
  ],
  ['七彩泡泡', 0, '2001-12-25', '南宁', '魔术师', '变一场小派对', '没有人比我更会变彩带。', 'magic'],
  ['半糖实验室', 0, '1995-02-11', '合肥', '化学老师', '会变色的柠檬水', '在家也能做的小实验。', 'science'],
  ['球球队长', 1, '1997-05-05', '东莞', '篮球教练', '赛后聊聊今晚的球', '输赢都来聊。', 'sport'],
  ['女王别开枪', 0, '2000-06-11', '郑州', '游戏主播', '连胜挑战', '今天的目标：十连胜。', 'game'],
  ['芝士年糕', 0, '2002-01-06', '延吉', '甜品师', '樱桃小蛋糕', '和你一起吃甜的。', 'cook'],
  ['夜猫子先生', 1, '1985-10-31', '兰州', '说书人', '猫头鹰讲的故事', '睡不着的人，过来坐。', 'talk'],
  ['小野的营地', 0, '1996-04-05', '桂林', '民谣歌手', '帐篷外的吉他', '推开帐篷就是漓江。', 'music'],
  ['七月流火', 1, '1998-07-19', '洛阳', '话剧演员', '一个人演一出戏', '台上三分钟，台下也开心。', 'cosplay'],
  ['电子小蓝', 0, '2001-09-25', '深圳', '编曲师', '现场编一首歌', '给我三个词，还你一段旋律。', 'sing'],
  ['谜语小姐', 0, '1994-11-02', '天津', '编剧', '今晚的谜题', '答案就在第一句话里。', 'talk'],
  ['南风', 1, '1999-06-30', '佛山', '舞者', '一起练基本功', '汗水不会骗人。', 'dance'],
  ['柠檬不酸', 0, '2000-08-04', '北海', '咖啡师', '吹海风，喝柠檬水', '心情不好就来海边。', 'chat'],
  ['下班的苏苏', 0, '1993-12-17', '上海', '产品经理', '下班以后', '说说今天的小事。', 'talk'],
  ['瓜田老陈', 1, '1979-05-14', '开封', '瓜农', '开一个最甜的瓜', '保熟。', 'outdoors'],
  ['琥珀之夜', 0, '1998-10-13', '呼和浩特', '配音演员', '月光下的剧本', '今晚，我是另一个人。', 'cosplay'],
  ['月饼不圆', 0, '2001-02-22', '潮州', '学生', '说晚安之前', '听你说，也说给你听。', 'chat'],
  ['守夜人阿强', 1, '1992-06-11', '济南', '消防员', '教你用灭火器', '平安就是好消息。', 'cosplay'],
  ['听雨瑜伽', 0, '1995-04-23', '绍兴', '瑜伽教练', '睡前放松十五分钟', '深呼吸，今天辛苦了。', 'health'],
]

/**
 * Ids below 2000 and above 1000 count as old accounts in hasPast, so the broadcasters begin just
 * past that range.
 */
export const firstBroadcaster = 2001
/**
 * With 64 rows this is 2064. It counts the rows of the table, not the array from makeCast, and so
 * stays the same when makeOwner shortens that array.
 */
export const lastBroadcaster = firstBroadcaster + roles.length - 1
/** One of the hall's broadcasters. */
export const isOfCast = (uid: number): boolean => uid >= firstBroadcaster && uid <= lastBroadcaster

/**
 * Name and kind of the room stand beside the user, not in it, so a copy that replaces only the
 * user keeps the room's subject.
 */
export interface Broadcaster {
  user: User
  roomName: string
  kind: RoomKind
}

/** `site` is where the pictures lie. The same people at every start, best known first. */
export function makeCast(site: string): Broadcaster[] {
  return roles.map(([nick, gender, birth, city, profession, roomName, description, kind], index) => {
    // Files count from 01 and indexes from 0: the row at index 8 has the pictures p09 and c09.
    const number = String(index + 1).padStart(2, '0')
    // Falls from 64 for the first row to 1 for the last. Each added row raises it, and with it the
    // followers, for everybody above.
    const fame = roles.length - index
    // The square sets the stars far apart from the rest: 64 * 64 * 37 + 120 = 151672 followers for
    // the first, 37 + 120 = 157 for the last.
    const num_followers = fame * fame * 37 + 120
    const id = firstBroadcaster + index
    // Without the site, because details and secretsOf put it before each name themselves. Both
    // place these two ahead of the pictures drawn by chance.
    const pictures = [`album/p${number}.webp`, `covers/c${number}.webp`]
    // The spreads come first, so that the fields written out below them win. For ids with a
    // remainder of 4 by 8, such as 2004, secretsOf gives nothing, and makeUser gets no private
    // albums or films. Levels run from 8 to at most 77: index 5 gives 8 + 85 % 70 = 23.
    const user = makeUser({
      ...details(id, site, pictures),
      ...secretsOf(id, site, pictures),
      id,
      nick,
      gender,
      birth,
      location: city,
      hometown: city,
      profession,
      description,
      portrait: `${site}people/p${number}.webp`,
      live_cover: `${site}covers/c${number}.webp`,
      height: gender === 1 ? 172 + (index % 12) : 158 + (index % 13),
      level: 8 + ((index * 17) % 70),
      zlevel: broadcasterLevel(num_followers),
      verified: index % 4 === 0 ? 1 : 0,
      num_followers,
    })
    return { user, roomName, kind }
  })
}

/** The phone's owner, whose card logs in with one key: user 1001, who is live now and then. */
export function makeOwner(cast: Broadcaster[], site: string): User {
  // Index 58 is user 2059, whose files are p59 and c59; the album paths below name the same number
  // and must change with it. splice shortens the caller's array, so a second call would take the
  // next person, and a cast of 58 or fewer makes the spread below throw. What is not overridden
  // stays the model's, such as nick, portrait and the 6 * 6 * 37 + 120 = 1452 followers.
  const [model] = cast.splice(58, 1)
  return {
    ...(model as Broadcaster).user,
    ...details(1001, site, ['album/p59.webp', 'covers/c59.webp']),
    private_albums: [],
    private_videos: [],
    id: 1001,
    live_cover: '',
    zlevel: 1,
    level: 12,
    consume: diamondsAt(12),
    profession: 'IT/互联网',
    education: '本科',
  }
}

/** More broadcasters than the cast has, for long lists. They borrow the cast's pictures. */
export function makeExtras(count: number, cast: Broadcaster[]): Broadcaster[] {
  // Ids from 30001 on lie outside isOfCast and above the 10000 at which FirstFollows stops
  // counting people who look around.
  return Array.from({ length: count }, (_, index) => {
    // Starts again from the top when the cast runs out: with 63 people, index 63 borrows from the
    // first one and has level 1 + 63 % 60 = 4. An empty cast fails here as soon as count is above
    // 0.
    const double = cast[index % cast.length] as Broadcaster
    // The copies are shallow: albums, films and tags are the same arrays as the double's, so
    // replace them and do not change them in place. Level and consume are set together, because
    // the spread would otherwise keep the double's diamonds beside a new level.
    return {
      ...double,
      user: {
        ...double.user,
        id: 30_001 + index,
        nick: madeUpName(index),
        level: 1 + (index % 60),
        consume: diamondsAt(1 + (index % 60)),
      },
    }
  })
}
