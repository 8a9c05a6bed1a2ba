/** Processors, who work on goods of the factory. */
export const suppliers = [
  { supplyCode: 'GY01', supplyName: '常熟表面处理有限公司' },
  { supplyCode: 'GY02', supplyName: '昆山精密加工厂' },
]
/** Vendors. `mustConfirm`: the warehouse has to count their deliveries before these count as received. */
export const vendors = [
  { vendorCode: 'GYS-01', vendorName: '宁波紧固件有限公司', contactUser: '沈经理', contact: '13800002001', vat: 13 },
  { vendorCode: 'GYS-02', vendorName: '宝山钢材贸易有限公司', contactUser: '顾经理', contact: '13800002002', vat: 13 },
  {
    vendorCode: 'GYS-03',
    vendorName: '洛阳轴承销售中心（华东区域授权经销商）',
    contactUser: '马经理',
    contact: '13800002003',
    vat: 9,
    mustConfirm: true,
  },
  { vendorCode: 'GYS-04', vendorName: '南京化工原料厂', contactUser: '秦经理', contact: '13800002004', vat: 13 },
].map((vendor, at) => ({ id: `vendor-${at + 71}`, mustConfirm: false, ...vendor }))
export const vendorOf = (code: string) => vendors.find(({ vendorCode }) => vendorCode === code)

/** All companies that can be the supplier of a batch. */
export const allSuppliers = [
  ...suppliers,
  ...vendors.map(({ vendorCode, vendorName }) => ({ supplyCode: vendorCode, supplyName: vendorName })),
]
