/*
 * Lets the user pick a warehouse, labelled by its code if it has no name.
 */
import { pickEntry } from '@/kit/notices/pickOne'
import type { Storage } from '../records'

const optionOf = ({ sgCode, sgName }: Storage) => ({ value: sgCode, label: sgName || sgCode })
export const pickStorage = (storages: Storage[], selectedCode?: string) => pickEntry('入库仓库', storages, optionOf, selectedCode)
