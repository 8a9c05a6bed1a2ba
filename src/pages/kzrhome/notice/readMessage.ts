import type { NoticeMessage } from '@/api/messages'
import { readJson } from '@/api/request'
import { isSameUser } from '@/api/userInfo'
import { parseTime, type TimeInput } from '@/utils/dates'
import { textFromBytes } from '@/utils/utf8'

const fields = ['title', 'type', 'create_time', 'text', 'is_read'] as const

/** A message of the list, with the fields that came as pairs in its content. */
export function readMessage(stored: NoticeMessage): NoticeMessage {
  const message = { ...stored }
  for (const pair of stored.content?.split(';') ?? []) {
    // A value may hold colons of its own, as times do.
    const [name, ...value] = pair.split(':')
    const field = fields.find(known => known === name.trim())
    if (field && value.length) message[field] = value.join(':')
  }
  return message
}

interface LiveNotice {
  id: string | number
  to_user?: string | number
  toUserId?: string | number
  /** The texts are UTF-8 bytes, one character each. */
  content?: { title?: string; body?: string; type?: string; create_time?: TimeInput }
}

/** A live notice as a message, if it is readable and meant for the user or for everybody. */
export function readNotice(body: string, userId: string): NoticeMessage | undefined {
  const notice = readJson<LiveNotice>(body)
  const receiver = String(notice?.to_user ?? notice?.toUserId)
  if (!notice?.content || (receiver !== '0' && !isSameUser(receiver, userId))) return undefined
  const [title, content, type] = [notice.content.title, notice.content.body, notice.content.type].map(text =>
    textFromBytes(String(text ?? '')),
  )
  if (title === undefined || content === undefined || type === undefined) return undefined
  return { id: notice.id, title, content, type, create_time: parseTime(notice.content.create_time), is_read: '未读' }
}
