import { computed, reactive, ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import { readDay } from '@/components/dates/spans'
import { loadOrReload, waitOrRetry, type Reply } from '@/kit/reply'
import { isAlike } from '@/kit/mergeForm'
import { faultAt } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { exchangeRateOf, headerFromCustomer } from '../../customers/customer'
import type { LineOrder, SalesEdition } from '../../edition'
import { orderPlaces } from '../../lines/currency'
import type { Customer, SalesOrder } from '../../records'
import type { OrderFormData } from '../bodies'
import { isDraft } from '../orderState'
import { headRules, type HeadPlace } from './rules'
import { useHeadLists } from './useHeadLists'
import { useOrderFiles } from './useOrderFiles'

export interface HeadOptions {
  edition: SalesEdition
  /** Applies a change without marking the form as edited by the user. */
  fill: (change: () => unknown) => void
  onCustomerChange: () => unknown
  /** Called after a field of `edition.fieldsPassedToLines` has changed, to update the lines. */
  passToLines: (field: SalesEdition['fieldsPassedToLines'][number], previousHead?: Partial<SalesOrder>) => unknown
}

function follower() {
  const { userId = '', userName = '' } = currentUser()
  return { follower: userId, followerName: `${userName}/${userId}` }
}

/** State of an order head, with the updates that follow from each choice. */
export function useOrderHead(form: OrderFormData, { edition, fill, onCustomerChange, passToLines }: HeadOptions) {
  const { startsWithCustomer, sendsFilesWithOrder, storesDecimalPlaces, sendsFollower, defaultExchangeRate } = edition

  function change(fields: Partial<SalesOrder>) {
    const previousHead = { ...form.head }
    Object.assign(form.head, fields)
    const hasNewCurrency = !isAlike(previousHead.omSettlcurrency, form.head.omSettlcurrency)
    if (storesDecimalPlaces && form.head.id && hasNewCurrency) Object.assign(form.head, { unitDecimal: '', moneyDecimal: '' })
    for (const field of edition.fieldsPassedToLines)
      if (!isAlike(previousHead[field], form.head[field]))
        void (field === 'omSettlcurrency' ? passCurrencyToLines() : passToLines(field, previousHead))
  }
  /** Waits for the currencies, since the lines are rounded to the decimal places of the new one. */
  const passCurrencyToLines = async () => (await waitOrRetry(currencies.entries)) && passToLines('omSettlcurrency')
  /** Fills in fields that are still empty. A chosen tax rate of "0" is a string, and so does not count as empty. */
  function propose(fields: Partial<SalesOrder>) {
    const emptyFields = Object.entries(fields).filter(([field]) => !form.head[field as keyof SalesOrder])
    fill(() => change(Object.fromEntries(emptyFields)))
  }
  const lists = useHeadLists(form, edition, propose)
  const { currencies, factories, taxRates, channels, firstDay } = lists
  const files = useOrderFiles(form, edition, fill)

  const currency = computed(() => currencies.find(form.head.omSettlcurrency) ?? {})
  /** Fills in the exchange rate for a customer without one. */
  async function proposeRate() {
    if (defaultExchangeRate) propose({ omExchangerate: defaultExchangeRate })
    else if (await waitOrRetry(currencies.entries)) propose({ omExchangerate: exchangeRateOf(currency.value) })
  }
  const isChecked = ref(false)
  const isPicking = reactive({ customer: false, merchandiser: false })

  return {
    form,
    edition,
    /** Some fields can only be changed in a new order or a draft. */
    isDraft: computed(() => !form.head.id || isDraft(form.head)),
    /** The currency of the order with its decimal places. Empty until the currencies are loaded. */
    currency,
    places: computed(() => orderPlaces(edition, form.head, currency.value)),
    lineOrder: computed((): LineOrder => form.head),
    /** Loads the defaults of a new order. */
    begin() {
      if (firstDay.state !== 'none') return
      propose({ omOrderdate: readDay() })
      for (const { ask } of [firstDay, currencies.entries, taxRates.entries, factories.entries]) void ask()
      void files.load()
      isPicking.customer = !!startsWithCustomer
    },
    /** Loads files and labels of a stored order. Called each time after the order was loaded. */
    open() {
      for (const reply of [currencies.entries, factories.entries, channels.entries]) void loadOrReload(reply)
      void files.load()
    },
    /** Returns the error of one field, or without `at` the first error. That call also turns on the messages at the fields. */
    fault(at?: HeadPlace): string | undefined {
      if (!at) isChecked.value = true
      // The picker has opened only after the user tapped the save button.
      if (!at && isPicking.merchandiser) return '请选择 跟单人'
      return isChecked.value ? faultAt(headRules, form.head, at) : undefined
    },
    /** Replies that are part of every request body. If they had not been loaded, the stored data would be overwritten. */
    needsForSaving: (sendsFilesWithOrder ? [files.stored] : []) as Reply<unknown>[],
    /** Replies that are required before the order can be submitted. */
    needs: [currencies.entries] as Reply<unknown>[],
    /** Replies that are waited for, but may fail. */
    optionalReplies: [firstDay, taxRates.entries, factories.entries] as Reply<unknown>[],
    /** Whether the pickers are open. */
    isPicking,

    lists,
    files,
    change,
    takeCustomer(customer: Customer) {
      const isOther = !isSameId(customer.customerCode, form.head.custCode)
      change({ ...headerFromCustomer(customer), ...(sendsFollower && follower()) })
      if (!form.head.omExchangerate) void proposeRate()
      if (isOther) onCustomerChange()
    },
    async chooseFactory() {
      const factory = await factories.pick(form.head.omFaccode)
      if (factory) change({ omFaccode: factory.facCode, omFacname: factory.facDesc })
    },
    async chooseCurrency() {
      const newCurrency = await currencies.pick(form.head.omSettlcurrency)
      if (!newCurrency || isSameId(newCurrency.currencyCode, form.head.omSettlcurrency)) return
      const { currencyCode, currencyName = '', exchangeRate } = newCurrency
      change({ omSettlcurrency: currencyCode, omSettlcurrencycn: currencyName, omExchangerate: String(exchangeRate ?? '') })
    },
    async chooseTaxRate() {
      const taxRate = await taxRates.pick(form.head.omOrdertaxrate)
      // The prices of the lines are recalculated, and rounded to the decimal places of the currency.
      if (taxRate && (await waitOrRetry(currencies.entries))) change({ omOrdertaxrate: String(taxRate.enCode) })
    },
  }
}

export type HeadWork = ReturnType<typeof useOrderHead>
