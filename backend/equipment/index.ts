/*
 * Creates templates, then devices that refer to them, then a work book filled with past work, and
 * returns all of it as one object.
 */
import type { Ids } from '../ids'
import type { Person } from '../people'
import type { Machine } from '../production/machines'
import { createDevices } from './devices'
import { addFirstWork } from './firstWork'
import { createTemplates } from './templates'
import { createWorkBook } from './work'

/** Devices of the factory, with their checks, upkeep and repairs. */
export function createEquipment(ids: Ids, people: Person[], machines: Machine[]) {
  const templates = createTemplates(ids)
  const devices = createDevices(ids, machines, templates)
  const book = createWorkBook(ids)
  addFirstWork(book, devices, people)
  return {
    devices,
    // Undefined for an unknown or absent id, so callers must handle that.
    findDevice: (id?: string) => devices.find(device => device.id === id),
    templates: Object.values(templates),
    ...book,
  }
}
