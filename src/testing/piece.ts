/*
 * Mounts a small app with one page, whose content is whatever piece was passed last. The first
 * call sets everything up; later calls swap the piece and restart the page stack.
 */
import { createApp, defineComponent, h, type VNodeChild } from 'vue'
import NoticeHost from '@/kit/notices/NoticeHost.vue'
import PageFrame from '@/kit/pages/PageFrame.vue'
import PageStack from '@/kit/pages/PageStack.vue'
import { screen, setScreenFolders } from '@/kit/pages/screens'
import { restartAt, startPages } from '@/kit/pages/stack'

let drawPiece: () => VNodeChild = () => undefined
let isStarted = false

/** Shows a page with only this content, to test a part without the screens of the app. */
export async function showPiece(piece: () => VNodeChild) {
  // Set before the restart or the mount, since the page calls drawPiece when it renders. The
  // variable is not reactive.
  drawPiece = piece
  const address = '/pages/test/piece'
  if (isStarted) return restartAt(address)
  isStarted = true
  const load = async () => ({ default: defineComponent(() => () => h(PageFrame, { title: '试用' }, () => drawPiece())) })
  setScreenFolders({ '/pages/test': async () => ({ default: { piece: screen(load) } }) })
  // The mount below needs this element, and anything else in the body is removed.
  document.body.innerHTML = '<div id="app"></div>'
  await startPages({ tabs: [], first: address })
  createApp({ render: () => [h(PageStack), h(NoticeHost)] }).mount('#app')
}
