/*
 * Builds the stores that upload and download the files of issues, and converts between the
 * service's separate lists and one flat list. `requestFiles` and `handlingFiles` mark each file
 * with the kind of the list it came from. The stores use that kind for the download query, and
 * `filesToSend` sorts by it before blanking it for the request.
 */
import { define, joinUrl } from '@/api/define'
import { $industryItem } from '@/api/industryItem'
import { fileStoreByEndpoints, type FileKind, type FileStore, type FileEndpoint } from '@/components/files/fileStore'
import type { IssueFile, IssueFiles } from './records'

export const maxFiles = 20

/** File stores for the report of an issue and for its handling. */
export interface IssueFileStores {
  requests: FileStore<IssueFile>
  handlings: FileStore<IssueFile>
}

const ticket = { ticket: true }
/**
 * `to` is a function, so the base address is read when it is called and not when this module
 * loads.
 */
const gateway = (path: string): FileEndpoint => ({ to: () => joinUrl(define.baseURL.gatewayApi, path), needs: ticket })
const store = (pictureUpload: FileEndpoint, otherUpload: FileEndpoint, pictureDownload: FileEndpoint) =>
  fileStoreByEndpoints<IssueFile>(
    {
      pictureUpload,
      otherUpload,
      pictureDownload,
      // A picture with id 7 asks for `{ filePath, id: '7' }`. Videos, and pictures that have no id
      // yet, send `filePath` alone.
      query: ({ filePath, id, kind }) => ({ filePath, ...(kind === 'image' && id != null && { id: String(id) }) }),
    },
    (uploadedFile, kind) => ({ ...uploadedFile, filePath: uploadedFile.filePath ?? '', kind }),
    ({ kind }) => kind ?? 'image',
  )

const pmFile = (path: string): FileEndpoint => ({ to: () => joinUrl($industryItem.getFileUrl(define.baseURL.pmFile), path) })
const standardStore = (upload: FileEndpoint) => store(upload, upload, gateway('/pm/v2/web/file/downloadFile'))
export const standardIssueFiles: IssueFileStores = {
  requests: standardStore(pmFile('/pm/web/file/uploadFile')),
  handlings: standardStore(pmFile('/pm/v2/web/file/uploadFile')),
}

const vantrel = '/0000/ipem/ipm/web'
const vantrelStore = store(
  gateway(`${vantrel}/questionTask/uploadFile`),
  gateway(`${vantrel}/file/uploadFile`),
  gateway(`${vantrel}/file/downloadFile`),
)
export const vantrelIssueFiles: IssueFileStores = { requests: vantrelStore, handlings: vantrelStore }

/**
 * `kind` follows the spread, so it replaces one that the file already carries. A null or missing
 * list adds no files.
 */
const filesOf = (lists: Partial<Record<FileKind, IssueFile[] | null>>) =>
  Object.entries(lists).flatMap(([kind, files]) => (files ?? []).map((file): IssueFile => ({ ...file, kind: kind as FileKind })))
export const requestFiles = ({ imgList, videoList }: IssueFiles) => filesOf({ image: imgList, video: videoList })
export const handlingFiles = ({ imgAppList, videoAppList }: IssueFiles) => filesOf({ image: imgAppList, video: videoAppList })

/** Files for a request body: pictures first, without the local path and the preview address, which contains the user's ticket. */
export const filesToSend = (files: IssueFile[]): IssueFile[] =>
  [...files]
    .sort((one, other) => Number(one.kind === 'video') - Number(other.kind === 'video'))
    .map(file => ({ ...file, kind: undefined, url: undefined, tempFilePath: undefined }))
