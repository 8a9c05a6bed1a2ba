/*
 * Builds the entries for inspection screens: three for each inspection kind, made by ofKind, and a
 * fixed set for the rest. Nearly all start from the first task of a kind and go down from there to
 * a slot or a checked item. The statistics entry also writes to the backend before it reads, and
 * the newer service is asked through a function of its own.
 */
import { allKinds, inspectionKinds, type InspectionKind } from '@/business/quality/kinds'
import type { InspectionTask } from '@/business/quality/records'
import type { Ask } from './givenFields'

/**
 * Required removes the question marks of the fields but not a possible null, which is why the code
 * below still asserts with "!".
 */
type Listed = Required<Pick<InspectionTask, 'id' | 'taskCheckoutSubArr' | 'taskCheckoutItemJson'>>

/** What the screens of an inspection are given, by the ending of their address. */
export function givenInspections(ask: Ask) {
  async function taskOf(kind: InspectionKind) {
    const { records } = (await ask('qr/taskCheckout/list', { businessScenario: inspectionKinds[kind].scenario })) as {
      records: Listed[]
    }
    return records[0]
  }
  // Fixed to ipqc: the first slot of the first such task, whose taskCheckoutSubArr must not be
  // empty.
  const slotOf = async () => {
    const { id, taskCheckoutSubArr } = await taskOf('ipqc')
    return { taskId: id, taskSubId: taskCheckoutSubArr![0].taskSubId }
  }
  async function itemOf(kind: InspectionKind) {
    const { taskId: taskCheckoutId, taskSubId } = await slotOf()
    // For ipqc the items come from the answer about a single slot, for the other kinds from the
    // listed task itself.
    const owner =
      kind === 'ipqc' ? await ask('qr/taskCheckoutSub/thisTaskApp', { taskCheckoutId, taskSubId }) : await taskOf(kind)
    // Throws when exteriorList is empty, so the chosen task needs at least one such item.
    const [{ id }] = (owner as Listed).taskCheckoutItemJson!.exteriorList!
    return { param: { id, nowIndedx: 0, prIdList: [{ id }] } }
  }

  // For fqc the first ending reads fqc/detailEdit/index. The pairs of all kinds are later
  // flattened into one object.
  const ofKind = (kind: InspectionKind): [ending: string, given: () => Promise<object>][] => [
    [`${kind}/detailEdit/index`, async () => ({ id: (await taskOf(kind)).id, isEdit: 'true' })],
    [
      `${kind}/detailEdit/checkListPage`,
      kind === 'ipqc' ? slotOf : async () => ({ taskCheckoutId: (await taskOf(kind)).id, isEdit: 'true' }),
    ],
    [`${kind}/detailEdit/detailBatch`, () => itemOf(kind)],
  ]
  /** The statistics of a measured item. */
  async function analysed() {
    const [item] = (await taskOf('fqc')).taskCheckoutItemJson!.sizeList!
    // Gives { index: 0, measureValue: 24.99 } and { index: 1, measureValue: 25.01 }, both within
    // the limits 24 and 26 sent below.
    const values = [24.99, 25.01].map((measureValue, index) => ({ index, measureValue }))
    // Must finish before the query below, which asks for the figures of the same item id.
    await ask('qr/taskItemResult/pushCpk', { id: item.id, spcLsl: 24, spcUsl: 26, analyzeList: values })
    return { displayParam: await ask('qr/taskItemResult/queryCpkById', { id: item.id }), basicInfo: item }
  }
  const toTask = async () => ({ type: 'fqc', id: (await taskOf('fqc')).id })
  /** The newer service has inspections of its own. */
  async function inspection() {
    const query = { standardType: 'FQC', currentPage: 1, pageSize: 1 }
    const { list } = (await ask('iqc/web/inspTask/queryListPage', query)) as { list: { id: string }[] }
    return list[0]
  }
  const toInspection = async () => ({ id: (await inspection()).id })
  // components/simpleFill/index has to stay ahead of simpleFill/index: an address with the longer
  // ending fits both, and the caller takes the first.
  return {
    ...Object.fromEntries(allKinds.flatMap(ofKind)),
    'ipqc/detailEdit/timePage': async () => ({ id: (await taskOf('ipqc')).id }),
    'ipqc/addCheckTime/index': async () => ({ taskCheckoutId: (await taskOf('ipqc')).id }),
    'components/normalGraph/index': analysed,
    'components/detail/index': async () => ({ type: 'fqc', item: await inspection() }),
    'kzrmqr/components/checkItem/index': async () => ({ standardType: 'FQC', id: (await taskOf('fqc')).id }),
    'kzriqc/components/checkItem/index': toInspection,
    'kzrqc/components/checkItem/index': toInspection,
    'components/simpleFill/index': toInspection,
    'simpleFill/index': toTask,
    'approval/index': toTask,
  }
}
