/*
 * Shows the bound number, masked, and a button for replacing it. The number is the one passed in
 * when the page was opened and is not loaded again. The button looks the same whether or not a
 * change is allowed: startChange decides on the tap, and either opens the next page or says why
 * not.
 */
import type { PageValues } from '../../../app/router/pages'
import { usePageState } from '../../../platform/pages/page_views'
import { Button } from '../../../ui/controls/button'
import { ScrollArea } from '../../../ui/lists/scroll_area'
import { Page } from '../../../ui/page_bar'
import { Icon } from '../../../ui/pictures/icon'
import { maskedPhone } from './masked_phone'
import styles from './phone_change_page.module.css'
import { PhoneChangePageState } from './phone_change_page_state'

/** Shows the bound phone, and the way to another one. */
export function PhoneChangePage(options: PageValues['changePhone']) {
  // No observer is needed, as the component reads nothing from the state but a handler.
  const state = usePageState(parent => new PhoneChangePageState(parent, options))
  return (
    <Page title="更换手机号码">
      <ScrollArea>
        <div className={styles.body}>
          <Icon name="phone_bind_success" size={167} />
          <p className={styles.label}>您当前绑定的手机号为</p>
          <p className={styles.phone}>{maskedPhone(options.phone)}</p>
          <p className={styles.note}>更换手机号码以后，个人信息不变</p>
          <Button look="yellow" size="large" className={styles.change} onTap={state.startChange}>
            更换手机号码
          </Button>
        </div>
      </ScrollArea>
    </Page>
  )
}
