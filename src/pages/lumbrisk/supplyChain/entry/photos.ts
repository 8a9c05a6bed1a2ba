/*
 * Turns the stored path and address of a place's photo into a list of at most one photo, and gives
 * the form a store that uploads new images and displays or fetches them by address.
 */
import { $industryItem } from '@/api/industryItem'
import { define, joinUrl } from '@/api/define'
import { fetchFile, uploadFiles } from '@/api/transfer'
import type { FileStore } from '@/components/files/fileStore'

export interface Photo {
  fileName: string
  filePath: string
  /** Address for displaying the photo. */
  fileUrl: string
}

/**
 * Needs both values: a path without an address gives an empty list.
 */
export const photosOf = ({ img, imgUrl }: { img?: string | null; imgUrl?: string | null }): Photo[] =>
  img && imgUrl ? [{ fileName: '现场图片', filePath: img, fileUrl: imgUrl }] : []

/**
 * A function, so that the code of `$industryItem` is read for each uploaded file and not once when
 * the module loads.
 */
const uploadAddress = () => joinUrl(define.baseURL.gatewayApi, `${$industryItem.getCode() ?? ''}/yscm/app/record/uploadFile`)

/** File store for the photos of places. */
export const photos: FileStore<Photo> = {
  upload: files =>
    Promise.all(
      files.map(async file => {
        const uploadOptions = { ticket: true, dversion: true, isInBackground: true, hasUserMessage: true }
        const { filePath, fileUrl } = await uploadFiles<Photo>(uploadAddress(), file, uploadOptions)
        return { fileName: '现场图片', filePath, fileUrl }
      }),
    ),
  address: ({ fileUrl }) => fileUrl,
  fetch: ({ fileUrl }) => fetchFile(fileUrl),
  kindOf: () => 'image',
}
