/*
 * Holds the reference data of sales in memory: currencies, dictionaries of coded choices, and
 * customers, with lookups by code. Compact rows are expanded once, when the module loads, and the
 * lookups then search the finished lists. A customer's settlement currency leads through
 * `placesOf` to the decimal places for its prices and amounts, so each such code must exist in
 * `currencies`.
 */
import type { Contact, Currency, Customer } from '@/business/sales/records'

/** Currencies with the number of decimal places of prices and amounts. For dollars these are not set. */
export const currencies: Required<Currency>[] = [
  ['CNY', '人民币', 1, 4, 2],
  ['JPY', '日元', '0.0482', 0, 0],
  ['USD', '美元', 7.12],
].map(([currencyCode, currencyName, exchangeRate, price, money]) => ({
  currencyCode: String(currencyCode),
  currencyName: String(currencyName),
  exchangeRate: exchangeRate!,
  unitDecimal: price ?? 0,
  unitDecimalStr: String(price ?? ''),
  moneyDecimal: money ?? 0,
  moneyDecimalStr: String(money ?? ''),
}))

/**
 * The code must be a known one. For others the result is undefined despite its type, and
 * `placesOf` would throw when it takes the fields apart.
 */
export const currencyOf = (code: string) => currencies.find(({ currencyCode }) => currencyCode === code)!

/**
 * Tests the text and not the number, because yen with 0 places and dollars without a setting both
 * have `unitDecimal` 0. For yen the text is "0", which is truthy, and for dollars it is empty. The
 * results are 4 and 2 for CNY, 0 and 0 for JPY, and 6 and 6 for USD.
 */
export const placesOf = (currencyCode: string) => {
  const { unitDecimal, unitDecimalStr, moneyDecimal } = currencyOf(currencyCode)
  return unitDecimalStr ? { price: Number(unitDecimal), money: Number(moneyDecimal) } : { price: 6, money: 6 }
}

/** Choices of the dictionaries, by dictionary code. */
export const dictionaries: Record<string, [code: string, name: string][]> = {
  orderTaxRate: ['13', '9', '6', '0'].map(rate => [rate, `${rate}%`]),
  tradeTerms: [
    ['EXW', '工厂交货'],
    ['FOB', '装运港船上交货'],
    ['CIF', '成本加保险费加运费'],
  ],
  customerArea: [
    ['EAST', '华东区'],
    ['SOUTH', '华南区'],
    ['ABROAD', '海外'],
    ['other', '经销商'],
  ],
  omState: ['草稿', '已审核', '已提交', '已退回', '生产中', '已完成', '已关闭'].map((name, code) => [String(code), name]),
  deliverOrderState: [
    ['draft', '草稿'],
    ['waitAudit', '待审核'],
    ['forout', '待出库'],
    ['outing', '出库中'],
    ['haveout', '已出库'],
    ['cancel', '已取消'],
  ],
  returnOrderState: [
    ['draft', '草稿'],
    ['waitAudit', '待审核'],
    ['warehousing', '待入库'],
    ['havein', '已入库'],
  ],
  omTransType: [
    ['TRUCK', '陆运'],
    ['SHIP', '海运'],
    ['EXPRESS', '快递'],
    ['PICKUP', '客户自提'],
  ],
  priceType: [
    ['NORMAL', '标准价'],
    ['PROJECT', '项目价'],
    ['PROMOTION', '促销价'],
  ],
}
/**
 * Codes are compared as text, so the number 13 finds "13". An unknown code gives undefined, which
 * callers use as a validity test, but an unknown dictionary name throws.
 */
export const nameOf = (dictionary: string, code: unknown) =>
  dictionaries[dictionary].find(([entryCode]) => entryCode === String(code))?.[1]

interface CustomerWithContacts extends Customer {
  contacts: Contact[]
}

/**
 * Defaults that are spread before each customer, so the customer's own values win: KH-004 settles
 * in JPY, and KH-002 has a credit limit. The spread copies only the reference to `contacts`, so a
 * customer without its own list holds this very array, and adding to it would change the default.
 */
const sharedFields = {
  settlementCurrency: 'CNY',
  enableCreditLimit: 'N',
  logisticsContact: '',
  logisticsWay: '',
  logisticsAdd: '',
  contacts: [] as Contact[],
}
const contact = (contactUser: string, contactWay: string, contactAddress: string) => ({ contactUser, contactWay, contactAddress })

/** `businessLeader` is the account of the salesperson who is responsible for the customer. */
export const customers: CustomerWithContacts[] = [
  {
    customerCode: 'KH-001',
    customerName: '杭州恒达自动化设备有限公司',
    customerAbbr: '恒达自动化',
    channelType: 'EAST',
    businessLeader: 'dengwei',
    contactUser: '章经理',
    contact: '13900003001',
    detailaddress: '杭州市滨江区江陵路 88 号',
    logisticsContact: '小吴',
    logisticsWay: '13900003011',
    logisticsAdd: '杭州市萧山区物流园 3 号库',
    contacts: [
      contact('章经理', '13900003001', '杭州市滨江区江陵路 88 号'),
      contact('潘工', '0571-8800 3002', '杭州市滨江区江陵路 88 号 2 号楼'),
    ],
  },
  {
    customerCode: 'KH-002',
    customerName: '东莞市联创输送机械制造有限公司（松山湖分公司）',
    customerAbbr: '联创输送',
    channelType: 'SOUTH',
    businessLeader: 'hanxue',
    enableCreditLimit: 'Y',
    contactUser: '梁小姐',
    contact: '13900003002',
    detailaddress: '东莞市松山湖科技九路 6 号',
    contacts: [contact('梁小姐', '13900003002', '东莞市松山湖科技九路 6 号')],
  },
  // A customer without a list of contacts.
  {
    customerCode: 'KH-003',
    customerName: '苏州博瑞精密工业有限公司',
    channelType: 'EAST',
    businessLeader: 'xujing',
    contactUser: '邹先生',
    contact: '13900003003',
    detailaddress: '苏州工业园区星龙街 128 号',
  },
  {
    customerCode: 'KH-004',
    customerName: '大阪搬送機株式会社',
    customerAbbr: '大阪搬送机',
    channelType: 'ABROAD',
    businessLeader: 'yangfan',
    settlementCurrency: 'JPY',
    contactUser: '田中',
    contact: 'tanaka@example.com',
    detailaddress: '大阪市西区 4-12',
    contacts: [contact('田中', 'tanaka@example.com', '大阪市西区 4-12')],
  },
  {
    customerCode: 'KH-005',
    customerName: 'Northfield Conveyors Inc.',
    customerAbbr: 'Northfield',
    channelType: 'ABROAD',
    businessLeader: 'yangfan',
    settlementCurrency: 'USD',
    contactUser: 'M. Ellis',
    contact: 'ellis@example.com',
    detailaddress: '220 Harbor Rd',
    contacts: [contact('M. Ellis', 'ellis@example.com', '220 Harbor Rd')],
  },
].map(customer => ({ ...sharedFields, ...customer }))

/**
 * Compares strictly, without the conversion to text that `nameOf` does. An unknown code gives
 * undefined, and a match is the shared record itself, not a copy.
 */
export const customerOf = (code: unknown) => customers.find(({ customerCode }) => customerCode === code)
