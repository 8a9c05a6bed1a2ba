import { define, joinUrl } from '@/api/define'
import { fetchFile, uploadFiles } from '@/api/transfer'
import { kindOfName, type FileStore } from '@/components/files/fileStore'
import type { RecordFile } from './records'

const address = ({ fileUrl }: RecordFile) => joinUrl(define.baseURL.api, `/api/file/DownloadApp/vqlqr/${fileUrl}`)

/** As the store has it; what was made smaller on the phone says so in its name. */
const keptFile = ({ fileName, name }: { fileName: string; name: string }, fileSize: number): RecordFile => ({
  fileName: fileName.replace(/^.*compressed-/, ''),
  fileType: fileName.replace(/^.*\./, ''),
  fileUrl: name,
  filePath: name,
  fileSize,
})

/** Where the older inspections keep their files. */
export const recordFiles: FileStore<RecordFile> = {
  upload: files =>
    Promise.all(
      files.map(async file => {
        // unconfirmed: where new files go
        const target = joinUrl(define.baseURL.api, '/api/file/Uploader/vqlqr')
        return keptFile(
          await uploadFiles<{ fileName: string; name: string }>(target, file, { ticket: true, aside: true }),
          file.size,
        )
      }),
    ),
  address,
  fetch: file => fetchFile(address(file)),
  kindOf: ({ fileType, fileName }) => kindOfName(`.${fileType}`) ?? kindOfName(fileName) ?? 'document',
}
