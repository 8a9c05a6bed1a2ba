import type { ApiResponse } from '@/api/request'
import type { Option } from '@/kit/notices/pickOne'
import type { EquipmentEdition } from '../edition'
import type { Device, DeviceFile, Id, Template, TemplateItem, WorkQuery } from '../records'

/** What is entered in a check or an upkeep. */
export interface ItemsForm {
  items: TemplateItem[]
  files: DeviceFile[]
  /** One of the edition's `checkStates`; empty: nobody has said. */
  state: string
}

interface Work {
  edition: EquipmentEdition
  query: WorkQuery
  template: Template
  form: ItemsForm
}

/** What sets checks and upkeeps apart. */
export interface ItemsKind {
  title: string
  templateLabel: string
  itemsTitle: string
  /** As the templates know it. */
  type: '1' | '2'
  nameOf(item: TemplateItem): string | undefined
  /** Whose files can be looked at. */
  templateOf(device: Device): Id | undefined
  statesFor(edition: EquipmentEdition, query: WorkQuery): Option[]
  remarksOnAll(edition: EquipmentEdition): boolean
  send(work: Work): Promise<ApiResponse>
  /** What was found to be wrong is reported at once. */
  leadsToRepair: boolean
  /** What is said before the page closes. */
  saved(edition: EquipmentEdition): string | undefined
}

export const check: ItemsKind = {
  title: '设备点检',
  templateLabel: '点检模板',
  itemsTitle: '点检详情',
  type: '1',
  nameOf: ({ content }) => content,
  templateOf: ({ checkList }) => checkList?.[0]?.checkTemplateId,
  // One that was waiting is sent without.
  statesFor: ({ checkStates }, { toCarryId }) => (toCarryId ? [] : checkStates),
  remarksOnAll: edition => edition.remarksOnAll(),
  send({ edition, query, template, form: { items, files, state } }) {
    const { service, checkStates, checkFields, waitingCheckFields } = edition
    if (query.toCarryId)
      return service.updateCheck({ deviceCheckDetails: items, deviceFileList: files, ...waitingCheckFields(template) })
    return service.createCheck({
      id: '',
      deviceId: query.id,
      details: items,
      deviceFileList: files,
      ...(checkStates.length && { executeStatus: state && Number(state) }),
      ...checkFields(template, query),
    })
  },
  leadsToRepair: true,
  saved: () => undefined,
}

export const upkeep: ItemsKind = {
  title: '设备保养',
  templateLabel: '保养模板',
  itemsTitle: '保养详情',
  type: '2',
  nameOf: ({ project }) => project,
  templateOf: ({ upkeepList }) => upkeepList?.[0]?.upkeepTemplateId,
  statesFor: () => [],
  remarksOnAll: () => false,
  send: ({ edition, query, template, form: { items, files } }) =>
    edition.service.createUpkeep({
      id: query.toCarryId || '',
      deviceId: query.id,
      sparePart: '',
      details: items,
      deviceFileList: files,
      ...edition.upkeepFields(template, query),
    }),
  leadsToRepair: false,
  saved: ({ upkeepSaved }) => upkeepSaved,
}
