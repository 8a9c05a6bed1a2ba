/*
 * Collects the trades of the boards in one list and registers the menu links that lead to them.
 * `links` only adds to the shared link list of the factory, while the imported trades provide the
 * request handlers.
 */
import type { Trade } from '../../factory'
import { analysis } from './analysis'
import { analysisLists } from './analysisLists'
import { comprehensive } from './comprehensive'
import { plantBoards } from './plantBoards'
import { signage } from './signage'

/** Some addresses begin with "/", since the boards of the standard edition have folders of their own. */
const links: Trade = ({ links: all }) => {
  // Changes the array of the factory in place. The names after an address are the editions that
  // get the link, so a title may occur twice with different addresses.
  all.push(
    {
      module: 'rp',
      name: '报表看板',
      links: [
        ['仓储看板', '/fourRP/warehousing/index', 'standard'],
        ['质量看板', '/fourRP/qualityBoard/index', 'standard'],
        ['生产看板', '/fourRP/produceBoard/index', 'standard'],
        ['销售看板', '/fourRP/saleBoard/index', 'standard'],
        ['采购看板', '/fourRP/procurement/index', 'standard'],
        ['仓储看板', 'warehousing/index', 'ostrelk'],
        ['质量看板', 'qualityBoard/index', 'ostrelk'],
        ['生产看板', 'produceBoard/index', 'ostrelk'],
        ['销售看板', 'saleBoard/index', 'ostrelk'],
        ['采购看板', 'procurement/index', 'ostrelk'],
        ['综合看板', 'syntheticalBoard/index', 'arvelin', 'arvelin-b'],
        ['员工工资', 'wagesBoard/index', 'arvelin', 'arvelin-b'],
      ],
    },
    { module: 'rp', name: '报表看板', codes: { 'home/index': 'kzrAppRp' }, links: [['经营看板', 'home/index', 'kelvarn']] },
    {
      module: 'dap',
      name: '数据分析',
      links: [
        ['智能分析', '/vqlanay/intelligenceAnalysis/index?industry=1000', 'standard'],
        ['数据分析', 'dataAnalysis/index', 'vantrel'],
      ],
    },
  )
  // A trade has to return its handlers; this one has none.
  return {}
}

/**
 * `links` is a trade like the others, so the menu is filled when the list is run.
 */
export const boards: Trade[] = [links, plantBoards, analysis, analysisLists, signage, comprehensive]
