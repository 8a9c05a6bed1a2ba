import type { NoticeMessage } from '@/api/messages'
import { readJson } from '@/api/request'
import { isSameUser } from '@/api/userInfo'
import { parseTime, type TimeInput } from '@/utils/dates'
import { textFromBytes } from '@/utils/utf8'

const contentFields = ['title', 'type', 'create_time', 'text', 'is_read'] as const

/** Returns a message with the fields that its content lists, such as "title:…;type:1". */
export function readMessage(storedMessage: NoticeMessage): NoticeMessage {
  const message = { ...storedMessage }
  for (const pair of storedMessage.content?.split(';') ?? []) {
    // A value may contain colons, such as a time.
    const [fieldName, ...value] = pair.split(':')
    const field = contentFields.find(name => name === fieldName.trim())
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

/** Converts a live notice to a message. Undefined if it is unreadable or meant for another user. */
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
