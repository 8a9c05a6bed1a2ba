import { usePickEntry } from '@/components/form/usePickEntry'
import type { MouldService } from '../service'

/** Picker for a user of the mould service. */
export const useUserChoice = (title: string, { getUsers }: Pick<MouldService, 'getUsers'>) =>
  usePickEntry(
    title,
    async () => (await getUsers()).data,
    ({ id, realName }) => ({ value: String(id), label: realName }),
  )
