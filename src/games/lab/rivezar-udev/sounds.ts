/*
 * Turns an impact into the list of sounds that go with it, without keeping any state. The union
 * lets only a wallop carry damage and only a flop or belch carry `hurt`. The switch names each
 * kind and has no default, so a new kind needs a case of its own.
 */
import type { MomentSounds } from '../kit/sounds';

/** The high points of the scene's moments. */
export type Impact =
  | { kind: 'wallop'; damage: number; crit: boolean }
  | { kind: 'flop' | 'belch'; hurt: number }
  | {
      kind:
        | 'bonk'
        | 'sit'
        | 'mend'
        | 'block'
        | 'star'
        | 'spot'
        | 'clang'
        | 'enrage'
        | 'stun'
        | 'laststand'
        | 'deflate'
        | 'cheer'
        | 'burp';
    };

/** What an impact sounds like. */
export function soundsOf(impact: Impact): MomentSounds {
  switch (impact.kind) {
    case 'wallop':
      // Comes before the check for a crit, so damage of 0 or 1 only splashes, crit or not.
      if (impact.damage <= 1) return [['splash']];
      return impact.crit ? [['hit'], ['cheer']] : [['hit']];
    case 'flop':
      return impact.hurt > 0 ? [['thud'], ['oops', 200]] : [['thud']];
    case 'belch':
      // Here `hurt` makes no difference, unlike for a flop.
      return [['drone'], ['whoosh']];
    case 'bonk':
    case 'sit':
      return [['thud']];
    case 'mend':
      return [['whistle'], ['pop', 350]];
    case 'block':
    case 'star':
      return [['coin']];
    case 'spot':
      return [['ping']];
    case 'clang':
      return [['bell']];
    case 'enrage':
      return [['sunk']];
    case 'stun':
      return [['chime'], ['sparkle']];
    case 'laststand':
      return [['drum']];
    case 'deflate':
      return [['slide']];
    case 'cheer':
      return [['victory']];
    case 'burp':
      return [['oops']];
  }
}
