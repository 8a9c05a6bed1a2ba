import { currentUser } from '@/api/userInfo'
import { scanCode, usePdaScan } from '@/kit/device'
import { withdrawChoice } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { QualityEdition } from '../edition'
import { inspectionKinds, type InspectionKind } from '../kinds'
import { taskForm, workToInspect } from '../links'
import type { ScanTarget } from '../production/scannedWork'
import { useInspectionRequest, type TaskLimitedList } from '../production/useInspectionRequest'
import { quality } from '../service'
import { mayFill } from './taskActions'

interface ScannedList extends TaskLimitedList {
  search(keyWord: string): void
  /** Opens the page on which the result of a task is entered. */
  fill(id: string): unknown
}

/** Finds tasks by scanned codes: labels of batches, and with the scan key also codes of production. Only the last scan counts. */
export function useTaskScans(kind: InspectionKind, edition: QualityEdition, list: ScannedList) {
  const { ask, openPage, onHide } = usePage()
  const { scenario: businessScenario } = inspectionKinds[kind]
  const work = edition.scans?.[kind]
  const request = useInspectionRequest(work?.request, {
    ...list,
    // While the next code is looked up, there is no question about the previous one.
    taskCode: () => (scanReply.state === 'asked' ? undefined : list.taskCode()),
  })

  async function readLabel(paramStr: string): Promise<ScanTarget | string> {
    if (edition.isKeyword(paramStr, kind)) return { keyWord: paramStr }
    const { data } = await quality.getBatchNo({ paramStr, businessScenario })
    return data?.batchNo ? { keyWord: data.batchNo } : '未查询到对应批次'
  }

  async function chooseWork(code?: string) {
    const productionTask = await ask(workToInspect, { code, businessScenario })
    if (productionTask?.productionOrderCode) list.limitTo(productionTask.productionOrderCode)
  }

  const scanReply = useReply<ScanTarget | string | null, () => Promise<ScanTarget | string>>(
    read => read(),
    null,
    target => {
      if (typeof target === 'string') return showError(target)
      const { keyWord, taskCode, orderCode, inspection } = target
      if (keyWord) list.search(keyWord)
      else if (taskCode) list.limitTo(taskCode)
      else if (orderCode) void chooseWork(orderCode)
      else if (inspection && mayFill(inspection, currentUser().userId)) list.fill(inspection.id)
      else if (inspection) void openPage(taskForm, { id: inspection.id, isEdit: 'false' })
    },
  )
  // An answer that arrives after the user has opened a task must not change the list.
  onHide(scanReply.reset)
  usePdaScan(code => {
    // Open questions and pickers belong to the previous state of the list.
    request.forget()
    withdrawChoice()
    void scanReply.ask(() => (work ? work.read(code, businessScenario) : readLabel(code)))
  })

  return {
    request: work?.request && request,
    chooseWork: work && (() => void chooseWork()),
    async scanLabel() {
      request.forget()
      const code = await scanCode()
      if (code) await scanReply.ask(() => readLabel(code))
    },
    /** Cancels the current scan, for when the user searches for something else. */
    forget() {
      scanReply.reset()
      request.forget()
    },
  }
}
