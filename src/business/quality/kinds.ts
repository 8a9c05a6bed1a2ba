/** The kinds of inspection by their word in addresses. `scenario` is their number in the quality service. */
export const inspectionKinds = {
  iqc: { scenario: 1, title: '来料检验' },
  fqc: { scenario: 2, title: '完工检验' },
  oqc: { scenario: 3, title: '出货检验' },
  ipqc: { scenario: 4, title: '过程检验' },
  fai: { scenario: 5, title: '首件检验' },
} as const

export type InspectionKind = keyof typeof inspectionKinds
/** All but the patrol, whose result consists of time slots. */
export type SampledKind = Exclude<InspectionKind, 'ipqc'>

export const allKinds = Object.keys(inspectionKinds) as InspectionKind[]

/** Nothing for a number that is no scenario. */
export const kindOfScenario = (scenario?: number | string) =>
  allKinds.find(kind => inspectionKinds[kind].scenario === Number(scenario))

export const results = [
  { label: 'OK', value: '1' },
  { label: 'NG', value: '2' },
] as const satisfies { label: string; value: string }[]
export const resultName = (result?: string | null) => results.find(({ value }) => value === String(result))?.label

/** How bad a defect is: its code, and the field in which a result counts its defects. */
export const defectLevels = [
  { code: '1', label: '严重(CR)', field: 'seriousResultNum', tone: 'bad' },
  { code: '2', label: '一般(MA)', field: 'generalResultNum', tone: 'warn' },
  { code: '3', label: '轻微(MI)', field: 'slightResultNum', tone: undefined },
] as const

export type LevelCounts = Partial<Record<(typeof defectLevels)[number]['field'], number | string | null>>
