import { fetchFile, type StoredFile } from '@/api/transfer'
import { kindOfName, type FileSource } from '@/components/files/fileStore'
import type { StoredDocument } from './service'

/** `filePath`: complete address of the file. */
export type WorkingDocument = Required<Pick<StoredFile, 'fileName' | 'filePath'>> & { storedName: string }

/** Name without its extension, and without the timestamp that the file service has appended. */
const shownName = (storedName: string) => storedName.split('.')[0].replace(/^(.+?)\d{14}$/, '$1')

export function documentOf({ dName, fileUrl, acPic }: StoredDocument): WorkingDocument {
  const storedName = dName ?? ''
  return { storedName, fileName: shownName(storedName), filePath: `${fileUrl ?? ''}vqlme/${acPic ?? ''}` }
}

export const documentFiles: FileSource<WorkingDocument> = {
  address: ({ filePath }) => filePath,
  // The device opens a file by the extension of its name.
  fetch: async ({ filePath, storedName }) => new File([await fetchFile(filePath)], storedName),
  kindOf: ({ filePath, storedName }) => kindOfName(filePath) ?? kindOfName(storedName) ?? 'document',
}
