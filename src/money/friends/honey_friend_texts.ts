/** A paragraph of rules; those that go on from the one before have no number. */
interface RuleRow {
  rowId: string
  rowDetails: string
}

const rows = (...texts: [rowId: string, rowDetails: string][]): RuleRow[] =>
  texts.map(([rowId, rowDetails]) => ({ rowId, rowDetails }))

export const Rule = { HoneyFriend: 0, PayHoneyFriend: 1 } as const
export type Rule = (typeof Rule)[keyof typeof Rule]

/** What close friends are, by `Rule`: for broadcasters, and for those who pay. */
export const ruleTexts: readonly (readonly RuleRow[])[] = [
  rows(
    ['1.', '蜜友为主播和用户之间的亲密关系，用户可通过充值钻石的方式开通主播蜜友关系；'],
    [
      '2.',
      '主播蜜友功能：主播发布照片/视频时增加查看权限，公开或蜜友可见；开通蜜友的用户可查看您发布的私密照片/视频哦（更多蜜友特权持续开放中）',
    ],
    ['', '主播个人主页增加私密档案tab,内容仅蜜友可见'],
    ['', '主播需要尽快上传自己的私密照片/视频哦，这样私密档案中才有用户可查看的内容哦～'],
  ),
  rows(
    ['1.', '蜜友是什么？'],
    ['', '蜜友是主播和用户之间的亲密关系，用户可以通过充值钻石的方式开通喜欢主播的蜜友；'],
    [
      '',
      '开通蜜友后可以查看该主播的私密档案，更多有料照片和视频一次看个够！开通就能和喜欢的主播进行更加亲密的互动哦～',
    ],
    ['2.', '蜜友如何开通？'],
    ['', '主播的个人主页-私密照片下开通该主播蜜友'],
    ['', '直播间公聊「瞧瞧主播私密档案」引导提示下开通该主播蜜友'],
    ['3.', '蜜友开通价格'],
    ['', '600钻石/月'],
    ['', '6000钻石/年'],
    ['4.', '您可以在个人中心-蜜友页查看您已开通的主播蜜友并为到期蜜友进行续费'],
  ),
]

export const guideLines: readonly string[] = [
  '1.什么是蜜友？',
  '蜜友是主播和用户之间的亲密关系，开通主播蜜友的用户可以拥有蜜友特权',
  '2.蜜友特权及特权生效范围',
  '私密档案免费看：开通该主播的蜜友即可查看主播发布的私密照片和视频啦～',
  '专属标识：开通蜜友即可拥有专属蜜友标识，公聊发言更炫酷~',
  '专属弹幕：开通蜜友即可免费发送蜜友专属弹幕啦',
  '以上特权只在购买的主播房间生效，用户可在蜜友-我开通的蜜友页选择是否佩戴专属标识',
  '3.开通蜜友方式',
  '主播私密档案下开通',
  '直播间公聊“瞧瞧主播私密档案”下开通',
  '4.蜜友价格及续费',
  '600钻石/月 6000钻石/年',
  '可在我的-开通的蜜友页面下进行蜜友续费',
]
