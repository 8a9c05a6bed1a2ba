import { batchOrText, type CodeResult } from '@/business/warehouse/documents/documentLabels'
import type { InventoryService } from '@/business/warehouse/service'
import { readScan } from '@/utils/readScan'

/** Returns a function that finds the document of a scanned production code. Any other code is searched as a batch or a text. */
export const productionLabel =
  (service: InventoryService) =>
  async (code: string): Promise<CodeResult> => {
    const [type, ...fields] = readScan(code).text.split('|')
    if (!type.includes('SM') || !fields.length) return batchOrText(code)
    const { data: address } = await service.getBarCode(type)
    // After the type come names and values. A single value is the id of the document, whatever its name is.
    const parameters = fields.length === 2 ? { id: fields[1] } : {}
    const record = address ? (await service.getAllBusinessDataPost(address, parameters, 'post')).data : null
    return record?.stockInNo ? { keyWord: record.stockInNo } : { refusal: '无法识别', duration: 3000 }
  }
