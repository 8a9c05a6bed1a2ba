import { define } from '@/api/define'
import { $industryItem } from '@/api/industryItem'
import type { TransferNeeds } from '@/api/transfer'
import { fileStore, kindOfName, type FileKind } from '@/components/files/fileStore'
import type { ApproveFile } from './records'

/** Base address for files of the quality service. Each tenant has a store of its own. */
const qrDownloadUrl = () => `${$industryItem.getFileUrl(define.baseURL.qrFile)}/${$industryItem.getPrefix()}qr`

const typeCodes: Record<FileKind, string> = { image: '1', video: '2', document: '3' }
const kindOfCode = (code?: string) => (Object.keys(typeCodes) as FileKind[]).find(kind => typeCodes[kind] === String(code))

export const resultFilesWith = (needs: TransferNeeds) =>
  fileStore<ApproveFile>(
    qrDownloadUrl,
    ({ fileName, filePath = '', fileSize, fileSuffix }, kind) => ({
      fileName,
      filePath,
      fileSize,
      fileSuffix,
      fileType: typeCodes[kind],
    }),
    ({ fileName, fileType }) => kindOfName(fileName) ?? kindOfCode(fileType) ?? 'document',
    needs,
  )

/** Files of a result that is still being edited. */
export const resultFiles = resultFilesWith({})
/** Files of a result that waits for approval. Downloads need the service ticket. */
export const approvedFiles = resultFilesWith({ ticket: true })
