import { defectLevels, type LevelCounts } from '../kinds'
import type { ApprovalRoute } from '../links'
import type { ApproveFile, InspectionTask } from '../records'
import { isOn } from '../resultEntry'
import { quality, type ApprovalSubmission } from '../service'

/** Where a result goes, and how many pages that closes: the form that led to the launch is done with too. */
export const wayOf = ({ type, islist, fromType }: ApprovalRoute) => ({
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

/** The defects that the simple fill has just counted, where it gave any, else those of the task. */
export const countedDefects = (task: InspectionTask, given: LevelCounts = {}): LevelCounts =>
  Object.fromEntries(defectLevels.map(({ field }) => [field, given[field] ?? task[field]]))
