import type { Option } from '@/kit/notices/pickOne'
import { isSameId } from '@/utils/tool'

interface ProcessFields {
  operationNo: string
  operationName: string
  outsourceMaterialCode: string
  outsourceMaterialName: string
}

/** Sets the process. The output is cleared if it belongs to another process. */
export function applyProcess(form: ProcessFields, { value, label }: Option) {
  const isOtherProcess = form.operationNo && !isSameId(form.operationNo, value)
  Object.assign(
    form,
    { operationNo: value, operationName: label },
    isOtherProcess && { outsourceMaterialCode: '', outsourceMaterialName: '' },
  )
}
