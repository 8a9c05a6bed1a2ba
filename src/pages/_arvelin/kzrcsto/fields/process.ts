/*
 * Puts a chosen process into the form and clears the material that came from a different one.
 */
import type { Option } from '@/kit/notices/pickOne'
import { isSameId } from '@/utils/tool'

interface Processed {
  operationNo: string
  operationName: string
  outsourceMaterialCode: string
  outsourceMaterialName: string
}

/** Something else comes out of another process. */
export function takeProcess(form: Processed, { value, label }: Option) {
  // With no process before, this is falsy and a material already entered stays.
  const isOther = form.operationNo && !isSameId(form.operationNo, value)
  Object.assign(
    form,
    { operationNo: value, operationName: label },
    isOther && { outsourceMaterialCode: '', outsourceMaterialName: '' },
  )
}
