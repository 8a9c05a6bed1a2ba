import { trackCall } from '@/kit/notices/loading'
import { storage } from '@/kit/storage'
import { exchange, readReply } from './request'

/** A file on a file service. */
export interface StoredFile {
  fileName: string
  filePath?: string
  fileSize?: number
  fileSuffix?: string | null
}

/** What a file service requires besides the file: the service ticket in the address, the data version in a header. */
export interface TransferNeeds {
  ticket?: boolean
  dversion?: boolean
}

const transferTimeout = 120_000

const headersFor = ({ dversion }: TransferNeeds): Record<string, string> =>
  dversion ? { dversion: storage.get<string>('dversion') ?? '' } : {}

/** Adds the ticket to an address if its service requires it. Image elements can use the result directly. */
export function addressFor(address: string, { ticket }: TransferNeeds, query: Record<string, string> = {}) {
  const fields = new URLSearchParams(query)
  if (ticket) fields.append('ticket', storage.get<string>('st-flag') ?? '')
  const text = fields.toString()
  return text ? `${address}${address.includes('?') ? '&' : '?'}${text}` : address
}

/**
 * Uploads one file as "file", or several as "files0", "files1" … Returns what the service has stored. `isInBackground`: without a
 * loading indicator, since the user goes on meanwhile. `hasUserMessage`: if the service refuses a file, its message is written
 * for the user, and shown.
 */
export async function uploadFiles<Stored = StoredFile>(
  address: string,
  files: Blob | Blob[],
  {
    fields = {},
    isInBackground,
    hasUserMessage,
    ...needs
  }: TransferNeeds & { fields?: Record<string, string>; isInBackground?: boolean; hasUserMessage?: boolean } = {},
): Promise<Stored> {
  const form = new FormData()
  const names = Array.isArray(files) ? files.map((_, index) => `files${index}`) : ['file']
  ;([] as Blob[]).concat(files).forEach((file, index) => form.append(names[index], file))
  for (const name of Object.keys(fields)) form.append(name, fields[name])
  const init = { method: 'POST', headers: headersFor(needs), body: form }
  const upload = exchange(addressFor(address, needs), init, answer => answer.text(), transferTimeout)
  const { body, failure } = await trackCall(upload, isInBackground)
  const reply = readReply<Stored>(body)
  const stored = reply?.data
  if (Number(reply?.code) !== 200 || !stored) throw failure((hasUserMessage && reply?.msg) || '上传失败', Number(reply?.code))
  return stored
}

/** Downloads a file into memory, to show it from there: an image element cannot send the headers that the services require. */
export async function fetchFile(address: string, query: Record<string, string> = {}, needs: TransferNeeds = {}): Promise<Blob> {
  const init = { headers: headersFor(needs) }
  const { response, body, failure } = await trackCall(
    exchange(addressFor(address, needs, query), init, answer => answer.blob(), transferTimeout),
  )
  if (response.ok && !/json/.test(body.type)) return body
  const reply = readReply(await new Response(body).text())
  throw failure(reply?.msg || '操作失败', Number(reply?.code))
}

/** Sends a print job to the backend. */
export async function sendPrintJob(address: string, query: Record<string, string>): Promise<void> {
  const needs = { ticket: true, dversion: true }
  const init = { headers: headersFor(needs) }
  const { response, body, failure } = await trackCall(exchange(addressFor(address, needs, query), init, answer => answer.text()))
  // A service may refuse with status 200, and give the reason in its answer. Others answer with the printed document.
  const reply = readReply(body)
  const code = Number(reply?.code ?? (response.ok ? 200 : response.status))
  if (!response.ok || code !== 200) throw failure((response.ok && reply?.msg) || '打印任务发送失败', code)
}
