import { define } from '@/api/define'
import { $industryItem, tenantAddress } from '@/api/industryItem'
import type { TransferNeeds } from '@/api/transfer'
import { filesBy, kindOfName, type FileKind, type FileStore, type FileWay, type FileWays } from '@/components/files/fileStore'
import type { FindingFile, RepairFile } from './records'

const fileBase = () => $industryItem.getFileUrl(define.baseURL.mtFile)
type Base = () => string
const way = (base: Base, name: string, needs?: TransferNeeds): FileWay => ({
  to: () => `${base()}/web/file/${name}`,
  needs,
})

/** Where the files of moulds go and come from. The editions answer that differently for each screen. */
interface Places {
  pictures: [Base, TransferNeeds?]
  videos: [Base, TransferNeeds?]
  shown: [Base, TransferNeeds?]
  played?: [Base, TransferNeeds?]
}
const waysTo = ({ pictures, videos, shown, played = shown }: Places): FileWays<{ fileName: string; filePath: string }> => ({
  pictures: { ...way(pictures[0], 'uploadFilesByApp', pictures[1]), together: true },
  others: way(videos[0], 'uploadFile', videos[1]),
  shown: way(shown[0], 'downloadFile', shown[1]),
  played: way(played[0], 'downloadFile', played[1]),
})

/** "jnp" is how one service names some of its pictures. */
const kindOf = ({ fileName, fileSuffix }: { fileName: string; fileSuffix?: string | null }): FileKind => {
  const suffix = fileSuffix?.replace(/^\.?/, '.') ?? ''
  if (/\.jnp$/i.test(suffix || fileName)) return 'image'
  return kindOfName(suffix) ?? kindOfName(fileName) ?? 'document'
}

const types = { image: 'image', video: 'video', document: 'file' } as const
const repairFiles = (places: Places) =>
  filesBy<RepairFile>(
    waysTo(places),
    ({ fileName, filePath = '', fileSize, fileSuffix }, kind) => ({
      type: types[kind],
      fileName,
      filePath,
      fileSize,
      fileSuffix,
    }),
    kindOf,
  )
const findingFiles = (places: Places) =>
  filesBy<FindingFile>(
    waysTo(places),
    ({ fileName, filePath = '', fileSuffix }) => ({
      filePath,
      fileName,
      fileType: '1',
      fileSuffix: fileSuffix || null,
      businessType: '1',
    }),
    kindOf,
  )

export interface MouldFiles {
  /** Of a repair request, of its handling, and of what a spot check has found. */
  requests: FileStore<RepairFile>
  repairs: FileStore<RepairFile>
  findings: FileStore<FindingFile>
}

const sent: TransferNeeds = { dversion: true }

/** The standard edition gives all files away below the letter of the industry, but takes them below "m" alone. */
const standardPlaces = (): Places => {
  const upload: Base = () => `${fileBase()}/${$industryItem.getPrefix() === 'm' ? 'm' : ''}mt`
  const download: Base = () => `${fileBase()}/${$industryItem.getPrefix()}mt`
  return { pictures: [upload, sent], videos: [upload, sent], shown: [download, sent] }
}
export const standardMouldFiles: MouldFiles = {
  requests: repairFiles(standardPlaces()),
  repairs: repairFiles(standardPlaces()),
  findings: findingFiles(standardPlaces()),
}

/** `path`: that of the edition's own mould service. `needs`: what goes along with a new file. */
export function newerMouldFiles(path: string, needs: TransferNeeds = {}): MouldFiles {
  const own: Base = () => fileBase() + path
  const older: Base = () => `${fileBase()}/mt`
  const ticket = { ticket: true }
  const withTicket = { ...needs, ...ticket }
  return {
    requests: repairFiles({ pictures: [own, withTicket], videos: [own, withTicket], shown: [own], played: [older] }),
    repairs: repairFiles({ pictures: [own, withTicket], videos: [older, needs], shown: [older] }),
    findings: findingFiles({
      pictures: [older, needs],
      videos: [older, needs],
      shown: [() => tenantAddress('/gatewayApi/mt/v2'), ticket],
    }),
  }
}
