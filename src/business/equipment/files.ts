import { define } from '@/api/define'
import { $industryItem, tenantAddress } from '@/api/industryItem'
import type { StoredFile, TransferNeeds } from '@/api/transfer'
import { fileStoreByEndpoints, kindOfName, type FileKind } from '@/components/files/fileStore'
import type { DeviceFile } from './records'

/** The fields of a file that are sent: neither its local path nor the preview address, which contains the user's ticket. */
const recordOf = ({ fileName, filePath = '' }: StoredFile, fileType: FileKind): DeviceFile => ({ fileName, filePath, fileType })

const filesBelow = (base: () => string, needs: TransferNeeds) => {
  const endpoint = (name: string) => ({ to: () => `${base()}/import/${name}`, needs })
  // unconfirmed: the path for uploads
  const upload = endpoint('uploadFile')
  return fileStoreByEndpoints<DeviceFile>(
    {
      pictureUpload: upload,
      otherUpload: upload,
      pictureDownload: endpoint('downloadFile'),
      query: ({ fileName, filePath }) => ({ fileName, filePath }),
    },
    recordOf,
    ({ fileName, fileType }) => kindOfName(fileName) ?? fileType ?? 'document',
  )
}

/** File store for devices and the work on them, in the standard edition. */
export const deviceFiles = filesBelow(() => $industryItem.getFileUrl(define.baseURL.emFile), { dversion: true })
/** File store for vantrel and lumbrisk, whose gateway requires the ticket. */
export const gatewayDeviceFiles = (base: string) => filesBelow(() => tenantAddress(base), { ticket: true })
export type DeviceFiles = typeof deviceFiles
