import { fetchFile } from '@/api/transfer'
import type { FileStore } from '@/components/files/fileStore'
import { resultFiles } from '../../files'
import type { ApproveFile } from '../../records'

/** Drawings come with their whole address, what is added here with its place in the store. */
const isAddress = ({ filePath }: ApproveFile) => /^https?:|\?/.test(filePath)

/** The files of an inspection and of its result. */
export const inspectionFiles: FileStore<ApproveFile> = {
  ...resultFiles,
  address: file => (isAddress(file) ? file.filePath : resultFiles.address(file)),
  fetch: file => (isAddress(file) ? fetchFile(file.filePath) : resultFiles.fetch(file)),
}
