import { usePickEntry } from '@/components/form/usePickEntry'
import type { MouldService } from '../service'

/** Lets the user pick one of the people whom the mould service knows. */
export const useUserChoice = (title: string, { getUsers }: Pick<MouldService, 'getUsers'>) =>
  usePickEntry(
    title,
    async () => (await getUsers()).data,
    ({ id, realName }) => ({ value: String(id), label: realName }),
  )
