import { define, joinUrl } from '@/api/define'
import { $industryItem } from '@/api/industryItem'
import { fetchFile, uploadFiles } from '@/api/transfer'
import { kindOfName, type FileStore } from '@/components/files/fileStore'
import type { OrderFile } from './records'

/** Where the sales service keeps the files of orders. */
const folder = 'vqlom'

const omDownloadUrl = () => `${$industryItem.getFileUrl(define.baseURL.omFile)}/${$industryItem.getPrefix()}om`
const address = ({ omEnclosuretext }: OrderFile) =>
  `${omDownloadUrl()}/${folder}/${(omEnclosuretext ?? '').split('/').map(encodeURIComponent).join('/')}`

/** A file of an order, which the service calls otherwise than others do. */
export const fileOf = (stored: Omit<OrderFile, 'fileName'>): OrderFile => ({
  ...stored,
  fileName: stored.omEnclosurename || stored.omEnclosuretext || '',
  filePath: stored.omEnclosuretext,
})

/** The files of orders. `base`: where the services of the edition lie. */
export const orderFiles = (base: string): FileStore<OrderFile> => ({
  upload: files =>
    Promise.all(
      files.map(async file => {
        const needs = { ticket: true, dversion: true, aside: true, fields: { path: folder } }
        const target = joinUrl(define.baseURL.gatewayApi, `${base}/web/common/file/upload`)
        // unconfirmed: what it answers
        const { fileName, filePath = '' } = await uploadFiles(target, file, needs)
        return fileOf({ omEnclosurename: fileName || file.name, omEnclosuretext: filePath.replace(/^.*\//, '') })
      }),
    ),
  address,
  fetch: file => fetchFile(address(file)),
  kindOf: ({ fileName }) => kindOfName(fileName) ?? 'document',
})
