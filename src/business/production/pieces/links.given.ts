/*
 * Opens the piecework pages with the first listed report; its id matters to the page of a single
 * report, the others need the task code.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { newPieceReport, pieceReport, taskPieces } from './links'
import type { PieceRecord } from './service'

const record = async ({ first }: FixtureContext) => {
  const { id, productionOrderCode: code } = await first<PieceRecord>('me/kzrMeWorkOrderProduction/queryPriceRepPage')
  return { id, code }
}

export default [linkFixture(newPieceReport)(record), linkFixture(taskPieces)(record), linkFixture(pieceReport)(record)]
