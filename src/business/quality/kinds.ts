/** Kinds of inspection by their folder name in addresses. `scenario` is the code of the kind in the quality service. */
export const inspectionKinds = {
  iqc: { scenario: 1, title: '来料检验' },
  fqc: { scenario: 2, title: '完工检验' },
  oqc: { scenario: 3, title: '出货检验' },
  ipqc: { scenario: 4, title: '过程检验' },
  fai: { scenario: 5, title: '首件检验' },
} as const

export type InspectionKind = keyof typeof inspectionKinds
/** Kinds whose samples belong to the task itself: all but the patrol, which is inspected in time slots. */
export type SampledKind = Exclude<InspectionKind, 'ipqc'>

export const allKinds = Object.keys(inspectionKinds) as InspectionKind[]

/** Undefined if the number is no scenario. */
export const kindOfScenario = (scenario?: number | string) =>
  allKinds.find(kind => inspectionKinds[kind].scenario === Number(scenario))

export const results = [
  { label: 'OK', value: '1' },
  { label: 'NG', value: '2' },
] as const satisfies { label: string; value: string }[]
export const resultName = (result?: string | null) => results.find(({ value }) => value === String(result))?.label

/** Severity levels of defects: the code of the level, and the field of a result that counts its defects. */
export const defectLevels = [
  { code: '1', label: '严重(CR)', field: 'seriousResultNum', tone: 'bad' },
  { code: '2', label: '一般(MA)', field: 'generalResultNum', tone: 'warn' },
  { code: '3', label: '轻微(MI)', field: 'slightResultNum', tone: undefined },
] as const

export type LevelCounts = Partial<Record<(typeof defectLevels)[number]['field'], number | string | null>>
