/*
 * Manages the people in an hours form: adds those picked on the staff screen, removes lines, and
 * checks the hours before sending. It changes the members of the caller's form directly, and
 * brings a new or faulty line into view.
 */
import type { QuantityBounds } from '@/components/form/quantityBounds'
import { showLine } from '@/components/lists/showLine'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { firstFaulty } from '@/utils/rules'
import { staffChoice } from '../links'
import type { Hours } from '../records'
import { anyHours, hoursRules, newMembers, type Member } from './members'

interface MembersOptions {
  form: { members: Member[] }
  /**
   * A function, so that adding people uses the records loaded by then, not those from when the
   * form was set up.
   */
  storedHours: () => Hours[]
  boundsOf?: (member: Member) => QuantityBounds
}

/** The members of a form with their hours. The user can add and remove people. */
export function useMembers({ form, storedHours, boundsOf = anyHours }: MembersOptions) {
  const { ask } = usePage()

  return {
    boundsOf,
    async add() {
      const people = await ask(staffChoice, { held: form.members.map(({ userAccount }) => userAccount) })
      const newEntries = newMembers(form.members, people ?? [], storedHours())
      form.members.push(...newEntries)
      if (newEntries.length) await showLine(newEntries[0])
    },
    remove: ({ row_id }: Member) => (form.members = form.members.filter(member => member.row_id !== row_id)),
    /** Returns false if something is missing or invalid, and tells the user. */
    areComplete() {
      // An empty list has no faulty member, so it needs its own check after this one.
      const invalidMember = firstFaulty(hoursRules(boundsOf), form.members)
      if (invalidMember) {
        showError(invalidMember.fault, { duration: 2500 })
        void showLine(invalidMember.entry)
      } else if (!form.members.length) showError('请添加员工')
      else return true
      return false
    },
  }
}
