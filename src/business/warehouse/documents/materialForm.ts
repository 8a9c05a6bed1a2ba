import { emptyPlace, type Place } from '@/components/places'

/** Form for booking a single material: the material, its storage place, and the document with which it is booked. */
export interface MaterialForm extends Place {
  materialNo: string
  modelName: string
  modelSpec: string
  orderTypeName: string
  orderTypeCode: string
  orderNoName: string
  /** Document number. */
  orderNoCode: string
}

export const emptyMaterial = (): MaterialForm => ({
  materialNo: '',
  modelName: '',
  modelSpec: '',
  ...emptyPlace(),
  orderTypeName: '',
  orderTypeCode: '',
  orderNoName: '',
  orderNoCode: '',
})
