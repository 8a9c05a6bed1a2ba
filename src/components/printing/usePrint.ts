import { createApp, onScopeDispose, type App } from 'vue'
import { reportedError } from '@/api/request'
import { fetchFile } from '@/api/transfer'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { topPage, type Page } from '@/kit/pages/stack'
import { useSubmit } from '@/kit/submit'
import type { PrintAction, PrintAddress, PrintJob } from './printActions'

export { devicePrint, hasPrinter, remotePrint } from './printActions'

/** Functions and state that `KzrPrint` exposes. */
interface Viewer {
  startPrint(file: Blob): void
  webviewShow: boolean
}

interface Printing<Subject> {
  title: string
  templates: (subject: Subject) => Promise<Option[]>
  /** Endpoint that creates the document of a template. The session ticket is added to its query. */
  address: (template: string, subject: Subject) => PrintAddress
  /** Message if there is no template. */
  none: string
  onPrint: PrintAction
}

/**
 * Loads the templates, lets the user pick one of several, and shows the document in a preview from which it can be printed. The
 * argument of `print`, such as the record of a row, is passed to `templates` and `address`.
 */
export function usePrint<Subject = void>({ title, templates, address, none, onPrint }: Printing<Subject>) {
  let viewer: Viewer | undefined
  let app: App | undefined
  let job: PrintJob
  onScopeDispose(() => app?.unmount())

  const { run: send } = useSubmit(async () => {
    if ((await onPrint(job)) && viewer) viewer.webviewShow = false
  })

  async function show(page: Page | undefined) {
    const viewerModule = await import('./KzrPrint.vue').catch(() => Promise.reject(reportedError('网络连接失败，请检查网络')))
    // The user has opened another page meanwhile.
    if (page !== topPage.value) return
    if (!viewer) {
      app = createApp(viewerModule.default, { title, onPrintCallback: send })
      viewer = app.mount(document.createElement('div')) as unknown as Viewer
    }
    viewer.startPrint(job.file)
  }

  const { run: print, busy } = useSubmit(async (subject: Subject) => {
    const page = topPage.value
    const options = await templates(subject)
    if (!options.length) return showError(none)
    const template = options.length > 1 ? await pickOne('选择打印模板', options) : options[0]
    if (!template) return
    const printAddress = address(template.value, subject)
    job = { ...printAddress, file: await fetchFile(printAddress.address, printAddress.query, { ticket: true, dversion: true }) }
    await show(page)
  })
  return { print, busy }
}
