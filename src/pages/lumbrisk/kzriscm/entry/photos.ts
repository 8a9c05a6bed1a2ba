/*
 * Uploads the pictures of places and turns both fresh and stored ones into the same `Photo` shape.
 */
import { $industryItem } from '@/api/industryItem'
import { define, joinUrl } from '@/api/define'
import { fetchFile, uploadFiles } from '@/api/transfer'
import type { FileStore } from '@/components/files/fileStore'

export interface Photo {
  fileName: string
  filePath: string
  /** Where it is shown from. */
  fileUrl: string
}

/**
 * Needs both the path and the address: with `img` alone there is nothing to show, so the list
 * stays empty.
 */
export const photosOf = ({ img, imgUrl }: { img?: string | null; imgUrl?: string | null }): Photo[] =>
  img && imgUrl ? [{ fileName: '现场图片', filePath: img, fileUrl: imgUrl }] : []

/**
 * A function, so that the item code is read anew at each upload.
 */
const target = () => joinUrl(define.baseURL.gatewayApi, `${$industryItem.getCode() ?? ''}/yscm/app/record/uploadFile`)

/** The pictures of places. */
export const photos: FileStore<Photo> = {
  // Results keep the order of `files`; if one upload fails, the whole call rejects.
  upload: files =>
    Promise.all(
      files.map(async file => {
        const needs = { ticket: true, dversion: true, aside: true, tellsWhy: true }
        const { filePath, fileUrl } = await uploadFiles<Photo>(target(), file, needs)
        return { fileName: '现场图片', filePath, fileUrl }
      }),
    ),
  address: ({ fileUrl }) => fileUrl,
  fetch: ({ fileUrl }) => fetchFile(fileUrl),
  kindOf: () => 'image',
}
