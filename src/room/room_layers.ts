import { chatEntryLayer, chatLayer } from './chat/chat_layers'
import type { RoomLayer } from './room_layer'

/** What stands over the video of a room that is watched, from the back to the front. */
export const audienceLayers: readonly RoomLayer[] = [chatLayer, chatEntryLayer]
