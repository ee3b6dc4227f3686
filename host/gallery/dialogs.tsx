/*
 * Offers a button for each kind of toast, dialog, picker and sheet, grouped under titles. A table
 * maps group and button names to functions, and the component at the end turns that table into
 * buttons. A tap passes the page's context to the function, which opens its sample. Pickers and
 * reason lists report the choice in a toast, so that a result can be seen without any further
 * page.
 */
import type { PageContext } from '../../src/platform/pages/page_state'
import { usePageContext } from '../../src/platform/pages/page_views'
import type { Route } from '../../src/platform/pages/route'
import { shared } from '../../src/platform/shared'
import { Button } from '../../src/ui/controls/button'
import { SettingsRowItem } from '../../src/ui/controls/settings_row_item'
import { showActionSheet } from '../../src/ui/dialogs/action_sheet'
import { CardDialog, cardRoute } from '../../src/ui/dialogs/card_dialog'
import { showConfirmDialog } from '../../src/ui/dialogs/confirm_dialog'
import { LoadingOverlay } from '../../src/ui/dialogs/loading_overlay'
import { Sheet, showSheet } from '../../src/ui/dialogs/sheet'
import { alternateToastPosition, showToast } from '../../src/ui/dialogs/toast'
import { showFollowAndRemind } from '../../src/ui/people/follow_and_remind_view'
import { pickDate } from '../../src/ui/pickers/date_picker'
import { pickRegion } from '../../src/ui/pickers/pick_region'
import { showWheelSheet } from '../../src/ui/pickers/wheel_sheet'
import { LONG, Samples } from './samples'

/**
 * The keys are the visible titles and labels, shown in the order written here. The functions use
 * `rows`, `tell`, `reasons` and `openSheet` from further down; that works because they run on a
 * tap, after the whole module was loaded.
 */
const groups: Record<string, Record<string, (context: PageContext) => void>> = {
  提示: {
    上方: context => showToast('验证码已发送', context),
    下方: context => showToast('网络请求失败，请稍后再试', context, alternateToastPosition),
    长提示: context => showToast(LONG, context),
    等待: context => {
      shared(LoadingOverlay).show(context, '正在上传日志，请耐心等待')
      // Hides the overlay after two seconds, as no work stands behind it that could end.
      setTimeout(() => shared(LoadingOverlay).hide(), 2000)
    },
    关注成功: context => showFollowAndRemind(context, { id: 2001, nick: '晚风小鹿' }, 1001),
  },
  对话框: {
    两个按钮: context => {
      showConfirmDialog(context, '是否切换直播间', { onConfirm: () => showToast('已切换', context) })
    },
    一个按钮: context => {
      // A single text in `buttonTexts` leaves one button, and the text three times over tests a
      // tall dialog.
      showConfirmDialog(context, LONG.repeat(3), { buttonTexts: ['确定'] })
    },
    带标题: context => {
      showConfirmDialog(context, LONG, { title: '上传完成', buttonTexts: ['确定'] })
    },
    解释: context => {
      // Gets the route it is shown in, so that both buttons can close exactly this card.
      const build = (route: Route) => (
        <CardDialog title="您的账号尚未手机认证" text={LONG}>
          <Button onTap={() => route.close()}>去认证</Button>
          <Button look="plain" onTap={() => route.close()}>
            暂不认证
          </Button>
        </CardDialog>
      )
      context.openOver(cardRoute({ build }))
    },
    倒计时: context => {
      showConfirmDialog(context, '你已被禁言', { countdown: 5 })
    },
  },
  选择: {
    浅色: context => showActionSheet(context, reasons(context)),
    深色: context => showActionSheet(context, reasons(context), { dark: true }),
    危险: context =>
      showActionSheet(context, [{ label: '拉黑', isDestructive: true }], {
        message: '拉黑之后，对方不能给你发送任何消息。',
      }),
  },
  选择器: {
    // The index counts from 0, so 4 starts the wheel at '本科'. `onChanged` gives an index too,
    // which is turned back into its text for the toast.
    滚轮: context =>
      showWheelSheet(context, { label: '学历', rows, index: 4, onChanged: row => tell(context, rows[row]) }),
    日期: async context => {
      // Months count from 0: the range begins on 1 January 1950, and the start below is 18 June
      // 1999. The end is made on each tap, so it is the current day even if the page stays open
      // for long.
      const range = { from: new Date(1950, 0, 1), to: new Date() }
      const date = await pickDate(context, { title: '生日', start: new Date(1999, 5, 18), ...range })
      // Without a date the chain yields undefined, and `tell` then shows nothing.
      tell(context, date?.toLocaleDateString('zh-CN'))
    },
    地区: async context => {
      const region = await pickRegion(context, { title: '现居', start: '浙江省杭州市西湖区' })
      // Joins the region's values with spaces, in the order of the object's keys. An empty result
      // is passed on as it is, so no toast appears.
      tell(context, region && Object.values(region).join(' '))
    },
  },
  弹层: {
    // No height is given here, unlike in the next two samples, so the sheet is left to its four
    // rows.
    随内容高: context => openSheet(context, { rows: 4 }),
    固定高: context => openSheet(context, { rows: 30, height: 450 }),
    深色弹层: context => openSheet(context, { rows: 30, height: 450, dark: true }),
    输入: context => {
      // The builder gets the route, which both buttons close. The input is not bound to any state,
      // so what is typed is not kept.
      showSheet(context, route => (
        <Sheet
          title="昵称"
          left={
            <Button look="plain" size="small" onTap={() => route.close()}>
              取消
            </Button>
          }
          right={
            <Button look="yellow" size="small" onTap={() => route.close()}>
              保存
            </Button>
          }
        >
          <input
            style={{ width: '100%', height: 64, padding: '0 16px' }}
            placeholder="填写昵称"
            aria-label="昵称"
          />
        </Sheet>
      ))
    },
  },
}

const rows = ['小学', '初中', '高中', '大专', '本科', '硕士', '博士']
/**
 * The check comes first because String would turn a missing choice into the text "undefined" or
 * "null".
 */
const tell = (context: PageContext, choice: unknown) => choice && showToast(String(choice), context)

/**
 * A function and not a constant, since each handler needs the context of the page that was tapped.
 */
const reasons = (context: PageContext) =>
  ['侮辱谩骂', '色情低俗', '政治谣言', '其他'].map(label => ({
    label,
    onTap: () => showToast(label, context),
  }))

function openSheet(context: PageContext, look: { rows: number; height?: number; dark?: boolean }): void {
  // Only `rows` is used up here; `height` and `dark` go on to the Sheet as props. Inside this
  // function the count hides the list of the same name above.
  const { rows, ...sheet } = look
  showSheet(context, () => (
    <Sheet title="在线列表" showBack {...sheet}>
      <div style={{ padding: '0 16px' }}>
        {Array.from({ length: rows }, (_, row) => `第 ${row + 1} 位`).map(title => (
          <SettingsRowItem key={title} title={title} valueText="查看" onTap={() => {}} />
        ))}
      </div>
    </Sheet>
  ))
}

export function Dialogs() {
  // Taken during render, as hooks must be, and then kept by the tap handlers below.
  const context = usePageContext()
  // Titles and names serve as React keys. They are keys of an object already, so none can occur
  // twice within its group.
  return Object.entries(groups).map(([title, dialogs]) => (
    <Samples key={title} title={title}>
      {Object.entries(dialogs).map(([name, show]) => (
        <Button key={name} look="yellow" onTap={() => show(context)}>
          {name}
        </Button>
      ))}
    </Samples>
  ))
}
