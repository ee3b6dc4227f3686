import { observable } from 'mobx'
import { isFollowingRelation, relationAfter } from '../../models/user_relation'
import { UsersOwn, usersOwn } from '../../platform/shared'
import type { ServiceReply } from '../service_reply'

/**
 * What the current user is to others, as far as anybody has told: answers of all kinds, and the user's own follows. An
 * answer that was asked for before something newer was told says nothing any more.
 */
export class Relations extends UsersOwn {
  readonly #known = observable.map<number, string>()
  readonly #heard = new Map<number, number>()
  #latest = 0

  /** As `UserRelation` has it; undefined while nobody knows. */
  of(uid: number): string | undefined {
    return this.#known.get(uid)
  }

  /** Null while nobody knows. */
  follows(uid: number): boolean | null {
    const relation = this.of(uid)
    return relation === undefined ? null : isFollowingRelation(relation)
  }

  /** The service has taken a follow, or its end. */
  change(uid: number, followed: boolean): void {
    this.expect()(uid, relationAfter(this.of(uid) ?? null, followed))
  }

  /** Call it when a question goes out, and what it gives for each person in the answer. */
  expect(): (uid: number, relation: string) => void {
    const turn = ++this.#latest
    return (uid, relation) => {
      if (turn <= (this.#heard.get(uid) ?? 0)) return
      this.#heard.set(uid, turn)
      this.#known.set(uid, relation)
    }
  }
}

/** Somebody in an answer that may tell what the current user is to them. */
interface Related {
  user: { id: number } | null
  /** Null where it does not. */
  relation: string | null
}

/** Takes in what an answer tells of relations. Give it the request as it goes out. */
export async function hearRelations<T>(
  asked: Promise<ServiceReply<T>>,
  peopleIn: (record: T) => readonly (Related | null | undefined)[] | null,
): Promise<ServiceReply<T>> {
  const hear = usersOwn(Relations).expect()
  const reply = await asked
  if (reply.accepted)
    for (const one of peopleIn(reply.record) ?? [])
      if (one?.user && one.relation !== null) hear(one.user.id, one.relation)
  return reply
}
