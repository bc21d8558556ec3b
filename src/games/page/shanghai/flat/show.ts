/*
 * Plays a step's events on the painted scroll, strictly one after another, with their sounds,
 * banners and pauses. `play` awaits each event's handler; the handler starts a movement, waits for
 * the length the scroll answers, and then tells `news` the new stone. Positions on the way come
 * from the events and not from the state. The banners are shared by all events, so that one can
 * hold back the next.
 */
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { fading, type Recipe, tone, tune } from '../../../sound/recipe';
import type { Presenter } from '../../frame/types';
import { Banners, type Wait } from '../banners';
import type { News } from '../show';
import { type Event, LUCKY_ROUND, type State, TEMPLE } from '../state';
import type { Scroll } from '../view/scroll';
import { type Words, wordsOf } from '../words';

const GOLD = '#D4A017';
const RED = '#C8102E';
const JADE = '#00A86B';

/** Of the page's height: over the board, in its middle, and over its foot. */
const TOP = 70 / 1080;
const MIDDLE = 360 / 1080;
const FOOT = 760 / 1080;

/**
 * `range` includes its end, so `fire` is seven bursts, from 1500 up to 2700, starting 0 to 0.48
 * after the first.
 */
const SOUNDS = {
  tick: [tone(1300, 0.05, 'sine', 0.07)],
  gong: [tone(110, 2.2, 'sine', 0.35), tone(220, 1.6, 'sine', 0.15), tone(331, 1.2, 'triangle', 0.06)],
  fire: range(0, 6).map((i) => fading('highpass', 1500 + 200 * i, 0.07, 0.45, { at: 0.08 * i })),
  climb: tune([523, 659, 784, 1046], 0.25, 'triangle', 0.15, 0.12),
  hiss: [fading('highpass', 4000, 0.9, 0.18)],
  swallow: [tone(160, 1, 'sawtooth', 0.12, { glideHz: 40 }), fading('lowpass', 400, 1, 0.4)],
  cheer: tune([523, 659, 784, 1046, 1318], 0.6, 'triangle', 0.14, 0.1),
} satisfies Record<string, Recipe>;

/**
 * The wait comes after the burst, so a list's last wait delays whatever follows the list. Places
 * use the same coordinates as the scroll's tokens.
 */
type Firework = readonly [x: number, y: number, colour: string, sounds: boolean, waitMs: number];

const FOR_SHANGHAI: readonly Firework[] = [
  [400, 260, GOLD, false, 0],
  [1100, 300, RED, false, 300],
  [740, 180, JADE, true, 400],
  [300, 700, GOLD, false, 300],
  [1180, 720, RED, true, 500],
];
const FOR_THE_WINNER: readonly Firework[] = [
  [500, 200, GOLD, true, 350],
  [1420, 240, RED, false, 350],
  [960, 130, JADE, true, 450],
  [260, 520, GOLD, false, 300],
  [1660, 560, RED, true, 0],
];

/**
 * What `newRound` may emit, in its order. A run of these counts as one opening.
 */
const OPENS_ROUND: readonly Event['type'][] = ['new-serpent', 'envelope-placed', 'round'];

/**
 * A move from stone 0 reads "hops start → 12". Null from `wordsOf` stays null, and then no banner
 * is shown.
 */
function flatWords(event: Event, state: State): Words | null {
  const words = wordsOf(event, state);
  if (words && event.type === 'move') {
    const name = at(state.players, event.seat).name.toUpperCase();
    return { ...words, title: `${words.title} STONES`, sub: `${name} hops ${event.from || 'start'} → ${event.to}` };
  }
  if (words && event.type === 'round' && event.round === LUCKY_ROUND)
    return { ...words, title: `AIM FOR ${event.round}`, sub: 'Lucky 8 · every hit moves double' };
  return words;
}

/** The game's events on the painted scroll, in this page's own time. */
export class FlatShow {
  readonly #banners = new Banners();

  constructor(
    private readonly scroll: Scroll,
    private readonly news: News,
  ) {}

  async play(events: readonly Event[], state: State, out: Presenter, wait: Wait): Promise<void> {
    for (const [index, event] of events.entries()) {
      const before = events[index - 1]?.type;
      // Only the first of a run waits: should round 15 bring a serpent and an envelope, the pause
      // comes before the serpent alone.
      if (OPENS_ROUND.includes(event.type) && !(before && OPENS_ROUND.includes(before))) await wait(500);
      await this.#event(event, state, out, wait);
    }
    // The deciding dart has a winner while the phase is still `play`. The later `win` step is
    // already `over` and adds no wait here.
    if (state.winner && state.phase === 'play') await wait(state.winner.how === 'shanghai' ? 1400 : 900);
  }

  async #event(event: Event, state: State, out: Presenter, wait: Wait): Promise<void> {
    const { scroll, news } = this;
    const words = flatWords(event, state);
    // The sound starts at once, even if the banner must wait for an earlier one to be read.
    // `waitMs` counts from the banner's appearance, not its end: the start banner is given 1700
    // ms, but the show goes on after 300. The pause is kept even without words.
    const banner = async (sound: Recipe | null, ms: number, waitMs: number, height = TOP) => {
      if (sound) out.sound(sound);
      await this.#banners.show(words, height, ms, out, wait);
      await wait(waitMs);
    };
    // From 5 to 8 this hops to 6, 7 and 8, each as one of three, and only 8 lands. `stands`
    // follows the wait, so the player list changes when the lantern arrives.
    const hop = async (seat: number, from: number, to: number) => {
      for (const stone of range(from + 1, to)) {
        out.sound(SOUNDS.tick);
        await wait(scroll.hop(seat, stone, to - from, stone === to));
        news.stands(seat, stone);
      }
    };
    const fireworks = async (list: readonly Firework[]) => {
      for (const [x, y, colour, sounds, waitMs] of list) {
        if (sounds) out.sound(SOUNDS.fire);
        scroll.burst(colour, { x, y });
        await wait(waitMs);
      }
    };

    switch (event.type) {
      case 'start':
        await banner(SOUNDS.gong, 1700, 300, MIDDLE);
        break;
      case 'too-far':
        await banner(SOUNDS.tick, 1500, 200);
        break;
      case 'move': {
        const { dart, seat, from, to } = event;
        await hop(seat, from, to);
        // Read after the hops, so that a triple's fireworks go off around the stone landed on.
        const token = at(scroll.tokens.value, seat);
        if (dart.multiplier === 3)
          await fireworks([
            [token.x + 30, token.y - 150, GOLD, true, 0],
            [token.x - 70, token.y - 90, RED, false, 0],
          ]);
        await banner(null, 1300, 250);
        break;
      }
      case 'envelope-taken':
        scroll.envelope(null);
        await banner(SOUNDS.fire, 1400, 300);
        await hop(event.seat, event.from, event.to);
        break;
      case 'ladder':
        await banner(SOUNDS.climb, 1600, 200);
        await wait(scroll.climb(event.seat, event.index));
        news.stands(event.seat, event.to);
        break;
      case 'serpent':
        await banner(SOUNDS.hiss, 1700, 200);
        await wait(scroll.slide(event.seat, event.index, event.to));
        news.stands(event.seat, event.to);
        break;
      case 'near':
        out.sound(SOUNDS.gong);
        news.near(state);
        break;
      case 'shanghai':
        // No wait after this banner: the fireworks go off beneath it for 1500 ms before the
        // lantern flies.
        await banner(SOUNDS.fire, 4100, 0, MIDDLE);
        await fireworks(FOR_SHANGHAI);
        await wait(scroll.flyToTemple(event.seat));
        news.stands(event.seat, TEMPLE);
        break;
      case 'swallowed':
        await banner(SOUNDS.swallow, 2030, 0, MIDDLE);
        await wait(scroll.swallow(event.seat, event.to));
        news.stands(event.seat, event.to);
        break;
      case 'serpent-waits':
        await banner(null, 1400, 300);
        break;
      case 'new-serpent':
        scroll.newSerpent({ from: event.head, to: event.tail });
        await banner(SOUNDS.hiss, 2200, 2200, FOOT);
        break;
      case 'envelope-placed':
        scroll.envelope(event.stone);
        await banner(SOUNDS.fire, 1900, 1900, MIDDLE);
        break;
      case 'round':
        // Skipped, gong and pause included, when this state is not the one last given to `call`,
        // as the banner would announce a round that is no longer current.
        if (!news.isPast(state)) await banner(SOUNDS.gong, 1700, 300, MIDDLE);
        break;
      case 'festival-ends':
        await banner(SOUNDS.gong, 1800, 1800, MIDDLE);
        break;
      case 'win':
        scroll.turn(event.seat);
        out.sound(SOUNDS.cheer);
        await fireworks(FOR_THE_WINNER);
    }
  }
}
