import { AppRouter } from '../../app/router/app_router'
import type { PageContext } from '../../platform/pages/page_state'
import type { Route } from '../../platform/pages/route'
import { Button } from '../../ui/controls/button'
import { CardDialog, cardRoute } from '../../ui/dialogs/card_dialog'

export const PHONE_NEEDED = '您的账号尚未手机认证'

/** Tells the user that a phone is needed first, and leads to it. */
export function showPhoneAuthPrompt(context: PageContext): Route | null {
  const verify = (prompt: Route) => {
    if (!prompt.alive) return
    prompt.close()
    AppRouter.openPage(context, 'bindPhone', { fromAuthPrompt: true })
  }
  return context.openOver(
    cardRoute({
      build: prompt => (
        <CardDialog title={PHONE_NEEDED} text="应国家网络实名政策要求，完成手机认证后才能进行相关操作">
          <Button onTap={() => verify(prompt)}>去认证</Button>
          <Button look="plain" onTap={() => prompt.close()}>
            暂不认证
          </Button>
        </CardDialog>
      ),
    }),
  )
}
