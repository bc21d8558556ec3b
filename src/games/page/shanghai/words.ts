/*
 * Turns what happens in a Shanghai game into the words of a banner. The event's type picks the
 * text, the state supplies the player's name and sometimes the round, and events without a case
 * yield null. The numerals used as glyphs are also exported for use elsewhere.
 */
import { at } from '../../../common/lists';
import { type Event, LUCKY_ROUND, ROUNDS, type State } from './state';

/**
 * Split at the spaces, so that a number's numeral is at that number less one, up to 20.
 */
const NUMERALS = '一 二 三 四 五 六 七 八 九 十 十一 十二 十三 十四 十五 十六 十七 十八 十九 二十'.split(' ');
/**
 * Indexed by a dart's multiplier, where 0 is a miss.
 */
const BEDS = ['MISS', 'SINGLE', 'DOUBLE', 'TREBLE'];

export const numeral = (round: number): string => at(NUMERALS, round - 1);

/** What a banner says. */
export interface Words {
  kicker: string;
  title: string;
  sub: string;
  glyph: string;
  /**
   * Left out where an event sets no tone of its own, as for the start or a serpent.
   */
  tone?: 'red' | 'gold' | 'jade' | 'ink' | 'shanghai';
}

/** An event that no banner tells of is `null`. */
export function wordsOf(event: Event, state: State): Words | null {
  // Empty for an event that has no seat, so a text that uses the name needs an event with one. The
  // new serpent and the placed envelope do without.
  const name = 'seat' in event ? at(state.players, event.seat).name.toUpperCase() : '';
  switch (event.type) {
    case 'start':
      return { kicker: `ROUND 1 OF ${ROUNDS}`, title: 'AIM FOR 1', sub: `${name} to throw`, glyph: numeral(1) };
    case 'too-far':
      return {
        kicker: `${BEDS[event.dart.multiplier]} ${event.dart.segment}`,
        title: 'TOO FAR',
        sub: `${name} needs exactly ${event.needs} to reach the temple`,
        glyph: '止',
        tone: 'ink',
      };
    // A move from 0 to 6 has the title "+6" and reads "from the start → 6", because 0 is no stone
    // on the path. The glyph is the number hit, not the stone reached, and a treble turns the
    // banner gold.
    case 'move': {
      const { dart, from, to } = event;
      return {
        kicker: `${BEDS[dart.multiplier]} ${dart.segment}${dart.segment === LUCKY_ROUND ? ' · LUCKY 8' : ''}`,
        title: `+${to - from}`,
        sub: `${name} moves ${from || 'from the start'} → ${to}`,
        glyph: numeral(dart.segment),
        tone: dart.multiplier === 3 ? 'gold' : 'red',
      };
    }
    case 'envelope-taken':
      return {
        kicker: 'RED ENVELOPE',
        title: '+5 BONUS',
        sub: `${name} opens the hongbao on stone ${event.from}`,
        glyph: '福',
      };
    case 'ladder':
      return {
        kicker: 'BAMBOO LADDER',
        title: `${event.from} → ${event.to}`,
        sub: `${name} climbs ${event.to - event.from} stones`,
        glyph: '梯',
        tone: 'jade',
      };
    // A serpent leads downwards, so the subtraction is the other way round than for a ladder and
    // the count stays positive.
    case 'serpent':
      return {
        kicker: 'SERPENT',
        title: `${event.from} → ${event.to}`,
        sub: `${name} slides down ${event.from - event.to} stones`,
        glyph: '蛇',
      };
    case 'shanghai':
      return {
        kicker: '上海',
        title: 'SHANGHAI!',
        sub: `${name} hits single, double and treble ${state.round}`,
        glyph: '',
        tone: 'shanghai',
      };
    // The round comes from the event and not from the state, so the text names the right one even
    // if the state has already moved on.
    case 'swallowed':
      return {
        kicker: `NO HITS ON ${event.round}`,
        title: 'THE SERPENT STRIKES',
        sub: `${name}’s lantern is swallowed · ${event.from} → ${event.to}`,
        glyph: '吞',
        tone: 'ink',
      };
    case 'serpent-waits':
      return {
        kicker: `NO HITS ON ${event.round}`,
        title: 'THE SERPENT WAITS',
        sub: `${name} has nothing to lose yet`,
        glyph: '蛇',
        tone: 'ink',
      };
    case 'new-serpent':
      return {
        kicker: `ROUND ${state.round} · YEAR OF THE SERPENT`,
        title: 'A NEW SERPENT',
        sub: `It coils from stone ${event.head} down to ${event.tail}`,
        glyph: '蛇',
        tone: 'jade',
      };
    case 'envelope-placed':
      return {
        kicker: 'RED ENVELOPE',
        title: `STONE ${event.stone}`,
        sub: 'Land exactly on it for +5 bonus stones',
        glyph: '福',
      };
    // In the lucky round the doubled moves are announced in place of the number to aim for and the
    // player to throw. The glyph still shows the number.
    case 'round': {
      const { round } = event;
      const lucky = round === LUCKY_ROUND;
      return {
        kicker: `ROUND ${round} OF ${ROUNDS}`,
        title: lucky ? 'LUCKY 8' : `AIM FOR ${round}`,
        sub: lucky ? 'Every hit moves double this round' : `${name} to throw`,
        glyph: numeral(round),
        tone: lucky ? 'gold' : 'red',
      };
    }
    case 'festival-ends':
      // Only an early end names the round in the state; a full game names the fixed number of
      // rounds.
      return {
        kicker: event.early ? `ROUND ${state.round} · FINISHED EARLY` : `ROUND ${ROUNDS} COMPLETE`,
        title: 'THE FESTIVAL ENDS',
        sub: `${name} is closest to the temple`,
        glyph: '終',
      };
    // Null is a valid answer, so the compiler will not point out a new type of event that lacks a
    // case here.
    default:
      return null;
  }
}
