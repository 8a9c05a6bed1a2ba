import { defectLevels, type LevelCounts } from '../kinds'
import type { ApprovalRoute } from '../links'
import type { ApproveFile, InspectionTask } from '../records'
import { isOn } from '../resultEntry'
import { quality, type ApprovalSubmission } from '../service'

/** Endpoint of an approval request, and the number of pages to close afterwards: also the form from which it was opened. */
export const submitTarget = ({ type, islist, fromType }: ApprovalRoute) => ({
  send: Number(fromType) === 1 && type !== 'ipqc' ? quality.submitApproveSample : quality.submitApprove,
  pages: islist ? 1 : 2,
})

export const submissionOf = (
  { id, checkoutTime, checkoutResult, processSchemeId, checkoutUser, isSyncTemplate }: InspectionTask,
  processId: string,
  { ccUserList, submitRemark }: { ccUserList: string[]; submitRemark: string },
  files: ApproveFile[],
): ApprovalSubmission => ({
  id,
  checkoutTime,
  checkoutResult,
  processSchemeId,
  checkoutUser,
  isSyncTemplate: isOn(isSyncTemplate) ? '1' : '',
  processId,
  ccUserList,
  ...(submitRemark && { submitRemark }),
  approveFileList: files.map(({ filePath, fileName, fileSize, fileSuffix, fileType }) => ({
    filePath,
    fileName,
    fileSize,
    fileSuffix,
    fileType,
  })),
})

/** Number of defects by level: as counted in the simple fill, else as stored with the task. */
export const countedDefects = (task: InspectionTask, counts: LevelCounts = {}): LevelCounts =>
  Object.fromEntries(defectLevels.map(({ field }) => [field, counts[field] ?? task[field]]))
