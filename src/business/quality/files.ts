import { define } from '@/api/define'
import { $industryItem } from '@/api/industryItem'
import type { TransferNeeds } from '@/api/transfer'
import { fileStore, kindOfName, type FileKind } from '@/components/files/fileStore'
import type { ApproveFile } from './records'

/** Where the quality service keeps its files: each tenant has a store of its own. */
const qrDownloadUrl = () => `${$industryItem.getFileUrl(define.baseURL.qrFile)}/${$industryItem.getPrefix()}qr`

const codes: Record<FileKind, string> = { image: '1', video: '2', document: '3' }
const kindOfCode = (code?: string) => (Object.keys(codes) as FileKind[]).find(kind => codes[kind] === String(code))

export const resultFilesWith = (needs: TransferNeeds) =>
  fileStore<ApproveFile>(
    qrDownloadUrl,
    ({ fileName, filePath = '', fileSize, fileSuffix }, kind) => ({
      fileName,
      filePath,
      fileSize,
      fileSuffix,
      fileType: codes[kind],
    }),
    ({ fileName, fileType }) => kindOfName(fileName) ?? kindOfCode(fileType) ?? 'document',
    needs,
  )

/** The files of a result that is still worked on. */
export const resultFiles = resultFilesWith({})
/** Those of one that waits for approval: they are only given away with the service ticket. */
export const approvedFiles = resultFilesWith({ ticket: true })
