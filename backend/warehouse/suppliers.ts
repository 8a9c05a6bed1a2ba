import { vendors } from '../purchasing/orders'

export const suppliers = [
  { supplyCode: 'GY01', supplyName: '常熟表面处理有限公司' },
  { supplyCode: 'GY02', supplyName: '昆山精密加工厂' },
]
/** Also those of whom goods are ordered. */
export const allSuppliers = [
  ...suppliers,
  ...vendors.map(({ vendorCode, vendorName }) => ({ supplyCode: vendorCode, supplyName: vendorName })),
]
