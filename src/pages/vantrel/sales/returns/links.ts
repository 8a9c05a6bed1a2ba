import { pageLink } from '@/kit/pages/link'

/** Page of a return, relative to the list. Without `id`, a new one. */
export const returnForm = pageLink<{ type?: 'create' | 'edit' | 'detail'; id?: string }>('./form/index', 'refresh')
