/*
 * Draws the round's layout as an SVG board: a ring of numbered discs, the treat each number gives
 * on a ring of its own, and the bull in the middle. The layout decides what a spot shows, and the
 * current player's stock whether it is marked as held. Numbers and bull carry data-number, so a
 * spot can be found by what it scores.
 */
import { angleOf, BOARD_ORDER, pointAt } from '../../../../common/board';
import { BULL } from '../../../../common/dart';
import { classes } from '../../../../ui/classes';
import { skinOf, treatAt } from '../logic';
import type { RidodezState } from '../state';
import { GOLD } from '../view';
import { GARLANDS, RING } from './garland';
import { Icon } from './icons';

/**
 * Together with the disc's radius of 50 this reaches 500, the edge of the viewBox.
 */
const NUMBERS = 450;

/**
 * The sign of y is turned because SVG's y grows downwards.
 */
const at = (radius: number, number: number): string => {
  const { x, y } = pointAt(radius, angleOf(number));
  return `translate(${x.toFixed(1)} ${(-y).toFixed(1)})`;
};

function Spot({ state, number, place }: { state: RidodezState; number: number; place: number }) {
  const { layout, players, cur, phase, skin } = state;
  const treat = treatAt(layout, number);
  // Testing for -1 as well leaves a plain index from 0 to 4 below, which can look up both colours
  // and stock.
  const wild = treat === 'star' || treat === -1;
  const color = wild ? GOLD : skinOf(state).colors[treat];
  const held = phase === 'play' && !wild && players[cur]?.stock[treat];
  return (
    <g class={classes('spot', wild && 'wild', held && 'held')} style={{ '--place': place }}>
      <g transform={at(NUMBERS, number)}>
        <circle r="50" fill={color} stroke="#1d0d10" stroke-width="5" />
        <circle r="39" fill="#fffaf0" />
        <text y="17">{number}</text>
      </g>
      <g transform={at(RING, number)} data-number={number}>
        <g class="treat">
          <circle r={wild ? 55 : 49} fill={wild ? '#fff1b0' : '#fff8ea'} stroke={color} stroke-width="8" />
          <g transform={`scale(${wild ? 1.45 : 1.32})`}>
            <Icon skin={skin} treat={wild ? 'star' : treat} />
          </g>
        </g>
      </g>
    </g>
  );
}

/** The season's board: what every number gives this round. What the thrower has already steps back. */
export function Wreath({ state }: { state: RidodezState }) {
  const { skin, round } = state;
  // Only the group of spots is keyed by the round: a new round mounts the spots afresh, while
  // garland and bull stay as they are.
  return (
    <svg class="lk-board sf-wreath" viewBox="-500 -500 1000 1000" role="img" aria-label="The board's treats">
      {GARLANDS[skin]}
      <g key={round}>
        {BOARD_ORDER.map((number, place) => (
          <Spot key={number} state={state} number={number} place={place} />
        ))}
      </g>
      <g class="bull" data-number={BULL}>
        <circle r="104" fill="#1d0d10" opacity="0.5" cy="7" />
        <circle r="100" fill={GOLD} />
        <circle r="91" fill="#1f8a45" />
        <circle r="62" fill="#d8202c" stroke={GOLD} stroke-width="7" />
        <g transform="scale(1.6)">
          <Icon skin={skin} treat="star" />
        </g>
        <text class="caption" y="152">
          BULL = WILD
        </text>
      </g>
    </svg>
  );
}
