import { reactive, ref, watch, type Ref } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import type { Reply } from '@/kit/reply'
import { trackChanges } from '@/kit/trackChanges'
import { decimal } from '@/utils/decimal'
import type { Quantity, Worker } from '../../records'
import { updateLines } from '../../common/updateLines'
import { numberOf } from '../../common/workers'
import type { TaskReportBasis } from './taskReportBasis'
import { countingRules, reportGroup, shareCoefficient, type ReportGroup, type ReportLine } from './lines'

/** Report lines of each product, for all reporters together or for each of them. */
export function useReportGroups(basis: Reply<TaskReportBasis<object> | null>) {
  /**
   * Groups by product and reporter. Those of removed reporters are kept, so that their entries return when they are selected
   * again.
   */
  const groupsByKey = new Map<string, { group: ReportGroup } & ReturnType<typeof trackChanges<ReportLine[]>>>()
  const groups = ref([]) as Ref<ReportGroup[]>

  function groupOf(material: ReportGroup['material'], product: string, worker?: Worker) {
    const key = `${product}/${worker ? numberOf(worker) : ''}`
    if (!groupsByKey.has(key)) {
      const group = reactive(reportGroup(material, basis.data!, basis.data!.head.isChecked, worker)) as ReportGroup
      // A reporter who is added later starts with the warehouses of the others.
      const knownLines = [...groupsByKey.values()].find(({ group: other }) => other.material.matCode === material.matCode)?.group
        .lines
      for (const line of group.lines) {
        const { sgCode, sgName } = knownLines?.find(({ label }) => label === line.label) ?? line
        Object.assign(line, { sgCode, sgName })
      }
      groupsByKey.set(key, { group, ...trackChanges(() => group.lines) })
    }
    return groupsByKey.get(key)!.group
  }
  function show() {
    const { materials, head } = basis.data!
    const workers = head.isForEach ? head.reporters : [undefined]
    const names = materials.map(({ matCode, batchNo }) => [matCode, batchNo].join())
    groups.value = materials.flatMap((material, at) => {
      // The name identifies a product, since the list may be reloaded in another order or shorter. A product may be listed twice.
      const times = names.slice(0, at).filter(name => name === names[at]).length
      return workers.map(worker => groupOf(material, `${names[at]}/${times}`, worker))
    })
  }
  watch(
    () => basis.data?.head.isForEach && basis.data.head.reporters,
    reporters => reporters && show(),
  )

  return {
    groups,
    isTouched: () => [...groupsByKey.values()].some(({ group, isTouched }) => groups.value.includes(group) && isTouched()),
    begin() {
      const previousGroups = new Map([...groupsByKey].map(([key, { group }]) => [key, group]))
      groupsByKey.clear()
      show()
      for (const [key, { group, markUnchanged }] of groupsByKey) {
        const { row_id = group.row_id, lines } = previousGroups.get(key) ?? {}
        Object.assign(group, { row_id, lines: updateLines(lines, group.lines, ({ label }) => label) })
        markUnchanged()
      }
    },
    async remove(worker: Worker) {
      const isOfWorker = ({ group }: { group: ReportGroup }) => !!group.worker && numberOf(group.worker) === numberOf(worker)
      const workerEntries = [...groupsByKey].filter(([, entry]) => isOfWorker(entry))
      if (workerEntries.some(([, { isTouched }]) => isTouched()) && !(await askUser('确定要删除此数据？'))) return
      workerEntries.forEach(([key]) => groupsByKey.delete(key))
      const { head } = basis.data!
      head.reporters = head.reporters.filter(other => numberOf(other) !== numberOf(worker))
    },
    /** Applies the cavities of another mould to later entries. Existing figures do not change. */
    takeCavities(modeCavity: Quantity) {
      basis.data!.modeCavity = modeCavity
      for (const { group, fillSilently } of groupsByKey.values())
        fillSilently(() => group.lines.forEach(line => (line.modeCavity = modeCavity)))
    },
    /** Takes over the entries for a line from its panel. The warehouse of a quality class is the same for all reporters. */
    applyDraft(group: ReportGroup, line: ReportLine, draft: ReportLine) {
      const { label, modeCavity, coefficient, sgCode: previousStorage } = line
      const { sgCode, sgName } = draft
      Object.assign(line, draft, { modeCavity })
      if (!decimal(draft.coefficient).eq(decimal(coefficient))) {
        const { switches, head } = basis.data!
        line.coefficientFrom = undefined
        shareCoefficient(group, line, countingRules(switches, head.isChecked))
      }
      if (sgCode === previousStorage) return
      for (const { group: other, fillSilently } of groupsByKey.values())
        if (other.material.matCode === group.material.matCode)
          fillSilently(() =>
            other.lines.filter(sameLine => sameLine.label === label).forEach(same => Object.assign(same, { sgCode, sgName })),
          )
    },
  }
}
