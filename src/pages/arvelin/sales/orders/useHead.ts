import { ref, watch } from 'vue'
import { isSameUser } from '@/api/userInfo'
import type { OrderFormData } from '@/business/sales/orders/bodies'
import { useOrderHead, type HeadOptions } from '@/business/sales/orders/head/useOrderHead'
import type { Contact, Customer, SalesOrder } from '@/business/sales/records'
import { tenantUsers } from '@/components/people/users'
import { loadOrReload, useReply, type Reply } from '@/kit/reply'
import { isAlike } from '@/kit/mergeForm'
import { faultAt } from '@/utils/rules'
import { newRules, storedRules, type HeadPlace } from './rules'

const contactFields = ({ contactUser, contactWay, contactAddress }: Contact): Partial<SalesOrder> => ({
  omNewcontact: contactUser ?? '',
  omNewcontactinfo: contactWay ?? '',
  omNewcustomeradd: contactAddress ?? '',
})

/** Resolves once a list has loaded, which may take a second try, such as when the order is sent. */
const untilLoaded = (list: Reply<unknown>) =>
  new Promise<void>(resolve => {
    const { stop } = watch(
      () => list.state === 'answered',
      isLoaded => {
        if (!isLoaded) return
        resolve()
        queueMicrotask(() => stop())
      },
      { immediate: true },
    )
  })

/**
 * State of the header of an arvelin order. What belongs to a customer, such as contacts and the exchange rate, comes from
 * separate lists.
 */
export function useHead(form: OrderFormData, options: HeadOptions) {
  const head = useOrderHead(form, options)
  const { service } = options.edition
  const { currencies, taxRates } = head.lists

  const people = useReply(tenantUsers, [])
  const contacts = useReply(async (custCode: string) => (await service.queryContactListByCustCode({ custCode })).data, [])

  /**
   * Fills in what a list says about the customer, once it has loaded. If the user has meanwhile changed one of the fields or the
   * customer, nothing is filled in.
   */
  async function complete(list: Reply<unknown>, findFields: () => Partial<SalesOrder>) {
    const previousHead = { ...form.head }
    await untilLoaded(list)
    const fields = findFields()
    const isUntouched = (field: string) => isAlike(form.head[field as keyof SalesOrder], previousHead[field as keyof SalesOrder])
    if (['custCode', ...Object.keys(fields)].every(isUntouched)) options.fill(() => head.change(fields))
  }

  const merchandiser = () => ({
    omMerchandisercn: people.data.find(({ id }) => isSameUser(id, form.head.omMerchandiser))?.name ?? '',
  })
  const currency = () => ({ omSettlcurrencycn: currencies.nameOf(form.head.omSettlcurrency) ?? '' })
  function rate() {
    const { id, omSettlcurrency, omExchangerate } = form.head
    // A stored order keeps the exchange rate that was agreed with the customer, if there is one.
    const isAgreed = id && Number(omExchangerate)
    return isAgreed ? {} : { omExchangerate: String(currencies.find(omSettlcurrency)?.exchangeRate ?? '') }
  }

  const hasFixedCurrency = ref(false)
  function takeCustomer(customer: Customer) {
    head.takeCustomer(customer)
    hasFixedCurrency.value = customer.enableCreditLimit === 'Y'
    void contacts.ask(customer.customerCode)
    void complete(people, merchandiser)
    void complete(currencies.entries, currency)
    void complete(currencies.entries, rate)
    void complete(contacts, () => (contacts.data.length ? contactFields(contacts.data[0]) : {}))
  }

  const isChecked = ref(false)
  return {
    ...head,
    /** Whether the currency is fixed, since the credit limit of the customer applies to it. */
    hasFixedCurrency,
    begin() {
      head.begin()
      void loadOrReload(people)
    },
    open() {
      head.open()
      void loadOrReload(people)
      void loadOrReload(taxRates.entries)
    },
    takeCustomer,
    fault(at?: HeadPlace): string | undefined {
      if (!at) isChecked.value = true
      return isChecked.value ? faultAt(form.head.id ? storedRules : newRules, form.head, at) : undefined
    },
    needs: [...head.needs, people],
    optionalReplies: [...head.optionalReplies, contacts],
  }
}

export type ArvelinHead = ReturnType<typeof useHead>
