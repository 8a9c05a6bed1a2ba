/*
 * Lets the user choose supplier, type, tax rate, group, buyer and dates, and carries each choice
 * to where it counts. Fields that the lines also hold go through `takeForAll`, the others through
 * `take`. Buyer and group depend on each other: a new buyer asks for the standing, which may set
 * the group, and a new group asks for its members, which may empty the buyer. Another supplier or
 * order date ends in `renew`.
 */
import { isSameUser } from '@/api/userInfo'
import { usePurchaseTypes } from '@/business/purchasing/usePurchaseTypes'
import { usePickEntry } from '@/components/form/usePickEntry'
import { pickOne } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { mayBeginAnew } from '@/kit/pages/unsaved'
import { useReply } from '@/kit/reply'
import { formatNum, storedNumber } from '@/utils/decimal'
import { service } from '../service'
import { buyersOf, groupsOf, standingOf, type Standing } from './buyers'
import { isEntered } from './lineFigures'
import type { OrderInHand } from './order'
import type { OrderFormLine, OrderHead } from './records'

/**
 * The values are texts, so the present rate is formatted before it is compared, and the chosen one
 * turned back into a number: 13 is offered as "13" and stored as 13.
 */
const taxRates = [0, 1, 3, 5, 6, 9, 13].map(rate => ({ value: String(rate), label: `${rate}%` }))

/**
 * What is chosen for the head of an order, and what follows from it for the lines. A stored order keeps its buyer and its group
 * until the user changes one of them. `fill`: what the page does by itself. `renew`: another supplier or day has other prices.
 */
export function useOrderHead(form: OrderInHand, fill: (change: () => unknown) => void, renew: () => unknown) {
  const head = () => form.head
  const buyer = () => head().purchaser || ''
  const take = (fields: Partial<OrderHead>) => Object.assign(head(), fields)
  /** The same for all lines. */
  function takeForAll(fields: Partial<OrderHead & OrderFormLine>) {
    // Overwrites what a single line had of its own in these fields.
    take(fields)
    for (const line of form.lines) Object.assign(line, fields)
  }
  /** Before another supplier or day empties the lines. */
  const mayRenew = () => mayBeginAnew(() => form.lines.some(isEntered))
  // Called without arguments, this and `takeBuyer` empty code and name together, so no name is
  // left beside a missing code.
  const takeGroup = (purchugGroupCode = '', purchugGroupName = '') => takeForAll({ purchugGroupCode, purchugGroupName })
  const takeBuyer = (purchaser = '', purchaserName = '') => take({ purchaser, purchaserName })

  // The buyer's own group wins over the one in the head, but either stays only if it is among
  // `groups`. Without an own group, a head with G1 keeps it where the groups are G1 and G2, and
  // loses it where there is only G2.
  function takeStanding({ isBuyer, own, groups }: Standing) {
    if (isBuyer) {
      const { groupCode, groupName } = own ?? { groupCode: head().purchugGroupCode, groupName: head().purchugGroupName }
      return groups.some(group => group.groupCode === groupCode) ? takeGroup(groupCode, groupName) : takeGroup()
    }
    // A stored order keeps its buyer even if he is none now; on a new one the buyer is emptied.
    if (head().id) return
    refuse('当前用户不是采购员')
    takeBuyer()
  }
  const standing = useReply(standingOf, null, found => fill(() => takeStanding(found)))
  /** Whoever buys for another group does not stay. */
  const members = useReply(buyersOf, [], buyers => buyers.some(({ userCode }) => isSameUser(userCode, buyer())) || takeBuyer())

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

  // The counterpart of `chooseBuyer`: each resets the other's question before it sets its own
  // field and asks, since both answers write to the head. A group without a name is shown by its
  // code.
  function changeGroup(groupCode = '', groupName = '') {
    standing.reset()
    takeGroup(groupCode, groupName || groupCode)
    void members.ask(groupCode)
  }

  return {
    types,
    standing,
    members,
    pickGroup,
    async chooseVendor() {
      const vendor = await pickVendor(head().vendorCode)
      // Consent is asked only when the supplier really differs, and nothing has changed yet if the
      // user declines.
      if (!vendor || vendor.vendorCode === head().vendorCode || !(await mayRenew())) return
      const { vendorCode, vendorName, vat, contactUser, contact } = vendor
      take({ vendorCode, vendorName, contactUser: contactUser ?? '', contact: contact ?? '' })
      // A supplier without a stored rate gives 0. `renew` has to come after these changes, because
      // it reads the supplier from the head when it asks for prices.
      takeForAll({ taxRate: storedNumber(vat) ?? 0 })
      renew()
    },
    async chooseType() {
      const chosen = await types.pick(() => head().segment3)
      if (chosen) take({ segment3: chosen.value, purchaseTypeName: chosen.label })
    },
    async chooseTaxRate() {
      const chosen = await pickOne('税率', taxRates, formatNum(head().taxRate))
      if (chosen) takeForAll({ taxRate: Number(chosen.value) })
    },
    async chooseGroup() {
      const group = await pickGroup(head().purchugGroupCode)
      if (group) changeGroup(group.groupCode, group.groupName)
    },
    clearGroup: () => changeGroup(),
    async chooseBuyer() {
      const chosen = await pickBuyer(buyer())
      if (!chosen) return
      members.reset()
      takeBuyer(chosen.userCode, chosen.userName)
      void standing.ask(chosen.userCode)
    },
    async changeOrderDate(orderDate: string) {
      // The same day again costs nothing: neither a question nor new prices.
      if (orderDate === head().orderDate || !(await mayRenew())) return
      take({ orderDate })
      renew()
    },
    // Needs no `renew`, as prices are asked for by supplier and order date alone.
    changeArrivalDate: (planArrivalDate: string) => takeForAll({ planArrivalDate }),
  }
}
