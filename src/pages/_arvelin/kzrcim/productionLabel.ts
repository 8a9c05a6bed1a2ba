import { batchOrText, type Found } from '@/business/warehouse/documents/documentLabels'
import type { InventoryService } from '@/business/warehouse/service'
import { readScan } from '@/utils/readScan'

/** The document that a code of production names, or whatever else is searched. */
export const productionLabel =
  (service: InventoryService) =>
  async (code: string): Promise<Found> => {
    const [type, ...fields] = readScan(code).text.split('|')
    if (!type.includes('SM') || !fields.length) return batchOrText(code)
    const { data: address } = await service.getBarCode(type)
    // A single field is the id of the document, whatever it is called.
    const asked = fields.length === 2 ? { id: fields[1] } : {}
    const record = address ? (await service.getAllBusinessDataPost(address, asked, 'post')).data : null
    return record?.stockInNo ? { keyWord: record.stockInNo } : { refusal: '无法识别', duration: 3000 }
  }
