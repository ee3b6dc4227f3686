import { observable } from 'mobx'
import { Lifetime } from './lifetime'

type Class<T> = new () => T

const things = new Map<unknown, object>()
const usersThings = new Map<unknown, Lifetime>()
/** Counts the users, so that views follow from one user's things to the next one's. */
const user = observable.box(0)

/** The app's one instance of a class, made when somebody first asks for it. */
export function shared<T extends object>(type: Class<T>): T {
  return (things.get(type) ?? keep(things, type, new type())) as T
}

/**
 * What belongs to the user who is logged in: drafts, balances, conversations. It ends with the session, and whatever
 * it still waits for is dropped.
 */
export abstract class UsersOwn extends Lifetime {}

/** The current user's one instance of a class, made when somebody first asks for it. Ask anew each time. */
export function usersOwn<T extends UsersOwn>(type: Class<T>): T {
  user.get()
  const found = usersThings.get(type)
  if (found) return found as T
  const made = keep(usersThings, type, new type())
  made.begin()
  return made
}

/** For the session, whenever another user or nobody is logged in. */
export function endUsersOwn(): void {
  const ended = [...usersThings.values()]
  usersThings.clear()
  for (const thing of ended.reverse()) thing.end()
  user.set(user.get() + 1)
}

/** For tests: the next one finds the app as a start does. */
export function forgetShared(): void {
  endUsersOwn()
  things.clear()
}

function keep<T extends object>(into: Map<unknown, object>, type: unknown, thing: T): T {
  into.set(type, thing)
  return thing
}
