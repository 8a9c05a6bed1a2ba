import type { FileStore } from '@/components/files/fileStore'
import type { InspectionKind } from './kinds'
import type { ItemPlace } from './links'
import type { WorkScans } from './production/scannedWork'
import type { ApproveFile, InspectionTask, ListedTask, MeasuredItem } from './records'

/** What an edition does in its own way. */
export interface QualityEdition {
  /** The menu in which the right to the simple fill stands. */
  menuOf: (kind: InspectionKind) => string
  /** Whether a scanned text is itself what to search for. Any other is the label of a batch. */
  isKeyword: (text: string, kind: InspectionKind) => boolean
  /** The colour of each state of a task; any other is blue. */
  statusTypes: Record<string, string>
  /** The lists that find their tasks also by the codes of production. */
  scans?: Partial<Record<InspectionKind, WorkScans>>
  /** The picture of a row. */
  pictureOf?: (row: ListedTask) => string | undefined
  /** Decimal places of the quantities of a simple fill; without it they are whole numbers. */
  quantityPlaces?: (task: InspectionTask) => number
  /** Where the inspector says in a simple fill whether the result also becomes that of the company's template: what he finds chosen. */
  templateChoice?: (task: InspectionTask) => boolean
  /** The defects of a simple fill are picked one at a time. */
  picksOneDefect?: true
  /** How the launch of an approval reaches its files, if not like all other screens. */
  launchFiles?: FileStore<ApproveFile>
  /** Where "检验填报" leads, seen from a list. Without it to the form of the task, which a tap on its row opens only to read. */
  entry?: (kind: InspectionKind, id: string) => { address: string; given: object }
  /** Where the samples of a time slot are entered, seen from its patrol; without it in the result of the slot. */
  slotEntry?: (id: string, taskSubId: string) => { address: string; given: object }
  /** How the result of a task can be handed in. The way that fits the task is the usual one. */
  waysToHandIn: (needsApproval: boolean) => WayToHandIn[]
  /** Whether an NG sample is only saved with its defect. Otherwise the user is told that he has named none. */
  needsDefect: (kind: InspectionKind) => boolean
  /** Where an inspector goes on after the last item of a list, or before its first; without it he stays. Nothing: that was all. */
  afterLastItem?: (from: LeftItem) => Promise<ItemPlace | undefined>
}

export interface WayToHandIn {
  label: string
  asksForApproval: boolean
}

export interface LeftItem {
  kind: InspectionKind
  item: MeasuredItem
  taskSubId?: string
  /** 1: to the next one, -1: to the one before. */
  step: 1 | -1
}

export const classicQuality: QualityEdition = {
  menuOf: kind => kind,
  statusTypes: { 1: 'warning', 2: 'primary', 3: 'error', 4: 'success', 5: 'info' },
  isKeyword: (text, kind) => kind === 'oqc' || ((kind === 'fqc' || kind === 'fai') && text.startsWith('GD')),
  waysToHandIn: needsApproval => [{ label: '保存并提交', asksForApproval: needsApproval }],
  needsDefect: () => true,
}

/** Arvelin and ostrelk look up the numbers of work orders too. */
export const onlyDeliveriesByKeyword: QualityEdition['isKeyword'] = (_, kind) => kind === 'oqc'
