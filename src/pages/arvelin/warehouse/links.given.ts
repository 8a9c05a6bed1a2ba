/*
 * Takes the link parameters for choosing batches from stock listed for one material.
 */
import { linkFixture } from '@/testing/given'
import { batchChoice } from './links'

export default [
  linkFixture(batchChoice)(async ({ first }) => ({
    params: await first('shelf-model/list-shelf-model-page', { queryModel: 2, exactMaterialNo: 'M-2003' }),
  })),
]
