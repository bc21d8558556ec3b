/*
 * Draws a dartboard as a key, with each number in its rune's colour and this visit's darts as
 * numbered dots. Shaded rings darken the singles, and the dots lie over them.
 */
import { angleOf, pointAt } from '../../../../common/board';
import { BoardSVG } from '../../kit/board-svg';
import { runeColor, runeOf } from '../runes';
import type { Guess } from '../state';

const EDGE = 'rgba(10, 6, 20, 0.6)';
const NIGHT = '#120c20';
const BULLS = { B: { fill: '#ffd84a', text: '★' }, OB: { fill: '#8a6a1a' } };
/** The singles are darker: [middle of the ring, its width, how much]. */
const SHADES = [
  [71, 26, 0.45],
  [31, 32, 0.6],
] as const;
const DARTS_AT = 71;

/** Which numbers make up which rune, and where this visit's darts are. */
export const Key = ({ guess }: { guess: readonly Guess[] }) => (
  <div class="ru-key">
    <BoardSVG
      rim={NIGHT}
      cell={(number) => ({ fill: runeColor(runeOf(number)), stroke: EDGE })}
      num={(number) => ({ size: 13, color: runeColor(runeOf(number)) })}
      bull={(ring) => BULLS[ring]}
    >
      {SHADES.map(([radius, width, opacity]) => (
        <circle key={radius} r={radius} fill="none" stroke={NIGHT} stroke-width={width} opacity={opacity} />
      ))}
      {guess.map((num, pos) => {
        // Skipped without closing the gap, so a miss on the second dart leaves dots 1 and 3.
        if (num === null) return null;
        // SVG's y grows downwards, hence the minus sign.
        const { x, y } = pointAt(DARTS_AT, angleOf(num));
        return (
          <g key={`${pos} ${num}`} class="ru-dart" transform={`translate(${x.toFixed(1)} ${(-y).toFixed(1)})`}>
            <circle r="8.5" />
            <text y="4">{pos + 1}</text>
          </g>
        );
      })}
    </BoardSVG>
  </div>
);
