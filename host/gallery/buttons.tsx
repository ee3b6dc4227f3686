/*
 * Shows the buttons in their looks, sizes and states, along with icon and follow buttons. The
 * samples work without a service: pauses stand for the waiting, and fixed results stand for
 * success or failure. Only the first follow sample also changes the shared relations.
 */
import { useState } from 'react'
import { Relations } from '../../src/net/people/relations'
import { pause } from '../../src/platform/deferred'
import { usersOwn } from '../../src/platform/shared'
import { Button, type ButtonLook } from '../../src/ui/controls/button'
import { IconButton } from '../../src/ui/controls/icon_button'
import { FollowButton } from '../../src/ui/people/follow_button'
import { FollowToggleButton } from '../../src/ui/people/follow_toggle_button'
import { Icon } from '../../src/ui/pictures/icon'
import { Samples } from './samples'

/**
 * The Record type demands a text for each look, so a look added to ButtonLook does not compile
 * until it has one here.
 */
const looks: Record<ButtonLook, string> = {
  primary: '一键登录',
  accent: '下一步',
  yellow: '保存',
  danger: '确认注销',
  white: '撤销',
  quiet: '已关注',
  outline: '刷新',
  plain: '我再想想',
}

function Looks({ without }: { without?: ButtonLook }) {
  // Without `without`, no look equals undefined and the whole list is shown.
  const shown = Object.entries(looks).filter(([look]) => look !== without)
  // Object.entries gives its keys as plain strings, hence the cast back to ButtonLook.
  return shown.map(([look, text]) => (
    <Button key={look} look={look as ButtonLook}>
      {text}
    </Button>
  ))
}

/** Answers after a while, as a service does. */
function useWork() {
  const [busy, setBusy] = useState(false)
  // Busy is set before the pause and taken back after it, so a tap gives 2000 ms of the busy
  // state.
  const work = async () => {
    setBusy(true)
    await pause(2000)
    setBusy(false)
  }
  // The names match the button's props, so the result can be spread into it. `void` drops the
  // promise, as a tap handler has no use for it.
  return { busy, onTap: () => void work() }
}

export function Buttons() {
  // Three separate calls give each button its own busy state. They are hooks, so their number and
  // order must stay the same in each render.
  const [first, second, third] = [useWork(), useWork(), useWork()]
  return (
    <>
      <Samples title="样式">
        <Looks without="white" />
      </Samples>
      <Samples title="直播间里" dark>
        <Looks />
      </Samples>
      <Samples title="大小">
        <Button size="small">小</Button>
        <Button>中</Button>
        <Button size="large">大</Button>
        <Button size="large" style={{ width: '100%' }}>
          一个长得放不下的按钮文字，后面会用省略号代替
        </Button>
      </Samples>
      <Samples title="点一下，忙两秒">
        <Button {...first}>提交</Button>
        <Button look="outline" {...second}>
          重新加载
        </Button>
        <Button look="yellow" size="small" {...third}>
          保存
        </Button>
      </Samples>
      <Samples title="还不能用">
        <Button ready={false}>下一步</Button>
        <Button disabled>停用</Button>
        <Button look="yellow" size="small" disabled>
          59s
        </Button>
      </Samples>
      <Samples title="图标">
        <Button look="white" size="large" style={{ boxShadow: 'inset 0 0 0 1px var(--line)' }}>
          <Icon name="login_wx" size={37.5} />
          微信登录
        </Button>
        <IconButton icon="search_button" size={21} label="搜索" onTap={() => {}} />
        <IconButton icon="room_close_icon" size={38} label="离开直播间" onTap={() => {}} />
      </Samples>
      <Samples title="关注">
        <FollowToggleButton
          uid={2005}
          name="晚风小鹿"
          onToggle={async follow => {
            await pause(600)
            // The relation is changed after the pause and before the true that reports success.
            // The neighbouring sample returns false and changes nothing.
            usersOwn(Relations).change(2005, follow)
            return true
          }}
        />
        <FollowToggleButton uid={2006} name="总是失败" onToggle={async () => false} />
        <FollowButton hostUid={2001} onFollow={() => pause(600).then(() => true)} />
      </Samples>
    </>
  )
}
