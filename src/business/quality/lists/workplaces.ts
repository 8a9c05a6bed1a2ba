import { quality } from '../service'

/** Options for a workshop. */
export const workshops = async () =>
  (await quality.getWorkshops()).data?.map(({ workshopCode, workshopName }) => ({ value: workshopCode, label: workshopName }))

/** Options for a production line: the lines of one workshop, or all. `above`: the workshop of the line. */
export const productionLines = async (workshop?: string) =>
  (await quality.getLines({ workshopCode: workshop || undefined })).data?.map(({ plCode, plDesc, workshopCode }) => {
    return { value: plCode, label: plDesc, above: workshopCode }
  })
