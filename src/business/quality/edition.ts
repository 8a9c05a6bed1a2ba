import type { FileStore } from '@/components/files/fileStore'
import type { InspectionKind } from './kinds'
import type { ItemPlace } from './links'
import type { WorkScans } from './production/scannedWork'
import type { ApproveFile, InspectionTask, ListedTask, MeasuredItem } from './records'

/** What an edition of the inspections does differently. */
export interface QualityEdition {
  /** Code of the menu that holds the permission for the simple fill. */
  menuOf: (kind: InspectionKind) => string
  /** Whether a scanned text is used as the search keyword. Any other text is the label of a batch, which is looked up first. */
  isKeyword: (text: string, kind: InspectionKind) => boolean
  /** Badge colour by task status. Any other status is blue. */
  statusTypes: Record<string, string>
  /** Lists that also find their tasks by scanned production codes. */
  scans?: Partial<Record<InspectionKind, WorkScans>>
  /** Address of the picture in a list row. */
  pictureOf?: (row: ListedTask) => string | undefined
  /** Decimal places of the quantities in a simple fill. Default: whole numbers. */
  quantityPlaces?: (task: InspectionTask) => number
  /** Adds the template switch to the simple fill, and returns its initial value. */
  templateChoice?: (task: InspectionTask) => boolean
  /** Defects of a simple fill are picked one at a time. */
  picksOneDefect?: true
  /** File store of the page that launches an approval. Default: the store of all other result forms. */
  launchFiles?: FileStore<ApproveFile>
  /**
   * Page that "检验填报" opens, with an address relative to a list. Default: the task form, which a tap on the row then opens
   * read-only.
   */
  entry?: (kind: InspectionKind, id: string) => { address: string; query: object }
  /**
   * Page on which the samples of a time slot are entered, with an address relative to its patrol. Default: the result page of the
   * slot.
   */
  slotEntry?: (id: string, taskSubId: string) => { address: string; query: object }
  /** Buttons that submit the result of a task. The one that matches `needsApproval` is the primary button. */
  submitOptionsFor: (needsApproval: boolean) => SubmitOption[]
  /** Whether an NG sample needs a defect before it can be saved. Otherwise the user is only told that it is missing. */
  needsDefect: (kind: InspectionKind) => boolean
  /**
   * Item that follows the last item of a list, or precedes the first one. Undefined if there is none. Default: the inspector
   * cannot continue beyond the list.
   */
  afterLastItem?: (from: StepFromItem) => Promise<ItemPlace | undefined>
}

export interface SubmitOption {
  label: string
  isForApproval: boolean
}

export interface StepFromItem {
  kind: InspectionKind
  item: MeasuredItem
  taskSubId?: string
  /** 1 leads to the next item, -1 to the previous one. */
  step: 1 | -1
}

export const classicQuality: QualityEdition = {
  menuOf: kind => kind,
  statusTypes: { 1: 'warning', 2: 'primary', 3: 'error', 4: 'success', 5: 'info' },
  isKeyword: (text, kind) => kind === 'oqc' || ((kind === 'fqc' || kind === 'fai') && text.startsWith('GD')),
  submitOptionsFor: needsApproval => [{ label: '保存并提交', isForApproval: needsApproval }],
  needsDefect: () => true,
}

/** For arvelin and ostrelk, which also look up work order numbers as labels. */
export const onlyDeliveriesByKeyword: QualityEdition['isKeyword'] = (_, kind) => kind === 'oqc'
