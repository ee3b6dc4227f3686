import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { usePageState } from '../../platform/pages/page_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Page } from '../../ui/page_bar'
import { Pager } from '../../ui/pagers/pager'
import { AnchorApplyIdentityStep } from './anchor_apply_identity_step'
import styles from './anchor_apply_page.module.css'
import { AnchorApplyPageState, STEPS } from './anchor_apply_page_state'
import { AnchorApplyPhoneStep } from './anchor_apply_phone_step'
import { AnchorApplyWaitingView } from './anchor_apply_waiting_view'
import { AnchorMaterialStep } from './anchor_material_step'
import { AnchorTypeChoiceView } from './anchor_type_choice_view'

/** Leads a user to being a broadcaster, step by step. `step`: where it goes on. */
export const AnchorApplyPage = observer(function AnchorApplyPage({ step }: { step: number | null }) {
  const state = usePageState(parent => new AnchorApplyPageState(parent, step))
  if (state.step === null) {
    return (
      <Page onBack={state.goBack}>
        <ScrollArea>
          <AnchorTypeChoiceView state={state} />
        </ScrollArea>
      </Page>
    )
  }
  const leave = () => AppRouter.popToMain(state.context)
  return (
    <Page
      title="主播申请入驻"
      showBack={!state.isWaiting}
      onBack={state.goBack}
      actions={<CloseButton onTap={leave} />}
    >
      <AnchorApplyStepBar step={state.step} />
      <div className={styles.steps}>
        <Pager
          controller={state.pager}
          count={STEPS.length}
          swipe={false}
          renderPage={page => (
            <ScrollArea className={styles.step}>
              {page === 0 && <AnchorApplyPhoneStep state={state.phone} />}
              {page === 1 && <AnchorMaterialStep state={state} />}
              {page === 2 && <AnchorApplyIdentityStep state={state.identity} />}
              {page === 3 && <AnchorApplyWaitingView />}
            </ScrollArea>
          )}
        />
      </div>
    </Page>
  )
})

function CloseButton({ onTap }: { onTap: () => void }) {
  return (
    <button type="button" className={styles.close} data-reach aria-label="关闭" onClick={onTap}>
      <svg
        width="24"
        height="24"
        viewBox="0 0 24 24"
        stroke="currentColor"
        strokeWidth="1.8"
        aria-hidden="true"
      >
        <path d="m6 6 12 12M18 6 6 18" />
      </svg>
    </button>
  )
}

/** How far the way is, and what is still to come. */
function AnchorApplyStepBar({ step }: { step: number }) {
  return (
    <ol className={styles.bar} style={{ '--done': step / (STEPS.length - 1) } as object}>
      {STEPS.map((title, place) => (
        <li
          key={title}
          data-reached={place <= step || undefined}
          aria-current={place === step ? 'step' : undefined}
        >
          {title}
        </li>
      ))}
    </ol>
  )
}
