import { boundsFault, type QuantityBounds } from '@/components/form/quantityBounds'
import { decimal, storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull, isSameId } from '@/utils/tool'
import type { Hours, Quantity, Staff } from '../records'

/** A person with their working hours. */
export interface Member {
  /** Derived from the account, so that a member keeps the same line when stored, or when removed and added again. */
  row_id: string
  userAccount: string
  userName: string
  timeDuration: Quantity
  /** The stored record. Undefined for a new member. */
  stored?: Hours
}

const keyOf = (account: string) => encodeURIComponent(account)

/** Creates a member for each stored record. A person may have two, such as on two production lines. */
export const membersOf = (hours: Hours[]): Member[] =>
  hours.map((stored, at) => {
    const { id, userAccount, userName, timeDuration } = stored
    const isDuplicate = hours.findIndex(other => isSameId(other.userAccount, userAccount)) < at
    return {
      row_id: isDuplicate ? `${keyOf(userAccount)}/${id}` : keyOf(userAccount),
      userAccount,
      userName: userName || userAccount,
      timeDuration: storedNumber(timeDuration) ?? 0,
      stored,
    }
  })

/** Creates members for people who are not in the list. If one was only removed in the form, their stored record comes back. */
export const newMembers = (members: Member[], people: Staff[], hours: Hours[]): Member[] =>
  people
    .filter(({ account }) => !members.some(({ userAccount }) => isSameId(userAccount, account)))
    .map(
      ({ account, realName }) =>
        membersOf(hours).find(({ userAccount }) => isSameId(userAccount, account)) ?? {
          row_id: keyOf(account),
          userAccount: account,
          userName: realName || account,
          timeDuration: 8,
        },
    )

export const anyHours = (): QuantityBounds => ({ step: 1, max: 24, places: 2 })
/** Stored hours can only be increased. */
export const moreHours = ({ stored }: Member): QuantityBounds => ({ ...anyHours(), min: storedNumber(stored?.timeDuration) })

/** Checked before sending, since hours may be too low without any input: a colleague may have increased the stored ones. */
export const hoursRules = (boundsOf: (member: Member) => QuantityBounds): Rule<Member>[] => [
  [({ timeDuration }) => isNull(timeDuration), ({ userName }) => `请填写${userName}的工时`],
  [
    member => boundsFault(member.timeDuration ?? '', boundsOf(member)),
    member => `${member.userName}的工时${boundsFault(member.timeDuration ?? '', boundsOf(member))}`,
  ],
]

export const hoursOf = ({ userAccount, timeDuration }: Member) => ({
  userAccount,
  timeDuration: decimal(timeDuration).toNumber(),
})
