import { batchOrText, type Found } from '@/business/warehouse/documents/documentLabels'
import type { InventoryService } from '@/business/warehouse/service'
import { readScan } from '@/utils/readScan'

/** Returns a function that finds the document of a scanned production code. Any other code is searched as a batch or a text. */
export const productionLabel =
  (service: InventoryService) =>
  async (code: string): Promise<Found> => {
    const [type, ...fields] = readScan(code).text.split('|')
    if (!type.includes('SM') || !fields.length) return batchOrText(code)
    const { data: address } = await service.getBarCode(type)
    // A single field after the type is the id of the document, whatever the service calls it.
    const parameters = fields.length === 2 ? { id: fields[1] } : {}
    const record = address ? (await service.getAllBusinessDataPost(address, parameters, 'post')).data : null
    return record?.stockInNo ? { keyWord: record.stockInNo } : { refusal: '无法识别', duration: 3000 }
  }
