import { watch } from 'vue'
import { isSameUser } from '@/api/userInfo'
import type { ReportingUser } from '@/business/workOrders/records'
import { ownName } from '@/business/workOrders/report/form'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import type { Sharing } from '@/business/workOrders/report/useSharing'
import { showError } from '@/kit/notices/toast'
import { replyIfNeeded, type Reply } from '@/kit/reply'
import type { AllocatedProcess } from '../records'
import type { Places } from './usePlaces'
import type { RelatedWork } from './useRelated'

interface Host {
  places: Places
  report: WorkOrderForm
  sharing: Sharing
  related: RelatedWork
  otherFields: { allocatedSteps: AllocatedProcess[] }
}

/** People who were chosen from a list that depends on the workshop. */
interface PeopleChoice {
  list: Reply<ReportingUser[]>
  people: () => ReportingUser[]
  remove: (person: ReportingUser) => unknown
}

/**
 * Removes people who do not belong to a newly chosen workshop from the report, and tells the user. Returns the lists that have to
 * be loaded before the report is sent.
 */
export function useWorkshopPeople({ places: { places }, report, sharing, related, otherFields }: Host) {
  const isOtherUser = ({ account }: ReportingUser) => !isSameUser(account, ownName().account)
  const choices: PeopleChoice[] = [
    {
      list: report.basics.users,
      people: () => [report.form.reporter].filter(isOtherUser),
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

  // The lists arrive one after the other, and each message replaces the previous one. It therefore names everybody removed so
  // far.
  let removedNames: string[] = []
  let wasAllocated = false
  function showMessage() {
    const names = [...new Set(removedNames)].join('、')
    const texts = [names && `${names}不在${places.workshop.workshopDesc}，已从报工中移除`, wasAllocated && '请重新选择良品分配']
    showError(texts.filter(Boolean).join('\n'), { duration: 3000 })
  }
  watch(
    () => places.workshop.workshopCode,
    () => {
      removedNames = []
      wasAllocated = otherFields.allocatedSteps.length > 0
      otherFields.allocatedSteps = []
      if (wasAllocated) showMessage()
    },
  )
  for (const { list, people, remove } of choices)
    watch(
      () => list.state,
      state => {
        const missingPeople = people().filter(({ account }) => !list.data.some(user => isSameUser(user.account, account)))
        if (state !== 'answered' || !missingPeople.length) return
        removedNames.push(...missingPeople.map(({ realName }) => realName))
        missingPeople.forEach(remove)
        showMessage()
      },
    )
  return choices.map(({ list, people }) => replyIfNeeded(() => people().length > 0, list))
}
