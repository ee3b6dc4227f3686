/** What a chat knows of its room, whether the user watches it or broadcasts in it. */
export interface ChatRoom {
  readonly liveId: string
  /** The broadcaster; 0 when not known. */
  readonly hostUid: number
  readonly ownUid: number
  /** While two videos are side by side the chat makes room for them. */
  readonly showsTwoVideos?: boolean
  /** While the chat input is open the chat moves above it. */
  inputOpen?: boolean
  showMutedNotice(): void
}
