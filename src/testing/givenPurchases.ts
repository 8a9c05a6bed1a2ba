/*
 * Builds the entries for purchasing screens from the first page of four lists. Ask is imported as
 * a type only, so the mutual import with the file that defines it vanishes at run time.
 */
import type { Ask } from './givenFields'

type Listed = { list: { id: string; arrivalNo: string; orderNo: string }[] }

/** What the screens of purchasing are given, by the ending of their address. */
export function givenPurchases(ask: Ask) {
  // These services are sent currentPage, not pageNo, and at most 20 records are asked for.
  const listOf = async (ending: string) => ((await ask(ending, { currentPage: 1, pageSize: 20 })) as Listed).list
  const arrivals = () => listOf('purchaseArrival/getList')
  const toArrival = async () => ({ id: (await arrivals())[0].id, isEdit: 'true' })
  const toLine = async () => ({ item: (await listOf('purchaseOrderDetail/vendorQueryOrder'))[0] })

  // submitInspection gets the numbers of all listed arrivals as one text: A1 and A2 become
  // "A1,A2".
  return {
    'purchaseArrival/detail': toArrival,
    'purchaseArrival/orderDetail': toArrival,
    'purchaseArrival/submitInspection': async () => ({ ids: (await arrivals()).map(({ arrivalNo }) => arrivalNo).join(',') }),
    'supplierDeliveryManage/detail': async () => {
      const [{ id, arrivalNo }] = await listOf('purchaseArrival/vendor/getList')
      return { id, arrivalNo, isEdit: 'true' }
    },
    'purchaseOrder/detail': async () => {
      // The order number, not the id, is handed over as businessKey.
      const [{ orderNo }] = await listOf('purchaseOrder/getList')
      return { businessKey: orderNo }
    },
    'purchaserOrderQuery/detail': toLine,
    'supplierOrderQuery/detail': toLine,
  }
}
