import { currentUser } from '@/api/userInfo'
import { scanCode, usePdaScan } from '@/kit/device'
import { withdrawChoice } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { QualityEdition } from '../edition'
import { inspectionKinds, type InspectionKind } from '../kinds'
import { taskForm, workToInspect } from '../links'
import type { Scanned } from '../production/scannedWork'
import { useInspectionRequest, type KeptList } from '../production/useInspectionRequest'
import { quality } from '../service'
import { mayFill } from './taskActions'

interface ScannedList extends KeptList {
  search(keyWord: string): void
  /** Leads to where the result of a task is entered. */
  fill(id: string): unknown
}

/** Finds tasks by what is scanned: a batch, or with the scan key what production knows of. Only the last scan counts. */
export function useTaskScans(kind: InspectionKind, edition: QualityEdition, list: ScannedList) {
  const { ask, openPage, onHide } = usePage()
  const { scenario: businessScenario } = inspectionKinds[kind]
  const work = edition.scans?.[kind]
  const request = useInspectionRequest(work?.request, {
    ...list,
    // Whoever has scanned the next code must not agree to something for the one before.
    taskCode: () => (scanned.state === 'asked' ? undefined : list.taskCode()),
  })

  async function readLabel(paramStr: string): Promise<Scanned | string> {
    if (edition.isKeyword(paramStr, kind)) return { keyWord: paramStr }
    const { data } = await quality.getBatchNo({ paramStr, businessScenario })
    return data?.batchNo ? { keyWord: data.batchNo } : '未查询到对应批次'
  }

  async function chooseWork(code?: string) {
    const chosen = await ask(workToInspect, { code, businessScenario })
    if (chosen?.productionOrderCode) list.keepTo(chosen.productionOrderCode)
  }

  const scanned = useReply<Scanned | string | null, () => Promise<Scanned | string>>(
    read => read(),
    null,
    found => {
      if (typeof found === 'string') return refuse(found)
      const { keyWord, taskCode, orderCode, inspection } = found
      if (keyWord) list.search(keyWord)
      else if (taskCode) list.keepTo(taskCode)
      else if (orderCode) void chooseWork(orderCode)
      else if (inspection && mayFill(inspection, currentUser().userId)) list.fill(inspection.id)
      else if (inspection) void openPage(taskForm, { id: inspection.id, isEdit: 'false' })
    },
  )
  // Whoever opens a task meanwhile finds the list as he left it.
  onHide(scanned.reset)
  usePdaScan(code => {
    // What is open belongs to the list as it was.
    request.forget()
    withdrawChoice()
    void scanned.ask(() => (work ? work.read(code, businessScenario) : readLabel(code)))
  })

  return {
    request: work?.request && request,
    chooseWork: work && (() => void chooseWork()),
    async scanLabel() {
      request.forget()
      const code = await scanCode()
      if (code) await scanned.ask(() => readLabel(code))
    },
    /** Whoever looks for something else does not want what was scanned before. */
    forget() {
      scanned.reset()
      request.forget()
    },
  }
}
