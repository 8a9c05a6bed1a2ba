export interface Device {
  id: string
  itemCode: string
  itemName?: string
  itemStatusName?: string
}

export interface Mould {
  id: string
  moldNo: string
  moldCode?: string
  moldName?: string
  statusStr?: string
}
