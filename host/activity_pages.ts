/** Games and events that rooms show in a popup. They are strangers to the client, and ask it for things as any may. */
interface Activity {
  /** Under which clients know what the page may do: 1 only sells, 2 gives way to the gift panel, others lie below it. */
  id: number
  /**
   * The last part of the page's address. It must differ between activities, because the first
   * match is taken.
   */
  name: string
  /**
   * Shown twice: as the title of the document and as the heading under the picture.
   */
  title: string
  /** In the folder of gifts. */
  picture: string
  /**
   * Start and end of the gradient behind the page, as CSS colours.
   */
  colours: [string, string]
  text: string
  /** Buttons: their text, and the message with its data. "{host}" is the broadcaster. */
  ways: [text: string, message: string, data?: string][]
  /** Shown when a payment is over. */
  thanks: string
}

/**
 * These texts go into the markup as they stand, and a message with its data also goes into a
 * single-quoted argument of an onclick attribute. Keep quotes, angle brackets and backslashes out
 * of them.
 */
export const activities: Activity[] = [
  {
    id: 1,
    name: 'fireworks',
    title: '烟花许愿',
    picture: 'fireworks',
    colours: ['#2b1a66', '#7a3fc4'],
    text: '在直播间充值，就为你放一场烟花。许个愿吧！',
    ways: [
      ['充值放烟花', 'Payment', 'room'],
      ['我的钱包', 'Payment'],
      ['回到直播间', 'WebviewControl', 'close'],
    ],
    thanks: '这场烟花是你的，愿望会实现的',
  },
  {
    id: 2,
    name: 'wishes',
    title: '心愿礼物',
    picture: 'wrapped-gift',
    colours: ['#ff5f8f', '#ff9a76'],
    text: '主播今天想收到玫瑰和奶茶。送什么都好，心意最重要。',
    ways: [
      ['去送礼物', 'GiftWall'],
      ['看看我的背包', 'GiftWall', 'backpack'],
      ['钻石不够？去充值', 'Payment', 'room'],
    ],
    thanks: '充值成功，去挑一份礼物吧',
  },
  {
    id: 3,
    name: 'planet',
    title: '守护星球',
    picture: 'ringed-planet',
    colours: ['#123a6b', '#2f8fb8'],
    text: '每位主播都有一颗星球。守护 Ta，完成任务还有礼物。',
    ways: [
      ['守护这位主播', 'JumpPage', 'lorvan://pname=invite_activity&live={host}'],
      ['看看主播的主页', 'JumpPage', 'lorvan://pname=personalhome&user={host}'],
      ['回到直播间', 'WebviewControl', 'close'],
    ],
    thanks: '谢谢你，星球又亮了一点',
  },
]

/**
 * The thanks are hidden by visibility rather than display, so they hold their place and nothing
 * jumps when the body gets the class "lit". That class also makes the picture burst three times.
 * The first button alone is white, so the first of an activity's ways is the one that stands out.
 */
const style = `body{margin:0;min-height:100vh;box-sizing:border-box;padding:28px 24px 48px;color:#fff;text-align:center;
font:16px/1.6 "PingFang SC","Noto Sans CJK SC","Microsoft YaHei",sans-serif;-webkit-tap-highlight-color:transparent}
img{width:132px;height:132px;animation:float 3s ease-in-out infinite alternate}
h1{margin:12px 0 6px;font-size:24px}p{margin:0 auto 22px;max-width:280px;opacity:.92}
button{display:block;width:100%;max-width:300px;margin:12px auto 0;padding:12px;border:0;border-radius:24px;font:inherit;
background:#ffffff2e;color:#fff}button:first-of-type{background:#fff;color:#5b2b8c;font-weight:600}button:active{opacity:.7}
output{display:block;visibility:hidden;min-height:26px;margin-top:18px;font-weight:600}
.lit output{visibility:visible}.lit img{animation:burst .6s ease-out 3}
@keyframes float{to{transform:translateY(-8px)}}@keyframes burst{50%{transform:scale(1.35) rotate(8deg)}}`

/** See docs/write_an_activity_page.md. */
const bridge = `window.KDFlutter ??= { postMessage: text => parent.postMessage(text, '*') }
addEventListener('message', ({ source, data }) => source === parent && window.receiveMessage?.(data))
const host = new URLSearchParams(location.search).get('live_ownerid') || ''
const ask = (message, data = '') => KDFlutter.postMessage(JSON.stringify({ message, data: data.replace('{host}', host) }))
function receiveMessage(text) {
  if (JSON.parse(text).type === 'paySuccess') document.body.className = 'lit'
}`

/** "/host/activity/<name>" */
export function activityPage(url: URL): string {
  // The slash belongs to the match, so only a whole last part counts: "/host/activity/planet"
  // finds the planet, "/host/activity/myplanet" finds nothing. The query plays no part, as
  // pathname leaves it out.
  const activity = activities.find(({ name }) => url.pathname.endsWith(`/${name}`))
  // An unknown name still gives a page that can be shown, not an error.
  if (!activity) return '<!doctype html><meta charset="utf-8"><p>活动已结束</p>'
  const { title, picture, colours, text, ways, thanks } = activity
  // A way without data calls ask with an empty text: the first button of "wishes" becomes
  // ask('GiftWall', ''). "{host}" stays in the markup and is filled in by ask in the browser, from
  // live_ownerid in the page's own address. With live_ownerid=1001, "live={host}" is sent as
  // "live=1001".
  const buttons = ways.map(
    ([label, message, data = '']) => `<button onclick="ask('${message}', '${data}')">${label}</button>`,
  )
  // The script may stand after the buttons because they need ask only once they are tapped. It
  // keeps a KDFlutter object that is already there, and otherwise posts to the parent window, so
  // the same page works in both surroundings.
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1"><title>${title}</title>
<style>${style}</style><body style="background:linear-gradient(160deg,${colours.join(',')})">
<img src="/host/gifts/${picture}.webp" alt=""><h1>${title}</h1><p>${text}</p>
${buttons.join('\n')}<output>${thanks}</output><script>${bridge}</script></html>`
}
