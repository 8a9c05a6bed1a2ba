import { quality } from '../service'

/** Where things are made, to pick from. */
export const workshops = async () =>
  (await quality.getWorkshops()).data?.map(({ workshopCode, workshopName }) => ({ value: workshopCode, label: workshopName }))

/** Those of one workshop, else all, each with the workshop that it stands in. */
export const productionLines = async (workshop?: string) =>
  (await quality.getLines({ workshopCode: workshop || undefined })).data?.map(({ plCode, plDesc, workshopCode }) => {
    return { value: plCode, label: plDesc, above: workshopCode }
  })
