// One Ziro r3: its data, which section is open, and what a tap does. ./view draws it.
import { PLIX_LAB } from 'virtual:catalogue';
import { computed, signal } from '@preact/signals';
import { careerAwaited, loadCareer } from '../../career';
import { ownerOf } from '../../career/owner';
import { saveKeyOf } from '../../career/save-key';
import { attempt } from '../../common/guard';
import { storage } from '../../common/storage';
import { Timer } from '../../common/time';
import type { CareerMode, CareerOptions, CareerSummary } from '../../contract/career';
import { FILE } from '../../host/game-table';
import { inGame } from '../../host/session';
import { vibrate } from '../../native/haptics';
import { account } from '../../service/account';
import type { HomeAdapter } from './adapter';
import { Track } from './carousel/track';
import { careerAtRest, stageReached } from './data/career';
import { sectionContent } from './data/content';
import { readDevice } from './data/device';
import { allGames } from './data/games';
import { practiceSummary } from './data/practice';
import { homeSections, type SectionId } from './data/sections';
import { CAREER_UNLOCK_LEVEL, homeStats } from './data/stats';
import { Flight } from './section/flight';
import { careerUnlocked, watchSwitches } from './switches';

const TOAST_MS = 2600;
const LOCKED_BUZZ_MS = [10, 40, 10];

/**
 * Built once for the module. Its order is the order of the cards: the track is given its length,
 * and `open` passes it positions in this list.
 */
export const SECS = homeSections(PLIX_LAB);
const GAMES = allGames(PLIX_LAB, (key) => FILE.has(key));

/**
 * Joins the data, the carousel's track and the flight behind one object for the view. Taps come in
 * through `open` and `openCareer`, and `refresh` makes the data be read again.
 */
export class ZiroR3 {
  readonly track = new Track(SECS.length);
  readonly flight = new Flight();
  readonly notice = signal({ line: '', text: '', shown: false });
  /** The locked card has just been tapped. */
  readonly shaking = signal(false);
  /**
   * Storage and the clock are not signals, so a change there goes unnoticed. Raising this count,
   * which `data` reads, is what makes it work everything out again.
   */
  readonly #refreshes = signal(0);
  readonly #noticeTimer = new Timer();

  /**
   * A computed runs when first read, not here, so it may use `adapter`, which the constructor
   * supplies. One reading of the device feeds the stats, the practice and the content, so they
   * agree with each other. The career is left null while it is locked.
   */
  readonly data = computed(() => {
    void this.#refreshes.value;
    const device = readDevice(storage, Date.now());
    const stats = homeStats(this.adapter.me(), this.adapter.name(), device);
    const practice = practiceSummary(stats, device);
    const content = sectionContent({ stats, practice, device, games: GAMES, guest: account.value === null });
    const careerOpen = stats.level >= CAREER_UNLOCK_LEVEL || careerUnlocked();
    const career = careerOpen ? this.#careerSummary() : null;
    return { device, stats, practice, content, careerOpen, career };
  });

  /**
   * Wrapping a signature in a computed means its subscriber runs only when the string changes, so
   * a refresh that alters nothing leaves an open section alone. The first run comes at once, when
   * there is nothing to close yet.
   */
  constructor(readonly adapter: HomeAdapter) {
    watchSwitches();
    // The keys carry on from the section's card, once that has been drawn within reach again.
    this.flight.left.on(() => requestAnimationFrame(() => this.track.focus(this.track.front.value)));
    // When a card has news, the player is brought back to the cards.
    computed(() => this.#cardsSignature()).subscribe(() => this.closeNow());
    // Null until the career has loaded once, and going from null to a first signature closes
    // nothing. After that a change, such as from not started to started, brings back the cards.
    let careerBefore: string | null = null;
    computed(() => this.#careerSignature()).subscribe((career) => {
      if (careerBefore !== null && careerBefore !== career) this.closeNow();
      careerBefore = career;
    });
  }

  refresh(): void {
    this.#refreshes.value++;
  }

  /** The front section's index. */
  cur(): number {
    return this.track.frontSection;
  }

  isOpen(): boolean {
    return this.flight.screen.value !== null;
  }

  open(id: SectionId): void {
    const index = SECS.findIndex((section) => section.id === id);
    const section = SECS[index];
    // An unknown id gives index -1 and so no section. Taps are also ignored while a section is
    // open or a picture is still flying.
    if (!section || this.isOpen() || this.flight.copy.value) return;
    // Comes before the career's lock is checked, so a refused card is also brought to the front.
    this.track.jumpTo(index);
    if (id === 'career' && !this.data.value.careerOpen) {
      this.#refuseCareer();
      return;
    }
    // It has come by the time the section's screen is there.
    if (id === 'career') void loadCareer();
    // The download above is not waited for, so the flight starts at once.
    this.flight.open(section);
  }

  closeNow(): void {
    this.flight.closeNow();
  }

  toast(line: string, text: string): void {
    this.notice.value = { line, text, shown: true };
    // Repeats the words with `shown` off, so they stay readable while the toast goes.
    this.#noticeTimer.start(TOAST_MS, () => (this.notice.value = { line, text, shown: false }));
  }

  /** Signing in comes first: it decides whose career it is. */
  async openCareer(mode?: CareerMode): Promise<void> {
    // Only a plain false from the gate stops here; without a gate the result is undefined and the
    // call goes on. The gate is handed a callback that starts over with the same mode.
    if (window.plixAuthGate?.(() => this.openCareer(mode), 'x01') === false) return;
    const loaded = await loadCareer();
    // On a slow line the player may have begun a game meanwhile.
    if (inGame()) return;
    // Three outcomes: the download failed, there is a career to open, or it loaded but there is no
    // summary to go by. `mode` is undefined when the main button was used.
    if (!loaded) this.toast('Rud ir Izi didn’t load.', 'Check your Wi-Fi and try again.');
    else if (this.data.value.career) window.PlixCareer?.open({ ...this.#careerOptions(), mode });
    else this.toast('Rud ir Izi is nearly here.', 'Career matches arrive in a coming update.');
  }

  /**
   * Answers a tap on the locked card with a shake, a toast and a buzz.
   */
  #refuseCareer(): void {
    const { careerPct } = this.data.value.stats;
    this.shaking.value = true;
    this.toast(
      'Rud ir Izi is locked.',
      `Reach Level ${CAREER_UNLOCK_LEVEL} to start your career. You’re ${careerPct}% there.`,
    );
    vibrate(LOCKED_BUZZ_MS);
  }

  #careerOptions(): CareerOptions {
    // Spreading copies only an object's own properties, so the adapter's members must be its own
    // to reach the career. Closing the career refreshes the data, since playing may have changed
    // what is stored.
    return { ...this.adapter, onClose: () => this.refresh() };
  }

  #careerSummary(): CareerSummary | null {
    // While the career's code is still awaited, the summary is made from the save in storage. Once
    // it is there the career is asked itself, and no answer becomes null. As `careerAwaited` is a
    // signal, `data` runs again when it changes.
    if (careerAwaited.value) return careerAtRest(storage.getJson(saveKeyOf(ownerOf(this.#careerOptions()))));
    return attempt(() => window.PlixCareer?.summary(this.#careerOptions())) ?? null;
  }

  /**
   * Covers what the cards show. The percentage counts only while the career is locked: going from
   * 40 to 45 is news then, but once it is open this part stays true.
   */
  #cardsSignature(): string {
    const { content, careerOpen, stats } = this.data.value;
    const cards = Object.values(content).map(({ chip, thumbs }) => [chip, thumbs]);
    return JSON.stringify([cards, careerOpen || stats.careerPct]);
  }

  /** None while the career loads: that it has is no news. */
  #careerSignature(): string | null {
    const { career } = this.data.value;
    // Holds only whether the career has started and the stage reached, so other progress in it
    // does not close a section.
    return careerAwaited.value ? null : JSON.stringify([career?.started, stageReached(career)]);
  }
}
