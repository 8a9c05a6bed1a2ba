/*
 * Uploads the pictures of a confirmation in parallel and returns them in the order of the given
 * files; one failed upload rejects the whole call.
 */
import { define, joinUrl } from '@/api/define'
import { fetchFile, uploadFiles, type StoredFile } from '@/api/transfer'
import type { FileStore } from '@/components/files/fileStore'

const address = ({ filePath = '' }: StoredFile) => joinUrl(define.baseURL.api, filePath)

/** File store for the pictures of a confirmation. */
export const confirmationPictures: FileStore = {
  upload: files =>
    Promise.all(
      files.map(async file => {
        const target = joinUrl(define.comUploadUrl, 'vqlwr-pics')
        const { name, url } = await uploadFiles<{ name: string; url: string }>(target, file, {
          isInBackground: true,
          hasUserMessage: true,
        })
        // The returned url becomes the filePath, which address later joins to the API base.
        return { fileName: name, filePath: url }
      }),
    ),
  address,
  fetch: file => fetchFile(address(file)),
  kindOf: () => 'image',
}
