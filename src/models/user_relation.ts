/** What the viewer is to another user, as services write it. A missing relation counts as `none`. */
export const UserRelation = {
  none: 'null',
  self: 'self',
  /** The other user follows the viewer. */
  beFollowed: 'befollow',
  /** The viewer follows the other user. */
  following: 'following',
  mutual: 'mutual',
} as const

/** Whether the viewer follows the other user. */
export function isFollowingRelation(relation: string | null): boolean {
  return relation === UserRelation.following || relation === UserRelation.mutual
}

export function isSelfRelation(relation: string | null): boolean {
  return relation === UserRelation.self
}

/** Whether the other user follows the viewer. */
export function followsViewer(relation: string | null): boolean {
  return relation === UserRelation.beFollowed || relation === UserRelation.mutual
}

/** What a relation becomes when the viewer follows the other user, or ends that. */
export function relationAfter(relation: string | null, followed: boolean): string {
  if (followsViewer(relation)) return followed ? UserRelation.mutual : UserRelation.beFollowed
  return followed ? UserRelation.following : UserRelation.none
}
