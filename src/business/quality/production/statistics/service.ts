import { endpoints } from '@/api/request'
import type { CheckItem } from '../../records'
import type { ItemStatistics, Measure } from './statistics'

const qr = endpoints('/qr/taskItemResult', 'gatewayApi')

interface Analysis {
  id: string
  spcSl: CheckItem['standardValue']
  spcLsl: CheckItem['standardValueStart']
  spcUsl: CheckItem['standardValueEnd']
  analyzeList: Measure[]
}

export const capability = {
  /** Code 700: the answer has a message about the values. There may still be statistics. */
  pushCpk: qr.post<Analysis>('/pushCpk', { specialRes: true, specialResCode: 700 }),
  queryCpkById: qr.get<{ id: string }, ItemStatistics | null>('/queryCpkById'),
}
