import { get, post, type Services } from './service'

export const userServices: Services = {
  USER_INFO: get(({ world, me, params }) => ({ user: world.people.get(params.int('id') || me.id) })),

  USER_MESSAGE_LIST: post(({ me }) => {
    me.id
    return { next_version_id: 0, chats: [] }
  }),
}
