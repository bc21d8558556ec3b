import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { fading, type Recipe, tone, tune } from '../../sound/recipe';
import type { Presenter } from '../frame/types';
import type { Board } from './board';
import { type Event, LUCKY_ROUND, ROUNDS, type State } from './state';

const NUMERALS = '一 二 三 四 五 六 七 八 九 十 十一 十二 十三 十四 十五 十六 十七 十八 十九 二十'.split(' ');
const BEDS = ['MISS', 'SINGLE', 'DOUBLE', 'TREBLE'];

export const numeral = (round: number): string => at(NUMERALS, round - 1);

const HIGH = 300 / 1080;
const LOW = 380 / 1080;
/** No banner takes the place of one that nobody could read yet. */
const READ_MS = 900;

const GOLD = '#ffd866';
const RED = '#ff5b4a';
const JADE = '#6af0bd';

const SOUNDS = {
  tick: [tone(1300, 0.06, 'sine', 0.06)],
  gong: [tone(110, 2.4, 'sine', 0.32), tone(220, 1.6, 'sine', 0.12), tone(331, 1.2, 'triangle', 0.05)],
  fire: range(0, 6).map((i) => fading('highpass', 1500 + 200 * i, 0.07, 0.4, { at: 0.08 * i })),
  climb: tune([523, 659, 784, 1046], 0.25, 'triangle', 0.14, 0.12),
  hiss: [fading('highpass', 4000, 0.9, 0.16)],
  swallow: [tone(160, 1.2, 'sawtooth', 0.1, { glideHz: 40 }), fading('lowpass', 400, 1.2, 0.4)],
  cheer: tune([523, 659, 784, 1046, 1318], 0.7, 'triangle', 0.13, 0.1),
} satisfies Record<string, Recipe>;

type Wait = (ms: number) => Promise<void>;

interface Words {
  kicker: string;
  title: string;
  sub: string;
  glyph: string;
  tone?: 'red' | 'gold' | 'jade' | 'ink' | 'shanghai';
  height?: number;
}

/** Shows events one after another, each to its end. */
export class Show {
  #readUntil = 0;

  constructor(
    private readonly board: () => Board,
    /** One dart from a Shanghai, in this state's visit. */
    private readonly near: (state: State) => void,
  ) {}

  async play(events: readonly Event[], state: State, out: Presenter, wait: Wait): Promise<void> {
    for (const event of events) await this.#event(event, state, out, wait);
  }

  async #event(event: Event, state: State, out: Presenter, wait: Wait): Promise<void> {
    const board = this.board();
    const name = 'seat' in event ? at(state.players, event.seat).name.toUpperCase() : '';
    const banner = async (ms: number, { kicker, title, sub, glyph, tone = 'red', height = HIGH }: Words) => {
      await wait(Math.max(0, this.#readUntil - performance.now()));
      this.#readUntil = performance.now() + READ_MS;
      out.banner(title, sub, { kicker, glyph, tone, height }, ms);
    };
    const hop = async (seat: number, from: number, to: number) => {
      for (const stone of range(from + 1, to)) {
        await wait(board.hop(seat, stone, to - from, stone === to));
        out.sound(SOUNDS.tick);
      }
    };

    switch (event.type) {
      case 'start':
        await wait(900);
        out.sound(SOUNDS.gong);
        await banner(1700, {
          kicker: `ROUND 1 OF ${ROUNDS}`,
          title: 'AIM FOR 1',
          sub: `${name} to throw`,
          glyph: numeral(1),
          height: LOW,
        });
        break;
      case 'turn':
        board.turn(event.seat);
        break;
      case 'too-far':
        await banner(1500, {
          kicker: `${BEDS[event.dart.multiplier]} ${event.dart.segment}`,
          title: 'TOO FAR',
          sub: `${name} needs exactly ${event.needs} to reach the temple`,
          glyph: '止',
          tone: 'ink',
        });
        break;
      case 'move': {
        const { dart, seat, from, to } = event;
        const treble = dart.multiplier === 3;
        if (treble) {
          out.sound(SOUNDS.fire);
          board.firework(GOLD);
        }
        await banner(1500, {
          kicker: `${BEDS[dart.multiplier]} ${dart.segment}${dart.segment === LUCKY_ROUND ? ' · LUCKY 8' : ''}`,
          title: `+${to - from}`,
          sub: `${name} moves ${from || 'from the start'} → ${to}`,
          glyph: numeral(dart.segment),
          tone: treble ? 'gold' : 'red',
        });
        await hop(seat, from, to);
        if (treble) {
          out.sound(SOUNDS.fire);
          board.firework(RED, seat);
        }
        break;
      }
      case 'envelope-taken':
        board.envelope(null);
        out.sound(SOUNDS.fire);
        await banner(1500, {
          kicker: 'RED ENVELOPE',
          title: '+5 BONUS',
          sub: `${name} opens the hongbao on stone ${event.from}`,
          glyph: '福',
        });
        await wait(500);
        await hop(event.seat, event.from, event.to);
        break;
      case 'ladder':
        out.sound(SOUNDS.climb);
        await banner(1900, {
          kicker: 'BAMBOO LADDER',
          title: `${event.from} → ${event.to}`,
          sub: `${name} climbs ${event.to - event.from} stones`,
          glyph: '梯',
          tone: 'jade',
        });
        await wait(board.climb(event.seat, event.index));
        break;
      case 'serpent':
        out.sound(SOUNDS.hiss);
        await banner(1900, {
          kicker: 'SERPENT',
          title: `${event.from} → ${event.to}`,
          sub: `${name} slides down ${event.from - event.to} stones`,
          glyph: '蛇',
        });
        await wait(board.slide(event.seat, event.index, event.to));
        break;
      case 'near':
        out.sound(SOUNDS.gong);
        this.near(state);
        break;
      case 'shanghai':
        out.sound(SOUNDS.fire);
        await banner(4200, {
          kicker: '上海',
          title: 'SHANGHAI!',
          sub: `${name} hits single, double and treble ${state.round}`,
          glyph: '',
          tone: 'shanghai',
          height: 0.42,
        });
        for (const burst of range(0, 5)) {
          board.firework(at([GOLD, RED, JADE], burst % 3));
          if (burst % 2) out.sound(SOUNDS.fire);
          await wait(280);
        }
        await wait(board.flyToTemple(event.seat));
        await wait(800);
        break;
      case 'swallowed': {
        out.sound(SOUNDS.swallow);
        await banner(3600, {
          kicker: `NO HITS ON ${event.round}`,
          title: 'THE SERPENT STRIKES',
          sub: `${name}’s lantern is swallowed · ${event.from} → ${event.to}`,
          glyph: '吞',
          tone: 'ink',
        });
        await wait(board.swallow(event.seat, event.to));
        break;
      }
      case 'serpent-waits':
        await banner(1500, {
          kicker: `NO HITS ON ${event.round}`,
          title: 'THE SERPENT WAITS',
          sub: `${name} has nothing to lose yet`,
          glyph: '蛇',
          tone: 'ink',
        });
        break;
      case 'new-serpent': {
        const { head, tail } = event;
        await wait(400);
        out.sound(SOUNDS.hiss);
        await banner(2400, {
          kicker: `ROUND ${state.round} · YEAR OF THE SERPENT`,
          title: 'A NEW SERPENT',
          sub: `It coils from stone ${head} down to ${tail}`,
          glyph: '蛇',
          tone: 'jade',
        });
        await wait(board.newSerpent({ from: head, to: tail }));
        await wait(900);
        break;
      }
      case 'envelope-placed':
        board.envelope(event.stone);
        out.sound(SOUNDS.fire);
        await banner(2100, {
          kicker: 'RED ENVELOPE',
          title: `STONE ${event.stone}`,
          sub: 'Land exactly on it for +5 bonus stones',
          glyph: '福',
        });
        await wait(2200);
        break;
      case 'round': {
        const { round, seat } = event;
        const lucky = round === LUCKY_ROUND;
        board.round(round);
        board.turn(seat);
        out.sound(SOUNDS.gong);
        await banner(1800, {
          kicker: `ROUND ${round} OF ${ROUNDS}`,
          title: lucky ? 'LUCKY 8' : `AIM FOR ${round}`,
          sub: lucky ? 'Every hit moves double this round' : `${name} to throw`,
          glyph: numeral(round),
          tone: lucky ? 'gold' : 'red',
          height: LOW,
        });
        break;
      }
      case 'festival-ends':
        out.sound(SOUNDS.gong);
        await banner(2200, {
          kicker: event.early ? `ROUND ${state.round} · FINISHED EARLY` : `ROUND ${ROUNDS} COMPLETE`,
          title: 'THE FESTIVAL ENDS',
          sub: `${name} is closest to the temple`,
          glyph: '終',
          height: LOW,
        });
        await wait(2300);
        break;
      case 'win':
        out.sound(SOUNDS.cheer);
        board.celebrate(event.seat);
        for (const burst of range(0, 4)) out.later(1200 + 840 * burst, () => out.sound(SOUNDS.fire));
    }
  }
}
