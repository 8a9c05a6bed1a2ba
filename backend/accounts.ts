const password = 'Factory-2026!'

/**
 * One account an edition, with the industry code of its tenant. Its screens stand under "/pages/" in `folder` followed by
 * the word of the module: "_arvelin/kzrc" and "im" make "_arvelin/kzrcim".
 */
export const accounts = [
  { account: 'standard', password, industry: '1000', folder: 'kzr', realName: '陈立群' },
  { account: 'arvelin', password, industry: '3430', folder: '_arvelin/kzrc', realName: '林晓梅' },
  { account: 'quondel', password, industry: '3330', folder: '_quondel/kzrm', realName: '赵国强' },
  { account: 'bremoth', password, industry: '3333', folder: '_bremoth/kzrm', realName: '孙丽华' },
  { account: 'pelmora', password, industry: '3340', folder: '_pelmora/kzrf', realName: '周建平' },
  { account: 'ostrelk', password, industry: '3240', folder: '_ostrelk/kzrw', realName: '吴雅琴' },
  { account: 'lumbrisk', password, industry: '2664', folder: 'lumbrisk/kzri', realName: '郑海峰' },
  { account: 'kelvarn', password, industry: '1100', folder: '_kelvarn/kzr', realName: '钱慧敏' },
  { account: 'vantrel', password, industry: '1200', folder: 'vantrel/kzri', realName: '冯志远' },
  // Some tenants of arvelin weigh their goods and count them in small packets.
  { account: 'arvelin-b', password, industry: '3430', subIndustry: 'B', folder: '_arvelin/kzrc', realName: '何志刚' },
] as const

export type Edition = (typeof accounts)[number]['account']
