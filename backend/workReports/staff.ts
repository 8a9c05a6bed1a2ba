import type { Person } from '../people'

const names =
  '蒋志强 沈丽娟 蔡文斌 潘玉梅 田野 董建军 余晓燕 叶青 程浩 魏红霞 苏明亮 吕佳 丁海涛 ' +
  '任雪梅 姚建平 卢敏 傅强 钟慧 姜涛 崔秀英 谭勇 陆小曼 汪洋 范冰洁 金鑫 石磊'
const teams = ['装配车间', '机加工车间', '包装组']

/** All workers who can report: the people of the factory, and further ones that only appear in lists. */
export const staffOf = (people: Person[]) => [
  ...people.map(({ account, realName, organizeName }) => ({ account, realName, department: organizeName })),
  ...names.split(' ').map((realName, at) => ({ account: `gh${2001 + at}`, realName, department: teams[at % teams.length] })),
]

export type Worker = ReturnType<typeof staffOf>[number]
