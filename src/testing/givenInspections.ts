import { allKinds, inspectionKinds, type InspectionKind } from '@/business/quality/kinds'
import type { InspectionTask } from '@/business/quality/records'
import type { Ask } from './givenFields'

type Listed = Required<Pick<InspectionTask, 'id' | 'taskCheckoutSubArr' | 'taskCheckoutItemJson'>>

/** What the screens of an inspection are given, by the ending of their address. */
export function givenInspections(ask: Ask) {
  async function taskOf(kind: InspectionKind) {
    const { records } = (await ask('qr/taskCheckout/list', { businessScenario: inspectionKinds[kind].scenario })) as {
      records: Listed[]
    }
    return records[0]
  }
  const slotOf = async () => {
    const { id, taskCheckoutSubArr } = await taskOf('ipqc')
    return { taskId: id, taskSubId: taskCheckoutSubArr![0].taskSubId }
  }
  async function itemOf(kind: InspectionKind) {
    const { taskId: taskCheckoutId, taskSubId } = await slotOf()
    const owner =
      kind === 'ipqc' ? await ask('qr/taskCheckoutSub/thisTaskApp', { taskCheckoutId, taskSubId }) : await taskOf(kind)
    const [{ id }] = (owner as Listed).taskCheckoutItemJson!.exteriorList!
    return { param: { id, nowIndedx: 0, prIdList: [{ id }] } }
  }

  const ofKind = (kind: InspectionKind): [ending: string, given: () => Promise<object>][] => [
    [`${kind}/detailEdit/index`, async () => ({ id: (await taskOf(kind)).id, isEdit: 'true' })],
    [
      `${kind}/detailEdit/checkListPage`,
      kind === 'ipqc' ? slotOf : async () => ({ taskCheckoutId: (await taskOf(kind)).id, isEdit: 'true' }),
    ],
    [`${kind}/detailEdit/detailBatch`, () => itemOf(kind)],
  ]
  const toTask = async () => ({ type: 'fqc', id: (await taskOf('fqc')).id })
  return {
    ...Object.fromEntries(allKinds.flatMap(ofKind)),
    'ipqc/detailEdit/timePage': async () => ({ id: (await taskOf('ipqc')).id }),
    'ipqc/addCheckTime/index': async () => ({ taskCheckoutId: (await taskOf('ipqc')).id }),
    'simpleFill/index': toTask,
    'approval/index': toTask,
  }
}
