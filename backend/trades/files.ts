import { envelope, raw, refuse } from '../answers'
import type { Trade } from '../factory'
import { samplePdf } from '../pdf'

/** What a browser may show. Anything else, such as a page with a script, is only ever saved. */
const shown = /^(image\/(?!svg)|video\/|audio\/|application\/pdf)/
const mostFiles = 200

/** A print service draws the document, or with `isRemote` "2" sends it to a printer. */
const printed = ({ isRemote }: { isRemote?: string }) => (isRemote === '2' ? undefined : raw(200, 'application/pdf', samplePdf()))

export const files: Trade = ({ newId }) => {
  const stored = new Map<string, { type: string; bytes: Uint8Array }>()

  async function store(file: File) {
    const fileName = `${newId('file')}_${file.name}`
    stored.set(fileName, {
      type: shown.test(file.type) ? file.type : 'application/octet-stream',
      bytes: new Uint8Array(await file.arrayBuffer()),
    })
    if (stored.size > mostFiles) stored.delete([...stored.keys()][0])
    return { fileName, filePath: `/uploads/${fileName}`, fileSize: file.size, fileSuffix: /\.(\w+)$/.exec(file.name)?.[1] ?? '' }
  }

  /** One file comes as "file", several as "files0", "files1" … Some services answer in `data`, others in `result`. */
  async function upload(form: Record<string, File | string>) {
    const sent = Object.values(form).filter(field => field instanceof File)
    if (!sent.length) return refuse(400, '没有文件')
    const records = await Promise.all(sent.map(store))
    const data = form.file ? records[0] : records
    return envelope({ code: 200, msg: '', data, result: data })
  }

  return {
    uploadFile: upload,
    uploadFilesByApp: upload,
    downloadFile: ({ fileName, filePath = '' }: { fileName?: string; filePath?: string }) => {
      const file = stored.get(fileName ?? filePath.replace(/^.*\//, ''))
      return file ? raw(200, file.type, file.bytes) : envelope({ code: 404, msg: '文件不存在' }, 404)
    },

    'kzrMePrinter/printAllTask': printed,
    'kzrMePrinter/printInputMaterial': printed,
    'kzrMeWorkOrderProduction/printAppOperateRecord/{id}': printed,
    'purchaseArrival/printAppBatchNo/{id}': printed,
  }
}
