import { deepClone, isNull } from '@/utils/tool'

/** Property that is recorded for each batch of a material. */
export interface BatchProperty {
  projectCode?: string
  projectName?: string
  projectValue?: string
  /** "0" if a value is required. */
  emptyMark?: string | number
  /** 1 if the value is one of the `labels`. */
  enumMark?: string | number
  /** Options. Production records of lumbrisk contain the `code` of an option instead of its value. */
  labels?: { label: string; value: string; code?: string }[] | null
  /** 2 if the value is a number. */
  projectType?: string | number
}

/** Some services send only the name of a property, no code. */
const keyOf = ({ projectCode, projectName }: BatchProperty) => projectCode || projectName

/** The properties of a material with the values of one batch. */
export const withValues = (properties: BatchProperty[], values: BatchProperty[]): BatchProperty[] =>
  deepClone(properties).map(property => {
    const storedProperty = values.find(value => keyOf(value) === keyOf(property))
    return { ...property, projectValue: String((storedProperty ?? property).projectValue ?? '') }
  })

export const isChoice = ({ enumMark }: BatchProperty) => String(enumMark) === '1'

/** Whether a value is required. Never for a choice without options, which nobody could fill in. */
export const isRequired = (property: BatchProperty) =>
  String(property.emptyMark) === '0' && !(isChoice(property) && !property.labels?.length)

/** Message for the first required property without a value. Undefined if all are filled in. */
export function emptyFault(properties: BatchProperty[]): string | undefined {
  const empty = properties.find(property => isRequired(property) && isNull(property.projectValue?.trim()))
  return empty && `${empty.projectName}: 请填写内容`
}

export const propertiesText = (properties: BatchProperty[]) =>
  properties
    .filter(({ projectValue }) => !isNull(projectValue))
    .map(({ projectName, projectValue, labels }) => {
      const valueText =
        labels?.find(({ value, code }) => [value, code].map(String).includes(String(projectValue)))?.label ?? projectValue
      return `${projectName}：${valueText}`
    })
    .join('，')
