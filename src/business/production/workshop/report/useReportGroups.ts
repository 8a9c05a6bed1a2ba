import { reactive, ref, watch, type Ref } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import type { Reply } from '@/kit/reply'
import { touchOf } from '@/kit/touched'
import { decimal } from '@/utils/decimal'
import type { Quantity, Worker } from '../../records'
import { inTheirLines } from '../../common/proposed'
import { numberOf } from '../../common/workers'
import type { TaskReportBasis } from './taskReportBasis'
import { countingRules, reportGroup, shareCoefficient, type ReportGroup, type ReportLine } from './lines'

/** What is entered of each product: once for all, or by each of the reporters. */
export function useReportGroups(basis: Reply<TaskReportBasis<object> | null>) {
  /** Also of workers who are not among the reporters any more: chosen once more, they go on with what was entered for them. */
  const kept = new Map<string, { group: ReportGroup } & ReturnType<typeof touchOf<ReportLine[]>>>()
  const groups = ref([]) as Ref<ReportGroup[]>

  function groupOf(material: ReportGroup['material'], product: string, worker?: Worker) {
    const key = `${product}/${worker ? numberOf(worker) : ''}`
    if (!kept.has(key)) {
      const group = reactive(reportGroup(material, basis.data!, basis.data!.head.isChecked, worker)) as ReportGroup
      // Whoever joins later puts his goods where those of the others go.
      const known = [...kept.values()].find(({ group: other }) => other.material.matCode === material.matCode)?.group.lines
      for (const line of group.lines) {
        const { sgCode, sgName } = known?.find(({ label }) => label === line.label) ?? line
        Object.assign(line, { sgCode, sgName })
      }
      kept.set(key, { group, ...touchOf(() => group.lines) })
    }
    return kept.get(key)!.group
  }
  function show() {
    const { materials, head } = basis.data!
    const workers = head.isForEach ? head.reporters : [undefined]
    const names = materials.map(({ matCode, batchNo }) => [matCode, batchNo].join())
    groups.value = materials.flatMap((material, at) => {
      // They may come anew in another order, or fewer of them. One may be listed twice.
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
    isTouched: () => [...kept.values()].some(({ group, isTouched }) => groups.value.includes(group) && isTouched()),
    begin() {
      const shown = new Map([...kept].map(([key, { group }]) => [key, group]))
      kept.clear()
      show()
      for (const [key, { group, rest }] of kept) {
        const { row_id = group.row_id, lines } = shown.get(key) ?? {}
        Object.assign(group, { row_id, lines: inTheirLines(lines, group.lines, ({ label }) => label) })
        rest()
      }
    },
    async remove(worker: Worker) {
      const isHis = ({ group }: { group: ReportGroup }) => !!group.worker && numberOf(group.worker) === numberOf(worker)
      const own = [...kept].filter(([, entry]) => isHis(entry))
      if (own.some(([, { isTouched }]) => isTouched()) && !(await askUser('确定要删除此数据？'))) return
      own.forEach(([key]) => kept.delete(key))
      const { head } = basis.data!
      head.reporters = head.reporters.filter(other => numberOf(other) !== numberOf(worker))
    },
    /** Another mould makes other figures of what is typed from now on, and changes none that stand there. */
    takeCavities(modeCavity: Quantity) {
      basis.data!.modeCavity = modeCavity
      for (const { group, fill } of kept.values()) fill(() => group.lines.forEach(line => (line.modeCavity = modeCavity)))
    },
    /** What was entered for a line on a panel of its own. A class of quality lies in one place, whoever has made it. */
    take(group: ReportGroup, line: ReportLine, entered: ReportLine) {
      const { label, modeCavity, coefficient, sgCode: before } = line
      const { sgCode, sgName } = entered
      Object.assign(line, entered, { modeCavity })
      if (!decimal(entered.coefficient).eq(decimal(coefficient))) {
        const { switches, head } = basis.data!
        line.coefficientFrom = undefined
        shareCoefficient(group, line, countingRules(switches, head.isChecked))
      }
      if (sgCode === before) return
      for (const { group: other, fill } of kept.values())
        if (other.material.matCode === group.material.matCode)
          fill(() => other.lines.filter(same => same.label === label).forEach(same => Object.assign(same, { sgCode, sgName })))
    },
  }
}
