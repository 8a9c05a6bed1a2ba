import { endpoints } from './request'

const gateway = endpoints('', 'gatewayApi')

/** A message to the user. Some of its fields come as text pairs in `content`: "title:…;create_time:…". */
export interface NoticeMessage {
  id: string | number
  content?: string | null
  title?: string
  type?: string
  create_time?: string
  text?: string
  is_read?: string
}

interface MessageQuery {
  pageNo: number
  pageSize: number
  /** Empty for read and unread messages. */
  isRead: '' | '0' | '1'
  type: '1'
}

/** Without a loading indicator: lists show their own, and unread messages are counted in the background. */
export const getMessageList = gateway.post<MessageQuery, { list?: NoticeMessage[] | null; total?: number } | null>(
  '/portal/message/getPage',
  {
    options: { load: false },
  },
)
export const postMessageStatus = gateway.post<NoticeMessage['id'][]>('/portal/message/markRead')
export const deleMessage = gateway.post<unknown>('/portal/message/markDelete')
