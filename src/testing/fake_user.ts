import { UserManager } from '../app/session/user_manager'
import { readRecord } from '../models/record'
import { UserInfoModel } from '../models/user_info_model'
import { shared } from '../platform/shared'

/** A user as a service sends it. */
export function fakeUser(json: Record<string, unknown> = {}): UserInfoModel {
  return readRecord(UserInfoModel, {
    id: 1001,
    nick: '小星',
    portrait: 'https://img/1001',
    ...json,
  }) as UserInfoModel
}

/** Logs a user in without the store and the host. */
export function logInAs(user = fakeUser()): UserInfoModel {
  shared(UserManager).currentUser = user
  shared(UserManager).loaded = true
  return user
}
