// The venue's own offers, and the advert that TVs show between games.
import './offers.css';
import { Clock, MapPin, Phone, Trees } from 'lucide';
import { Icon } from '../../../ui/icon';
import { go } from '../navigation';
import { ADVERT, KITCHEN, OFFERS, VENUE } from './content';
import { Badge, BookingsSoon, VenuePage } from './page';

/**
 * The const assertion keeps each entry a pair of icon and text. Without it the type would widen to
 * arrays of either, and taking them apart in the footer would no longer tell the icon from the
 * words. The text is also the key, so no two may be equal.
 */
const FACTS = [
  [MapPin, VENUE.address],
  [Phone, VENUE.telephone],
  [Clock, VENUE.foodHours],
  [Trees, VENUE.features],
] as const;

/**
 * With `own` the page takes the venue's accent colour. The kitchen picture is set as an inline
 * background, so its relative path resolves against the page and not against a style sheet.
 * Previewing the advert is the one working button, as both booking buttons are disabled.
 */
export function OffersScreen() {
  return (
    <VenuePage label="Offers" class="v-offers" own>
      <header>
        <Badge />
        <div>
          <p class="q-label">YOUR VENUE · {VENUE.place}</p>
          <h1>{VENUE.name}</h1>
        </div>
        <span class="v-pill">{VENUE.open}</span>
        <BookingsSoon />
      </header>
      <div class="v-columns">
        <section class="v-photo" style={{ backgroundImage: `url("${KITCHEN.picture}")` }}>
          <p class="q-label">{KITCHEN.kicker}</p>
          <h2>{KITCHEN.title}</h2>
          <b>{KITCHEN.line}</b>
          <p>{KITCHEN.text}</p>
          <p class="v-buttons">
            <button type="button" class="pl-btn" onClick={() => go('ad')}>
              Preview TV advert
            </button>
            <BookingsSoon />
          </p>
        </section>
        <div>
          {OFFERS.map(({ kicker, title, line }) => (
            <section key={kicker} class="m-card v-offer">
              <p class="q-label">{kicker}</p>
              <h2>{title}</h2>
              <p>{line}</p>
            </section>
          ))}
        </div>
      </div>
      <footer>
        {FACTS.map(([icon, text]) => (
          <span key={text}>
            <Icon of={icon} />
            {text}
          </span>
        ))}
      </footer>
    </VenuePage>
  );
}

/**
 * A preview that stays until Skip is pressed, which leads to 'home'. The line about the next game
 * is fixed text, and no timer runs in this component.
 */
export function AdScreen() {
  return (
    <VenuePage label="Advert" class="v-advert" own>
      <div class="v-photo" style={{ backgroundImage: `url("${ADVERT.picture}")` }}>
        <p class="v-sponsored">BETWEEN GAMES · SPONSORED</p>
        <Badge />
        <h1>{ADVERT.title}</h1>
        <b>{ADVERT.line}</b>
        <p>{ADVERT.text}</p>
        <p class="v-buttons">
          <button type="button" class="pl-btn" data-close onClick={() => go('home')}>
            Skip
          </button>
          <BookingsSoon />
        </p>
        <p class="v-next">
          Next game starts in 8 seconds
          <i />
        </p>
      </div>
    </VenuePage>
  );
}
