import { useBooking } from '@/kit/booking'

const bookings = new Map<string, ReturnType<typeof useBooking>>()

/** How the reports of a task are sent: whoever leaves it after an answer was lost may come back to report it once more. */
export function bookingOf(code: string) {
  if (!bookings.has(code)) bookings.set(code, useBooking())
  return bookings.get(code)!
}
