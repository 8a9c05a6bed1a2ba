import { ref, watch } from 'vue'
import { isSameUser } from '@/api/userInfo'
import type { OrderInHand } from '@/business/sales/orders/bodies'
import { useOrderHead, type HeadWays } from '@/business/sales/orders/head/useOrderHead'
import type { Contact, Customer, SalesOrder } from '@/business/sales/records'
import { tenantUsers } from '@/components/people/users'
import { renew, useReply, type Reply } from '@/kit/reply'
import { isAlike } from '@/kit/typed'
import { faultAt } from '@/utils/rules'
import { newRules, storedRules, type HeadPlace } from './rules'

const contactFields = ({ contactUser, contactWay, contactAddress }: Contact): Partial<SalesOrder> => ({
  omNewcontact: contactUser ?? '',
  omNewcontactinfo: contactWay ?? '',
  omNewcustomeradd: contactAddress ?? '',
})

/** It may take a second try, such as when the order is to be sent. */
const untilKnown = (list: Reply<unknown>) =>
  new Promise<void>(resolve => {
    const { stop } = watch(
      () => list.state === 'answered',
      isKnown => {
        if (!isKnown) return
        resolve()
        queueMicrotask(() => stop())
      },
      { immediate: true },
    )
  })

/** The head of an order of arvelin, whose service keeps in other lists what belongs to a customer. */
export function useHead(form: OrderInHand, ways: HeadWays) {
  const head = useOrderHead(form, ways)
  const { service } = ways.edition
  const { currencies, taxRates } = head.lists

  const people = useReply(tenantUsers, [])
  const contacts = useReply(async (custCode: string) => (await service.queryContactListByCustCode({ custCode })).data, [])

  /** What a list says of the customer, once it has come. What somebody has written by then stays, and so does another customer. */
  async function complete(list: Reply<unknown>, find: () => Partial<SalesOrder>) {
    const before = { ...form.head }
    await untilKnown(list)
    const found = find()
    const isUntouched = (field: string) => isAlike(form.head[field as keyof SalesOrder], before[field as keyof SalesOrder])
    if (['custCode', ...Object.keys(found)].every(isUntouched)) ways.fill(() => head.change(found))
  }

  const merchandiser = () => ({
    omMerchandisercn: people.data.find(({ id }) => isSameUser(id, form.head.omMerchandiser))?.name ?? '',
  })
  const currency = () => ({ omSettlcurrencycn: currencies.nameOf(form.head.omSettlcurrency) ?? '' })
  function rate() {
    const { id, omSettlcurrency, omExchangerate } = form.head
    // A stored order keeps to what was agreed with the customer, if anything was.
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
    /** What he may owe is limited, and reckoned in his currency. */
    hasFixedCurrency,
    begin() {
      head.begin()
      void renew(people)
    },
    open() {
      head.open()
      void renew(people)
      void renew(taxRates.entries)
    },
    takeCustomer,
    fault(at?: HeadPlace): string | undefined {
      if (!at) isChecked.value = true
      return isChecked.value ? faultAt(form.head.id ? storedRules : newRules, form.head, at) : undefined
    },
    needs: [...head.needs, people],
    wishes: [...head.wishes, contacts],
  }
}

export type ArvelinHead = ReturnType<typeof useHead>
