import { define, joinUrl } from '@/api/define'
import { $industryItem } from '@/api/industryItem'
import { fetchFile, uploadFiles } from '@/api/transfer'
import { kindOfName, type FileStore } from '@/components/files/fileStore'
import type { OrderFile } from './records'

/** Folder of the sales files on the file server. */
const folder = 'vqlom'

const omDownloadUrl = () => `${$industryItem.getFileUrl(define.baseURL.omFile)}/${$industryItem.getPrefix()}om`
const address = ({ omEnclosuretext }: OrderFile) =>
  `${omDownloadUrl()}/${folder}/${(omEnclosuretext ?? '').split('/').map(encodeURIComponent).join('/')}`

/** Adds the common file fields to a file record of the sales service, which uses other names. */
export const fileOf = (stored: Omit<OrderFile, 'fileName'>): OrderFile => ({
  ...stored,
  fileName: stored.omEnclosurename || stored.omEnclosuretext || '',
  filePath: stored.omEnclosuretext,
})

/** Storage for the files of orders and deliveries. `base`: path prefix of the edition's services. */
export const orderFiles = (base: string): FileStore<OrderFile> => ({
  upload: files =>
    Promise.all(
      files.map(async file => {
        const needs = { ticket: true, dversion: true, isInBackground: true, fields: { path: folder } }
        const target = joinUrl(define.baseURL.gatewayApi, `${base}/web/common/file/upload`)
        // unconfirmed: the field names of the answer
        const { fileName, filePath = '' } = await uploadFiles(target, file, needs)
        return fileOf({ omEnclosurename: fileName || file.name, omEnclosuretext: filePath.replace(/^.*\//, '') })
      }),
    ),
  address,
  fetch: file => fetchFile(address(file)),
  kindOf: ({ fileName }) => kindOfName(fileName) ?? 'document',
})
