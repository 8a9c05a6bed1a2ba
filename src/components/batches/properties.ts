import { deepClone, isNull } from '@/utils/tool'

/** What is known of each batch of a material. */
export interface BatchProperty {
  projectCode?: string
  projectName?: string
  projectValue?: string
  /** "0": it has to be filled in. */
  emptyMark?: string | number
  /** 1: one of the `labels`. */
  enumMark?: string | number
  /** The records of lumbrisk's production hold the `code` of a label in place of its value. */
  labels?: { label: string; value: string; code?: string }[] | null
  /** 2: a number. */
  projectType?: string | number
}

/** Some services only name them. */
const keyOf = ({ projectCode, projectName }: BatchProperty) => projectCode || projectName

/** The properties of a material with the values of one batch. */
export const withValues = (properties: BatchProperty[], values: BatchProperty[]): BatchProperty[] =>
  deepClone(properties).map(property => {
    const known = values.find(value => keyOf(value) === keyOf(property))
    return { ...property, projectValue: String((known ?? property).projectValue ?? '') }
  })

export const isChoice = ({ enumMark }: BatchProperty) => String(enumMark) === '1'

/** Where there is nothing to choose from, nobody can fill it in. */
export const isRequired = (property: BatchProperty) =>
  String(property.emptyMark) === '0' && !(isChoice(property) && !property.labels?.length)

/** Names the first property that must not stay empty. */
export function emptyFault(properties: BatchProperty[]): string | undefined {
  const empty = properties.find(property => isRequired(property) && isNull(property.projectValue?.trim()))
  return empty && `${empty.projectName}: 请填写内容`
}

export const propertiesText = (properties: BatchProperty[]) =>
  properties
    .filter(({ projectValue }) => !isNull(projectValue))
    .map(({ projectName, projectValue, labels }) => {
      const shown =
        labels?.find(({ value, code }) => [value, code].map(String).includes(String(projectValue)))?.label ?? projectValue
      return `${projectName}：${shown}`
    })
    .join('，')
