import { fetchFile } from '@/api/transfer'
import type { FileStore } from '@/components/files/fileStore'
import { resultFiles } from '../../files'
import type { ApproveFile } from '../../records'

/** Whether a file has an absolute address, such as a drawing. Files that are added here have a path in the file store. */
const isAddress = ({ filePath }: ApproveFile) => /^https?:|\?/.test(filePath)

/** File store for an inspection and its result. */
export const inspectionFiles: FileStore<ApproveFile> = {
  ...resultFiles,
  address: file => (isAddress(file) ? file.filePath : resultFiles.address(file)),
  fetch: file => (isAddress(file) ? fetchFile(file.filePath) : resultFiles.fetch(file)),
}
