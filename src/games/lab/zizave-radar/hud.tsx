/*
 * Works out the texts and numbers around the picture, and the dartboard with the sausage's numbers
 * lit. `sausageFor` decides which numbers count for the thrower, and both the board and the aim
 * line use it, so they can't disagree. Whose turn it is comes from the state, while chips and
 * crown come from the view, so no number runs ahead of its banner.
 */
import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { isFull, sausageNums } from './logic';
import type { RadarState } from './state';
import { APPETITE_WORD, colorOf, GOLD, isStuffed, PALE_GOLD, type RadarView } from './view';

/** The numbers that earn the thrower the sausage. */
function sausageFor({ players, cur, phase, sausage }: RadarState): number[] {
  // Empty in a peck-off. With the sausage on 20, a gull gets 20 alone, while for a chick 5 and 1
  // count too.
  return phase === 'play' ? sausageNums(sausage, players[cur]?.appetite ?? 'gull') : [];
}

/** Lies along its number's outer single. */
const Sausage = ({ number }: { number: number }) => (
  <g key={number} class="zr-sausage" transform={`rotate(${18 * LabCommon.idx(number)}) translate(0 -71)`}>
    <path stroke="#7a3210" stroke-width="11" stroke-linecap="round" d="M0-9V9" />
    <path stroke="#c4622a" stroke-width="8.5" stroke-linecap="round" d="M0-9V9" />
    <path stroke="#ffc56a" stroke-width="2.2" stroke-linecap="round" d="M-2-8v4M1.5-2v4M-1.5 5v3" />
  </g>
);

/** Where the sausage lies in gold, a Chick's other numbers in pale gold. */
export function SausageBoard({ state }: { state: RadarState }) {
  // With no numbers to light there is no middle either, so a sausage left in the state could not
  // be drawn by mistake.
  const numbers = sausageFor(state);
  const middle = numbers.length ? state.sausage : null;
  return (
    <BoardSVG
      rim="#c8102e"
      cell={(number, zone) => {
        // Doubles and triples get a lighter shade, which keeps the rings visible on a lit number.
        const ring = zone === 'D' || zone === 'T';
        // The middle is in `numbers` as well, so it has to be tested first or it would get the
        // pale gold of its neighbours.
        if (number === middle) {
          return {
            fill: ring ? '#ffdf6e' : GOLD,
            look: 'zr-lit',
          };
        }
        return numbers.includes(number) ? { fill: ring ? '#ffe9a3' : '#ffd977' } : undefined;
      }}
      num={(number) => {
        if (number === middle) return { color: PALE_GOLD, size: 15 };
        return numbers.includes(number) ? { color: '#ffe9a3', size: 13 } : { color: '#fff', size: 10 };
      }}
    >
      {middle !== null && <Sausage number={middle} />}
    </BoardSVG>
  );
}

/**
 * The first that applies wins: peck-off, then sausage, then double helpings alone. Doubling is
 * added to the sausage's title, so it is not lost when both hold.
 */
function aim(state: RadarState): HudModel['aim'] {
  if (state.phase === 'peck') return { k: 'PECK-OFF', text: 'One dart each' };
  const doubled = state.helpings.includes(state.cur);
  const numbers = sausageFor(state);
  if (numbers.length) return { k: `BATTERED SAUSAGE${doubled ? ' · ×2' : ''}`, text: numbers.join(' · ') };
  return doubled ? { k: 'DOUBLE HELPINGS', text: '×2 chips this round' } : undefined;
}

export function hud(state: RadarState, view: RadarView): HudModel {
  const { players, cur, phase, helpings, round, cap, over } = state;
  const gull = players[cur];
  // Once the game is over the readout turns to the crowned gull, but stays with the last thrower
  // until the view has the crown.
  const up = over ? (view.won ?? cur) : cur;
  // Chips at the start of the visit. If the state has 70 with 50 from this visit, that is 20;
  // while the view still shows 40, the tile says 20 and grows to 50 as the darts are told.
  const before = (gull?.chips ?? 0) - state.visitChips;
  const notes = [
    phase === 'peck' ? 'PECK-OFF' : APPETITE_WORD[gull?.appetite ?? 'gull'],
    helpings.includes(cur) && '×2 DOUBLE HELPINGS',
    gull && isFull(gull) && 'FULL UP',
  ];
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: notes.filter(Boolean).join(' · '),
    },
    pills: players.map(({ name }, seat) => ({
      k: name,
      v: view.chips[seat] ?? 0,
      color: colorOf(state, seat),
      on: seat === cur && !over,
    })),
    aim: aim(state),
    tiles: [
      { k: 'Round', v: phase === 'peck' ? 'PECK' : `${round}/${cap}` },
      { k: 'This visit', v: over ? 0 : (view.chips[cur] ?? 0) - before },
    ],
    readout: {
      k: 'Chips',
      v: `${view.chips[up] ?? 0}/${players[up]?.tummy ?? 0}`,
      color: isStuffed(state, up, view) ? PALE_GOLD : GOLD,
    },
  };
}
