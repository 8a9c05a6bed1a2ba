/*
 * Keeps uploaded files in memory and serves them again, together with a few built-in samples and
 * the sample PDF that stands for printed documents. The upload handlers pass through `store`,
 * which files the bytes under a new key and returns a path ending in that key. `download` reduces
 * a path to this key and looks it up in the same map. The routes differ mainly in the form of
 * their reply, as each service names the fields in its own way.
 */
import { envelope, rawAnswer, refuse, type BackendCall } from '../answers'
import type { Trade } from '../factory'
import { samplePdf } from '../pdf'

/** File types that a browser may display. All others, such as HTML with scripts, are served as downloads. */
const displayableTypes = /^(image\/(?!svg)|video\/|audio\/|application\/pdf)/
/**
 * The built-in samples count towards this limit.
 */
const maxFiles = 200

/** Files that records have from the start. */
export const samplePaths = { '划伤位置.png': '/uploads/scratch.png', '检验报告.pdf': '/uploads/report.pdf' }
/** Full address of a stored file. */
export const fileAddress = (filePath: string) => `/backend/files/qr/web/file/downloadFile?filePath=${filePath}`
/** Drawings and work instructions, with their full addresses. */
export const sipList = Object.entries(samplePaths).map(([fileName, filePath]) => ({
  fileName,
  filePath: fileAddress(filePath),
  fileType: fileName.endsWith('pdf') ? '3' : '1',
}))
const scratchPicture =
  'iVBORw0KGgoAAAANSUhEUgAAAEAAAAAwCAMAAACWlYwtAAAADFBMVEUAAACWpbKgrrrWPDJPxURZAAAAyklEQVR42t3WSwrEIBAE0Ire/85BCcmMabW6ajEwLpKA8DD0x8ZhLvweqDZQbcAjUEojirzQHo7QAecQuN4ygftLJB5AFL4yUQnpkMp5YqyFtPAupiQRVWOKCMs5IyAODh9SzDZYYgqwAhZ7FLECulAdgDnEtivvQrpv63VNMPfCUuAulgVB3kzz/6CvtpkAvnnFIU0AcV4h1UEDAckm/CKQ7uMDkQcGQZpQPkMqjjgPoc5It6APWRfhTGmdsMa8JqBYywakRPo74ATOfhLuIgnHsAAAAABJRU5ErkJggg=='
/** Picture of a conveyor support. */
const productPicture =
  'iVBORw0KGgoAAAANSUhEUgAAAHgAAAB4AgMAAABECt5BAAAADFBMVEXm7PJUan6KoLQsfNQXahVzAAAAiUlEQVR42u2UTQqAIBCFBWnTxiPNFdp4tPZt6xSCF+oAwkS18AdRoYKE923e4gMZnzhCAAC+RzohyCThITaSXRIe5l0xJ9GqJStHO9soTDCZdGTIRtGuy4c/m7xWS6XUIuOWZXlFDzrL1L0+rz7rsMc1dNDQPenw7/al8aDQbTre3/d+/4kG4OIAJpCk8m8GGUYAAAAASUVORK5CYII='
/** Video of a running machine. */
const runningVideo =
  'GkXfo59ChoEBQveBAULygQRC84EIQoKEd2VibUKHgQRChYECGFOAZwEAAAAAAAJqEU2bdLlNu4tTq4QVSalmU6yBbk27i1OrhBZUrmtTrIGTTbuLU6uEH0O2dVOsgdRNu4xTq4QcU7trU6yCAljsrgAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAVSalmoCrXsYMPQkBEiYRD/T87TYCGQ2hyb21lV0GGQ2hyb21lFlSua7yuuteBAXPFh0AnpDce+7CDgQFV7oEBhoVWX1ZQOOCdsIFAuoEwU8CBAVWwkFWxgQFVuYECVbqBDVW7gQEfQ7Z1AQAAAAAAAXjngQCgQImh2oEAAADQAwCdASpAADAABocIhYWImYSIJYIACI2bCCkISXEmpDwqep8w2rAA/ttRYjtekm8cVocul+/82qGOncJWmDBgxqeBPFJgVnebtWw/469e9wKA2S9QAHWhqqao7oEBpaOwAgCdASpAADAACocIhYWImYSIOAIABo5PzMeb8VgA/uuuAKDyodGBAP4AcQIAEBE8ABgMukyVm5RwDumkGEF8AP7bSL+2AO7b7dzk2zDLK+dM68HZzSOv8jTBPkrAZ5WfHMiEqCF2S1hfrDC1AYF0gxNMWeRRgAB1oZmml+6BAaWS0QEAKhHAABgAGFgv9AAIjAAA+4EAoPOh0oEB+gBxAgASETwAGBOqwG0116iAVu7hNYCA/ttIv7YAzdb4Q7+aHVzHYJhHNxEHj0+8eNv5I57umr32ysSqXnRKzmqJur6eYRtZuzA+1/egcAB1oZmml+6BAaWS0QEAKhHAABgAGFgv9AAIjAAA+4H+HFO7a427i7OBALeG94EB8YHU'
/**
 * `atob` returns one character per byte, with codes from 0 to 255, so each code can be taken over
 * as a byte. A text encoder would turn codes above 127 into two bytes and spoil the file.
 */
const bytesOf = (base64: string) => Uint8Array.from(atob(base64), sign => sign.charCodeAt(0))

/** Reply of a print service: the document, or nothing if `isRemote` is "2", which sends it to a printer. */
export const printed = ({ isRemote }: { isRemote?: string }) =>
  isRemote === '2' ? undefined : rawAnswer(200, 'application/pdf', samplePdf())

export const files: Trade = ({ newId }) => {
  // Keys are bare file names without a folder. The map is created within the trade, so each
  // factory has its own files, and its insertion order decides which file is dropped first.
  const storedFiles = new Map<string, { type: string; bytes: Uint8Array }>([
    ['scratch.png', { type: 'image/png', bytes: bytesOf(scratchPicture) }],
    ['product.png', { type: 'image/png', bytes: bytesOf(productPicture) }],
    ['running.webm', { type: 'video/webm', bytes: bytesOf(runningVideo) }],
    ['report.pdf', { type: 'application/pdf', bytes: new TextEncoder().encode(samplePdf()) }],
  ])

  // Shared by the upload handlers. The bytes are read before the entry is added, so with parallel
  // uploads the order in the map can differ from that in the form.
  async function store(file: File, isAvatar: boolean) {
    // The new id keeps files with the same name apart; otherwise the second would replace the
    // first.
    const key = `${newId('file')}_${file.name}`
    storedFiles.set(key, {
      type: displayableTypes.test(file.type) ? file.type : 'application/octet-stream',
      bytes: new Uint8Array(await file.arrayBuffer()),
    })
    // One deletion is enough, as a call adds a single entry. The oldest goes first, beginning with
    // the samples: four samples and 196 uploads fill the 200 places, and the next upload removes
    // 'scratch.png'.
    if (storedFiles.size > maxFiles) storedFiles.delete([...storedFiles.keys()][0])
    // Takes the part after the last dot: 'plan.v2.pdf' gives 'pdf'. A name without a dot gives an
    // empty suffix.
    const fileSuffix = /\.(\w+)$/.exec(file.name)?.[1] ?? ''
    // Avatars are requested by their file name alone.
    return { fileName: isAvatar ? key : file.name, filePath: `/uploads/${key}`, fileSize: file.size, fileSuffix }
  }

  /** One file comes as "file", several as "files0", "files1" … Some services answer in `data`, others in `result`. */
  async function upload(form: Record<string, File | string>, { path }: BackendCall) {
    // Text fields of the form are ignored, whatever their names.
    const uploadedFiles = Object.values(form).filter(field => field instanceof File)
    if (!uploadedFiles.length) return refuse(400, '没有文件')
    // Only requests with '/portal/' in their path are treated as avatars. `Promise.all` keeps the
    // records in the order of the form, even if a later file is stored sooner.
    const records = await Promise.all(uploadedFiles.map(file => store(file, path.includes('/portal/'))))
    // A single object if the field is called "file", otherwise an array, even for one file.
    const data = form.file ? records[0] : records
    return envelope({ code: 200, msg: '', data, result: data })
  }

  const download = ({ fileName, filePath = '' }: { fileName?: string; filePath?: string }) => {
    // `filePath` takes precedence over `fileName`. Everything up to the last slash is removed, so
    // '/uploads/report.pdf' and the full address made by `fileAddress` both lead to 'report.pdf'.
    // If neither is given, nothing is found and the reply is a 404.
    const file = storedFiles.get(filePath ? filePath.replace(/^.*\//, '') : fileName!)
    return file ? rawAnswer(200, file.type, file.bytes) : envelope({ code: 404, msg: '文件不存在' }, 404)
  }

  return {
    'file/Uploader/vqlqr': async ({ file }: { file: File }) => {
      const { fileName, filePath } = await store(file, false)
      // `name` is the key without its folder, the form in which the routes with `{fileName}` look
      // it up.
      return { fileName, name: filePath.replace('/uploads/', '') }
    },
    'file/DownloadApp/vqlqr/{fileName}': download,
    'file/DownloadApp/vqlme/{fileName}': download,
    'vqlom/{fileName}': download,
    'common/file/upload': upload,
    'yscm/app/record/uploadFile': async ({ file }: { file: File }) => {
      const { filePath } = await store(file, false)
      return { filePath, fileUrl: fileAddress(filePath) }
    },
    'vqlwr-pics': async ({ file }: { file: File }) => {
      const { fileName, filePath } = await store(file, false)
      // The path is encoded because it contains the original file name, in which characters such
      // as & or # would cut the query short.
      return { name: fileName, url: `/vqlwr-pics/downloadFile?filePath=${encodeURIComponent(filePath)}` }
    },
    uploadFile: upload,
    uploadFilesByApp: upload,
    downloadFile: download,

    'kzrMePrinter/printProductionTask': printed,
    'kzrMePrinter/printInputMaterial': printed,
    'kzrMeWorkOrderProduction/printAppOperateRecord/{ids}/{template}': printed,
    'purchaseArrival/printAppBatchNo/{id}': printed,
    'purchaseArrival/printAppBatchNo/{id}/{template}/{scene}': printed,
    'stock-in/printAppBatchNo/{id}/{template}/{scene}': printed,
  }
}
