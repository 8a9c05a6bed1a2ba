import { define } from '@/api/define'
import { $industryItem, tenantAddress } from '@/api/industryItem'
import type { StoredFile, TransferNeeds } from '@/api/transfer'
import { filesBy, kindOfName, type FileKind } from '@/components/files/fileStore'
import type { DeviceFile } from './records'

/** Only what the service knows of a file: never where it lies on the phone, nor the ticket with which it was shown. */
const kept = ({ fileName, filePath = '' }: StoredFile, fileType: FileKind): DeviceFile => ({ fileName, filePath, fileType })

const filesBelow = (base: () => string, needs: TransferNeeds) => {
  const way = (name: string) => ({ to: () => `${base()}/import/${name}`, needs })
  // unconfirmed: where new files go
  const upload = way('uploadFile')
  return filesBy<DeviceFile>(
    {
      pictures: upload,
      others: upload,
      shown: way('downloadFile'),
      query: ({ fileName, filePath }) => ({ fileName, filePath }),
    },
    kept,
    ({ fileName, fileType }) => kindOfName(fileName) ?? fileType ?? 'document',
  )
}

/** The files of devices and of the work on them: in the standard edition with a store of their own. */
export const deviceFiles = filesBelow(() => $industryItem.getFileUrl(define.baseURL.emFile), { dversion: true })
/** In vantrel and lumbrisk behind the gateway, which wants the ticket. */
export const gatewayDeviceFiles = (base: string) => filesBelow(() => tenantAddress(base), { ticket: true })
export type DeviceFiles = typeof deviceFiles
