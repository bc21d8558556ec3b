// Booking a table. Nobody takes bookings yet, so the form ends at the venue's telephone.
import './booking.css';
import { classes } from '../../../ui/classes';
import { SwitchRow } from '../home/device-rows';
import { go } from '../navigation';
import { booking, bookingDays, bookingSummary, changeGuests, LUNCH_TIMES, TIMES } from './booking-form';
import { GARDEN, VENUE } from './content';
import { Badge, VenuePage } from './page';

/**
 * These signals belong to booking-form and not to a component, so the choices outlast the screen:
 * someone who leaves and comes back finds the same day, time and guests. A component that reads a
 * signal's value while rendering is drawn again when it changes, which is why no state is kept
 * here.
 */
const { day, time, guests, dog, booked } = booking;

/**
 * Day and time are held as positions in bookingDays(now) and TIMES, so the order of those lists
 * decides what a stored number means. With day 0 the first two times, 12:00 and 13:30, take the
 * class 'late' but can still be pressed. The starting values 0, 2 and 4 read "Book tonight, 18:00
 * · 4 guests".
 */
function Form() {
  // One reading of the clock serves both the day buttons and the summary, so the two agree even if
  // midnight falls during a render.
  const now = Date.now();
  return (
    <section class="m-card v-form">
      <h2 class="q-label">Day</h2>
      <div class="v-days">
        {bookingDays(now).map(({ label, date }, index) => (
          <button key={date} type="button" aria-pressed={index === day.value} onClick={() => (day.value = index)}>
            <b>{label}</b>
            {date}
          </button>
        ))}
      </div>
      <h2 class="q-label">Time</h2>
      <div class="v-times">
        {TIMES.map((text, index) => (
          <button
            key={text}
            type="button"
            class={classes(day.value === 0 && index < LUNCH_TIMES && 'late')}
            aria-pressed={index === time.value}
            onClick={() => (time.value = index)}
          >
            {text}
          </button>
        ))}
      </div>
      <div class="v-party">
        <p>
          <span class="q-label">Guests</span>
          <button type="button" class="pl-round" aria-label="Fewer guests" onClick={() => changeGuests(-1)}>
            −
          </button>
          <output>{guests.value}</output>
          <button type="button" class="pl-round" aria-label="More guests" onClick={() => changeGuests(1)}>
            +
          </button>
        </p>
        <SwitchRow title="Bringing a dog" on={dog.value} toggle={() => (dog.value = !dog.value)} />
      </div>
      <div class="v-fields">
        <input aria-label="Your name" placeholder="Your name" autocomplete="off" />
        <input aria-label="Mobile number" placeholder="Mobile number" type="tel" autocomplete="off" />
      </div>
      <button type="button" class="pl-btn" onClick={() => (booked.value = true)}>
        Book {bookingSummary(now)}
      </button>
      <small>No availability? Ring {VENUE.telephone}</small>
    </section>
  );
}

/**
 * Booking sends nothing: it sets booked, and this panel repeats the summary with the telephone
 * number. Change booking clears booked and brings the form back with its choices intact, while
 * Back to the darts leaves it set.
 */
const NotYet = () => (
  <section class="m-card v-form v-not-yet">
    <h2>Bookings coming soon</h2>
    <b>
      {bookingSummary(Date.now())} at {VENUE.name}
    </b>
    <p>
      Ring the team to book your table
      <strong>{VENUE.telephone}</strong>
    </p>
    <p class="v-buttons">
      <button type="button" class="pl-btn" onClick={() => go('home')}>
        Back to the darts
      </button>
      <button type="button" class="pl-btn ghost" onClick={() => (booked.value = false)}>
        Change booking
      </button>
    </p>
  </section>
);

/**
 * Reading booked here swaps form and panel in place, without a change of screen.
 */
export function BookingScreen() {
  return (
    <VenuePage label="Book a table" class="v-booking" own>
      <div class="v-photo" style={{ backgroundImage: `url("${GARDEN.picture}")` }}>
        <Badge />
        <h1>Book a table</h1>
        <p>{GARDEN.text}</p>
        <small>{GARDEN.allergies}</small>
      </div>
      {booked.value ? <NotYet /> : <Form />}
    </VenuePage>
  );
}
