/*
 * Lets the user pick supplier, type, tax rate, group, buyer and dates, and carries each choice to
 * where it matters. Fields that lines share with the head are written to both. Group and buyer
 * depend on each other: a new buyer leads to a check of the group, a new group to a check of the
 * buyer. Each of these changes resets the opposite check first, so that the two do not undo each
 * other.
 */
import { isSameUser } from '@/api/userInfo'
import { usePurchaseTypes } from '@/business/purchasing/usePurchaseTypes'
import { usePickEntry } from '@/components/form/usePickEntry'
import { pickOne } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { confirmReset } from '@/kit/pages/unsaved'
import { useReply } from '@/kit/reply'
import { formatNum, storedNumber } from '@/utils/decimal'
import { service } from '../service'
import { buyersOf, groupsOf, loadBuyerRights, type BuyerRights } from './buyers'
import { hasEntries } from './lineFigures'
import type { OrderFormState } from './order'
import type { OrderFormLine, OrderHead } from './records'

/**
 * The values are strings to match the formatted current rate; chooseTaxRate turns the selection
 * back into a number.
 */
const taxRates = [0, 1, 3, 5, 6, 9, 13].map(rate => ({ value: String(rate), label: `${rate}%` }))

/**
 * Selections in the head of an order, and their effects on the lines. A stored order keeps its buyer and its group until the user
 * changes one of them. `fill`: applies a change that the page makes by itself. `renew`: clears the lines and loads the
 * prices of another supplier or order date.
 */
export function useOrderHead(form: OrderFormState, fill: (change: () => unknown) => void, renew: () => unknown) {
  // Read at each call, so a head that has been replaced in the form is not missed.
  const head = () => form.head
  const buyer = () => head().purchaser || ''
  const updateHead = (fields: Partial<OrderHead>) => Object.assign(head(), fields)
  // Overwrites the fields in each line, including values that were set for a single line.
  function updateHeadAndLines(fields: Partial<OrderHead & OrderFormLine>) {
    updateHead(fields)
    for (const line of form.lines) Object.assign(line, fields)
  }
  /** Asks the user before another supplier or order date clears the lines. */
  const confirmClearing = () => confirmReset(() => form.lines.some(hasEntries))
  // Called without arguments, it clears the group in the head and in the lines.
  const setGroup = (purchugGroupCode = '', purchugGroupName = '') => updateHeadAndLines({ purchugGroupCode, purchugGroupName })
  const setBuyer = (purchaser = '', purchaserName = '') => updateHead({ purchaser, purchaserName })

  // A buyer gets their own group or, lacking one, keeps that of the head, but only if it is among
  // their groups; otherwise the group is cleared. For a user who is no buyer, a stored order is
  // left as it is, while a new one loses its buyer.
  function applyRights({ isBuyer, ownGroup, groups }: BuyerRights) {
    if (isBuyer) {
      const { groupCode, groupName } = ownGroup ?? { groupCode: head().purchugGroupCode, groupName: head().purchugGroupName }
      return groups.some(group => group.groupCode === groupCode) ? setGroup(groupCode, groupName) : setGroup()
    }
    if (head().id) return
    showError('当前用户不是采购员')
    setBuyer()
  }
  // Runs inside fill, because the group is set by the page and must not count as a change by the
  // user.
  const buyerRights = useReply(loadBuyerRights, null, rights => fill(() => applyRights(rights)))
  /** Clears the buyer if they do not belong to the group. */
  const members = useReply(buyersOf, [], buyers => buyers.some(({ userCode }) => isSameUser(userCode, buyer())) || setBuyer())

  const pickVendor = usePickEntry(
    '供应商',
    async () => (await service.getVendorStorageList({ status: 'Y', userCode: buyer() })).data,
    ({ vendorCode, vendorName }) => ({ value: vendorCode, label: vendorName }),
  )
  const pickGroup = usePickEntry(
    '采购组',
    () => groupsOf(buyer()),
    ({ groupCode, groupName }) => ({ value: groupCode, label: groupName || groupCode }),
  )
  const pickBuyer = usePickEntry(
    '采购员',
    () => buyersOf(head().purchugGroupCode),
    ({ userCode, userName }) => ({ value: userCode, label: userName }),
  )
  const types = usePurchaseTypes(service)

  // The check of the buyer's rights is reset first, as its answer would set the group again. A
  // group without a name shows its code. The buyer is then cleared unless the members of the new
  // group include them.
  function changeGroup(groupCode = '', groupName = '') {
    buyerRights.reset()
    setGroup(groupCode, groupName || groupCode)
    void members.ask(groupCode)
  }

  return {
    types,
    buyerRights,
    members,
    pickGroup,
    async chooseVendor() {
      const vendor = await pickVendor(head().vendorCode)
      // The user is asked only about a real change, so choosing the same supplier again clears
      // nothing.
      if (!vendor || vendor.vendorCode === head().vendorCode || !(await confirmClearing())) return
      const { vendorCode, vendorName, vat, contactUser, contact } = vendor
      updateHead({ vendorCode, vendorName, contactUser: contactUser ?? '', contact: contact ?? '' })
      // A rate of "13%" becomes 13 and a missing one 0. The head must be complete before renew,
      // which loads prices for the new supplier.
      updateHeadAndLines({ taxRate: storedNumber(vat) ?? 0 })
      renew()
    },
    async chooseType() {
      const selection = await types.pick(() => head().segment3)
      if (selection) updateHead({ segment3: selection.value, purchaseTypeName: selection.label })
    },
    async chooseTaxRate() {
      const selection = await pickOne('税率', taxRates, formatNum(head().taxRate))
      if (selection) updateHeadAndLines({ taxRate: Number(selection.value) })
    },
    async chooseGroup() {
      const group = await pickGroup(head().purchugGroupCode)
      if (group) changeGroup(group.groupCode, group.groupName)
    },
    clearGroup: () => changeGroup(),
    async chooseBuyer() {
      const selection = await pickBuyer(buyer())
      if (!selection) return
      // The counterpart of changeGroup: an answer about the old group's members could clear the
      // buyer chosen here.
      members.reset()
      setBuyer(selection.userCode, selection.userName)
      void buyerRights.ask(selection.userCode)
    },
    async changeOrderDate(orderDate: string) {
      // An unchanged date ends here without a question, and a refused one leaves the old date in
      // the head.
      if (orderDate === head().orderDate || !(await confirmClearing())) return
      updateHead({ orderDate })
      renew()
    },
    changeArrivalDate: (planArrivalDate: string) => updateHeadAndLines({ planArrivalDate }),
  }
}
