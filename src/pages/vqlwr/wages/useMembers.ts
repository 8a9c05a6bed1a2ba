/*
 * Lets a form pick staff, drop members and check their hours before sending. Picked people go
 * through newMembers, which leaves out current members and brings back the stored entry of someone
 * removed here. The form owns the list: add extends the array in place while remove assigns a new
 * one, so read it from the form each time.
 */
import type { QuantityBounds } from '@/components/form/quantityBounds'
import { showLine } from '@/components/lists/showLine'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { firstFaulty } from '@/utils/rules'
import { staffChoice } from '../links'
import type { Hours } from '../records'
import { anyHours, hoursRules, newMembers, type Member } from './members'

interface Host {
  form: { members: Member[] }
  storedHours: () => Hours[]
  boundsOf?: (member: Member) => QuantityBounds
}

/** People with their hours, in a form to which others are added. */
export function useMembers({ form, storedHours, boundsOf = anyHours }: Host) {
  const { ask } = usePage()

  return {
    boundsOf,
    async add() {
      const people = await ask(staffChoice, { held: form.members.map(({ userAccount }) => userAccount) })
      const added = newMembers(form.members, people ?? [], storedHours())
      form.members.push(...added)
      if (added.length) await showLine(added[0])
    },
    remove: ({ row_id }: Member) => (form.members = form.members.filter(member => member.row_id !== row_id)),
    /** False: something is missing, and the user was told. */
    areComplete() {
      // An empty list has no faulty entry, so it falls through to the request to add staff.
      const faulty = firstFaulty(hoursRules(boundsOf), form.members)
      if (faulty) {
        refuse(faulty.fault, { duration: 2500 })
        void showLine(faulty.entry)
      } else if (!form.members.length) refuse('请添加员工')
      else return true
      return false
    },
  }
}
