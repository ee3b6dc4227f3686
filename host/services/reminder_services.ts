import { post, type Services } from './service'

export const reminderServices: Services = {
  USER_NOTIFY_SWITCH: post(({ world, me, params }) => {
    world.reminders.change(me.id, { lives: params.flag('stat') })
    return {}
  }),

  USER_NOTIFY_BLOCK: post(({ world, me, params }) => {
    world.reminders.setLive(me.id, world.people.get(params.int('id')).id, false)
    return {}
  }),

  USER_NOTIFY_UNBLOCK: post(({ world, me, params }) => {
    world.reminders.setLive(me.id, world.people.get(params.int('id')).id, true)
    return {}
  }),

  // 1 is on, 2 is off.
  USER_MESSAGE_USER_CONFIG: post(({ world, me }) => {
    const { greet, normal } = world.reminders.of(me.id)
    return { remind: { greet: greet ? 1 : 2, normal: normal ? 1 : 2 } }
  }),

  USER_MESSAGE_RECEIVE_REMIND: post(({ world, me, params }) => {
    const kind = params.int('contact_type') === 1 ? 'greet' : 'normal'
    world.reminders.change(me.id, { [kind]: params.int('remind_type') === 1 })
    return {}
  }),
}
