import { resultFiles, resultFilesWith } from '@/business/quality/files'
import type { ApproveFile } from '@/business/quality/records'
import type { FileStore } from '@/components/files/fileStore'

const versioned = resultFilesWith({ dversion: true })

/** The service asks for the data version of the app with every file but a new video. */
export const launchFiles: FileStore<ApproveFile> = {
  ...versioned,
  upload: (files, kind) => (kind === 'video' ? resultFiles : versioned).upload(files, kind),
}
