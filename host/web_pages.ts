import { prizes } from './world/luck.ts'

/** The web pages that links of the client lead to. One plain look, Chinese texts, nothing from outside. */
interface Article {
  title: string
  paragraphs: string[]
  /** Buttons: their text, and the place in the client that they ask for. */
  ways?: [string, string][]
  /** Sells diamonds by itself. */
  offer?: { id: number; num: number }
  /** Takes what the reader writes, and screenshots. */
  takesFeedback?: boolean
}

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
  carrier: {
    title: '统一认证服务条款',
    paragraphs: [
      '运营商通过本机号码为您完成身份认证，不会读取您的通话与短信内容。',
      '认证只在您点按“一键登录”后进行。您也可以选择其他手机号码登录。',
    ],
  },
  voices: {
    title: '星澜新声季',
    paragraphs: [
      '唱出你的名字。每天晚上八点，歌手们轮流开播，听众为喜欢的声音点赞。',
      '每周点赞最多的三位歌手获得“周星”标志，在直播页亮一整周。',
    ],
    ways: [['去听歌', 'hallLive']],
  },
  newcomers: {
    title: '新人开播礼',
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
    paragraphs: ['为喜欢的主播点亮一颗星。守护期间，你的名字会出现在主播的星球上。'],
    ways: [['选一位主播', 'hallLive']],
  },
  weekend: {
    title: '周末连麦夜',
    paragraphs: ['周五晚八点，两位主播，一间直播间。听他们一起唱歌、聊天、玩游戏，不见不散。'],
    ways: [['看看谁在线', 'hallLive']],
  },
  stars: {
    title: '本周之星',
    paragraphs: [
      '每周日晚十点，收到礼物最多的主播成为下一周的“本周之星”，直播间封面会亮起标志。',
      '为喜欢的主播加油吧！请量力而行。',
    ],
    ways: [['看看上周冠军', 'lorvan://pname=personalhome&user=2001']],
  },
  convention: {
    title: '绿色直播公约',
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
    paragraphs: [
      '每送出一钻石的礼物，就得到一点经验；等级越高，升级需要的经验越多。',
      '十级以后，进入直播间时大家会看到你的名字；三十级以后，你的发言会带上彩色标志。',
      '等级不会降低，累了就歇一歇。',
    ],
    offer: { id: 1, num: 60 },
    ways: [['去看直播', 'hallLive']],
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
      '如何送礼物？在直播间右下角打开礼物面板，选择礼物后点按“赠送”。',
      '没有找到答案？请把遇到的问题告诉我们。',
    ],
    takesFeedback: true,
  },
}

const style = `body{margin:0 auto;max-width:640px;padding:20px 18px 48px;color:#2b2b33;background:#fff;
font:16px/1.75 "PingFang SC","Noto Sans CJK SC","Microsoft YaHei",sans-serif}
h1{font-size:21px;line-height:1.4;margin:4px 0 16px}p{margin:0 0 14px}
button{font:inherit;border:0;width:100%;display:block;margin:12px 0;padding:12px;border-radius:24px;background:#ff5382;color:#fff;cursor:pointer}
textarea{font:inherit;box-sizing:border-box;width:100%;padding:10px 12px;border:1px solid #ddd;border-radius:8px}
label{display:flex;flex-wrap:wrap;gap:4px 12px;margin:12px 0}input{font-size:14px;max-width:100%}`

const feedbackForm = `<form onsubmit="event.preventDefault(); this.outerHTML = '<p role=status>感谢您的反馈，我们会尽快处理。</p>'">
<textarea aria-label="问题描述" placeholder="请描述您遇到的问题" rows="4" maxlength="500" required></textarea>
<label>问题截图<input type="file" accept="image/*" multiple></label><button>提交</button></form>`

const escapeHtml = (text: string) => text.replace(/[&<>"']/g, sign => `&#${sign.charCodeAt(0)};`)

/** The host tells the page what became of the payment. */
const offerButton = ({ id, num }: { id: number; num: number }) => {
  const product = { id, product_id: `lorvan.diamonds.${num}`, pay_money: num * 10, kind: 0 }
  return `<button onclick='parent.postMessage({ pay: ${JSON.stringify(product)} }, location.origin)'>充值 ${num} 钻石</button>
<p id="outcome" role="status"></p><script>onmessage = event => { outcome.textContent = event.data.error_msg || '充值成功' }</script>`
}

const jumpTo = (place: string) => `parent.postMessage({ jump: '${place}' }, location.origin)`

/** "/host/web/<name>" gives the article of that name; `title` in the address names a page without one. */
export function webPage(url: URL): string {
  const name = url.pathname.split('/')[3] ?? ''
  const article = Object.hasOwn(articles, name) ? articles[name] : undefined
  const title = article?.title ?? (url.searchParams.get('title') || '星澜直播')
  const paragraphs = article?.paragraphs ?? ['活动正在准备中，敬请期待。']
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1"><title>${escapeHtml(title)}</title>
<style>${style}</style><h1>${escapeHtml(title)}</h1>
${paragraphs.map(text => `<p>${escapeHtml(text)}</p>`).join('\n')}
${(article?.ways ?? []).map(([text, jump]) => `<button onclick="${jumpTo(jump)}">${text}</button>`).join('\n')}
${article?.offer ? offerButton(article.offer) : ''}${article?.takesFeedback ? feedbackForm : ''}</html>`
}
