import { createApp, onScopeDispose, type App } from 'vue'
import { refusal } from '@/api/request'
import { fetchFile } from '@/api/transfer'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { topPage, type Page } from '@/kit/pages/stack'
import { useSubmit } from '@/kit/submit'
import type { PrintAction, PrintAddress, PrintJob } from './printActions'

export { devicePrint, hasPrinter, remotePrint } from './printActions'

/** What `KzrPrint` lets others do. */
interface Viewer {
  startPrint(file: Blob): void
  webviewShow: boolean
}

interface Printing<Given> {
  title: string
  templates: (given: Given) => Promise<Option[]>
  /** Where the document of a template is drawn. The ticket is added. */
  address: (template: string, given: Given) => PrintAddress
  /** What the user is told when there is no template. */
  none: string
  onPrint: PrintAction
}

/**
 * Looks up the template, lets the user choose among several, shows the document, and prints it from there. What `print` is
 * given, such as the record of a row, reaches both functions.
 */
export function usePrint<Given = void>({ title, templates, address, none, onPrint }: Printing<Given>) {
  let viewer: Viewer | undefined
  let app: App | undefined
  let job: PrintJob
  onScopeDispose(() => app?.unmount())

  const { run: send } = useSubmit(async () => {
    if ((await onPrint(job)) && viewer) viewer.webviewShow = false
  })

  async function show(page: Page | undefined) {
    const loaded = await import('./KzrPrint.vue').catch(() => Promise.reject(refusal('网络连接失败，请检查网络')))
    // The user has gone on meanwhile.
    if (page !== topPage.value) return
    if (!viewer) {
      app = createApp(loaded.default, { title, onPrintCallback: send })
      viewer = app.mount(document.createElement('div')) as unknown as Viewer
    }
    viewer.startPrint(job.file)
  }

  const { run: print, busy } = useSubmit(async (given: Given) => {
    const page = topPage.value
    const found = await templates(given)
    if (!found.length) return refuse(none)
    const template = found.length > 1 ? await pickOne('选择打印模板', found) : found[0]
    if (!template) return
    const place = address(template.value, given)
    job = { ...place, file: await fetchFile(place.address, place.query, { ticket: true, dversion: true }) }
    await show(page)
  })
  return { print, busy }
}
