import { phrases } from './phrases'

/** What goes on between two linked rooms, as one of them feels it. */
export type Mood = 'linked' | 'fight' | 'finish' | 'won' | 'lost' | 'drawn' | 'after'

interface Talk {
  /** What the broadcaster says when it begins. */
  host: readonly string[]
  /** What everybody talks about meanwhile. */
  guests: readonly string[]
}

const together = phrases(`
对面的朋友好呀/两个都喜欢，怎么办/同框了同框了/你们俩认识多久了/这个组合我可以看一晚上/对面主播也好看/给对面也点个关注/
来个合唱吧/什么时候PK/打一局PK吧，想看/你们聊，我们听着/对面的弹幕是不是也这么热闹
`)

/** {host} is the room's own broadcaster. */
export const duetTalk: Record<Mood, Talk> = {
  linked: {
    host: phrases(
      '欢迎对面的朋友，大家打个招呼～/连上啦，听得到我吗？/今天带大家认识一位新朋友/来来来，给对面点点赞',
    ),
    guests: together,
  },
  fight: {
    host: phrases(
      'PK开始啦，家人们帮帮我！/这一局我们稳住，小礼物也算数/对面很强，大家别让我输太惨/准备好了吗？冲！',
    ),
    guests: phrases(`
冲冲冲/{host}加油！/家人们上票了/不能输不能输/一起来，小礼物也算数/我先来一个/对面好猛/稳住稳住/咬得好紧/差一点点了/
这局必须赢/给{host}撑场子/有票的别藏着了/大哥在哪里/我把今天的早饭钱投了/看得我手心出汗/对面又上了一个/反超反超！/
别慌，时间还够/最后再发力/谁是今晚的MVP/输赢不重要，但是想赢/守住守住/我们人多，一人一个就赢了
`),
  },
  finish: {
    host: phrases('最后三十秒！有票的现在上！/最后半分钟了家人们，冲一冲！/倒计时了，别停别停！'),
    guests: phrases(`
最后三十秒！/快快快/别停别停/就是现在！/冲啊啊啊/倒数了倒数了/不敢看了/手都抖了/全上全上/能不能守住/偷塔偷塔/紧张死了
`),
  },
  won: {
    host: phrases('赢了！谢谢每一位上票的家人/太给力了你们！对面准备接受惩罚咯/这局是大家的功劳，鞠躬！'),
    guests: phrases(`
赢了赢了！/我们{host}最棒/今晚有排面/太刺激了/惩罚惩罚/选个好玩的惩罚/对面要做什么/MVP大气/这局可以吹一年/赢得漂亮
`),
  },
  lost: {
    host: phrases('输了输了，愿赌服输，我来接受惩罚/差一点点，谢谢大家，下一局再来/没关系，有你们在就不算输'),
    guests: phrases(`
就差一点/没事没事，下局赢回来/{host}不哭/惩罚来了哈哈哈/学个小猫叫吧/唱首歌算惩罚/虽败犹荣/怪我，刚刚去倒水了/下一局我来/对面真的强
`),
  },
  drawn: { host: phrases('平局！谁也不用罚/打平了，这也太巧了吧'), guests: together },
  after: { host: phrases('休息一下，喝口水/这局打得开心，谢谢对面的朋友'), guests: together },
}
