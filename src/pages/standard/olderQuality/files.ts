import { define, joinUrl } from '@/api/define'
import { fetchFile, uploadFiles } from '@/api/transfer'
import { kindOfName, type FileStore } from '@/components/files/fileStore'
import type { RecordFile } from './records'

const address = ({ fileUrl }: RecordFile) => joinUrl(define.baseURL.api, `/api/file/DownloadApp/vqlqr/${fileUrl}`)

/** File as records hold it, without the prefix "compressed-" that the app adds to files which it has made smaller. */
const recordFile = ({ fileName, name }: { fileName: string; name: string }, fileSize: number): RecordFile => ({
  fileName: fileName.replace(/^.*compressed-/, ''),
  fileType: fileName.replace(/^.*\./, ''),
  fileUrl: name,
  filePath: name,
  fileSize,
})

/** File store of the older inspections. */
export const recordFiles: FileStore<RecordFile> = {
  upload: files =>
    Promise.all(
      files.map(async file => {
        // unconfirmed: the path for uploads
        const target = joinUrl(define.baseURL.api, '/api/file/Uploader/vqlqr')
        return recordFile(
          await uploadFiles<{ fileName: string; name: string }>(target, file, { ticket: true, isInBackground: true }),
          file.size,
        )
      }),
    ),
  address,
  fetch: file => fetchFile(address(file)),
  kindOf: ({ fileType, fileName }) => kindOfName(`.${fileType}`) ?? kindOfName(fileName) ?? 'document',
}
