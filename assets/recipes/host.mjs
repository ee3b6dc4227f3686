// The world of the stand-in platform: its people, their rooms, the layers of its moving pictures, banners and gifts.
import { fileURLToPath } from 'node:url'
import { findEyes } from '../kit/eyes.mjs'
import { card, rimmed, wave } from '../kit/parts.mjs'
import { faceOf, person } from '../kit/people.mjs'
import { scenes } from '../kit/scenes.mjs'
import { circle, emoji, heart, linear, radial, rect, shadow, sparkle, svg, text } from '../kit/svg.mjs'

/** drawing | skin | hue of the clothes | hair | scene of the room | what the room is about | things in the foreground */
export const cast = `
woman-singer|light|335|black|stage_rose|sing|musical-note,rose
woman-tipping-hand|light|350|brown|cozy_peach|chat|hot-beverage,teddy-bear
man-singer|light||black|stage_azure|sing|guitar,musical-notes
princess|light|322|brown|garden|cosplay|bouquet,unicorn
woman-raising-hand|light|205|black|neon_pink|talk|headphone,bubble-tea
woman-artist|light||auburn|atelier|art|paintbrush,framed-picture
man-tipping-hand|light|212|black|game|game|joystick,trophy
woman-gesturing-ok|light|12|plum|stage_gold|dance|sparkling-heart,mirror-ball
woman-cook|light||black|kitchen|cook|shortcake,strawberry
man-raising-hand|light|158|brown|beach|travel|camera,coconut
woman-singer|medium-light|190||stage_violet|sing|violin,musical-score
woman-technologist|light|270|brown|neon_green|game|video-game,alien-monster
man-cook|light||black|kitchen|cook|steaming-bowl,dumpling
woman-tipping-hand|light|268|black|cozy_lilac|chat|cat,candle
woman-astronaut|light||black|space|science|telescope,alien
man-artist|light||black|atelier|art|crayon,artist-palette
woman-raising-hand|light|36|honey|garden|chat|sunflower,rabbit
woman-mage|light||black|space|magic|crystal-ball,black-cat
man-in-tuxedo|light||black|stage_gold|music|violin,rose
woman-teacher|light||brown|library|study|open-book,pencil
woman-gesturing-ok|light|332|rose|neon_pink|dance|high-heeled-shoe,fire
man-technologist|light||black|neon_green|game|game-die,headphone
woman-student|light||black|library|study|graduation-cap,notebook-with-decorative-cover
woman-tipping-hand|medium-light|162||cozy_mint|pets|dog,paw-prints
man-tipping-hand|light|345|auburn|cozy_peach|talk|studio-microphone,hot-beverage
woman-in-tuxedo|light|300|black|stage_azure|music|saxophone,musical-notes
woman-with-veil|light||black|garden|fashion|bouquet,ring
man-raising-hand|light|42|black|camp|outdoors|backpack,fire
woman-pilot|light||brown|beach|travel|airplane,world-map
woman-raising-hand|light|285|blue|neon_amber|music|drum,high-voltage
man-singer|light||brown|stage_violet|sing|studio-microphone,glowing-star
woman-health-worker|light||black|cozy_mint|health|green-apple,red-heart
woman-tipping-hand|light|18|auburn|kitchen|cook|croissant,hot-beverage
man-detective|light||black|library|talk|magnifying-glass-tilted-left,key
woman-elf|light||honey|garden|cosplay|bow-and-arrow,butterfly
woman-singer|light|15|auburn|stage_gold|sing|rose,glowing-star
man-juggling|light||black|stage_rose|magic|top-hat,joker
woman-gesturing-ok|medium-light|205||stage_azure|dance|ballet-shoes,mirror-ball
woman-farmer|light||brown|garden|outdoors|strawberry,hatching-chick
man-pilot|light||black|space|travel|rocket,compass
woman-superhero|light||black|neon_amber|cosplay|high-voltage,star
woman-raising-hand|light|340|brown|beach|travel|tropical-drink,sunglasses
man-tipping-hand|medium-light|265||cozy_lilac|pets|cat,fish
woman-artist|medium-light|||atelier|art|thread,scissors
woman-tipping-hand|light|210|plum|neon_pink|fashion|lipstick,handbag
man-teacher|light||brown|library|study|books,light-bulb
woman-juggling|light||black|stage_violet|magic|magic-wand,party-popper
woman-scientist|light||black|space|science|test-tube,dna
man-raising-hand|light|8|black|game|sport|basketball,sports-medal
woman-technologist|medium-light|||game|game|joystick,crown
woman-cook|medium-light|||kitchen|cook|cupcake,cherries
man-mage|light|||space|magic|crystal-ball,owl
woman-raising-hand|light|150|black|camp|outdoors|guitar,hot-beverage
prince|light||black|stage_rose|cosplay|crown,rose
woman-singer|light|262|blue|neon_green|sing|electric-plug,musical-note
woman-detective|light||auburn|library|talk|magnifying-glass-tilted-left,locked-with-key
man-gesturing-ok|light|12|black|stage_azure|dance|fire,sunglasses
woman-tipping-hand|light|45|black|beach|chat|lemon,cocktail-glass
woman-office-worker|light||black|cozy_mint|talk|briefcase,bubble-tea
man-farmer|light||brown|garden|outdoors|watermelon,dog
woman-vampire|light||black|neon_amber|cosplay|bat,red-heart
woman-gesturing-ok|light|272|honey|cozy_lilac|chat|pink-heart,moon-cake
man-superhero|light||black|game|cosplay|shield,high-voltage
woman-in-steamy-room|light|195|black|beach|health|lotus,candle
man-tipping-hand|light|95|honey|library|chat|headphone,hot-beverage`
  .trim()
  .split('\n')
  .map((line, i) => {
    // Fields are read by position, so an empty one must keep its bar, as in
    // man-singer|light||black. The last field is required, because it is split again below.
    const [base, skin, cloth, hairColor, scene, kind, things] = line.split('|')
    // The number comes from the place in the list and names the files, and the banners refer to
    // people by it. A line added in the middle renumbers everyone after it; one added at the end
    // leaves the others as they are.
    const id = String(i + 1).padStart(2, '0')
    // An empty hue becomes undefined, while the text 0 would still count as a hue, since a
    // non-empty string is truthy. The pattern asks for the whole word princess, so prince is not
    // taken as female.
    return {
      id,
      look: { base, skin, cloth: cloth ? +cloth : undefined, hairColor: hairColor || 'black' },
      scene,
      kind,
      things: things.split(','),
      female: /^(woman|princess)/.test(base),
    }
  })

/** Faces of those who watch: women and men by turns. drawing | skin | hue of the clothes | hair | thing */
const viewers = `
woman|light|340|brown|rose
man|light|210|black|basketball
woman-curly-hair|light|200|black|hot-beverage
man-beard|light|30|brown|camera
woman-red-hair|light|120||cat
man-curly-hair|light|150|black|guitar
woman|light|30|black|sunflower
man-white-hair|light|270||fish
woman-blonde-hair|light|290||bubble-tea
man|light|190|brown|bicycle
old-woman|light|320||tulip
man-bald|light|220||dog
girl|light|350|black|lollipop
man-blonde-hair|light|12||headphone
woman|light|170|plum|headphone
old-man|light|200||teacup-without-handle
woman-curly-hair|light|20|plum|butterfly
boy|light|200|black|video-game
woman|light|265|honey|strawberry
man-beard|light|120|black|fire
woman-white-hair|light|230||crescent-moon
man|light|345|auburn|pizza
woman-mechanic|light||brown|wrench
man-student|light||black|books
woman-shrugging|light|40|auburn|cookie
man-firefighter|light|||fire
woman-curly-hair|light|310|auburn|paw-prints
man-curly-hair|light|20|honey|soccer-ball
woman|light|220|blue|musical-notes
man-red-hair|light|90||tent
girl|light|190|auburn|teddy-bear
man-office-worker|light||black|briefcase`
  .trim()
  .split('\n')
  .map(line => {
    const [base, skin, cloth, hairColor, thing] = line.split('|')
    // The single thing is wrapped in a list, so portrait can read things[0] for viewers and cast
    // alike. There is no id here; the file number is taken from the position later on.
    return {
      look: { base, skin, cloth: cloth ? +cloth : undefined, hairColor: hairColor || 'black' },
      things: [thing],
    }
  })

/**
 * Each pair runs from the middle of the ground to its edge. The index wraps around the length of
 * this list, so adding a pair changes the colours of many existing portraits.
 */
const lights = [
  ['#FFD1DF', '#FF8FB4'],
  ['#D3E6FF', '#86B4FF'],
  ['#E6DAFF', '#AE8CF7'],
  ['#FFE9B8', '#FFB95E'],
  ['#CFF5E4', '#6FD0AC'],
  ['#FFD9C4', '#FF9C7A'],
  ['#D2F3FF', '#69C4EA'],
  ['#FBD3F5', '#DB84DE'],
]

/** The face fills the round that most views cut from the square. */
export function portrait({ look, things }, i) {
  const size = 160
  const [fx, fy, wide] = faceOf(look.base)
  // A drawing whose face is wider than 20 is made smaller, 153.6 instead of 185.6, so that a broad
  // head or hair does not overfill the square.
  const drawn = size * (wide > 20 ? 0.96 : 1.16)
  // The face is measured on a grid of 32, and k turns that into picture units. Subtracting fx * k
  // and fy * k below puts the face at (80, 84.8) whatever the drawing. With fx = 16 and k = 5.8
  // the drawing starts at x = -12.8 and ends at 172.8, over both sides of the square.
  const k = drawn / 32
  const ground = radial(0.5, 0.3, 0.85, ...lights[i % lights.length])
  const soft = shadow(4, '#3A1650', 0.25, 0, 3)
  // The cast pass their plain index and go through the three decorations in turn. Viewers pass i *
  // 3 + 1, which always leaves 1 here, so they all get the heart and the dot.
  const signs = [
    sparkle(30, 44, 7, { fill: '#fff', opacity: 0.85 }) +
      circle(134, 36, 5, { fill: '#fff', 'fill-opacity': 0.5 }),
    heart(130, 40, 15, { fill: '#fff', opacity: 0.75 }) +
      circle(28, 54, 4, { fill: '#fff', 'fill-opacity': 0.6 }),
    circle(80, 74, 62, { stroke: '#fff', 'stroke-width': 3, 'stroke-opacity': 0.5 }),
  ][i % 3]
  // Only an even index shows a thing. It sits outside the shadow group and is painted last, over
  // the shoulder at the lower right.
  const thing = i % 2 ? '' : emoji(things[0], { x: 112, y: 108, size: 38, turn: 8 })
  return {
    w: size,
    h: size,
    scale: 2,
    fine: 2,
    quality: 80,
    body: svg(
      size,
      size,
      `<defs>${ground.def}${soft.def}</defs>${rect(0, 0, size, size, 0, { fill: ground.fill })}${signs}<g ${soft.use}>${person(look, { x: size / 2 - fx * k, y: size * 0.53 - fy * k, size: drawn })}</g>${thing}`,
    ),
  }
}

/** A person in a place, cut off by the lower edge, with the things that the room is about. */
function inScene({ look, things }, scene, w, h, size, scale, quality) {
  // The person is placed at h - size * 0.91, so 9 percent of the drawing falls below the edge. On
  // a cover of 480 with a size of 322 that is about 29 units, which hides where the figure ends.
  const soft = shadow(7, '#12062E', 0.35, 0, 5)
  // This darkens just the lowest fifth, from 384 to 480 on a cover, and is painted last, so the
  // things in the foreground are darkened as well.
  const shade = linear(90, [0, '#000', 0], [1, '#000', 0.28])
  // Exactly two things are expected, the first for the left corner and the second for the right.
  // Their sizes follow the width, so covers and album pictures keep the same layout.
  const [left, right] = things
  return {
    w,
    h,
    scale,
    fine: 2,
    quality,
    body: svg(
      w,
      h,
      `${scenes[scene](w, h)}<defs>${soft.def}${shade.def}</defs><g ${soft.use}>${person(look, { x: (w - size) / 2, y: h - size * 0.91, size })}</g>
      <g ${soft.use}>${emoji(left, { x: w * 0.015, y: h - w * 0.27, size: w * 0.235, turn: -8 })}${emoji(right, { x: w * 0.765, y: h - w * 0.25, size: w * 0.215, turn: 8 })}</g>${rect(0, h * 0.8, w, h * 0.2, 0, { fill: shade.fill })}`,
    ),
  }
}

/**
 * This gives the place of the album picture by kind. Kinds that are not listed, such as cosplay or
 * pets, take one of four places by their position in the cast.
 */
const elsewhere = {
  sing: 'beach',
  dance: 'garden',
  chat: 'cozy_mint',
  talk: 'camp',
  game: 'cozy_lilac',
  art: 'garden',
  cook: 'cozy_peach',
  music: 'neon_amber',
  study: 'atelier',
  travel: 'camp',
}
const other = ({ scene, kind }, i) => {
  const place = elsewhere[kind] ?? ['beach', 'cozy_mint', 'garden', 'neon_pink'][i % 4]
  // The album must not repeat the room of the cover. Music leads to neon_amber, so a musician
  // whose room is already neon_amber gets the library. No place chosen above is the library, so
  // this way out cannot clash with the room.
  return place === scene ? 'library' : place
}

/** Performers have no ground, for a canvas that moves them. Plain clothes allow several poses of one person. */
const poses = { wave: 'raising-hand', heart: 'gesturing-ok', show: 'tipping-hand' }
/**
 * Only a woman or man drawn in one of the three poses gets more of them; a singer, a cook or the
 * princess gives an empty list. For woman-tipping-hand with id 02 the result is wave and heart, as
 * p02_wave and p02_heart, with the same skin, clothes and hair. Both the drawing and the index
 * call this, so their file names agree.
 */
const posesOf = ({ look, id }) => {
  const [, sex, pose] = look.base.match(/^(woman|man)-(.+)$/) ?? []
  if (!Object.values(poses).includes(pose)) return []
  return Object.entries(poses)
    .filter(([, name]) => name !== pose)
    .map(([name, drawing]) => ({
      name,
      file: `host/studio/p${id}_${name}.webp`,
      look: { ...look, base: `${sex}-${drawing}` },
    }))
}
/**
 * Nothing is painted behind the person, so the ground stays transparent. The eyes are later looked
 * for in these very pictures, so a change of framing here moves them in the index too.
 */
const cutOut = look => ({
  w: 320,
  h: 320,
  scale: 2,
  fine: 2,
  quality: 80,
  body: svg(320, 320, person(look, { size: 320 })),
})

/**
 * A name here is both the emoji to draw and the file name, and the index lists the same names in
 * this order.
 */
const props = [
  'studio-microphone',
  'musical-note',
  'musical-notes',
  'red-heart',
  'sparkling-heart',
  'glowing-star',
  'sparkles',
  'balloon',
  'cat',
  'dog',
  'guitar',
  'headphone',
  'mirror-ball',
  'party-popper',
  'rose',
  'hot-beverage',
]

/** Things of a life, for albums. */
const moments = [
  ['kitchen', 'steaming-bowl', 'chopsticks', 'dumpling'],
  ['cozy_peach', 'cat', 'yarn', 'fish'],
  ['beach', 'tropical-drink', 'sunglasses', 'spiral-shell'],
  ['camp', 'guitar', 'hot-beverage', 'tent'],
  ['garden', 'bicycle', 'tulip', 'butterfly'],
  ['library', 'open-book', 'glasses', 'hot-beverage'],
  ['kitchen', 'birthday-cake', 'wrapped-gift', 'balloon'],
  ['neon_pink', 'studio-microphone', 'headphone', 'musical-notes'],
  ['atelier', 'bouquet', 'love-letter', 'ribbon'],
  ['cozy_mint', 'dog', 'paw-prints', 'bone'],
  ['space', 'astronaut', 'telescope', 'flying-saucer'],
  ['cozy_lilac', 'teddy-bear', 'crescent-moon', 'bubble-tea'],
  ['beach', 'sailboat', 'dolphin', 'sun'],
  ['game', 'video-game', 'pizza', 'beverage-box'],
  ['kitchen', 'bubble-tea', 'strawberry', 'cookie'],
  ['garden', 'panda', 'pine-decoration', 'red-paper-lantern'],
]

function moment([scene, main, ...rest]) {
  const [w, h] = [270, 360]
  // The shadow is used on two groups, the main thing and the two in front. In a single group the
  // front things would cast no shadow on the main one.
  const soft = shadow(7, '#1A0B33', 0.4, 0, 7)
  // A round of light fading to nothing lifts the main thing off a busy scene. It is centred at
  // (135, 222), almost the middle of the emoji, which is (135, 220).
  const light = radial(0.5, 0.5, 0.5, [0, '#fff', 0.65], [1, '#fff', 0])
  return {
    w,
    h,
    scale: 2,
    quality: 72,
    body: svg(
      w,
      h,
      `${scenes[scene](w, h)}<defs>${soft.def}${light.def}</defs>${circle(135, 222, 128, { fill: light.fill })}<g ${soft.use}>${emoji(main, { x: 53, y: 138, size: 164 })}</g><g ${soft.use}>${emoji(rest[0], { x: 14, y: 262, size: 80, turn: -8 })}${emoji(rest[1], { x: 178, y: 268, size: 76, turn: 9 })}</g>`,
    ),
  }
}

/**
 * Each row holds the title, the line below it, two colours, the number of a person in the cast and
 * three emojis. That number counts from 1, like the file names, so 15 means the person in p15. The
 * order of the rows sets the numbers of the banner files.
 */
const banners = [
  [
    '星澜新声季',
    '唱出你的名字，全站打榜进行中',
    ['#FF6FA8', '#7A45FF'],
    1,
    ['studio-microphone', 'musical-notes', 'glowing-star'],
  ],
  [
    '新人开播礼',
    '首播七天，流量加倍',
    ['#FFB24D', '#FF4D6F'],
    5,
    ['wrapped-gift', 'party-popper', 'sparkles'],
  ],
  [
    '守护星球计划',
    '为喜欢的主播点亮一颗星',
    ['#4F7BFF', '#8A3FE0'],
    15,
    ['ringed-planet', 'red-heart', 'comet'],
  ],
  [
    '周末连麦夜',
    '周五晚八点，不见不散',
    ['#2B1B7A', '#C23FA6'],
    31,
    ['headphone', 'crescent-moon', 'musical-note'],
  ],
  ['绿色直播公约', '文明互动，安心陪伴', ['#3CCB9A', '#2F8FD9'], 39, ['shield', 'tulip', 'four-leaf-clover']],
]

function banner([title, line, colors, who, things]) {
  const [w, h] = [348, 86]
  const soft = shadow(3, '#1A0640', 0.35, 0, 3)
  const [main, a, b] = things
  // The person is 92 tall from y = 4 and so runs past the height of 86, which cuts the figure at
  // the lower edge. The title's rim takes the second colour of the ground, so it reads as part of
  // the card.
  const inside = `${circle(270, 40, 74, { fill: '#fff', 'fill-opacity': 0.14 })}${circle(270, 40, 52, { fill: '#fff', 'fill-opacity': 0.14 })}${wave(w, h, 70, 7, { fill: '#fff', 'fill-opacity': 0.14 })}${wave(w, h, 78, 5, { fill: '#fff', 'fill-opacity': 0.16 }, 0.8)}
    ${[
      [182, 18, 4],
      [204, 60, 3],
      [340, 14, 4],
      [10, 12, 3],
    ]
      .map(([x, y, r]) => sparkle(x, y, r, { fill: '#fff', opacity: 0.8 }))
      .join('')}
    <g ${soft.use}>${person(cast[who - 1].look, { x: 222, y: 4, size: 92 })}</g><g ${soft.use}>${emoji(main, { x: 298, y: 36, size: 46, turn: 8 })}${emoji(a, { x: 190, y: 42, size: 34, turn: -10 })}</g>${emoji(b, { x: 314, y: 6, size: 24 })}
    ${rimmed(17, 43, 29, title, { anchor: 'start', to: '#FFF1C9', rim: colors[1], width: 4.5, 'letter-spacing': 0.6 })}
    ${text(18, 64, 11.5, line, { anchor: 'start', weight: 500, fill: '#fff' })}`
  return {
    w,
    h,
    scale: 3,
    quality: 84,
    body: svg(w, h, `<defs>${soft.def}</defs>${card(w, h, 0, 12, colors, inside)}`),
  }
}

/**
 * The key is the emoji to draw and the file name; the value is the title that goes into the index.
 * Since the keys are not whole numbers, they keep the order written here, and so does the list of
 * gifts.
 */
const gifts = {
  rose: '玫瑰',
  'red-heart': '比心',
  'hot-beverage': '暖心咖啡',
  lollipop: '棒棒糖',
  'bubble-tea': '奶茶',
  'clapping-hands': '鼓掌',
  'glowing-star': '小星星',
  'ice-cream': '冰淇淋',
  cupcake: '小蛋糕',
  'teddy-bear': '抱抱熊',
  bouquet: '花束',
  'love-letter': '情书',
  balloon: '告白气球',
  'studio-microphone': '金话筒',
  lipstick: '口红',
  'birthday-cake': '生日蛋糕',
  'red-envelope': '红包',
  'kiss-mark': '么么哒',
  'magic-wand': '仙女棒',
  'high-heeled-shoe': '水晶鞋',
  ring: '钻戒',
  'gem-stone': '蓝宝石',
  crown: '皇冠',
  trophy: '冠军奖杯',
  'ferris-wheel': '摩天轮',
  'carousel-horse': '旋转木马',
  'racing-car': '跑车',
  sailboat: '游艇',
  'hot-springs': '温泉之旅',
  helicopter: '直升机',
  airplane: '私人飞机',
  castle: '梦幻城堡',
  unicorn: '独角兽',
  fireworks: '烟花盛典',
  rocket: '火箭',
  'ringed-planet': '星澜星球',
  dragon: '祥龙',
  'phoenix-bird': '凤凰',
  'shooting-star': '流星雨',
  'two-hearts': '心心相印',
  'four-leaf-clover': '四叶草',
  'money-bag': '福袋',
  'military-medal': '骑士勋章',
  'crossed-swords': '荣耀之剑',
  'wrapped-gift': '惊喜盒',
  'nesting-dolls': '套娃',
  oyster: '珍珠贝',
}

/**
 * The maker gets the item and its index and must return a list of pairs, even for one picture,
 * hence the double brackets below. flatMap removes one level; a bare pair would be taken apart and
 * fromEntries would throw on its string. If two pairs share a name, the later one wins.
 */
const each = (list, make) => Object.fromEntries(list.flatMap(make))

/**
 * The letters p, v and m keep people, viewers and moments apart where they share a folder. For the
 * album the things are copied before they are reversed, because reverse works in place and would
 * otherwise swap them for the cover and the portrait too.
 */
export const pictures = {
  ...each(cast, (one, i) => [
    [`host/people/p${one.id}.webp`, () => portrait(one, i)],
    [`host/covers/c${one.id}.webp`, () => inScene(one, one.scene, 360, 480, 322, 2, 76)],
    [
      `host/album/p${one.id}.webp`,
      () => inScene({ ...one, things: [...one.things].reverse() }, other(one, i), 270, 360, 290, 2, 70),
    ],
    [`host/studio/p${one.id}.webp`, () => cutOut(one.look)],
    ...posesOf(one).map(({ file, look }) => [file, () => cutOut(look)]),
  ]),
  ...each(viewers, (one, i) => [
    [`host/people/v${String(i + 1).padStart(2, '0')}.webp`, () => portrait(one, i * 3 + 1)],
  ]),
  ...each(Object.entries(scenes), ([name, draw]) => [
    [
      `host/stages/${name}.webp`,
      () => ({ w: 270, h: 585, scale: 2, quality: 78, body: svg(270, 585, draw(270, 585)) }),
    ],
  ]),
  ...each(props, name => [
    [
      `host/props/${name}.webp`,
      () => ({ w: 80, h: 80, scale: 3, fine: 2, body: svg(80, 80, emoji(name, { size: 80 })) }),
    ],
  ]),
  ...each(moments, (one, i) => [[`host/album/m${String(i + 1).padStart(2, '0')}.webp`, () => moment(one)]]),
  ...each(banners, (one, i) => [[`host/banners/b${i + 1}.webp`, () => banner(one)]]),
  ...each(Object.keys(gifts), name => [
    [
      `host/gifts/${name}.webp`,
      () => ({ w: 60, h: 60, scale: 3, body: svg(60, 60, emoji(name, { size: 60 })) }),
    ],
  ]),
}

/** A performer's picture with its eyes, found in what was drawn. */
const performer = async file => ({
  file: file.slice(5),
  eyes: await findEyes(fileURLToPath(new URL(`../../public/${file}`, import.meta.url))),
})

/**
 * The id becomes a number, so 01 turns into 1, while the paths keep the padded form. Paths are
 * relative to the host folder, which is why performer cuts the first five characters. Besides
 * still, poses holds only what posesOf gives, so for many people it has no other entry.
 */
const listed = async one => ({
  id: +one.id,
  gender: one.female ? 'female' : 'male',
  kind: one.kind,
  scene: one.scene,
  portrait: `people/p${one.id}.webp`,
  cover: `covers/c${one.id}.webp`,
  album: `album/p${one.id}.webp`,
  poses: {
    still: await performer(`host/studio/p${one.id}.webp`),
    ...Object.fromEntries(
      await Promise.all(posesOf(one).map(async ({ name, file }) => [name, await performer(file)])),
    ),
  },
})

/**
 * These paths repeat the numbering used for the pictures, such as m01 for the first moment and b1
 * for the first banner, so a change to either must be made in both. Promise.all keeps the order of
 * the cast, however long each search for eyes takes.
 */
const index = async () => ({
  people: await Promise.all(cast.map(listed)),
  stages: Object.fromEntries(Object.keys(scenes).map(name => [name, `stages/${name}.webp`])),
  props: props.map(name => `props/${name}.webp`),
  moments: moments.map((_, i) => `album/m${String(i + 1).padStart(2, '0')}.webp`),
  banners: banners.map(([title], i) => ({ file: `banners/b${i + 1}.webp`, title })),
  gifts: Object.entries(gifts).map(([name, title]) => ({ file: `gifts/${name}.webp`, title })),
})

/**
 * The pictures in host/studio must already lie in the public folder when this is called, because
 * the eyes are read from them there. A single failed search rejects the whole index.
 */
export const files = { 'host/index.json': async () => `${JSON.stringify(await index(), null, 1)}\n` }
