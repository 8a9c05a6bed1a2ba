import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { warned } from './service'

/** Whether a document goes on: also where the service warns of something, and the user accepts it. */
export const goesOn = async ({ code, data }: ApiResponse<string[] | null>) => code !== warned || (await askUser(data?.[0] ?? ''))
