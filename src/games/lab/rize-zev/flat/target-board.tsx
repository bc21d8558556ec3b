/*
 * Colours a small board by asking the game's own judge about each bed, so it follows the rule in
 * force without knowing it. Beds that lift the part are bright and those that buzz are reddish.
 */
import { LabCommon } from '../../../show/common';
import { BoardSVG } from '../../kit/board-svg';
import { judge } from '../logic';
import type { BuzzRule, Part } from '../state';

type Pair = readonly [odd: string, even: string];

const LIFTS = { fill: '#fff27a', stroke: '#fff', sw: 1.6 };
const BUZZES: Pair = ['#7a3b45', '#4a1c26'];
const RINGS: Pair = ['#2c4f45', '#4c3434'];
const SINGLES: Pair = ['#3a4446', '#1d2426'];
const BULLS = { lifts: LIFTS.fill, buzzes: '#c0394f', OB: '#2c4f45', B: '#4c3434' };
const MULTIPLIER: Record<string, number> = { D: 2, T: 3 };

/** A small board that shows what each bed would do to the part that is called. */
export function TargetBoard({ part, rule }: { part: Part | null; rule: BuzzRule }) {
  // With nothing called there is nothing to judge, and the plain board is shown.
  if (!part) return <BoardSVG />;
  return (
    <BoardSVG
      rim="#0c2124"
      cell={(number, zone) => {
        // Zones other than D and T count as singles.
        const does = judge(part, { segment: number, multiplier: MULTIPLIER[zone] ?? 1 }, rule);
        if (does === 'hit') return LIFTS;
        // A bed that neither lifts nor buzzes keeps a dark board colour, one pair for doubles and
        // trebles and one for singles.
        const colors = does === 'buzz' ? BUZZES : zone in MULTIPLIER ? RINGS : SINGLES;
        // Neighbouring numbers take turns between the two shades of a pair.
        return { fill: colors[LabCommon.idx(number) % 2 ? 0 : 1] };
      }}
      bull={(ring) => {
        // The inner bull is judged as a double 25, the outer as a single.
        const does = judge(part, { segment: 25, multiplier: ring === 'B' ? 2 : 1 }, rule);
        return { fill: does === 'hit' ? BULLS.lifts : does === 'buzz' ? BULLS.buzzes : BULLS[ring] };
      }}
      num={(number) => (number === part.n ? { color: LIFTS.fill, size: 19 } : { color: '#8fb9c0' })}
    />
  );
}
