import { computed, reactive, ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import { readDay } from '@/components/dates/spans'
import { renew, untilAnswered, type Reply } from '@/kit/reply'
import { isAlike } from '@/kit/typed'
import { faultAt } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { exchangeRateOf, headerFromCustomer } from '../../customers/customer'
import type { LineOrder, SalesEdition } from '../../edition'
import { orderPlaces } from '../../lines/currency'
import type { Customer, SalesOrder } from '../../records'
import type { OrderInHand } from '../bodies'
import { isDraft } from '../orderState'
import { headRules, type HeadPlace } from './rules'
import { useHeadLists } from './useHeadLists'
import { useOrderFiles } from './useOrderFiles'

export interface HeadWays {
  edition: SalesEdition
  /** The page itself fills something in: that alone is no work of the user. */
  fill: (change: () => unknown) => void
  /** Another customer was chosen. */
  customerChanged: () => unknown
  /** One of `edition.passedOn` has changed, and lines follow. */
  passOn: (field: SalesEdition['passedOn'][number], before?: Partial<SalesOrder>) => unknown
}

function follower() {
  const { userId = '', userName = '' } = currentUser()
  return { follower: userId, followerName: `${userName}/${userId}` }
}

/** What is chosen for the head of an order, and what follows from it. */
export function useOrderHead(form: OrderInHand, { edition, fill, customerChanged, passOn }: HeadWays) {
  const { beginsAtOnce, filesGoAlong, keepsPlaces, namesFollower, withoutRate } = edition

  function change(fields: Partial<SalesOrder>) {
    const before = { ...form.head }
    Object.assign(form.head, fields)
    const isPaidOtherwise = !isAlike(before.omSettlcurrency, form.head.omSettlcurrency)
    if (keepsPlaces && form.head.id && isPaidOtherwise) Object.assign(form.head, { unitDecimal: '', moneyDecimal: '' })
    for (const field of edition.passedOn)
      if (!isAlike(before[field], form.head[field])) void (field === 'omSettlcurrency' ? passOnCurrency() : passOn(field, before))
  }
  /** The list says how many decimal places it has. */
  const passOnCurrency = async () => (await untilAnswered(currencies.entries)) && passOn('omSettlcurrency')
  /** A tax rate that was chosen is a text, also "0". */
  function propose(fields: Partial<SalesOrder>) {
    const open = Object.entries(fields).filter(([field]) => !form.head[field as keyof SalesOrder])
    fill(() => change(Object.fromEntries(open)))
  }
  const lists = useHeadLists(form, edition, propose)
  const { currencies, factories, taxRates, channels, firstDay } = lists
  const files = useOrderFiles(form, edition, fill)

  const currency = computed(() => currencies.find(form.head.omSettlcurrency) ?? {})
  /** For a customer who has no exchange rate. */
  async function proposeRate() {
    if (withoutRate) propose({ omExchangerate: withoutRate })
    else if (await untilAnswered(currencies.entries)) propose({ omExchangerate: exchangeRateOf(currency.value) })
  }
  const isChecked = ref(false)
  const isPicking = reactive({ customer: false, merchandiser: false })

  return {
    form,
    edition,
    /** Otherwise some of it stays as it was sent. */
    isDraft: computed(() => !form.head.id || isDraft(form.head)),
    /** The currency of the order, with its decimal places. */
    currency,
    places: computed(() => orderPlaces(edition, form.head, currency.value)),
    lineOrder: computed((): LineOrder => form.head),
    /** For a new order: its customer, factory, dates and tax rate as the edition begins with them. */
    begin() {
      if (firstDay.state !== 'none') return
      propose({ omOrderdate: readDay() })
      for (const { ask } of [firstDay, currencies.entries, taxRates.entries, factories.entries]) void ask()
      void files.load()
      isPicking.customer = !!beginsAtOnce
    },
    /** For an order as it is stored, each time it came: its files, and names for its codes. */
    open() {
      for (const reply of [currencies.entries, factories.entries, channels.entries]) void renew(reply)
      void files.load()
    },
    /** What is wrong first, when the order is to be sent. From then on it also stands at its fields, which ask with their name. */
    fault(at?: HeadPlace): string | undefined {
      if (!at) isChecked.value = true
      // The list has come only after the tap on the button that sends.
      if (!at && isPicking.merchandiser) return '请选择 跟单人'
      return isChecked.value ? faultAt(headRules, form.head, at) : undefined
    },
    /** What is sent with the order each time: if it were not known, it would be lost. */
    goesAlong: (filesGoAlong ? [files.stored] : []) as Reply<unknown>[],
    /** Replies without which the order cannot be submitted, and those that a sender waits for as long as they may come. */
    needs: [currencies.entries] as Reply<unknown>[],
    wishes: [firstDay, taxRates.entries, factories.entries] as Reply<unknown>[],
    /** Whose panels are open. */
    isPicking,

    lists,
    files,
    change,
    takeCustomer(customer: Customer) {
      const isOther = !isSameId(customer.customerCode, form.head.custCode)
      change({ ...headerFromCustomer(customer), ...(namesFollower && follower()) })
      if (!form.head.omExchangerate) void proposeRate()
      if (isOther) customerChanged()
    },
    async chooseFactory() {
      const chosen = await factories.pick(form.head.omFaccode)
      if (chosen) change({ omFaccode: chosen.facCode, omFacname: chosen.facDesc })
    },
    async chooseCurrency() {
      const chosen = await currencies.pick(form.head.omSettlcurrency)
      if (!chosen || isSameId(chosen.currencyCode, form.head.omSettlcurrency)) return
      const { currencyCode, currencyName = '', exchangeRate } = chosen
      change({ omSettlcurrency: currencyCode, omSettlcurrencycn: currencyName, omExchangerate: String(exchangeRate ?? '') })
    },
    async chooseTaxRate() {
      const chosen = await taxRates.pick(form.head.omOrdertaxrate)
      // The prices of the lines follow, rounded as the currency says.
      if (chosen && (await untilAnswered(currencies.entries))) change({ omOrdertaxrate: String(chosen.enCode) })
    },
  }
}

export type HeadWork = ReturnType<typeof useOrderHead>
