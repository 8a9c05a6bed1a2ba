import { createApp } from 'vue'
import CameraScan from './CameraScan.vue'
import { loadReader } from './codeReader'

let isOpen = false

/** Shows the camera above everything until a code is read or the user closes it. */
export async function openCamera(formats: string[]): Promise<string | undefined> {
  if (isOpen) return undefined
  isOpen = true
  const container = document.body.appendChild(document.createElement('div'))
  let close = () => {}
  try {
    return await new Promise<string | undefined>((resolve, reject) => {
      loadReader().catch(reject)
      const view = createApp(CameraScan, { formats, answer: resolve })
      close = () => view.unmount()
      view.mount(container)
    })
  } finally {
    close()
    container.remove()
    isOpen = false
  }
}
