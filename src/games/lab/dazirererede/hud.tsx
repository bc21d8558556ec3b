import { VISIT_DARTS } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { signed } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { nameOf } from '../kit/players';
import type { HudFigure, HudModel } from '../kit/types';
import { seatFor, TEAMS, toGate } from './logic';
import type { ByTeam, GateState, Team } from './state';
import { Track } from './track';
import { AMBER, COLOR, type GateView, GOLD, inFinalHeave, leaderAt, NAME } from './view';

const PUSHING: ByTeam<string> = ['PUSHING RIGHT →', 'PUSHING LEFT ←'];
/** The readout, while each team is ahead and while neither is. */
const AHEAD: ByTeam<string> = ['#ff8a5c', '#6f9bff'];
const LEVEL = '#e9d6c4';
const BROWNS = ['#33261e', '#4d392b'];
const PIP = {
  open: <i class="gc-pip">○</i>,
  pushed: <i class="gc-pip pushed">●</i>,
  missed: <i class="gc-pip missed">✕</i>,
};

function SweetBoard({ centre, sweet }: GateState) {
  const lit = (number: number) => (number === centre ? GOLD : AMBER);
  return (
    <BoardSVG
      cell={(number) => ({ fill: sweet.includes(number) ? lit(number) : BROWNS[LabCommon.idx(number) % 2] })}
      num={(number) => (sweet.includes(number) ? { color: GOLD, size: 22 } : { text: '' })}
      bull={() => ({ fill: '#3a3a3a' })}
    />
  );
}

function RoundBadge({ state }: { state: GateState }) {
  const sudden = state.phase === 'sudden';
  const final = inFinalHeave(state);
  const spot = state.phase === 'play' && state.sweet.length > 0;
  return (
    <div id="gc-top" class={classes('lk-fcard', final && 'final')}>
      {spot && <SweetBoard {...state} />}
      <div>
        <small>{sudden ? 'ONE DART EACH' : final ? 'FINAL HEAVE · ×2' : 'ROUND'}</small>
        <b>{sudden ? 'SUDDEN HEAVE' : `${state.round}/${state.rounds}`}</b>
      </div>
      {spot && <strong>{state.sweet.join(' · ')}</strong>}
    </div>
  );
}

function cleanTile({ cur }: GateState, { visit }: GateView): HudFigure {
  const pushes = range(0, VISIT_DARTS - 1).map((dart) => (visit.seat === cur ? visit.pushes[dart] : undefined));
  return {
    k: ['CLEAN ', ...pushes.map((push) => (push === undefined ? PIP.open : push ? PIP.pushed : PIP.missed))],
    v: pushes.map((push) => (push === undefined ? '·' : signed(push))).join(' '),
  };
}

function aim(state: GateState): HudModel['aim'] {
  if (state.phase === 'sudden') {
    return { k: 'SUDDEN HEAVE', text: 'Bigger push wins: single 1, double 2, treble 3, 25 = 3, bull 5' };
  }
  return {
    k: inFinalHeave(state) ? 'FINAL HEAVE · ALL ×2' : 'AIM',
    text: state.sweetOn
      ? `Sweet Spot ${state.sweet.join(', ')} pushes double`
      : 'Single 1 · double 2 · treble 3 · bull 3 / 5',
  };
}

export function hud(state: GateState, view: GateView): HudModel {
  const { team, over, phase } = state;
  const nextUp = (side: Team) => nameOf(state, over ? (state.teams[side][0] ?? 0) : seatFor(state, side));
  const leader = leaderAt(view.pos);
  return {
    who: {
      name: `${nameOf(state, state.cur)} to throw`,
      color: COLOR[team],
      sub: `${NAME[team]} · ${phase === 'sudden' ? 'SUDDEN HEAVE · ONE DART' : PUSHING[team]}`,
    },
    pills: TEAMS.map((side) => ({
      k: `${NAME[side]} · ${nextUp(side)}`,
      v: view.pushed[side],
      color: COLOR[side],
      on: side === team && !over,
    })),
    tiles: phase === 'play' ? [cleanTile(state, view)] : [],
    aim: aim(state),
    readout: {
      k: `RAM · ${toGate(state, view.won?.team ?? team, view.pos)} TO GATE`,
      v: signed(view.pos),
      color: leader === null ? LEVEL : AHEAD[leader],
    },
    top: <RoundBadge state={state} />,
    lower: (
      <div id="gc-hudtrack" class={classes(view.won && 'won')}>
        <Track state={state} view={view} />
      </div>
    ),
  };
}
