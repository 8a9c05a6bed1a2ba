import { reactive, ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import type { PurchasingEdition } from '@/business/purchasing/edition'
import { useOrderChoice } from '@/business/purchasing/orders/useOrderChoice'
import { formatDate } from '@/utils/dates'
import { service } from '../service'
import { amountOf } from '../money'
import type { ArrivalInfo } from './info'

/** Loads the suppliers of the user, the currency, and whether more than the ordered quantity can be delivered. */
async function loadBasis() {
  const [vendors, currency, power] = await Promise.all([
    service.getVendorList({ status: 'Y', userCode: currentUser().userId }),
    service.getBaseCurrencyInfo(),
    service.purchasePower(),
  ])
  return {
    vendorCodeList: (vendors.data ?? []).map(({ vendorCode }) => vendorCode),
    currency,
    overCharges: power.data?.overCharge === 'Y',
  }
}

/** Selection of order lines for a new arrival, with their prices and the general data of the arrival. */
export function usePricedChoice(edition: PurchasingEdition) {
  const { userId, userName } = currentUser()
  const info = reactive<ArrivalInfo>({
    arrivalDate: formatDate(),
    purchaser: userName,
    purchaserId: userId,
    deliveryPerson: '',
  })

  const basis = ref<Awaited<ReturnType<typeof loadBasis>>>()
  const pricedEdition: PurchasingEdition = {
    ...edition,
    service: {
      ...service,
      /** Adds an option with which the service selects the warehouse. */
      async getStorageCategoryList(query) {
        const reply = await service.getStorageCategoryList(query)
        return { ...reply, data: [{ storageCode: '', storageName: '不指定' }, ...(reply.data ?? [])] }
      },
      async getDetailListByArrival(query) {
        const { vendorCodeList, currency } = (basis.value ??= await loadBasis())
        const reply = await service.getDetailListByArrival({ ...query, vendorCodeList })
        for (const line of reply.data?.list ?? [])
          line.arrivalAmount = amountOf(line.convertShipQuantity, line.discountPrice, currency.moneyDecimal)
        return reply
      },
      createByPurchaseOrder: arrival => service.createByPurchaseOrder({ ...arrival, ...basis.value!.currency, ...info }),
    },
    // If more can be delivered, the limit in the order line is checked when the quantity is typed.
    openQuantity: line => (basis.value!.overCharges ? Infinity : edition.openQuantity(line)),
  }
  const currency = () => basis.value!.currency
  const choice = useOrderChoice(pricedEdition, {
    dependent: {
      figures: ({ quantity, line }) => [quantity, line.discountPrice, line.arrivalAmount],
      updateFigures: ({ quantity, line }) =>
        (line.arrivalAmount = amountOf(quantity, line.discountPrice, currency().moneyDecimal)),
    },
  })
  return { pricedEdition, choice, info, currency }
}
