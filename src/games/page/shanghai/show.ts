import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { fading, type Recipe, tone, tune } from '../../sound/recipe';
import type { Presenter } from '../frame/types';
import { type Event, LUCKY_ROUND, ROUNDS, type State, TEMPLE } from './state';

const NUMERALS = '一 二 三 四 五 六 七 八 九 十 十一 十二 十三 十四 十五 十六 十七 十八 十九 二十'.split(' ');
const BEDS = ['MISS', 'SINGLE', 'DOUBLE', 'TREBLE'];

export const numeral = (round: number): string => at(NUMERALS, round - 1);

const HIGH = 300 / 1080;
const LOW = 380 / 1080;

const SOUNDS = {
  tick: [tone(1300, 0.06, 'sine', 0.06)],
  gong: [tone(110, 2.4, 'sine', 0.32), tone(220, 1.6, 'sine', 0.12), tone(331, 1.2, 'triangle', 0.05)],
  fire: range(0, 6).map((i) => fading('highpass', 1500 + 200 * i, 0.07, 0.4, { at: 0.08 * i })),
  climb: tune([523, 659, 784, 1046], 0.25, 'triangle', 0.14, 0.12),
  hiss: [fading('highpass', 4000, 0.9, 0.16)],
  swallow: [tone(160, 1.2, 'sawtooth', 0.1, { glideHz: 40 }), fading('lowpass', 400, 1.2, 0.4)],
  cheer: tune([523, 659, 784, 1046, 1318], 0.7, 'triangle', 0.13, 0.1),
} satisfies Record<string, Recipe>;

type Put = (seat: number, stone: number) => void;
type Wait = (ms: number) => Promise<void>;

/** Shows one event to its end. */
export async function film(event: Event, state: State, out: Presenter, put: Put, wait: Wait): Promise<void> {
  const name = 'seat' in event ? at(state.players, event.seat).name.toUpperCase() : '';
  type Words = [kicker: string, title: string, sub: string, glyph: string, tone: string, ms: number, height?: number];
  const banner = (...[kicker, title, sub, glyph, tone, ms, height = HIGH]: Words) =>
    out.banner(title, sub, { kicker, glyph, tone, height }, ms);
  const hop = async (seat: number, from: number, to: number) => {
    const ms = Math.max(40, Math.min(140, Math.round(2200 / (to - from))));
    for (const stone of range(from + 1, to)) {
      put(seat, stone);
      out.sound(SOUNDS.tick);
      await wait(ms);
    }
  };
  switch (event.type) {
    case 'start':
      out.sound(SOUNDS.gong);
      banner(`ROUND 1 OF ${ROUNDS}`, 'AIM FOR 1', `${name} to throw`, numeral(1), 'red', 1700, LOW);
      break;
    case 'too-far': {
      const sub = `${name} needs exactly ${event.needs} to reach the temple`;
      banner(`${BEDS[event.dart.multiplier]} ${event.dart.segment}`, 'TOO FAR', sub, '止', 'ink', 1500);
      await wait(900);
      break;
    }
    case 'move': {
      const { dart, seat, from, to } = event;
      const lucky = dart.segment === LUCKY_ROUND ? ' · LUCKY 8' : '';
      const sub = `${name} moves ${from || 'from the start'} → ${to}`;
      const treble = dart.multiplier === 3;
      if (treble) out.sound(SOUNDS.fire);
      const kicker = `${BEDS[dart.multiplier]} ${dart.segment}${lucky}`;
      banner(kicker, `+${to - from}`, sub, numeral(dart.segment), treble ? 'gold' : 'red', 1500);
      await hop(seat, from, to);
      break;
    }
    case 'envelope-taken':
      out.sound(SOUNDS.fire);
      banner('RED ENVELOPE', '+5 BONUS', `${name} opens the hongbao on stone ${event.from}`, '福', 'red', 1500);
      await wait(500);
      await hop(event.seat, event.from, event.to);
      break;
    case 'ladder':
    case 'serpent': {
      const { seat, from, to } = event;
      const up = event.type === 'ladder';
      const sub = up ? `${name} climbs ${to - from} stones` : `${name} slides down ${from - to} stones`;
      out.sound(up ? SOUNDS.climb : SOUNDS.hiss);
      banner(up ? 'BAMBOO LADDER' : 'SERPENT', `${from} → ${to}`, sub, up ? '梯' : '蛇', up ? 'jade' : 'red', 1900);
      await wait(400);
      put(seat, to);
      await wait(900);
      break;
    }
    case 'near':
      out.sound(SOUNDS.gong);
      break;
    case 'shanghai': {
      const number = state.round;
      out.sound(SOUNDS.fire);
      banner('INSTANT WIN', 'SHANGHAI!', `${name} hits single, double and treble ${number}`, '上海', 'gold', 2600, LOW);
      await wait(900);
      put(event.seat, TEMPLE);
      await wait(1700);
      break;
    }
    case 'swallowed': {
      const sub = `${name}’s lantern is swallowed · ${event.from} → ${event.to}`;
      out.sound(SOUNDS.swallow);
      banner('NO HITS', 'THE SERPENT STRIKES', sub, '吞', 'ink', 1900);
      await wait(600);
      put(event.seat, event.to);
      await wait(1000);
      break;
    }
    case 'serpent-waits':
      banner('NO HITS', 'THE SERPENT WAITS', `${name} has nothing to lose yet`, '蛇', 'ink', 1500);
      await wait(900);
      break;
    case 'new-serpent': {
      const sub = `It coils from stone ${event.head} down to ${event.tail}`;
      out.sound(SOUNDS.hiss);
      banner(`ROUND ${state.round} · YEAR OF THE SERPENT`, 'A NEW SERPENT', sub, '蛇', 'jade', 2400);
      await wait(1500);
      break;
    }
    case 'envelope-placed':
      out.sound(SOUNDS.fire);
      banner('RED ENVELOPE', `STONE ${event.stone}`, 'Land exactly on it for +5 bonus stones', '福', 'red', 2100);
      await wait(1500);
      break;
    case 'round': {
      const { round } = event;
      const lucky = round === LUCKY_ROUND;
      const sub = lucky ? 'Every hit moves double this round' : `${name} to throw`;
      out.sound(SOUNDS.gong);
      const title = lucky ? 'LUCKY 8' : `AIM FOR ${round}`;
      banner(`ROUND ${round} OF ${ROUNDS}`, title, sub, numeral(round), lucky ? 'gold' : 'red', 1800, LOW);
      break;
    }
    case 'festival-ends': {
      const kicker = event.early ? `ROUND ${state.round} · FINISHED EARLY` : `ROUND ${ROUNDS} COMPLETE`;
      out.sound(SOUNDS.gong);
      banner(kicker, 'THE FESTIVAL ENDS', `${name} is closest to the temple`, '終', 'red', 2200, LOW);
      await wait(2000);
      break;
    }
    case 'win':
      out.sound(SOUNDS.cheer);
  }
}
