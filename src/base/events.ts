/** The host has learnt the addresses of the services. */
export class ServiceInfoInitedEvent {}

/** A user became the current one. */
export class UserLoginEvent {}

/** Another tab of the home page was selected. */
export class HomeTabChangedEvent {
  constructor(readonly tabKey: string) {}
}

export class DiscoveryVisibleEvent {
  constructor(readonly visible: boolean) {}
}

/** Asks the home page's tab bar for the messages tab. */
export class ShowMessagesTabEvent {
  readonly index = 2
}

/** A private message came in. */
export class PushMessageEvent {
  constructor(readonly type: string) {}
}

/** The letters of a private conversation were deleted, here or on another phone. It may be told late, and twice. */
export class ConversationDeletedEvent {
  constructor(readonly peerId: number) {}
}

/** Asks the open live room to change to another one. */
export class RoomSwitchEvent {
  constructor(
    readonly roomId: string,
    readonly hostUid: number,
  ) {}
}

/** Somebody's live is over: nobody offers it any more. */
export class LiveEndedEvent {
  constructor(
    readonly uid: number,
    /** Null where only this is known: they are not live. */
    readonly liveId: string | null,
  ) {}
}

/** `ended` ends a running hold and leaves the button; `hidden` hides it. */
export class GiftViewEvent {
  static readonly ended = 0
  static readonly hidden = 1
  constructor(readonly code: number) {}
}

/** Mentions a user in the room's chat input. */
export class SelectItemChatEvent {
  constructor(
    readonly nick: string,
    readonly uid: number,
  ) {}
}

/** For what has to be loaded again or counted: views read `Relations`. */
export class FollowChangeEvent {
  constructor(
    readonly uid: number,
    readonly followed: boolean,
    /** False where the figures that are shown may have it already, or nobody knew how it was before. */
    readonly isNew = true,
  ) {}
}

export class RefreshEvent {
  static readonly mine = 0
  static readonly follow = 2
  static readonly recharged = 3
  constructor(readonly code: number) {}
}

/** Another phone number, or the first one, was bound to the user's account. */
export class PhoneBoundEvent {
  constructor(readonly phone: string) {}
}

/** The user's real name was verified. */
export class RealNameVerifiedEvent {}

/** The user has become a broadcaster's close friend, or stays one for longer. */
export class HoneyFriendBoughtEvent {
  constructor(
    readonly uid: number,
    /** Until when, in seconds since 1970; null where the purchase does not tell. */
    readonly expireTime: number | null = null,
  ) {}
}
