// Profile in the venue edition: a made-up player, and the way into pub mode.
import { SwitchRow } from '../home/device-rows';
import { PlayerName } from '../home/player';
import { samplePlayer } from './content';
import { SoonButton } from './page';
import { pubMode, setPubMode } from './pub';

/**
 * Made once as the module loads, so the sample games keep their dates for as long as the app runs.
 */
export const SAMPLE = samplePlayer(Date.now());

/**
 * pubMode is computed and cannot be assigned, so the switch goes through setPubMode, which also
 * locks the staff's settings again.
 */
export const SampleCard = () => (
  <section class="m-card h-account" data-own-taps>
    <PlayerName />
    <p class="h-text">{SAMPLE.nickname}</p>
    <p class="h-chips">
      {SAMPLE.chips.map((chip) => (
        <span key={chip} class="h-chip">
          {chip}
        </span>
      ))}
    </p>
    <SoonButton>Edit profile</SoonButton>
    <div>
      <SwitchRow title="Pub / Club mode" on={pubMode.value} toggle={() => setPubMode(!pubMode.value)}>
        Venue offers, adverts and table booking
      </SwitchRow>
    </div>
  </section>
);
