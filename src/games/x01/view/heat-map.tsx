/*
 * Draws a player's heat over an SVG dartboard centred on the origin. The beds are worked out once
 * and shared by the maps; a bed is painted plain, then covered with a colour if its heat is above
 * 0. The numbers come last, because later SVG elements lie on top.
 */
import { angleOf, BOARD_ORDER, bedsOf, pointAt } from '../../../common/board';
import { BULL } from '../../../common/dart';
import { heatOf } from '../rules/heat';
import type { Player } from '../rules/match';

// The rings are wider than a real board's, so that a hot treble shows on a small map.
const BEDS = bedsOf({ bull: 6, outerBull: 13, innerSingle: 52, treble: 62, outerSingle: 88, double: 100 });
const RIM = 104;
const NUMBER_RADIUS = 76;

/**
 * Expects heat from 0 to 1: it runs from rgb(242 193 78) at a quarter opacity to rgb(242 73 38),
 * fully opaque.
 */
const heatColour = (heat: number): string =>
  `rgb(242 ${Math.round(193 - 120 * heat)} ${Math.round(78 - 40 * heat)} / ${0.25 + 0.75 * heat})`;

export function HeatMap({ player }: { player: Player }) {
  return (
    <figure class="x01-heat">
      <svg viewBox={`${-RIM} ${-RIM} ${2 * RIM} ${2 * RIM}`} role="img" aria-label={`Heat map of ${player.name}`}>
        <circle r={RIM} />
        {BEDS.map((bed) => {
          const heat = heatOf(player, bed);
          return (
            <g key={bed.path}>
              <path class={bed.dark && bed.segment !== BULL ? 'dark' : 'light'} d={bed.path} />
              {heat > 0 && <path d={bed.path} fill={heatColour(heat)} />}
            </g>
          );
        })}
        {BOARD_ORDER.map((segment) => {
          // SVG's y axis points down, so y is negated when the number is placed.
          const { x, y } = pointAt(NUMBER_RADIUS, angleOf(segment));
          return (
            <text key={segment} x={x} y={-y} dy="0.35em">
              {segment}
            </text>
          );
        })}
      </svg>
      <figcaption>{player.name.toUpperCase()}</figcaption>
    </figure>
  );
}
