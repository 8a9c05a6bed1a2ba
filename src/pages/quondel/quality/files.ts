import { resultFiles, resultFilesWith } from '@/business/quality/files'
import type { ApproveFile } from '@/business/quality/records'
import type { FileStore } from '@/components/files/fileStore'

const filesWithVersion = resultFilesWith({ dversion: true })

/** File store that sends the data version of the app, which the service needs for every file except a new video. */
export const launchFiles: FileStore<ApproveFile> = {
  ...filesWithVersion,
  upload: (files, kind) => (kind === 'video' ? resultFiles : filesWithVersion).upload(files, kind),
}
