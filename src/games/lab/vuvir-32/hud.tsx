/*
 * Builds the text around the picture: who throws, what to aim for, points, score and the anchor
 * button. Advice and button follow the state, so they already fit the next dart, while points and
 * berths follow the view and wait for the boat. When the sum is hidden, each part that could print
 * the score has other words for it.
 */
import { percent } from '../../../common/numbers';
import { counted, dotted } from '../../../common/wording';
import { nameOf } from '../kit/players';
import type { HudFigure, HudModel } from '../kit/types';
import { classify, lightsFor, POINTS, route } from './berths';
import { LightsBoard } from './lights-board';
import { DIFF, lightsShown, nearestWins } from './logic';
import type { HarbourState } from './state';
import { colorOf, goldText, type HarbourView, leftText, RESULT_COLOR, sumHidden } from './view';

const NAMES_SHOWN = 2;
const RING = { S: 'Single', D: 'Double', T: 'Treble' };

/**
 * The two bulls go first, as their codes do not start with a ring letter. `T9` becomes "Treble 9".
 */
function dartName(code: string): string {
  if (code === 'BULL') return 'Bullseye';
  if (code === '25') return 'Outer bull';
  return `${RING[code[0] as keyof typeof RING]} ${code.slice(1)}`;
}

/**
 * What dropping anchor now would bring: "1 pt" on 30, "0 pts" on 59.
 */
const worth = ({ rem, fav }: HarbourState): string => {
  const points = POINTS[classify(rem, fav)];
  return `${points} ${points === 1 ? 'pt' : 'pts'}`;
};

/** One more dart than the visit has may be no help. */
const leadsToGold = ({ rem, allowed, visit, fav }: HarbourState): boolean =>
  route(rem, allowed - visit.length, fav) !== null;

/**
 * The cases run from the most to the least helpful advice. Lights that are on but find no way to
 * Gold fall through to the lines below.
 */
function aim(state: HarbourState): HudModel['aim'] {
  const { rem, fav, visit } = state;
  if (lightsShown(state)) {
    const lit = lightsFor(rem, fav).map(({ code }) => dartName(code));
    // Four lights give two names and "(+2)".
    const more = lit.length > NAMES_SHOWN ? ` (+${lit.length - NAMES_SHOWN})` : '';
    if (lit.length)
      return { k: 'HARBOUR LIGHTS', text: `${lit.slice(0, NAMES_SHOWN).join(' or ')}${more} leaves gold` };
    if (leadsToGold(state)) return { k: 'HARBOUR LIGHTS', text: 'Two to make: no single dart leaves gold' };
  }
  // Has to come before the next two lines, since both print the score.
  if (sumHidden(state)) return { k: 'DROP ANCHOR?', text: 'Keep the berth you are on, or throw on' };
  if (visit.length) return { k: 'DROP ANCHOR?', text: `Keep ${rem} (${worth(state)}) or throw on` };
  return { k: 'AIM', text: `Leave ${goldText(fav)} from ${rem}` };
}

function readout(state: HarbourState, view: HarbourView): HudFigure {
  const { players, cur } = state;
  const berth = view.moored[cur];
  // A berth is shown even with the sum off, because the visit behind it is done.
  if (berth) return { k: 'Berth', v: String(berth.berth), color: RESULT_COLOR[berth.result] };
  const color = players.length > 1 ? colorOf(cur) : RESULT_COLOR.gold;
  return { k: 'Left', v: leftText(state, view), color };
}

/**
 * Taken from the view's tallies, so the points do not rise before the boat has come in. A seat
 * without a tally counts as 0.
 */
function pills({ players, cur }: HarbourState, { tallies }: HarbourView): HudFigure[] {
  const rate = (seat: number) => `${percent(tallies[seat]?.gold ?? 0, tallies[seat]?.sailed ?? 0)}%`;
  if (players.length === 1) {
    return [
      { k: 'Points', v: String(tallies[0]?.pts ?? 0), color: RESULT_COLOR.gold },
      { k: 'Leave rate', v: rate(0), color: RESULT_COLOR.gold },
    ];
  }
  return players.map(({ name }, seat) => ({
    k: [name, <span class="vh-rate"> · {rate(seat)}</span>],
    v: String(tallies[seat]?.pts ?? 0),
    color: colorOf(seat),
    on: seat === cur,
  }));
}

/**
 * Offered before the first dart too, when it keeps the Tide itself, but lit only after one is
 * thrown.
 */
function anchor(state: HarbourState): HudModel['button'] {
  const { rem, visit } = state;
  return {
    label: 'DROP ANCHOR',
    note: sumHidden(state) ? 'keep your berth' : `keep ${rem} · ${worth(state)}`,
    lit: visit.length > 0,
    action: { type: 'anchor' },
    endsVisit: true,
  };
}

/**
 * The flat picture has its own Tide sign and lights board, so the tile and the corner are left out
 * there. Sudden death takes the place of both the round count and the difficulty line.
 */
export function hud(state: HarbourState, view: HarbourView, { flat }: { flat: boolean }): HudModel {
  const { cur, tide, diff, fav, sum, round, rounds, sudden, over } = state;
  const gold = `GOLD ${goldText(fav)}`;
  return {
    look: flat ? 'vh-2d' : undefined,
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(cur),
      sub: sudden
        ? dotted('SUDDEN DEATH', nearestWins(state) ? 'NEAREST TO GOLD WINS' : 'BEST BERTH WINS')
        : dotted(DIFF[diff].name.toUpperCase(), gold, !sum && 'SUM HIDDEN'),
    },
    pills: pills(state, view),
    aim: aim(state),
    tiles: [
      { k: 'Round', v: sudden ? 'SUDDEN' : `${round}/${rounds}` },
      ...(flat ? [] : [{ k: 'Tide', v: String(tide) }]),
    ],
    readout: readout(state, view),
    corner: !flat && !over && lightsShown(state) && <LightsBoard state={state} />,
    button: anchor(state),
  };
}

export const dartsText = (darts: number): string => counted(darts, 'dart');
