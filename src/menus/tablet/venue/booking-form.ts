// The booking form's choices, and how they read.
import { signal } from '@preact/signals';
import { DAY_MS } from '../../../common/calendar';
import { clamp } from '../../../common/numbers';
import { counted } from '../../../common/wording';

export const TIMES = ['12:00', '13:30', '18:00', '19:00', '19:30', '20:30'];
/** Too late for these on the day itself. */
export const LUNCH_TIMES = 2;
const DAYS = 5;
const MOST_GUESTS = 20;

interface BookingDay {
  label: string;
  date: string;
  /** In the summary. */
  text: string;
}

const dateText = (date: Date, options: Intl.DateTimeFormatOptions): string =>
  date.toLocaleDateString('en-GB', options).replace(',', '');

/** Today and the weekdays after it. Those of next week are named in full. */
export function bookingDays(now: number): BookingDay[] {
  const today = new Date(now);
  const label = dateText(today, { weekday: 'short', day: 'numeric' });
  const days: BookingDay[] = [{ label: 'Today', date: label, text: 'tonight' }];
  let weekday: 'short' | 'long' = 'short';
  for (let next = now + DAY_MS; days.length < DAYS; next += DAY_MS) {
    const date = new Date(next);
    if (date.getDay() % 6 === 0) {
      weekday = 'long';
      continue;
    }
    days.push({
      label: dateText(date, { weekday: 'short' }),
      date: dateText(date, { day: 'numeric', month: 'short' }),
      text: dateText(date, { weekday, day: 'numeric', month: 'short' }),
    });
  }
  return days;
}

export const booking = {
  day: signal(0),
  time: signal(2),
  guests: signal(4),
  dog: signal(false),
  /** The form has been sent off, as far as that goes. */
  booked: signal(false),
};

export function changeGuests(by: number): void {
  booking.guests.value = clamp(booking.guests.value + by, 1, MOST_GUESTS);
}

/** "Wed 15 Oct, 19:00 · 2 guests". */
export function bookingSummary(now: number): string {
  const { day, time, guests } = booking;
  return `${bookingDays(now)[day.value]?.text}, ${TIMES[time.value]} · ${counted(guests.value, 'guest')}`;
}
