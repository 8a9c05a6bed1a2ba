/*
 * Lets the user pick a value for one field of a new task and writes it into the shared `task`. The
 * returned function finds the picker of the field, waits for the choice and stores value and label
 * together. Workshop and production line depend on each other, so their order matters: a line
 * needs a workshop first, and a new workshop empties the line.
 */
import { usePickEntry } from '@/components/form/usePickEntry'
import type { Option } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { inspectionKinds, type InspectionKind } from '../kinds'
import { inspectedMaterial } from '../links'
import { quality } from '../service'
import { fieldNames, manualTaskFault, type ManualTask, type PickedField } from './manualTask'
import { productionLines, workshops } from './workplaces'

/** Pickers for the fields of a task that is created by hand. */
export function useTaskChoices(kind: InspectionKind, task: ManualTask) {
  const { ask } = usePage()
  const pickerFor = (field: PickedField, options: () => Promise<Option[] | undefined>) =>
    usePickEntry(fieldNames[field], options, option => option)

  const choices: Record<PickedField, (value: string) => Promise<Option | undefined>> = {
    // Materials are picked on a page of their own. An item named 轴承 with code M-1 gets the label
    // "轴承 M-1"; a missing name leaves just the code.
    async materCode() {
      const material = await ask(inspectedMaterial, { businessScenario: String(inspectionKinds[kind].scenario) })
      return material && { value: material.itemCode, label: [material.itemName, material.itemCode].filter(Boolean).join(' ') }
    },
    supplierCode: pickerFor('supplierCode', async () =>
      (await quality.getSuppliers()).data?.map(({ supplierCode, supplierName }) => ({
        value: supplierCode,
        label: supplierName,
      })),
    ),
    workshopCode: pickerFor('workshopCode', workshops),
    plCode: pickerFor('plCode', () => productionLines(task.workshopCode.value)),
    inspUserNames: pickerFor('inspUserNames', async () =>
      (await quality.getUsers()).data?.map(({ id, realName }) => ({ value: String(id), label: realName })),
    ),
  }

  // The workshop is read before the picker opens, so the new choice can be compared with the old
  // one. Picking the same workshop again keeps the line, and leaving a picker without a choice
  // changes nothing.
  return async (field: PickedField) => {
    const { value: workshop } = task.workshopCode
    if (field === 'plCode' && !workshop) return showError(manualTaskFault('workshopCode', workshop)!)
    const option = await choices[field](task[field].value)
    if (!option) return
    // A production line belongs to one workshop.
    if (field === 'workshopCode' && option.value !== workshop) task.plCode = { value: '', label: '' }
    task[field] = option
  }
}
