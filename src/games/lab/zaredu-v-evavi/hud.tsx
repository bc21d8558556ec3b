/*
 * Builds the model for the side panel: thrower, totals, advice on where to aim, rope reading and a
 * coloured dartboard. Facts about the turn come from the rules' state, while the totals and the
 * running rope mark come from the view, so they keep step with what has been played on screen. The
 * board and the dig-in display disappear as soon as the view has a winner.
 */
import { signed } from '../../../common/wording';
import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { butterLeft, pullable, TEAMS } from './logic';
import type { TugState } from './state';
import { DigIn } from './teams';
import { COLOR, colorOf, dugIn, GRIP_WORD, gripOf, type TugView } from './view';

/** By the side of the rope that the ribbon is on. */
const ROPE_COLOR = { smalls: '#6ab4ff', talls: '#ffc93a', level: '#f3efe6' };
const MUTED = ['#24382a', '#31492f'];
const MUTED_RINGS = ['#2c4733', '#3b5a38'];
const PALE = '#fff1a6';

/**
 * Treble and inner single are optional and fall back on ring and single. BOTH sets them, so a
 * shared number shows gold on its double and outer single, and blue on its treble and inner
 * single.
 */
type Look = { ring: string; treble?: string; single: string; inner?: string; label: string };
const BOTH: Look = { ring: '#f6b31f', treble: '#3d9bff', single: '#f6b31f', inner: '#3d9bff', label: '#ffd35a' };
const GOLD: Look = { ring: '#ffc93a', single: '#f6b31f', label: '#ffd35a' };
const BLUE: Look = { ring: '#6ab4ff', single: '#3d9bff', label: '#8cc6ff' };

/** Gold pulls for the Talls, blue for Smalls who don't hold the whole board. What is buttered has gone pale. */
export function ZoneBoard({ state }: { state: TugState }) {
  const { zones, centres, butter } = state;
  const lookOf = (number: number): Look | null => {
    // A null centre stands for Smalls who hold the whole board; painting every number blue would
    // then tell the player nothing.
    const blue = centres[0] !== null && zones[0].includes(number);
    const gold = zones[1].includes(number);
    return gold && blue ? BOTH : gold ? GOLD : blue ? BLUE : null;
  };
  const cell = (number: number, zone: string) => {
    // Tested before the zones, so a buttered number is pale whoever it belongs to. The sign is
    // added in the O zone only, which keeps it from appearing in each part of the number.
    if (butter.includes(number)) {
      return { fill: PALE, stroke: '#b98412', sw: 1.2, color: '#a06a00', ...(zone === 'O' && { text: '≈', size: 20 }) };
    }
    const look = lookOf(number);
    // Numbers outside the zones keep a dark board pattern, alternating by their index and not by
    // their value.
    if (!look) return { fill: (zone === 'D' || zone === 'T' ? MUTED_RINGS : MUTED)[LabCommon.idx(number) % 2] };
    if (zone === 'D') return { fill: look.ring };
    if (zone === 'T') return { fill: look.treble ?? look.ring };
    return { fill: zone === 'I' ? (look.inner ?? look.single) : look.single };
  };
  const num = (number: number) => {
    // Labels follow the same choice as the cells: 17 for a number that pulls, 15 once buttered and
    // 10 for the rest.
    const look = lookOf(number);
    if (butter.includes(number)) return { color: PALE, size: 15 };
    return look ? { color: look.label, size: 17 } : { color: '#bdb8ac', size: 10 };
  };
  return (
    <BoardSVG rim="#14301a" cell={cell} num={num} bull={(ring) => ({ fill: ring === 'B' ? '#e3342f' : '#3ddc84' })} />
  );
}

function aim(state: TugState): HudModel['aim'] {
  const { side, phase, cur, zones, butter, players } = state;
  const whole = players[cur]?.grip === 'whole';
  const color = side === 0 ? 'blue' : 'gold';
  // Asks for what pulls now, which can differ from the zone itself, since butter takes numbers
  // away from the Talls.
  const pulling = pullable(state, side).join(' ');
  if (phase === 'lasttug') {
    return {
      k: 'LAST TUG · ONE DART',
      text: whole ? 'Any number pulls. Biggest pull wins' : `Your ${color} zone: ${pulling}`,
    };
  }
  const k = dugIn(state) ? 'DIG IN · FIRST PULL ×2' : 'AIM';
  // The Smalls see their full zone, plus a reminder while they have butter left. The Talls see
  // what still pulls, followed by the buttered numbers they should avoid.
  if (side === 0) {
    const pulls = whole ? 'Any hit pulls the rope' : `Blue zone ${zones[0].join(' ')}`;
    return { k, text: pulls + (butterLeft(state) ? '. Butter a gold number!' : '') };
  }
  const slippery = butter.length ? ` (buttered ${butter.join(', ')})` : '';
  return { k, text: (whole ? 'Any number' : `Gold zone ${pulling}`) + slippery };
}

export function hud(state: TugState, view: TugView): HudModel {
  const { side, cur, names, phase, round, cap, lt, players, over } = state;
  const lasttug = phase === 'lasttug';
  // In the end the ribbon goes with the winners, wherever the rope stood.
  const marker = view.won === null ? view.marker : state.marker;
  // Above 0 the ribbon is on the Smalls' side and below 0 on the Talls', so -3 is shown in the
  // Talls' colour.
  const ahead = marker > 0 ? 'smalls' : marker < 0 ? 'talls' : 'level';
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: `${names[side]} · ${gripOf(state, cur).label}${lasttug ? ' · LAST TUG' : ''}`,
    },
    pills: TEAMS.map((team) => ({
      k: names[team],
      v: String(view.pulled[team]),
      color: COLOR[team],
      on: team === side && !over,
    })),
    aim: aim(state),
    tiles: [
      { k: 'Round', v: lasttug ? `TUG ${lt?.tugs}` : `${round}/${cap}` },
      { k: 'Grip', v: GRIP_WORD[players[cur]?.grip ?? 'whole'] },
    ],
    readout: { k: 'Rope', v: signed(marker), color: ROPE_COLOR[ahead] },
    top:
      over || view.won !== null ? undefined : (
        <div id="st-inset">
          <ZoneBoard state={state} />
          <DigIn state={state} />
        </div>
      ),
  };
}
