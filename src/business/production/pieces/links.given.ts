import { given, type Visit } from '@/testing/given'
import { newPieceReport, pieceReport, taskPieces } from './links'
import type { PieceRecord } from './service'

const record = async ({ first }: Visit) => {
  const { id, productionOrderCode: code } = await first<PieceRecord>('me/kzrMeWorkOrderProduction/queryPriceRepPage')
  return { id, code }
}

export default [given(newPieceReport)(record), given(taskPieces)(record), given(pieceReport)(record)]
