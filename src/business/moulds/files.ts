import { define } from '@/api/define'
import { $industryItem, tenantAddress } from '@/api/industryItem'
import type { TransferNeeds } from '@/api/transfer'
import {
  fileStoreByEndpoints,
  kindOfName,
  type FileKind,
  type FileStore,
  type FileEndpoint,
  type FileEndpoints,
} from '@/components/files/fileStore'
import type { FindingFile, RepairFile } from './records'

const fileBase = () => $industryItem.getFileUrl(define.baseURL.mtFile)
type Base = () => string
const endpoint = (base: Base, name: string, needs?: TransferNeeds): FileEndpoint => ({
  to: () => `${base()}/web/file/${name}`,
  needs,
})

/** Base addresses for uploads and downloads. They differ by edition and screen. */
interface FileBases {
  pictureUpload: [Base, TransferNeeds?]
  otherUpload: [Base, TransferNeeds?]
  pictureDownload: [Base, TransferNeeds?]
  otherDownload?: [Base, TransferNeeds?]
}
const endpointsOf = ({
  pictureUpload,
  otherUpload,
  pictureDownload,
  otherDownload = pictureDownload,
}: FileBases): FileEndpoints<{ fileName: string; filePath: string }> => ({
  pictureUpload: { ...endpoint(pictureUpload[0], 'uploadFilesByApp', pictureUpload[1]), inOneRequest: true },
  otherUpload: endpoint(otherUpload[0], 'uploadFile', otherUpload[1]),
  pictureDownload: endpoint(pictureDownload[0], 'downloadFile', pictureDownload[1]),
  otherDownload: endpoint(otherDownload[0], 'downloadFile', otherDownload[1]),
})

/** Returns the kind of a file by its suffix or name. One service uses the suffix "jnp" for some pictures. */
const kindOf = ({ fileName, fileSuffix }: { fileName: string; fileSuffix?: string | null }): FileKind => {
  const suffix = fileSuffix?.replace(/^\.?/, '.') ?? ''
  if (/\.jnp$/i.test(suffix || fileName)) return 'image'
  return kindOfName(suffix) ?? kindOfName(fileName) ?? 'document'
}

const types = { image: 'image', video: 'video', document: 'file' } as const
const repairFiles = (bases: FileBases) =>
  fileStoreByEndpoints<RepairFile>(
    endpointsOf(bases),
    ({ fileName, filePath = '', fileSize, fileSuffix }, kind) => ({
      type: types[kind],
      fileName,
      filePath,
      fileSize,
      fileSuffix,
    }),
    kindOf,
  )
const findingFiles = (bases: FileBases) =>
  fileStoreByEndpoints<FindingFile>(
    endpointsOf(bases),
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
  /** Files of repair requests, of repairs, and of faults that a spot check has found. */
  requests: FileStore<RepairFile>
  repairs: FileStore<RepairFile>
  findings: FileStore<FindingFile>
}

const versionHeader: TransferNeeds = { dversion: true }

/**
 * In the standard edition, the path of downloads contains the letter of the industry. That of uploads contains it only if it is
 * "m".
 */
const standardBases = (): FileBases => {
  const upload: Base = () => `${fileBase()}/${$industryItem.getPrefix() === 'm' ? 'm' : ''}mt`
  const download: Base = () => `${fileBase()}/${$industryItem.getPrefix()}mt`
  return {
    pictureUpload: [upload, versionHeader],
    otherUpload: [upload, versionHeader],
    pictureDownload: [download, versionHeader],
  }
}
export const standardMouldFiles: MouldFiles = {
  requests: repairFiles(standardBases()),
  repairs: repairFiles(standardBases()),
  findings: findingFiles(standardBases()),
}

/** Files in vantrel and lumbrisk. `path`: base path of the edition's mould service. `needs`: requirements for uploads. */
export function newerMouldFiles(path: string, needs: TransferNeeds = {}): MouldFiles {
  const ownBase: Base = () => fileBase() + path
  const olderBase: Base = () => `${fileBase()}/mt`
  const ticket = { ticket: true }
  const withTicket = { ...needs, ...ticket }
  return {
    requests: repairFiles({
      pictureUpload: [ownBase, withTicket],
      otherUpload: [ownBase, withTicket],
      pictureDownload: [ownBase],
      otherDownload: [olderBase],
    }),
    repairs: repairFiles({ pictureUpload: [ownBase, withTicket], otherUpload: [olderBase, needs], pictureDownload: [olderBase] }),
    findings: findingFiles({
      pictureUpload: [olderBase, needs],
      otherUpload: [olderBase, needs],
      pictureDownload: [() => tenantAddress('/gatewayApi/mt/v2'), ticket],
    }),
  }
}
