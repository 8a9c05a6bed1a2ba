import { emptyPlace, type Place } from '@/components/places'

/** A material that the user has at hand, where it lies or is put, and the document that it is booked with. */
export interface MaterialForm extends Place {
  materialNo: string
  modelName: string
  modelSpec: string
  orderTypeName: string
  orderTypeCode: string
  orderNoName: string
  /** The number of the document. */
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
