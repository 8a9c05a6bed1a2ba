import { sendPrintJob } from '@/api/transfer'
import { host } from '@/kit/device'
import { showError, toast } from '@/kit/notices/toast'

/** Endpoint that creates a document. With `isRemote` "1" it returns the document, with "2" it sends the document to a printer. */
export interface PrintAddress {
  address: string
  query: Record<string, string>
}

export interface PrintJob extends PrintAddress {
  /** Document that the user sees in the preview. */
  file: Blob
}

/** Prints a document from its preview. Returns whether the preview can be closed. */
export type PrintAction = (job: PrintJob) => Promise<boolean>

const tellResult = (isSent: boolean) => (isSent ? toast('打印任务发送成功') : showError('打印任务发送失败'))

/** Whether the device is a handheld with a built-in printer. */
export async function hasPrinter(): Promise<boolean> {
  const { model, userAgent } = await host.deviceInfo()
  return !!host.printPdf && (model === 'S60A' || userAgent.includes('PDA'))
}

/** Prints on the built-in printer. Returns false if the device has none. */
async function printOnHandheld({ file }: PrintJob): Promise<boolean> {
  if (!(await hasPrinter())) return false
  try {
    await host.printPdf!(file)
    tellResult(true)
  } catch (error) {
    console.error(error)
    tellResult(false)
  }
  return true
}

/** Prints on the built-in printer. Other devices use a printer that the backend selects. */
export const remotePrint: PrintAction = async job => {
  if (await printOnHandheld(job)) return false
  await sendPrintJob(job.address, job.query.isRemote ? { ...job.query, isRemote: '2' } : job.query)
  tellResult(true)
  return true
}

/** Prints on the built-in printer only. */
export const devicePrint: PrintAction = async job => {
  if (!(await printOnHandheld(job))) showError('请使用pda进行打印')
  return false
}
