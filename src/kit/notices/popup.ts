import { reactive } from 'vue'

export type PopupType = 'success' | 'warn' | 'error' | 'info'

export interface PopupMessage {
  uuid: number
  type: PopupType
  content: string
  isClick: boolean
}

let lastId = 0

/** Short coloured messages near the top of the screen, the newest last. They stay when the page below closes. */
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
    const uuid = ++lastId
    popup.popup_list.push({ uuid, type, content, isClick })
    setTimeout(() => popup.close(uuid), timeout)
  },
  close(uuid: number) {
    const index = popup.popup_list.findIndex(message => message.uuid === uuid)
    if (index >= 0) popup.popup_list.splice(index, 1)
  },
}
