import { request, type endpoints } from '@/api/request'
import type { Scan } from '@/utils/readScan'

/** What a scanned business code stands for; each kind of code has other fields. */
export type BusinessRecord = Partial<
  Record<'arrivalNo' | 'stockInNo' | 'stockOutNo' | 'itemCode' | 'materialNo' | 'batchNo' | 'batchNum' | 'id', string>
>

// unconfirmed
export const codeService = ({ get }: ReturnType<typeof endpoints>, serverCenter?: 'gatewayApi') => {
  const service = {
    /** The address of the service that knows the records of a type of code. */
    getBarCode: (type: string) => get<{ type: string }, string | null>('barCode/{type}')({ type }),
    getAllBusinessDataPost: (url: string, data: object, method: string) =>
      request<BusinessRecord | null>({ url, data, method, serverCenter }),
  }
  return {
    ...service,
    /** The record behind a scanned business code. */
    async businessRecord({ type, fields }: Extract<Scan, { kind: 'function' }>): Promise<BusinessRecord | null> {
      const { data: address } = await service.getBarCode(type)
      return address ? (await service.getAllBusinessDataPost(address, fields, 'post')).data : null
    },
  }
}
