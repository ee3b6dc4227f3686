/** How a gift is seen in the room: as a bubble, as a Spine animation, or as a 3D film. */
export const seenAs = { bubble: 1, spine: 3, film: 4 } as const

export interface Gift {
  id: number
  name: string
  /** Diamonds. */
  price: number
  picture: string
  seenAs: (typeof seenAs)[keyof typeof seenAs]
  /** Where the animation or the film lies. The file is named like the picture from which it is made. */
  effect: string
  /** The noble rank that it takes; 0 for everyone. */
  rank: number
  /** May win diamonds. */
  lucky: boolean
}

/** A tab of the gift panel. */
export interface Shelf {
  name: string
  icon: string
  /** What lies here are boxes: nobody knows what is in them. */
  closed: boolean
  goods: Gift[]
}

/** Name of the picture, name, price; for some how they are seen, and the noble rank that they take. */
const shelves = {
  热门: `hot
    rose 玫瑰 1|red-heart 比心 1|clapping-hands 鼓掌 1|lollipop 棒棒糖 5|hot-beverage 暖心咖啡 9|ice-cream 冰淇淋 10
    bubble-tea 奶茶 10|cupcake 小蛋糕 19|kiss-mark 么么哒 20|love-letter 情书 28|balloon 告白气球 52
    teddy-bear 抱抱熊 66|bouquet 花束 99|studio-microphone 金话筒 128|lipstick 口红 166|birthday-cake 生日蛋糕 188`,
  幸运: `lucky
    glowing-star 幸运星 5|four-leaf-clover 四叶草 10|magic-wand 仙女棒 50|money-bag 福袋 88`,
  豪华: `grand
    red-envelope 红包 200|high-heeled-shoe 水晶鞋 266|two-hearts 心心相印 299|ring 钻戒 520 spine|gem-stone 蓝宝石 666
    trophy 冠军奖杯 888|crown 皇冠 999 spine|carousel-horse 旋转木马 1314 spine|ferris-wheel 摩天轮 1666 spine
    racing-car 跑车 1888 film|sailboat 游艇 2888 film|hot-springs 温泉之旅 3000|helicopter 直升机 3344 film
    shooting-star 流星雨 3999 spine|fireworks 烟花盛典 8888 film|castle 梦幻城堡 9999 spine`,
  贵族: `noble
    military-medal 骑士勋章 99 bubble 1|crossed-swords 荣耀之剑 366 bubble 1|unicorn 独角兽 5200 spine 2
    airplane 私人飞机 6666 film 4|rocket 火箭 10000 film 6|ringed-planet 星澜星球 13140 film 9
    phoenix-bird 凤凰 16888 spine 11|dragon 祥龙 18888 spine 14`,
  盲盒: `boxes
    wrapped-gift 惊喜盒 30|nesting-dolls 套娃 99|oyster 珍珠贝 520`,
}

const firstId = 101

export function makeShelves(site: string): Shelf[] {
  let nextId = firstId
  return Object.entries(shelves).map(([name, text]) => {
    const [icon = '', ...goods] = text.split(/\s*[|\n]\s*/)
    const make = (line: string): Gift => {
      const [picture, name = '', price, how = 'bubble', rank = 0] = line.split(' ')
      return {
        id: nextId++,
        name,
        price: Number(price),
        picture: `${site}gifts/${picture}.webp`,
        seenAs: seenAs[how as keyof typeof seenAs],
        effect: how === 'bubble' ? '' : `${site}effects/${picture}.${how}`,
        rank: Number(rank),
        lucky: icon === 'lucky',
      }
    }
    return { name, icon, closed: icon === 'boxes', goods: goods.map(make) }
  })
}

/** What can be given as it is, the cheapest first. */
export const giftsOf = (shelves: Shelf[]): Gift[] =>
  shelves
    .filter(({ closed }) => !closed)
    .flatMap(({ goods }) => goods)
    .sort((one, other) => one.price - other.price)

/** What costs little can be given by the hundred. */
export const isSmall = ({ price }: Gift): boolean => price < 100

/** A gift as services and letters tell of it. */
export const giftRecord = (gift: Gift) => ({
  gift_id: gift.id,
  gift_name: gift.name,
  gift_img: gift.picture,
  gold: gift.price,
  point: gift.price,
  exp: gift.price,
  gift_type: 1,
  batch: isSmall(gift) ? 1 : 0,
  res_id: 0,
  res_type: gift.seenAs,
  res_url: gift.effect,
})
