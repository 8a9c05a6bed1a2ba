import type { ApiResponse } from '@/api/request'
import type { Option } from '@/kit/notices/pickOne'
import type { EquipmentEdition } from '../edition'
import type { Device, DeviceFile, Id, Template, TemplateItem, WorkQuery } from '../records'

/** Form of a check or an upkeep. */
export interface ItemsForm {
  items: TemplateItem[]
  files: DeviceFile[]
  /** One of the edition's `checkStates`. Empty if none is selected. */
  state: string
}

interface Work {
  edition: EquipmentEdition
  query: WorkQuery
  template: Template
  form: ItemsForm
}

/** What differs between checks and upkeep. */
export interface ItemsKind {
  title: string
  templateLabel: string
  itemsTitle: string
  /** Code of the kind in the query for a template. */
  type: '1' | '2'
  nameOf(item: TemplateItem): string | undefined
  /** Id of the template whose files can be opened. */
  templateOf(device: Device): Id | undefined
  statesFor(edition: EquipmentEdition, query: WorkQuery): Option[]
  remarksOnAll(edition: EquipmentEdition): boolean
  send(work: Work): Promise<ApiResponse>
  /** Whether the form for a repair opens next if an item is bad. */
  leadsToRepair: boolean
  /** Message before the page closes. Undefined if it closes without one. */
  savedMessage(edition: EquipmentEdition): string | undefined
}

export const check: ItemsKind = {
  title: '设备点检',
  templateLabel: '点检模板',
  itemsTitle: '点检详情',
  type: '1',
  nameOf: ({ content }) => content,
  templateOf: ({ checkList }) => checkList?.[0]?.checkTemplateId,
  // An open check is sent without a state.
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
  savedMessage: () => undefined,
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
  savedMessage: ({ upkeepSaved }) => upkeepSaved,
}
