const password = 'Factory-2026!'

/**
 * One account per edition, with the industry code of its tenant. The addresses of its screens consist of "/pages/", `folder` and
 * the code of the trade: "_arvelin/kzrc" and "im" make "/pages/_arvelin/kzrcim". `moves` is what a row stands for in the list of
 * stock to move: a batch, the stock at one place, or all stock of a material.
 */
export const editions = [
  { account: 'standard', password, industry: '1000', folder: 'kzr', moves: 'material', realName: '陈立群' },
  { account: 'arvelin', password, industry: '3430', folder: '_arvelin/kzrc', moves: 'material', realName: '林晓梅' },
  { account: 'quondel', password, industry: '3330', folder: '_quondel/kzrm', moves: 'batch', realName: '赵国强' },
  { account: 'bremoth', password, industry: '3333', folder: '_bremoth/kzrm', moves: 'batch', realName: '孙丽华' },
  { account: 'pelmora', password, industry: '3340', folder: '_pelmora/kzrf', moves: 'material', realName: '周建平' },
  { account: 'ostrelk', password, industry: '3240', folder: '_ostrelk/kzrw', moves: 'material', realName: '吴雅琴' },
  { account: 'lumbrisk', password, industry: '2664', folder: 'lumbrisk/kzri', moves: 'place', realName: '郑海峰' },
  { account: 'kelvarn', password, industry: '1100', folder: '_kelvarn/kzr', moves: 'place', realName: '钱慧敏' },
  { account: 'vantrel', password, industry: '1200', folder: 'vantrel/kzri', moves: 'place', realName: '冯志远' },
  // Some tenants of arvelin weigh their goods and count them in small packets.
  {
    account: 'arvelin-b',
    password,
    industry: '3430',
    subIndustry: 'B',
    folder: '_arvelin/kzrc',
    moves: 'material',
    realName: '何志刚',
  },
] as const

/** Accounts of tenants in other industries, where production is reported differently. */
export const otherIndustries = [
  { account: 'standard-c', password, industry: '3430', folder: 'kzr', moves: 'material', realName: '沈国栋' },
  { account: 'standard-m', password, industry: '3330', folder: 'kzr', moves: 'material', realName: '许文静' },
  { account: 'arvelin-m', password, industry: '3330', folder: '_arvelin/kzrc', moves: 'material', realName: '罗建华' },
  { account: 'arvelin-n', password, industry: '1000', folder: '_arvelin/kzrc', moves: 'material', realName: '唐晓峰' },
] as const

export const accounts = [...editions, ...otherIndustries]

/** Account entry of a user, which describes their edition. Defaults to the standard edition. */
export const accountOf = (user: { account: string }) => accounts.find(({ account }) => account === user.account) ?? accounts[0]

export type Edition = (typeof accounts)[number]['account']
