import { beyondBounds, type QuantityBounds } from '@/components/form/quantityBounds'
import { decimal, storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull, isSameId } from '@/utils/tool'
import type { Hours, Quantity, Staff } from '../records'

/** Somebody with the hours that he has worked. */
export interface Member {
  /** Follows from the person: stored meanwhile, or removed and added again, he still has the same line. */
  row_id: string
  userAccount: string
  userName: string
  timeDuration: Quantity
  /** As the service has it. Nothing: he was only added here. */
  stored?: Hours
}

const keyOf = (account: string) => encodeURIComponent(account)

/** The service may have somebody twice, such as on two lines. Both entries stay. */
export const membersOf = (hours: Hours[]): Member[] =>
  hours.map((stored, at) => {
    const { id, userAccount, userName, timeDuration } = stored
    const isAgain = hours.findIndex(other => isSameId(other.userAccount, userAccount)) < at
    return {
      row_id: isAgain ? `${keyOf(userAccount)}/${id}` : keyOf(userAccount),
      userAccount,
      userName: userName || userAccount,
      timeDuration: storedNumber(timeDuration) ?? 0,
      stored,
    }
  })

/** Those of the people who are no members yet. Whoever was only removed here is as the service has him. */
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
/** What is stored already only grows. */
export const moreHours = ({ stored }: Member): QuantityBounds => ({ ...anyHours(), min: storedNumber(stored?.timeDuration) })

/** Also hours that nobody has typed here may be wrong: a colleague has raised them since. */
export const hoursRules = (boundsOf: (member: Member) => QuantityBounds): Rule<Member>[] => [
  [({ timeDuration }) => isNull(timeDuration), ({ userName }) => `请填写${userName}的工时`],
  [
    member => beyondBounds(member.timeDuration ?? '', boundsOf(member)),
    member => `${member.userName}的工时${beyondBounds(member.timeDuration ?? '', boundsOf(member))}`,
  ],
]

export const hoursOf = ({ userAccount, timeDuration }: Member) => ({
  userAccount,
  timeDuration: decimal(timeDuration).toNumber(),
})
