import { useStepChoice } from '@/components/places'
import type { MaterialForm } from './materialForm'

/** The documents that wait for a material, by their kind. */
export interface WaitingDocuments {
  type: string
  typeName: string
  numbers: string[]
}

/** Picks the document that the material of a form is booked with. */
export const useDocumentChoice = (
  form: MaterialForm,
  waiting: () => WaitingDocuments[],
  changed: (from: keyof MaterialForm) => void,
) =>
  useStepChoice<MaterialForm>(
    () => form,
    [
      {
        code: 'orderTypeCode',
        name: 'orderTypeName',
        title: '单据类型',
        list: async () => waiting().map(({ type, typeName }) => ({ value: type, label: typeName })),
      },
      {
        code: 'orderNoCode',
        name: 'orderNoName',
        title: '单据编号',
        missing: '请先选择单据类型',
        follows: true,
        async list({ orderTypeCode }) {
          const { numbers = [] } = waiting().find(({ type }) => type === orderTypeCode) ?? {}
          return numbers.map(number => ({ value: number, label: number }))
        },
      },
    ],
    changed,
  )
