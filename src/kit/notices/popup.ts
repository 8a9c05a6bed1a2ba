import { reactive } from 'vue'

export type PopupType = 'success' | 'warn' | 'error' | 'info'

export interface PopupMessage {
  uuid: number
  type: PopupType
  content: string
  isClick: boolean
}

let opened = 0

/** The stack of short coloured messages near the top of the screen, the newest last. They outlive the page below. */
export const popup = {
  popup_list: reactive<PopupMessage[]>([]),
  open({
    type,
    content,
    timeout = 1500,
    isClick = false,
  }: {
    type: PopupType
    content: string
    timeout?: number
    isClick?: boolean
  }) {
    const uuid = ++opened
    popup.popup_list.push({ uuid, type, content, isClick })
    setTimeout(() => popup.close(uuid), timeout)
  },
  close(uuid: number) {
    const place = popup.popup_list.findIndex(message => message.uuid === uuid)
    if (place >= 0) popup.popup_list.splice(place, 1)
  },
}
