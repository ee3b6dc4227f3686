/*
 * Turns an address into a complete HTML page. webPage picks an article by a name in the path and
 * sets its texts, steps, notes and buttons around the reader's facts, which factsIn takes from the
 * same address. Most articles are plain data; a few name a view function that draws something from
 * those facts. Buttons that lead somewhere or sell something only post a message to the parent
 * window, which has to act on it. Fixed texts are escaped while the page is put together, whereas
 * views hand over finished HTML.
 */
import { escapeHtml } from './escape_html.ts'
import { broadcasterLevelView, levelView } from './level_views.ts'
import { factsIn, type PageFacts } from './page_facts.ts'
import { guardianship } from './world/guardianship.ts'
import { prizes } from './world/luck.ts'

/** The web pages that links of the client lead to. One look, Chinese texts, nothing from outside. */
interface Article {
  title: string
  /** Above the title: the number of a banner of the hall. */
  banner?: number
  /**
   * Plain text, as webPage escapes it. The list may be empty: "level" then has no text card and
   * goes from its title straight to its view.
   */
  paragraphs: string[]
  /** What one does, in this order: a title, and more about it. */
  steps?: [string, string][]
  /** Drawn from what is known of the reader, below the text. */
  view?: (facts: PageFacts) => string
  /**
   * Buttons: their text, and the place in the client that they ask for. "hallLive" and "discovery" are known to pages
   * that were opened from a banner only; "live" and "star" are a live room and the best of last week.
   */
  ways?: [string, string][]
  /** Rules, in small points below everything. */
  notes?: string[]
  /** Sells diamonds by itself. */
  offer?: { id: number; num: number }
  /** Takes what the reader writes, and screenshots. */
  takesFeedback?: boolean
}

/**
 * The keys are the names in the address, so renaming one breaks the links to it. The texts are
 * built once, when the module loads, so guardianship and prizes have to be ready by then.
 * guardianChoice can be named here, above its place, because it is a function declaration; a const
 * would throw. Chances are counted in hundredths of a percent: 250 would read 2.5%.
 */
const articles: Record<string, Article> = {
  agreement: {
    title: '星澜直播服务协议',
    paragraphs: [
      '欢迎使用星澜直播。使用本服务前，请您仔细阅读并理解以下内容。',
      '一、账号。您可以使用手机号或第三方账号登录。账号归您本人使用，请妥善保管验证码，不要告诉他人。',
      '二、内容。请文明发言，尊重主播与其他用户。违规内容会被删除，情节严重的账号会被限制使用。',
      '三、虚拟物品。礼物与钻石仅在本平台内使用。未满十八周岁的用户请在监护人陪同下使用本服务。',
      '四、联系我们。您可以在“我的”页面找到客服，我们会在一个工作日内回复。',
    ],
  },
  privacy: {
    title: '星澜直播隐私政策',
    paragraphs: [
      '我们只收集提供服务所必需的信息，并说明每一项的用途。',
      '一、手机号用于登录与找回账号。',
      '二、位置只用于展示同城主播，您可以随时在系统设置中关闭。',
      '三、相册与相机只在您主动选择图片、拍摄或开播时使用。',
      '四、您可以随时查看、更正或注销您的账号。',
    ],
  },
  recharge: {
    title: '星澜直播充值协议',
    paragraphs: [
      '一、钻石。充值得到的钻石只能在本平台内使用，用来赠送礼物、发送弹幕和开通蜜友，不能兑换成现金。',
      '二、到账。付款成功后，钻石会立即进入您的钱包。没有到账时，请在“账单”中核对，并联系客服。',
      '三、退款。已经使用的钻石不予退还。未成年人未经监护人同意的充值，监护人可以申请退款。',
      '四、请量力而行，理性消费。',
    ],
  },
  broadcasting: {
    title: '星澜主播开播协议',
    paragraphs: [
      '一、身份。主播须年满十八周岁，并完成手机号验证与实名认证。一个身份只能用于一个账号。',
      '二、内容。直播内容由主播负责，须遵守法律法规与《绿色直播公约》。违规的直播间会被关闭。',
      '三、收益。观众赠送的礼物计入主播的收益，可以在“主播中心”的收益明细中查看。',
      '四、公会。加入公会的主播，收益的结算方式由双方另行约定。',
    ],
  },
  carrier: {
    title: '统一认证服务条款',
    paragraphs: [
      '运营商通过本机号码为您完成身份认证，不会读取您的通话与短信内容。',
      '认证只在您点按“一键登录”后进行。您也可以选择其他手机号码登录。',
    ],
  },
  voices: {
    title: '星澜新声季',
    banner: 1,
    paragraphs: [
      '唱出你的名字。每天晚上八点，歌手们轮流开播，听众为喜欢的声音点赞。',
      '周末的连麦夜，最受欢迎的歌手们会一起唱歌。',
    ],
    ways: [['去听歌', 'live']],
  },
  newcomers: {
    title: '新人开播礼',
    banner: 2,
    paragraphs: [
      '首播七天内，新主播会出现在更多人的直播页上。',
      '喜欢谁，就点一下关注，下次开播时你会第一个知道。',
    ],
    ways: [
      ['去看直播', 'hallLive'],
      ['去发现页逛逛', 'discovery'],
    ],
  },
  guardians: {
    title: '守护星球计划',
    banner: 3,
    paragraphs: [
      `为喜欢的主播点亮一颗星：选一位主播，${guardianship.hours} 小时内完成守护任务，就能领取礼物。`,
    ],
    view: guardianChoice,
  },
  guarding: {
    title: '守护星主播 · 活动详情',
    banner: 3,
    paragraphs: [],
    steps: [
      ['选一位主播', '可以一键绑定当前主播，也可以填写主播的 uid。确认后不可修改，每人只能参加一次。'],
      ['关注 Ta', '在主播的资料页或直播间点按“关注”。'],
      [`送出 ${guardianship.diamonds} 澜钻的礼物`, '任意礼物都可以，从绑定之后开始计算。'],
      [
        `领取 ${guardianship.reward.name} × ${guardianship.reward.count}`,
        '完成全部任务后回到活动页领取，礼物会放进你的包裹。',
      ],
    ],
    notes: [
      `任务从绑定时开始倒计时，${guardianship.hours} 小时内没有完成，活动就结束了。`,
      '请理性消费，量力而行。未成年人不得参与。',
    ],
  },
  weekend: {
    title: '周末连麦夜',
    banner: 4,
    paragraphs: ['周五晚八点，两位主播，一间直播间。听他们一起唱歌、聊天、玩游戏，不见不散。'],
    ways: [['看看谁在线', 'hallLive']],
  },
  stars: {
    title: '周星',
    paragraphs: [
      '一周里收到礼物最多的三位主播，会在下一周成为“周星”，直播间封面亮起标志。新的一周从星期一开始。',
      '为喜欢的主播加油吧！请量力而行。',
    ],
    ways: [['看看上周冠军', 'star']],
  },
  convention: {
    title: '绿色直播公约',
    banner: 5,
    paragraphs: [
      '一、尊重每一个人，文明互动。',
      '二、理性消费，量力而行。',
      '三、未成年人请在监护人陪同下使用，并开启青少年模式。',
      '四、看到不合适的内容，请随时举报，我们会尽快处理。',
    ],
  },
  luck: {
    title: '幸运礼物说明',
    paragraphs: [
      '送出“幸运”栏里的礼物，有机会获得数倍价格的钻石，直接放进你的钱包。每一份礼物单独计算：',
      ...prizes.map(([times, chances]) => `${times} 倍：${chances / 100}%`),
      '中奖全凭运气，送得再多也不会更容易。请量力而行，未成年人不得参与。',
    ],
  },
  boxes: {
    title: '盲盒说明',
    paragraphs: [
      '打开之前，谁也不知道里面是什么礼物。打开后，礼物会直接送给主播。',
      '多数时候里面的礼物比盒子便宜一些，偶尔会贵上好几倍。请量力而行。',
    ],
  },
  nobles: {
    title: '贵族说明',
    paragraphs: [
      '一个月内送出 10000 钻石的礼物，即可成为骑士。送得越多，等级越高。',
      '贵族进入直播间时，大家会看到专属的进场效果；名字带有颜色，还可以赠送“贵族”栏里的礼物。',
      '请理性消费，量力而行。',
    ],
  },
  level: {
    title: '我的等级',
    view: levelView,
    paragraphs: [],
    notes: [
      '每送出一钻石的礼物，就得到一点经验；等级越高，升级需要的经验越多。',
      '等级不会降低，累了就歇一歇。',
    ],
    offer: { id: 1, num: 60 },
    ways: [['去看直播', 'live']],
  },
  broadcaster_level: {
    title: '主播等级',
    view: broadcasterLevelView,
    paragraphs: [],
    notes: [
      '主播等级由粉丝数决定，粉丝增加时立即升级，减少时也会降低。',
      '等级高的主播，在搜索结果里排得更靠前。',
      '按时开播、和大家聊天，是最好的升级办法。',
    ],
  },
  about: {
    title: '关于我们',
    paragraphs: [
      '星澜直播是一个看直播、交朋友的地方。每天晚上，几十位主播在这里唱歌、跳舞、聊天、打游戏。',
      '服务协议、隐私政策与充值协议，可以在登录页和充值页随时查看。',
      '客服邮箱：kefu@xinglan.example，我们会在一个工作日内回复。',
    ],
  },
  log: {
    title: '运行日志',
    paragraphs: ['日志已经收到。把这个页面的地址发给客服，他们就能找到问题。'],
  },
  help: {
    title: '帮助与反馈',
    paragraphs: [
      '收不到验证码？请确认手机号填写正确，并查看短信是否被拦截。',
      '如何关注主播？在直播间左上角点按“关注”，开播时会收到提醒。',
      '如何送礼物？在直播间右下角打开礼物面板，选择礼物后点按“发送”。',
      '没有找到答案？请把遇到的问题告诉我们。',
    ],
    takesFeedback: true,
  },
}

/**
 * Some rules depend on the order in which webPage sets things. "#outcome~button" reaches only
 * buttons that follow the result of a payment, so on "level" the button to a live room is white
 * below the pink one for diamonds.
 */
const style = `body{margin:0 auto;max-width:640px;padding:16px 16px 48px;color:#303030;background:#f4f8f9;
font:16px/1.7 "PingFang SC","Noto Sans CJK SC","Microsoft YaHei",sans-serif;-webkit-tap-highlight-color:transparent}
.banner{display:block;width:100%;margin:0 0 16px;border-radius:12px}
h1{margin:4px 4px 14px;font-size:21px;line-height:1.4}h2{margin:0 0 10px;font-size:16px}
.card{margin:0 0 12px;padding:16px;border-radius:14px;background:#fff}.card>:last-child{margin-bottom:0}p{margin:0 0 12px}
button{display:block;box-sizing:border-box;width:100%;margin:12px 0 0;padding:11px;border:0;border-radius:24px;font:inherit;
background:#ff5382;color:#fff;cursor:pointer}button:active{opacity:.75}#outcome~button{background:#fff;color:#ff5382}
ol,ul{margin:0;padding:0;list-style:none}ol{counter-reset:step}
ol li{position:relative;min-height:30px;margin:0 0 18px;padding-left:44px;counter-increment:step}
ol li::before{position:absolute;top:0;left:0;width:30px;border-radius:50%;background:linear-gradient(135deg,#ff7fae,#8a4de8);
color:#fff;content:counter(step);font-weight:600;line-height:30px;text-align:center}
ol b{display:block;line-height:30px}ol span,.notes{color:#77757f;font-size:14px}
.notes li{position:relative;margin:0 0 6px;padding-left:14px}.notes li::before{position:absolute;left:2px;content:"·"}
.hero{margin:0 0 12px;padding:20px;border-radius:16px;background:linear-gradient(120deg,#ff7fae,#a450e0 60%,#6b4df0);color:#fff}
.hero strong{display:block;font-size:30px;line-height:1.3}.hero small{font-size:14px;opacity:.92}
.bar{height:8px;margin:14px 0 8px;overflow:hidden;border-radius:4px;background:#ffffff40}
.bar i{display:block;height:100%;border-radius:4px;background:#fff}
.badges{display:grid;grid-template-columns:repeat(auto-fit,minmax(140px,1fr));gap:8px}
.badges li{display:flex;align-items:center;gap:10px;padding:8px 10px;border-radius:10px;background:#f7f6fa;font-size:14px}
.badges .now{background:#ffe8ef;font-weight:600}.badges img{width:46px}
.rows{grid-template-columns:1fr}.badges span{margin-left:auto;color:#77757f;font-weight:400}
.mic{box-sizing:border-box;width:44px;height:19px;padding-right:6px;border-radius:10px;background-size:100% 100%;color:#fff;
font:600 12px/19px sans-serif;text-align:right}
.people{display:grid;grid-template-columns:repeat(3,minmax(0,1fr));gap:16px 8px}
.people button{margin:0;padding:0;background:none;color:inherit;font-size:14px}
.people img{display:block;width:72px;height:72px;margin:0 auto 6px;border-radius:50%;object-fit:cover}
.people span{display:block;overflow:hidden;text-overflow:ellipsis;white-space:nowrap}
textarea{font:inherit;box-sizing:border-box;width:100%;padding:10px 12px;border:1px solid #ddd;border-radius:8px}
label{position:relative;display:block;margin:12px 0;color:#ff5382}input{position:absolute;inset:0;opacity:0}`

/**
 * preventDefault keeps the browser from loading another page, and the form then replaces itself
 * with the thanks; what was written is not sent. An empty text never gets that far, as the field
 * is required. The span has to stay directly before the input, which finds it as its previous
 * sibling to show the number of screenshots.
 */
const feedbackForm = `<form onsubmit="event.preventDefault(); this.outerHTML = '<p role=status>感谢您的反馈，我们会尽快处理。</p>'">
<textarea aria-label="问题描述" placeholder="请描述您遇到的问题" rows="4" maxlength="500" required></textarea>
<label><span>＋ 添加问题截图</span><input type="file" accept="image/*" multiple
onchange="previousElementSibling.textContent = '已添加 ' + files.length + ' 张截图'"></label><button>提交</button></form>`

/** The host tells the page what became of the payment. */
const offerButton = ({ id, num }: { id: number; num: number }) => {
  // An offer of 60 diamonds gives the product_id "lorvan.diamonds.60" and a pay_money of 600.
  const product = { id, product_id: `lorvan.diamonds.${num}`, pay_money: num * 10, kind: 0 }
  // The attribute stands in single quotes because the JSON is full of double ones; the product
  // holds only numbers and a fixed prefix, so no apostrophe can end it early. The answer comes
  // back as a message: its error_msg is shown if it has one, and the text for success otherwise.
  // The script reaches the paragraph through its id, "outcome".
  return `<button onclick='parent.postMessage({ pay: ${JSON.stringify(product)} }, location.origin)'>充值 ${num} 钻石</button>
<p id="outcome" role="status"></p><script>onmessage = event => { outcome.textContent = event.data.error_msg || '充值成功' }</script>`
}

/** What a tap does to get to a place in the client. */
const jumpTo = (place: string) =>
  escapeHtml(`parent.postMessage({ jump: ${JSON.stringify(place)} }, location.origin)`)

function placeOf(name: string, { lives: [live], starUid }: PageFacts): string {
  if (name === 'star') return `lorvan://pname=personalhome&user=${starUid}`
  // Other names, such as "discovery", pass unchanged and are left to the receiver of the message.
  if (name !== 'live') return name
  // With nobody live there is no room to link to, so the button asks for the hall instead.
  return live ? `lorvan://pname=open_live&live=${live.id}&user=${live.uid}` : 'hallLive'
}

/** Broadcasters who are live, to be guarded with one tap. */
function guardianChoice({ lives }: PageFacts): string {
  // `live` carries the uid of the broadcaster in this link, not the id of the room as in placeOf.
  // Nick and portrait come from the address, so both are escaped, one as text and one inside a
  // quoted attribute.
  const people = lives.map(
    ({ uid, nick, portrait }) =>
      `<button onclick="${jumpTo(`lorvan://pname=invite_activity&live=${uid}`)}"><img src="${escapeHtml(portrait)}" alt="">
<span>${escapeHtml(nick)}</span></button>`,
  )
  // Without anybody live the heading goes, too, and the page keeps only its paragraph.
  return people.length > 0 ? card(`<h2>选一位主播</h2><div class="people">${people.join('')}</div>`) : ''
}

/**
 * Gives nothing for an empty string, so callers can pass what they have without leaving an empty
 * white box on the page.
 */
const card = (inside: string) => (inside ? `<section class="card">${inside}</section>` : '')
/**
 * Expects finished HTML and escapes nothing: texts have to be escaped before, as webPage does with
 * steps and notes.
 */
const list = (items: string[]) => items.map(item => `<li>${item}</li>`).join('')

/** "/host/web/<name>" gives the article of that name; `title` in the address names a page without one. */
export function webPage(url: URL): string {
  // "/host/web/level" splits into "", "host", "web" and "level", hence the index 3. A shorter path
  // gives '', which names no article.
  const name = url.pathname.split('/')[3] ?? ''
  // hasOwn keeps names that every object inherits, such as "constructor", from passing for
  // articles. An empty `title` counts as none, because || skips it.
  const article: Article = (Object.hasOwn(articles, name) && articles[name]) || {
    title: url.searchParams.get('title') || '星澜直播',
    paragraphs: ['活动正在准备中，敬请期待。'],
  }
  // Only the lists get defaults, so that they can be mapped without a check; the other optional
  // fields stay undefined and are tested where they are used.
  const { title, banner, paragraphs, steps = [], view, notes = [], ways = [], offer, takesFeedback } = article
  // Read once for the view and the buttons, so both speak of the same broadcasters.
  const facts = factsIn(url)
  const text = paragraphs.map(paragraph => `<p>${escapeHtml(paragraph)}</p>`).join('')
  const todo = steps.map(([what, more]) => `<b>${escapeHtml(what)}</b><span>${escapeHtml(more)}</span>`)
  // What a view returns goes in as it is, so a new view has to escape whatever it takes from the
  // facts. The labels of `ways` are not escaped either and have to stay fixed texts. The offer
  // must come before the ways for the style of the buttons to work. A banner of 3 loads
  // "/host/banners/b3.webp".
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1"><title>${escapeHtml(title)}</title>
<style>${style}</style>${banner ? `<img class="banner" src="/host/banners/b${banner}.webp" alt="">` : ''}
<h1>${escapeHtml(title)}</h1>${card(text + (takesFeedback ? feedbackForm : ''))}
${view?.(facts) ?? ''}${card(todo.length > 0 ? `<ol>${list(todo)}</ol>` : '')}
${card(notes.length > 0 ? `<ul class="notes">${list(notes.map(escapeHtml))}</ul>` : '')}
${offer ? offerButton(offer) : ''}
${ways.map(([label, place]) => `<button onclick="${jumpTo(placeOf(place, facts))}">${label}</button>`).join('\n')}</html>`
}
