import { useReply } from '@/kit/reply'
import type { Customer } from '../../records'
import type { Delivery, DeliveryContact } from '../records'
import type { DeliveryService } from '../service'

export const contactOf = ({ omCustContract, omCustContractInfo, omCustContractAddr }: DeliveryContact): DeliveryContact => ({
  omCustContract,
  omCustContractInfo,
  omCustContractAddr,
})

/** The fields of a delivery or a return that are copied from its customer: name, currency and contact. */
export const headFromCustomer = (customer: Customer) =>
  ({
    custCode: customer.customerCode,
    custName: customer.customerName,
    custAbbr: customer.customerAbbr ?? '',
    omSettlcurrency: customer.settlementCurrency ?? '',
    omCustContract: customer.contactUser ?? '',
    omCustContractInfo: customer.contact ?? '',
    omCustContractAddr: customer.detailaddress ?? '',
  }) satisfies Partial<Delivery>

/** Loads whether deliveries and returns require the customer's address. */
export const useAddressNeed = ({ getParamConfig }: Pick<DeliveryService, 'getParamConfig'>) =>
  useReply(async () => {
    const [setting] = (await getParamConfig('requiredDeliver')).data?.list ?? []
    return String(setting?.paramValue) === 'true'
  }, false)

export const addressFault = (isNeeded: boolean | undefined, { omCustContractAddr }: DeliveryContact) =>
  isNeeded && !omCustContractAddr.trim() ? '请选择 客户地址详情' : undefined
