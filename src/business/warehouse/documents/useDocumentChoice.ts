import { useStepChoice } from '@/components/places'
import { Refused } from '@/kit/refused'
import type { Reply } from '@/kit/reply'
import type { MaterialForm } from './materialForm'

interface Kind {
  type: string
  typeName: string
}

interface Choice<Waiting extends Kind> {
  form: MaterialForm
  /** The documents that wait for the material. */
  waiting: Reply<Waiting[]> & { ask(materialNo: string): Promise<unknown> }
  numbersOf: (kind: Waiting) => string[]
  changed: (from: keyof MaterialForm) => void
}

/** Picks the document that the material of a form is booked with. */
export function useDocumentChoice<Waiting extends Kind>({ form, waiting, numbersOf, changed }: Choice<Waiting>) {
  /** They may still be on their way, or have been lost there. */
  async function kinds() {
    if (waiting.state !== 'answered' && form.materialNo) await waiting.ask(form.materialNo)
    if (waiting.state === 'failed') throw new Refused('')
    return waiting.data
  }

  return useStepChoice<MaterialForm>(
    () => form,
    [
      {
        code: 'orderTypeCode',
        name: 'orderTypeName',
        title: '单据类型',
        list: async () => (await kinds()).map(({ type, typeName }) => ({ value: type, label: typeName })),
      },
      {
        code: 'orderNoCode',
        name: 'orderNoName',
        title: '单据编号',
        missing: '请先选择单据类型',
        follows: true,
        async list({ orderTypeCode }) {
          const kind = (await kinds()).find(({ type }) => type === orderTypeCode)
          return (kind ? numbersOf(kind) : []).map(number => ({ value: number, label: number }))
        },
      },
    ],
    changed,
  )
}
