/*
 * Keeps the list of messages and pushes new ones to connected clients. `announce` stores a message
 * and publishes it as a live notice, while the trade fills the same list with samples and serves
 * it by page. A message has one list of readers, so its read state is worked out per user. The
 * recipient '0' stands for everybody.
 */
import type { Factory, Message, Trade } from '../factory'
import type { NoticeBroker } from '../notices'
import { pageOf, timeText } from '../records'

/** Encodes a text for live notices, which carry UTF-8 with one character per byte. */
const asBytes = (text: string) => Array.from(new TextEncoder().encode(text), byte => String.fromCharCode(byte)).join('')

/** Sends a message as a live notice, and adds it to the list of messages. */
export function announce({ messages, newId }: Factory, notices: NoticeBroker, title: string, text: string, toUser = '0') {
  // Starts with no readers, so it is unread for everyone, including the user who caused it.
  const message: Message = { id: newId('message'), toUser, title, text, type: '1', time: timeText(), readBy: [] }
  // Added at the front, because the pages are cut in list order and the newest message should come
  // first.
  messages.unshift(message)
  // Only the notice carries the encoded text; the stored message keeps the readable one. A
  // character such as 库 takes three bytes in UTF-8 and so becomes three characters here.
  const content = { title: asBytes(title), body: asBytes(text), type: asBytes(message.type), create_time: message.time }
  notices.publish('system_notice', { id: message.id, to_user: toUser, content })
}

const subjects = [
  ['库存预警', '物料 M-1003 的可用库存低于安全库存，请及时补货。', '2'],
  ['盘点通知', '本周五 17:30 起盘点一号仓，期间暂停出入库。', '1'],
  ['审批提醒', '您有一条物料领用申请等待审批。', '2'],
  ['系统维护', '今晚 22:00 至 23:00 系统维护，请提前保存单据。', '1'],
]

export const messages: Trade = ({ people, messages: all, newId }) => {
  for (let index = 0; index < 24; index++) {
    // The four subjects repeat in turn, so 24 messages contain each of them six times.
    const [title, text, type] = subjects[index % subjects.length]
    // The first three are unread for everybody, the other 21 are read by all people known at this
    // point.
    const readBy = index < 3 ? [] : people.map(({ id }) => id)
    // Appended, unlike new messages. The argument for the time grows from 1 to 208 in steps of 9.
    all.push({ id: newId('message'), toUser: '0', title, text, type, time: timeText(index * 9 + 1), readBy })
  }

  return {
    'portal/message/getPage': ({ isRead, ...page }: { isRead: string; pageNo: number; pageSize: number }, { user }) => {
      // Messages to other users are removed before paging, so `total` counts only what this user
      // can see.
      const ownMessages = all.filter(({ toUser }) => toUser === '0' || toUser === user.id)
      // An empty `isRead` keeps all messages, '1' keeps the read ones and any other value the
      // unread ones.
      const { list, total } = pageOf(
        ownMessages.filter(({ readBy }) => !isRead || readBy.includes(user.id) === (isRead === '1')),
        page,
      )
      // The details travel as one text of `key:value` parts separated by semicolons, with the free
      // text last.
      const rows = list.map(({ id, title, text, type, time, readBy }) => ({
        id,
        content: `title:${title};type:${type};create_time:${time};text:${text}`,
        is_read: readBy.includes(user.id) ? '已读' : '未读',
      }))
      return { list: rows, total }
    },
    'portal/message/markRead': (ids: string[], { user }) =>
      all.filter(({ id, readBy }) => ids.includes(id) && !readBy.includes(user.id)).forEach(({ readBy }) => readBy.push(user.id)),
  }
}
