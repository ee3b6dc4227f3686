import { hostPort } from '../platform/host_port'

/** Blurs what lies below it, as iOS does; other systems show it clear. It fills the box that it stands in. */
export function NativeBlurBackdrop() {
  const isIos = hostPort.facts.platform === 'ios'
  return (
    <div
      style={{
        position: 'absolute',
        inset: 0,
        backdropFilter: isIos ? 'blur(20px)' : undefined,
        pointerEvents: isIos ? undefined : 'none',
      }}
    />
  )
}
