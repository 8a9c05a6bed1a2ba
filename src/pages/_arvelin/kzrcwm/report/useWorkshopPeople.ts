import { watch } from 'vue'
import { isSameUser } from '@/api/userInfo'
import type { ReportingUser } from '@/business/workOrders/records'
import { ownName } from '@/business/workOrders/report/form'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import type { Sharing } from '@/business/workOrders/report/useSharing'
import { refuse } from '@/kit/notices/toast'
import { neededIf, type Reply } from '@/kit/reply'
import type { AllocatedProcess } from '../records'
import type { Places } from './usePlaces'
import type { RelatedWork } from './useRelated'

interface Host {
  places: Places
  report: WorkOrderForm
  sharing: Sharing
  related: RelatedWork
  more: { allocated: AllocatedProcess[] }
}

/** People who were chosen from a list. */
interface Chosen {
  list: Reply<ReportingUser[]>
  people: () => ReportingUser[]
  remove: (person: ReportingUser) => unknown
}

/**
 * Another workshop has other people. Whoever was chosen and does not work there gets nothing for the report, and the user is told.
 * Gives what a button that sends it has to wait for.
 */
export function useWorkshopPeople({ places: { places }, report, sharing, related, more }: Host) {
  const isOther = ({ account }: ReportingUser) => !isSameUser(account, ownName().account)
  const choices: Chosen[] = [
    {
      list: report.basics.users,
      people: () => [report.form.reporter].filter(isOther),
      remove: () => report.chooseReporter(),
    },
    {
      list: report.basics.users,
      people: () => sharing.workers,
      remove: ({ account }) => sharing.remove(sharing.workers.find(worker => worker.account === account)!),
    },
    {
      list: related.workers,
      people: () => (related.related.worker ? [related.related.worker] : []),
      remove: () => related.chooseWorker(undefined),
    },
  ]

  // Their lists come one after the other, and the last message is the one that is read.
  let gone: string[] = []
  let wasAllocated = false
  function tell() {
    const names = [...new Set(gone)].join('、')
    const texts = [names && `${names}不在${places.workshop.workshopDesc}，已从报工中移除`, wasAllocated && '请重新选择良品分配']
    refuse(texts.filter(Boolean).join('\n'), { duration: 3000 })
  }
  watch(
    () => places.workshop.workshopCode,
    () => {
      gone = []
      wasAllocated = more.allocated.length > 0
      more.allocated = []
      if (wasAllocated) tell()
    },
  )
  for (const { list, people, remove } of choices)
    watch(
      () => list.state,
      state => {
        const others = people().filter(({ account }) => !list.data.some(known => isSameUser(known.account, account)))
        if (state !== 'answered' || !others.length) return
        gone.push(...others.map(({ realName }) => realName))
        others.forEach(remove)
        tell()
      },
    )
  return choices.map(({ list, people }) => neededIf(() => people().length > 0, list))
}
