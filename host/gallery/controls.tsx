/*
 * Puts toasts, dialogs, action sheets, buttons, setting rows, text labels and empty views on one
 * scrolling sample page. Buttons in the first section open something over the page, using the
 * context taken at render; the rest is drawn directly. One long text is reused to show how the
 * parts cope with too much content.
 */
import { usePageContext } from '../../src/platform/page_views'
import { shared } from '../../src/platform/shared'
import { Button } from '../../src/ui/controls/button'
import { InputBox } from '../../src/ui/controls/input_box'
import { SettingsRowItem } from '../../src/ui/controls/settings_row_item'
import { showActionSheet } from '../../src/ui/dialogs/action_sheet'
import { showConfirmDialog } from '../../src/ui/dialogs/confirm_dialog'
import { LoadingOverlay } from '../../src/ui/dialogs/loading_overlay'
import { alternateToastPosition, showToast } from '../../src/ui/dialogs/toast'
import { NoNetworkEmptyView, SearchEmptyView } from '../../src/ui/lists/empty_views'
import { TextLabel } from '../../src/ui/text_label'
import { Section } from './section'

/**
 * Holds emoji on purpose useful for cutting: the singer is several code points joined into one
 * visible character, which a cut by length could split.
 */
const LONG = '星光不问赶路人🌟，时光不负有心人👩‍🎤，直播间里每一次相遇都是久别重逢'

/**
 * `as const` keeps the literal names; as plain strings they would not fit the `look` prop.
 */
const LOOKS = ['primary', 'accent', 'yellow', 'danger', 'white', 'quiet', 'outline', 'plain'] as const

export function Controls() {
  // A hook, so it is called here during render and not inside the tap handlers, which only use its
  // result.
  const context = usePageContext()
  // Returns an element and is no component of its own, so it can be called inline without a key.
  const button = (label: string, onTap: () => void) => (
    <Button look="yellow" size="small" onTap={onTap}>
      {label}
    </Button>
  )
  // One list for both the light and the dark action sheet, so the two differ only in their
  // options.
  const actions = ['侮辱谩骂', '色情低俗', '政治谣言', '其他'].map(label => ({
    label,
    // The toast names the label that was tapped, which shows that the choice reached its own
    // handler.
    onTap: () => showToast(label, context),
  }))
  return (
    <>
      <Section title="提示与对话框">
        {button('提示', () => showToast('验证码已发送', context))}
        {button('长提示', () => showToast(LONG, context))}
        {button('下方提示', () => showToast('网络请求失败，请稍后再试', context, alternateToastPosition))}
        {button('对话框', () =>
          showConfirmDialog(context, '是否切换直播间', { onConfirm: () => showToast('已切换', context) }),
        )}
        {button('长对话框', () => showConfirmDialog(context, LONG.repeat(3), { buttonTexts: ['确定'] }))}
        {button('倒计时', () => showConfirmDialog(context, '你已被禁言', { countdown: 5 }))}
        {button('选择', () => showActionSheet(context, actions))}
        {button('危险选择', () =>
          showActionSheet(context, [{ label: '确定', isDestructive: true }], {
            message: '拉黑之后，对方不能给你发送任何消息。',
          }),
        )}
        {button('深色选择', () => showActionSheet(context, actions, { dark: true }))}
        {button('等待', () => {
          shared(LoadingOverlay).show(context, '正在上传日志，请耐心等待')
          // Nothing else here takes the overlay away, so it hides itself after two seconds.
          // `shared` is asked again for the overlay that was shown.
          setTimeout(() => shared(LoadingOverlay).hide(), 2000)
        })}
      </Section>
      <Section title="按钮">
        {LOOKS.map(look => (
          <Button key={look} look={look}>
            {look}
          </Button>
        ))}
      </Section>
      <Section title="设置行">
        <SettingsRowItem title="账号与安全" valueText="已绑定" onTap={() => {}} />
        <SettingsRowItem title="环境切换" valueText="test" showArrow={false} />
        <SettingsRowItem title={LONG} valueText={LONG} onTap={() => {}} />
      </Section>
      <div style={{ padding: '14px 0' }}>
        <InputBox>
          <input placeholder="请输入手机号" inputMode="numeric" aria-label="手机号" />
        </InputBox>
      </div>
      <Section title="文字">
        <TextLabel text={LONG} maxLines={1} style={{ fontSize: 15 }} />
        <TextLabel text={LONG.repeat(2)} maxLines={2} />
        <TextLabel
          text={'Averyveryverylongwordwithoutanyspacesatallthatcouldrunoutofitsboxandoverthescreen'}
        />
      </Section>
      <div style={{ height: 360 }}>
        <NoNetworkEmptyView onRetry={() => showToast('刷新', context)} />
      </div>
      <div style={{ height: 260 }}>
        <SearchEmptyView />
      </div>
    </>
  )
}
