import { details, int, type RecordOf, record, text } from '../models/record'

export const PushAlert = record({ body: text, image: text, title: text })

/** A tapped notification. Only its link is acted on: nothing else may keep it from opening. */
export const PushPayload = record({
  /** The in-app link to open. */
  link: text,
  ...details({
    msg_type: int,
    abs: text,
    badge: text,
    busi_type: text,
    extra_style: text,
    needack: text,
    peerid: text,
    pop_limit: text,
    sender: text,
    seqid: text,
    taskid: text,
    timestamp: text,
    title: text,
    type: text,
    alert: PushAlert,
  }),
}).orText()
export type PushPayload = RecordOf<typeof PushPayload>
