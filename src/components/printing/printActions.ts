import { sendPrintJob } from '@/api/transfer'
import { host } from '@/kit/device'
import { refuse, toast } from '@/kit/notices/toast'

/** Where a service draws a document. With `isRemote` "1" it does; asked with "2" it sends the document to a printer. */
export interface PrintAddress {
  address: string
  query: Record<string, string>
}

export interface PrintJob extends PrintAddress {
  /** The document as the user has it on the screen. */
  file: Blob
}

/** Prints what the user has looked at. Answers whether that is done with. */
export type PrintAction = (job: PrintJob) => Promise<boolean>

const say = (sent: boolean) => (sent ? toast('打印任务发送成功') : refuse('打印任务发送失败'))

/** Whether this is a handheld with a printer of its own. */
export async function hasPrinter(): Promise<boolean> {
  const { model, userAgent } = await host.deviceInfo()
  return !!host.printPdf && (model === 'S60A' || userAgent.includes('PDA'))
}

/** On a handheld with a printer: prints there. Answers whether this is one. */
async function printedHere({ file }: PrintJob): Promise<boolean> {
  if (!(await hasPrinter())) return false
  try {
    await host.printPdf!(file)
    say(true)
  } catch (error) {
    console.error(error)
    say(false)
  }
  return true
}

/** Prints on the handheld itself, elsewhere on the printer that the backend chooses. */
export const remotePrint: PrintAction = async job => {
  if (await printedHere(job)) return false
  await sendPrintJob(job.address, job.query.isRemote ? { ...job.query, isRemote: '2' } : job.query)
  say(true)
  return true
}

/** Prints on the handheld itself and nowhere else. */
export const devicePrint: PrintAction = async job => {
  if (!(await printedHere(job))) refuse('请使用pda进行打印')
  return false
}
