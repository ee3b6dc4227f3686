/*
 * Shows form controls with live values, so that a tap or drag can be tried without a real service
 * behind it. Forms keeps the switch, slider and selector values in React state: a value goes down
 * as a prop and comes back through the control's change callback, which renders the page again.
 * CodeForm works differently, because its phone, code and button share one page state object, and
 * submitting the form ends in a toast with what was typed.
 */
import { useState } from 'react'
import { usePageState } from '../../src/platform/pages/page_views'
import { Button } from '../../src/ui/controls/button'
import { DropDownSelector } from '../../src/ui/controls/drop_down_selector'
import { Form } from '../../src/ui/controls/form'
import { InputBox } from '../../src/ui/controls/input_box'
import { SettingsRowItem } from '../../src/ui/controls/settings_row_item'
import { DotSliderThumbShape, RangeSlider, RingSliderThumbShape, Slider } from '../../src/ui/controls/slider'
import { SmsCodeButton, SmsCodeInput, SmsPhoneInput } from '../../src/ui/controls/sms_form'
import { SmsFormState } from '../../src/ui/controls/sms_form_state'
import { Switch } from '../../src/ui/controls/switch'
import { showToast } from '../../src/ui/dialogs/toast'
import { LONG, Samples } from './samples'

class SampleFormState extends SmsFormState {
  /**
   * Accepts straight away and sends no request, so the code button can be tried offline. The `as
   * const` keeps `accepted` at the literal type true instead of widening it to boolean.
   */
  protected override async sendCode() {
    return { accepted: true as const, record: { sms_id: '' } }
  }

  /**
   * Reads phone and code when it runs, not when the field is created, so the toast shows the
   * latest input.
   */
  readonly submit = this.once(async () => showToast(`${this.phone} ${this.code}`, this.context))
}

function CodeForm() {
  // The phone input, code input and code button must get this same object; with separate states
  // the button could not know the phone number typed beside it.
  const state = usePageState(
    parent =>
      new SampleFormState(parent, {
        // Tests the length alone: 11 characters pass, 10 or 12 do not, and letters are not turned
        // away here.
        fitsPhone: phone => phone.length === 11,
        // Both parts must fit: 11 characters of phone with 5 of code gives false, with 6 it gives
        // true.
        fitsForm: (phone, code) => phone.length === 11 && code.length === 6,
        idleLabel: '获取验证码',
        // With 42 seconds left the button reads "42s".
        countingLabel: seconds => `${seconds}s`,
        seconds: 60,
        countsFromTap: true,
      }),
  )
  // `void` drops the promise of submit, since the form's handler has no use for it.
  return (
    <Form onSubmit={() => void state.submit()}>
      <InputBox>
        <SmsPhoneInput state={state} placeholder="请输入手机号" />
      </InputBox>
      <div style={{ height: 12 }} />
      <InputBox>
        <SmsCodeInput state={state} placeholder="请输入验证码" />
        <SmsCodeButton state={state} look="yellow" />
      </InputBox>
      <Button submits size="large" look="yellow" style={{ width: 'calc(100% - 60px)', margin: '20px 30px' }}>
        立即绑定
      </Button>
    </Form>
  )
}

/**
 * Both ends of the scale stand for no limit: 0 and 50 give 不限, while 18 gives "18". The 50 has to
 * stay equal to the `max` of the age slider below, or its right end would show a plain number.
 */
const ageText = (age: number) => (age === 0 || age === 50 ? '不限' : `${age}`)
const counts = [1314, 520, 188, 166, 10, 1]

export function Forms() {
  const [on, setOn] = useState(true)
  // A pair in the order lower, upper. The start value prints as "18 - 32" under the slider; [0,
  // 50] would print 不限 twice.
  const [ages, setAges] = useState<[number, number]>([18, 32])
  const [strength, setStrength] = useState(50)
  const [step, setStep] = useState(1)
  // Starts at 1, which is among the `counts` offered, so the selector opens with a value it can
  // find.
  const [count, setCount] = useState(1)
  return (
    <>
      <Samples title="设置行">
        <div data-wide>
          <SettingsRowItem title="账号与安全" valueText="已绑定" onTap={() => {}} />
          <SettingsRowItem title="版本号" valueText="1.0.00" showArrow={false} />
          <SettingsRowItem title="开播提醒">
            <Switch on={on} onChange={setOn} label="开播提醒" />
          </SettingsRowItem>
          <SettingsRowItem title="停用的开关">
            <Switch on={false} onChange={() => {}} label="停用的开关" disabled />
          </SettingsRowItem>
          <SettingsRowItem title={LONG} valueText={LONG} onTap={() => {}} />
        </div>
      </Samples>
      <div style={{ padding: '20px 0 0' }}>
        <CodeForm />
      </div>
      <Samples title="年龄">
        <div data-wide>
          <RangeSlider
            values={ages}
            onChange={setAges}
            max={50}
            thumbShape={DotSliderThumbShape}
            activeColor="#ffd03d"
            inactiveColor="#ededed"
            labels={['最小年龄', '最大年龄']}
            valueText={ageText}
          />
          {ages.map(ageText).join(' - ')}
        </div>
      </Samples>
      <Samples title="强度与步骤">
        <div data-wide>
          <Slider value={strength} onChange={setStrength} max={100} label="强度" />
          <Slider
            value={step}
            onChange={setStep}
            max={3}
            thumbShape={RingSliderThumbShape}
            activeColor="#f71c82"
            inactiveColor="#ffe1e9"
            label="步骤"
          />
          <Slider
            value={30}
            onChange={() => {}}
            max={100}
            thumbShape={DotSliderThumbShape}
            label="停用"
            disabled
          />
        </div>
      </Samples>
      <Samples title="下拉选择">
        <DropDownSelector
          items={counts.map(value => ({ value, view: value }))}
          value={count}
          onChanged={setCount}
          label="数量"
        >
          <span
            style={{
              display: 'block',
              width: 72,
              borderRadius: 15,
              background: '#333',
              color: '#fff',
              lineHeight: '30px',
            }}
          >
            {count} ▾
          </span>
        </DropDownSelector>
      </Samples>
    </>
  )
}
