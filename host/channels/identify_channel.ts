/*
 * Turns an identification into an answer with dm_error, where 0 means success. Consent on the
 * screen comes first, then the check by the world's identities.
 */
import { Refusal } from '../refusal'
import type { HostChannel } from './channel'

/** Looks at the person's face, and asks the authorities whose name and number these are. */
export const identifyHostChannel: HostChannel = {
  name: 'kadu.identify.bridge',
  methods: {
    identifyReal: async ({ screens, world }, args) => {
      const isOnlyCheck = args.flag('isOnlyCheck')
      // With isOnlyCheck the screen is never shown, as the left side already decides.
      const seen =
        isOnlyCheck ||
        (await screens.ask({
          title: '实名认证',
          text: '请正对手机屏幕\n确保光线充足，面部无遮挡',
          accept: '开始识别',
          refuse: '取消',
        }))
      if (!seen) return { dm_error: 1, error_msg: '已取消认证' }
      try {
        // A failed check is told by throwing; the returned value is not used.
        world.identities.verify(args.int('uid'), args.text('name'), args.text('cardId'))
        return { dm_error: 0, error_msg: '' }
      } catch (error) {
        // Only a Refusal becomes an answer, with its own code and message. Other errors fail the
        // call.
        if (error instanceof Refusal) return { dm_error: error.code, error_msg: error.message }
        throw error
      }
    },
  },
}
