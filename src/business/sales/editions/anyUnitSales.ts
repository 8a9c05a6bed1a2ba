/*
 * Holds the settings that two sales editions spread into their own objects, and builds the
 * functions with which they pick a starting tax rate.
 */
import type { DictionaryEntry } from '@/api/account'
import { formatNum } from '@/utils/decimal'
import type { SalesEdition } from '../edition'
import { salesUnits } from '../lines/counting/salesUnits'

/** Shared by vantrel and lumbrisk, which sell in any unit. */
export const anyUnitSales = {
  counting: salesUnits,
  cardFields: withMoney => [
    ['单价(含税)：', ({ salesTaxUnitPrice }) => withMoney && formatNum(salesTaxUnitPrice)],
    ['计划交期：', 'omExpectedtime'],
    ['备注：', 'remark'],
  ],
  fieldsPassedToLines: ['omSettlcurrency', 'omOrdertaxrate', 'omContracttime', 'omExpectedtime', 'omFaccode'],
  defaultExchangeRate: '0',
  sendsFilesWithOrder: true,
  handsBack: true,
} satisfies Partial<SalesEdition>

/**
 * Codes are compared as strings, so a numeric 13 matches '13'. Gives undefined if no entry has the
 * code.
 */
export const rateOf = (code: string) => (rates: DictionaryEntry[]) => rates.find(({ enCode }) => String(enCode) === code)?.enCode
