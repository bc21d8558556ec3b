// The staff's side of pub mode: the lock, and behind it the owner's settings.
import './staff.css';
import { signal } from '@preact/signals';
import { Lock } from 'lucide';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { SwitchRow } from '../home/device-rows';
import { go } from '../navigation';
import { ScreenHead } from '../parts';
import { VENUE } from './content';
import { Badge, Facts, SoonButton, VenuePage, venueAccent } from './page';
import { erasePin, PIN_DIGITS, pin, pinError, setPubMode, staffUnlocked, typePin } from './pub';

/**
 * Read in rows of three, the empty string fills the place to the left of 0 and is drawn as a
 * spacer, since it is falsy. '0' is a string with a character in it, so it is truthy and gets its
 * button.
 */
const KEYS = [...'123456789', '', '0', '⌫'];

/**
 * Handles each key of the pad. The PIN's rules stay in pub.ts, and this adds only the step to the
 * next screen.
 */
function press(key: string): void {
  if (key === '⌫') erasePin();
  else typePin(key);
  // Has to come after the key is handled. typePin's batch is finished when it returns, so the
  // fourth correct digit has already set staffUnlocked by now. After a wrong code it stays false,
  // and the error shows on this screen.
  if (staffUnlocked.value) go('owner');
}

/**
 * The dots follow the length of the typed PIN, so two digits light two of four and read "2 of 4
 * digits". The fourth digit empties the PIN whether it was right or wrong, so the dots go from
 * three straight back to none. An error stays until the next digit is typed, because typePin then
 * sets it to an empty text.
 */
export function StaffScreen() {
  return (
    <VenuePage label="Staff only" class="v-staff">
      <div class="m-card">
        <span class="v-lock">
          <Icon of={Lock} />
        </span>
        <h1>Staff only</h1>
        <p class="v-quiet">Enter the venue PIN to open board and venue settings</p>
        <p class="v-dots" role="img" aria-label={`${pin.value.length} of ${PIN_DIGITS} digits`}>
          {Array.from({ length: PIN_DIGITS }, (_, index) => (
            <i key={index} class={classes(index < pin.value.length && 'on')} />
          ))}
        </p>
        <p class="v-error" role="alert">
          {pinError.value}
        </p>
        <div class="v-keypad">
          {KEYS.map((key) =>
            key ? (
              <button key={key} type="button" aria-label={key === '⌫' ? 'Delete' : key} onClick={() => press(key)}>
                {key}
              </button>
            ) : (
              <i key="space" />
            ),
          )}
        </div>
      </div>
    </VenuePage>
  );
}

/**
 * Each row gets its own signal when the module loads. The switches therefore hold their positions
 * while the app runs, even when the screen is left, and are all on again after a restart. The list
 * is private to this file, and OwnerScreen is its one reader. The default title just satisfies the
 * type, as all rows have one.
 */
const SWITCHES = [
  ['Lock the iPad to Plix', 'Players can’t leave the app'],
  ['Guest players only', 'No sign-ins on the venue iPad'],
  ['Adverts between games', 'Show venue adverts for 10 seconds'],
  ['Offers tab', 'Deals and table booking'],
  ['League nights', 'Let organisers pair with this iPad'],
].map(([title = '', line]) => ({ title, line, on: signal(true) }));

/**
 * Makes the change before moving, so that 'home' is first drawn with the staff side locked or pub
 * mode off.
 */
function leave(change: () => void): void {
  change();
  go('home');
}

/**
 * Has two ways out, and both leave staffUnlocked false. Lock and exit clears that signal and keeps
 * pub mode, while turning off pub mode does both through setPubMode. The board's figures are fixed
 * text. The brand colour row shows what venueAccent returns, which is the built-in colour when the
 * setting is absent or is not six hex digits after a "#".
 */
export function OwnerScreen() {
  return (
    <VenuePage label="Venue settings" class="v-owner">
      <ScreenHead kicker={`STAFF · ${VENUE.name.toUpperCase()}`} title="Venue and board settings">
        <button type="button" class="pl-btn" onClick={() => leave(() => (staffUnlocked.value = false))}>
          <Icon of={Lock} />
          Lock and exit
        </button>
      </ScreenHead>
      <div class="v-three">
        <section class="m-card v-panel">
          <h2 class="q-label">BOARD</h2>
          <p class="v-board">
            <i class="h-dot" />
            <span class="h-text">
              <b>Doza · Board 1</b>
              Connected · calibrated 18:02
            </span>
          </p>
          <Facts
            rows={[
              ['Calibration', 'Auto · 4/4 cameras'],
              ['Scorer link', 'Wi-Fi · 12 ms'],
              ['Sound', '70%'],
              ['Firmware', 'Doza 2.4.1'],
            ]}
          />
          <SoonButton>Recalibrate board</SoonButton>
          <SoonButton>Pair another board</SoonButton>
        </section>
        <section class="m-card v-panel">
          <h2 class="q-label">PUBLIC MODE</h2>
          {SWITCHES.map(({ title, line, on }) => (
            <SwitchRow key={title} title={title} on={on.value} toggle={() => (on.value = !on.value)}>
              {line}
            </SwitchRow>
          ))}
        </section>
        <section class="m-card v-panel">
          <h2 class="q-label">VENUE PROFILE</h2>
          <p class="v-board">
            <Badge />
            <span class="h-text">
              <b>{VENUE.name}</b>
              {VENUE.web}
            </span>
          </p>
          <Facts
            rows={[
              ['Venue PIN', '•••• (change)'],
              ['Opening hours', VENUE.hours],
              ['Brand colour', venueAccent()],
              ['Bookings go to', 'Venue inbox'],
            ]}
          />
          <SoonButton>Manage offers and adverts</SoonButton>
          <button type="button" class="pl-btn ghost" onClick={() => leave(() => setPubMode(false))}>
            Turn off Pub mode
          </button>
        </section>
      </div>
    </VenuePage>
  );
}
