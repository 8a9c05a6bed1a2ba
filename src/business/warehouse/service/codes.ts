import { request, type endpoints } from '@/api/request'
import type { Scan } from '@/utils/readScan'

/** Record behind a scanned business code. Which fields it has depends on the kind of code. */
export type BusinessRecord = Partial<
  Record<'arrivalNo' | 'stockInNo' | 'stockOutNo' | 'itemCode' | 'materialNo' | 'batchNo' | 'batchNum' | 'id', string>
>

// unconfirmed: the path "barCode/{type}"
export const codeService = ({ get }: ReturnType<typeof endpoints>, serverCenter?: 'gatewayApi') => {
  const service = {
    /** Returns the address of the service that has the records for a type of code. */
    getBarCode: (type: string) => get<{ type: string }, string | null>('barCode/{type}')({ type }),
    getAllBusinessDataPost: (url: string, data: object, method: string) =>
      request<BusinessRecord | null>({ url, data, method, serverCenter }),
  }
  return {
    ...service,
    /** Looks up the record behind a scanned business code. */
    async businessRecord({ type, fields }: Extract<Scan, { kind: 'function' }>): Promise<BusinessRecord | null> {
      const { data: address } = await service.getBarCode(type)
      return address ? (await service.getAllBusinessDataPost(address, fields, 'post')).data : null
    },
  }
}
