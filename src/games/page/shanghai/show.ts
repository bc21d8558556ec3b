/*
 * Turns the game's events into a timed show of banners, sounds and movements on the board. Each
 * step waits through the `wait` that the caller passes in, so the caller sets the pace. The state
 * may already hold the outcome of later events, so where a lantern stands is told through `news`,
 * stone by stone, as it gets there. The screens around the board can then keep step with the
 * picture.
 */
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { fading, type Recipe, tone, tune } from '../../sound/recipe';
import type { Presenter } from '../frame/types';
import { Banners, type Wait } from './banners';
import type { Board } from './board';
import { type Event, type State, TEMPLE } from './state';
import { wordsOf } from './words';

/**
 * Banner heights as fractions, about 0.28 and 0.35. The 0.42 given for a Shanghai is on the same
 * scale.
 */
const HIGH = 300 / 1080;
const LOW = 380 / 1080;

/** What happens to a lantern on its stones. */
const WATCHED: ReadonlySet<Event['type']> = new Set(['move', 'envelope-taken', 'ladder', 'serpent']);

const GOLD = '#ffd866';
const RED = '#ff5b4a';
const JADE = '#6af0bd';

/**
 * `satisfies` checks each entry as a recipe and still keeps the exact names, so a misspelt sound
 * fails to compile. `fire` is seven short bursts, each starting 0.08 after the one before, with
 * the filter rising from 1500 to 2700.
 */
const SOUNDS = {
  tick: [tone(1300, 0.06, 'sine', 0.06)],
  gong: [tone(110, 2.4, 'sine', 0.32), tone(220, 1.6, 'sine', 0.12), tone(331, 1.2, 'triangle', 0.05)],
  fire: range(0, 6).map((i) => fading('highpass', 1500 + 200 * i, 0.07, 0.4, { at: 0.08 * i })),
  climb: tune([523, 659, 784, 1046], 0.25, 'triangle', 0.14, 0.12),
  hiss: [fading('highpass', 4000, 0.9, 0.16)],
  swallow: [tone(160, 1.2, 'sawtooth', 0.1, { glideHz: 40 }), fading('lowpass', 400, 1.2, 0.4)],
  cheer: tune([523, 659, 784, 1046, 1318], 0.7, 'triangle', 0.13, 0.1),
} satisfies Record<string, Recipe>;

/** What a show tells the screens around the board. */
export interface News {
  /** One dart from a Shanghai, in this state's visit. */
  near(state: State): void;
  /** A lantern has come to this stone. */
  stands(seat: number, stone: number): void;
  /** The game asks for something else by now. */
  isPast(state: State): boolean;
}

/** Shows events one after another, each to its end. */
export class Show {
  readonly #banners = new Banners();

  /**
   * The board comes as a function and is asked for anew with each event, so it can be exchanged
   * between two events.
   */
  constructor(
    private readonly board: () => Board,
    private readonly news: News,
  ) {}

  async play(events: readonly Event[], state: State, out: Presenter, wait: Wait): Promise<void> {
    // Strictly in turn. If a wait rejects, the loop ends there and the remaining events are not
    // shown.
    for (const event of events) await this.#event(event, state, out, wait);
  }

  async #event(event: Event, state: State, out: Presenter, wait: Wait): Promise<void> {
    const { news } = this;
    // Held for the whole event, so that one movement begins and ends on the same board.
    const board = this.board();
    const words = wordsOf(event, state);
    const banner = (ms: number, height = HIGH) => this.#banners.show(words, height, ms, out, wait);
    // Not every event has a seat, and not every event with one moves a lantern over its stones,
    // hence both tests. A board may do without `watch`.
    if ('seat' in event && WATCHED.has(event.type)) board.watch?.(event.seat);
    // Goes stone by stone: from 20 to 27 it visits 21 up to 27. The board gets the length of the
    // whole move and a mark for the last hop. The stone is reported only after its hop has ended,
    // so a count on screen never runs ahead of the lantern.
    const hop = async (seat: number, from: number, to: number) => {
      for (const stone of range(from + 1, to)) {
        await wait(board.hop(seat, stone, to - from, stone === to));
        news.stands(seat, stone);
        out.sound(SOUNDS.tick);
      }
    };

    switch (event.type) {
      case 'start':
        await wait(900);
        out.sound(SOUNDS.gong);
        await banner(1700, LOW);
        break;
      case 'too-far':
        await banner(1500);
        break;
      case 'move': {
        const { dart, seat, from, to } = event;
        const treble = dart.multiplier === 3;
        if (treble) {
          out.sound(SOUNDS.fire);
          board.firework(GOLD);
        }
        // Awaited before the first hop, so the words come before the movement they announce. For a
        // treble, the second firework waits for the landing.
        await banner(1500);
        await hop(seat, from, to);
        if (treble) {
          out.sound(SOUNDS.fire);
          board.firework(RED, seat);
        }
        break;
      }
      case 'envelope-taken':
        // Taken off the board first, then come the banner and the bonus hops. The move that led
        // here was an event of its own and is over by now.
        board.envelope(null);
        out.sound(SOUNDS.fire);
        await banner(1500);
        await wait(500);
        await hop(event.seat, event.from, event.to);
        break;
      case 'ladder':
        out.sound(SOUNDS.climb);
        await banner(1900);
        // `index` picks the ladder from its list. A climb is one movement, so only its top is
        // reported.
        await wait(board.climb(event.seat, event.index));
        news.stands(event.seat, event.to);
        break;
      case 'serpent':
        out.sound(SOUNDS.hiss);
        await banner(1900);
        await wait(board.slide(event.seat, event.index, event.to));
        news.stands(event.seat, event.to);
        break;
      case 'near':
        out.sound(SOUNDS.gong);
        // Has no banner. The news comes after the moves before it in the list, so the promise
        // can't show while the lantern is still on its way.
        news.near(state);
        break;
      case 'shanghai':
        out.sound(SOUNDS.fire);
        await banner(4200, 0.42);
        // Six bursts 280 ms apart, going through gold, red and jade twice. Only the odd ones, 1, 3
        // and 5, are heard.
        for (const burst of range(0, 5)) {
          board.firework(at([GOLD, RED, JADE], burst % 3));
          if (burst % 2) out.sound(SOUNDS.fire);
          await wait(280);
        }
        await wait(board.flyToTemple(event.seat));
        // The flight doesn't pass along the stones, so the temple is reported once, after the
        // landing.
        news.stands(event.seat, TEMPLE);
        await wait(800);
        break;
      case 'swallowed': {
        out.sound(SOUNDS.swallow);
        await banner(3600);
        await wait(board.swallow(event.seat, event.to));
        news.stands(event.seat, event.to);
        break;
      }
      case 'serpent-waits':
        await banner(1500);
        break;
      case 'new-serpent': {
        const { head, tail } = event;
        await wait(400);
        out.sound(SOUNDS.hiss);
        await banner(2400);
        // The event speaks of head and tail, the board of a way with two ends; a serpent runs from
        // its head.
        await wait(board.newSerpent({ from: head, to: tail }));
        await wait(900);
        break;
      }
      case 'envelope-placed':
        board.envelope(event.stone);
        out.sound(SOUNDS.fire);
        await banner(2100);
        await wait(2200);
        break;
      case 'round':
        // A call to the next round would mislead if the game has moved on during the show, so it
        // is dropped without sound or banner.
        if (news.isPast(state)) break;
        out.sound(SOUNDS.gong);
        await banner(1800, LOW);
        break;
      case 'festival-ends':
        out.sound(SOUNDS.gong);
        await banner(2200, LOW);
        await wait(2300);
        break;
      case 'win':
        out.sound(SOUNDS.cheer);
        board.celebrate(event.seat);
        // Scheduled, not awaited: five bursts at 1200, 2040, 2880, 3720 and 4560 ms. The event
        // ends at once and play() can return while the celebration goes on.
        for (const burst of range(0, 4)) out.later(1200 + 840 * burst, () => out.sound(SOUNDS.fire));
    }
  }
}
