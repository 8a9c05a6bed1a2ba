import { useStepChoice } from '@/components/places'
import { ReportedError } from '@/kit/reportedError'
import type { Reply } from '@/kit/reply'
import type { MaterialForm } from './materialForm'

interface DocumentType {
  type: string
  typeName: string
}

interface Choice<Documents extends DocumentType> {
  form: MaterialForm
  /** Documents that are waiting for the material, one entry for each type. */
  pendingDocuments: Reply<Documents[]> & { ask(materialNo: string): Promise<unknown> }
  numbersOf: (documents: Documents) => string[]
  onChange: (from: keyof MaterialForm) => void
}

/** Lets the user select the document with which the material of a form is booked. */
export function useDocumentChoice<Documents extends DocumentType>({
  form,
  pendingDocuments,
  numbersOf,
  onChange,
}: Choice<Documents>) {
  /** Returns the pending documents. Requests them again if they have not arrived yet. */
  async function loadDocuments() {
    if (pendingDocuments.state !== 'answered' && form.materialNo) await pendingDocuments.ask(form.materialNo)
    if (pendingDocuments.state === 'failed') throw new ReportedError('')
    return pendingDocuments.data
  }

  return useStepChoice<MaterialForm>(
    () => form,
    [
      {
        code: 'orderTypeCode',
        name: 'orderTypeName',
        title: '单据类型',
        list: async () => (await loadDocuments()).map(({ type, typeName }) => ({ value: type, label: typeName })),
      },
      {
        code: 'orderNoCode',
        name: 'orderNoName',
        title: '单据编号',
        missing: '请先选择单据类型',
        isOpenedAutomatically: true,
        async list({ orderTypeCode }) {
          const documents = (await loadDocuments()).find(({ type }) => type === orderTypeCode)
          return (documents ? numbersOf(documents) : []).map(number => ({ value: number, label: number }))
        },
      },
    ],
    onChange,
  )
}
