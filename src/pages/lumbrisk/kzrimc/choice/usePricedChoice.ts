import { reactive, ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import type { PurchasingEdition } from '@/business/purchasing/edition'
import { useOrderChoice } from '@/business/purchasing/orders/useOrderChoice'
import { formatDate } from '@/utils/dates'
import { service } from '../service'
import { amountOf } from '../money'
import type { ArrivalInfo } from './info'

/** What the lines of orders depend on: from whom the user buys, in which money, and whether more may come than was ordered. */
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

/** The choice of order lines, with what they cost and who takes care of the arrival. */
export function usePricedChoice(edition: PurchasingEdition) {
  const { userId, userName } = currentUser()
  const info = reactive<ArrivalInfo>({
    arrivalDate: formatDate(),
    purchaser: userName,
    purchaserId: userId,
    deliveryPerson: '',
  })

  const basis = ref<Awaited<ReturnType<typeof loadBasis>>>()
  const priced: PurchasingEdition = {
    ...edition,
    service: {
      ...service,
      /** The service may find a place by itself. */
      async getStorageCategoryList(asked) {
        const reply = await service.getStorageCategoryList(asked)
        return { ...reply, data: [{ storageCode: '', storageName: '不指定' }, ...(reply.data ?? [])] }
      },
      async getDetailListByArrival(asked) {
        const { vendorCodeList, currency } = (basis.value ??= await loadBasis())
        const reply = await service.getDetailListByArrival({ ...asked, vendorCodeList })
        for (const line of reply.data?.list ?? [])
          line.arrivalAmount = amountOf(line.convertShipQuantity, line.discountPrice, currency.moneyDecimal)
        return reply
      },
      createByPurchaseOrder: arrival => service.createByPurchaseOrder({ ...arrival, ...basis.value!.currency, ...info }),
    },
    // Then the order itself says how much more, as soon as the quantity is typed.
    openQuantity: line => (basis.value!.overCharges ? Infinity : edition.openQuantity(line)),
  }
  const currency = () => basis.value!.currency
  const choice = useOrderChoice(priced, {
    dependent: {
      figures: ({ quantity, line }) => [quantity, line.discountPrice, line.arrivalAmount],
      follow: ({ quantity, line }) => (line.arrivalAmount = amountOf(quantity, line.discountPrice, currency().moneyDecimal)),
    },
  })
  return { priced, choice, info, currency }
}
