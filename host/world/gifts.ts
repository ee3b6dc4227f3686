export interface Gift {
  id: number
  name: string
  /** Diamonds. */
  price: number
  picture: string
}

/** Name of the picture, name, price. */
const goods = `
rose 玫瑰 1|red-heart 比心 1|clapping-hands 鼓掌 2|glowing-star 小星星 5|lollipop 棒棒糖 5|hot-beverage 暖心咖啡 9
bubble-tea 奶茶 10|ice-cream 冰淇淋 10|cupcake 小蛋糕 19|kiss-mark 么么哒 20|love-letter 情书 28|balloon 告白气球 52
teddy-bear 抱抱熊 66|bouquet 花束 99|magic-wand 仙女棒 99|studio-microphone 金话筒 128|lipstick 口红 166
birthday-cake 生日蛋糕 188|red-envelope 红包 200|high-heeled-shoe 水晶鞋 266|two-hearts 心心相印 299|ring 钻戒 520
gem-stone 蓝宝石 666|trophy 冠军奖杯 888|crown 皇冠 999|carousel-horse 旋转木马 1314|ferris-wheel 摩天轮 1666
racing-car 跑车 1888|sailboat 游艇 2888|hot-springs 温泉之旅 3000|helicopter 直升机 3344|shooting-star 流星雨 3999
unicorn 独角兽 5200|airplane 私人飞机 6666|fireworks 烟花盛典 8888|castle 梦幻城堡 9999|rocket 火箭 10000
ringed-planet 星澜星球 13140|phoenix-bird 凤凰 16888|dragon 祥龙 18888
`
  .trim()
  .split(/[|\n]/)

/** The cheapest first. */
export function makeGifts(site: string): Gift[] {
  return goods.map((line, index) => {
    const [picture, name = '', price] = line.split(' ')
    return { id: 101 + index, name, price: Number(price), picture: `${site}gifts/${picture}.webp` }
  })
}
