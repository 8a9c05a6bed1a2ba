import { define, joinUrl } from '@/api/define'
import { $industryItem } from '@/api/industryItem'
import { filesBy, kindOfName, type FileStore, type FileWay } from '@/components/files/fileStore'
import type { IssueFile, IssueFiles } from './records'

export const mostFiles = 20

/** The files of an issue as it was raised, and those of its handling. */
export interface IssueFileStores {
  requests: FileStore<IssueFile>
  handlings: FileStore<IssueFile>
}

const ticket = { ticket: true }
const gateway = (path: string): FileWay => ({ to: () => joinUrl(define.baseURL.gatewayApi, path), needs: ticket })
const store = (pictures: FileWay, others: FileWay, shown: FileWay) =>
  filesBy<IssueFile>(
    {
      pictures,
      others,
      shown,
      query: ({ filePath, id }) => ({ filePath, ...(id != null && { id: String(id) }) }),
    },
    kept => ({ ...kept, filePath: kept.filePath ?? '' }),
    ({ fileName, filePath }) => kindOfName(fileName) ?? kindOfName(filePath) ?? 'document',
  )

const pmFile = (path: string): FileWay => ({ to: () => joinUrl($industryItem.getFileUrl(define.baseURL.pmFile), path) })
const standardStore = (upload: FileWay) => store(upload, upload, gateway('/pm/v2/web/file/downloadFile'))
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

export const requestFiles = ({ imgList, videoList }: IssueFiles): IssueFile[] => [...(imgList ?? []), ...(videoList ?? [])]
export const handlingFiles = ({ imgAppList, videoAppList }: IssueFiles): IssueFile[] => [
  ...(imgAppList ?? []),
  ...(videoAppList ?? []),
]

/** Pictures come before videos. Where a file lay on a phone, or with whose ticket it was shown, belongs to nobody else. */
export const sentFiles = ({ kindOf }: FileStore<IssueFile>, files: IssueFile[]): IssueFile[] =>
  [...files]
    .sort((one, other) => Number(kindOf(one) !== 'image') - Number(kindOf(other) !== 'image'))
    .map(file => ({ ...file, url: undefined, tempFilePath: undefined }))
