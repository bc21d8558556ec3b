/*
 * Turns the state and the view into the words and figures around the play area. `hud` gathers the
 * parts, and its helpers only read what they are given. Points, locks and shots come from the
 * view, while the line on the aim and the button work from the state. In 2D the pills, the signs
 * and the board help are left out, since the flat screen draws these itself.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { counted, dotted } from '../../../common/wording';
import { nameOf } from '../kit/players';
import type { HudFigure, HudModel } from '../kit/types';
import { HalvesBoard, Reminder } from './board';
import type { Context } from './events';
import type { RozoViState } from './state';
import { AMBER, bestShot, colorOf, hintText, KIND_COLOR, LIME, type RozoViView, shotNote } from './view';

/**
 * The first that applies wins: the shoot-off, then the workings of this visit, then the hint, then
 * plain Charge and Target.
 */
function aim(state: RozoViState): NonNullable<HudModel['aim']> {
  const { phase, shoot, sides, curSide, target, visit, opts } = state;
  if (phase === 'shoot') {
    // Before the first dart of a shoot-off `pos` is 0 and `lastVisit` still holds what was thrown
    // before it. Without this check that old working would stand where the rule should be.
    const last = shoot?.pos ? state.lastVisit.at(-1)?.op : null;
    return { k: 'SHOOT-OFF', text: last ?? 'One dart: highest score wins (treble 20 = 60, bullseye 50)' };
  }
  const charge = sides[curSide]?.charge ?? 0;
  const hint = opts.hint && hintText(charge, target);
  if (visit.length) {
    // Three workings would make a long line, so the latest two stay. After S10 and D5 from zero
    // they read "0 + 10 = 10  ·  10 x 2 = 20".
    const workings = visit.slice(-2).map(({ op }) => op);
    return { k: dotted(`DART ${visit.length}`, hint), text: workings.join('  ·  ') };
  }
  return hint ? { k: 'HINT', text: hint } : { text: `Charge ${charge} → Target ${target}` };
}

/**
 * The side is named only if it has more than one member, as `who` already names the player. The
 * non-breaking spaces keep "ROUND 1/3" in one piece when the line wraps.
 */
function place({ phase, curSide, round, rounds, vn, visits, visit, ...state }: RozoViState): string {
  if (phase === 'shoot') return 'SHOOT-OFF · ONE DART · HIGHEST SCORE';
  const side = state.sides[curSide];
  return dotted(
    side && side.members.length > 1 && `FOR ${side.name.toUpperCase()}`,
    `ROUND\u00a0${round}/${rounds}`,
    `VISIT\u00a0${vn}/${visits}`,
    `${counted(VISIT_DARTS - visit.length, 'dart')} left`.toUpperCase(),
  );
}

function pills(state: RozoViState, view: RozoViView): HudFigure[] {
  const { pts, rozoVis, locked, shots } = view;
  // A player alone has nobody to be compared with, so two figures of his own take the place of the
  // list of sides.
  if (state.sides.length === 1) {
    return [
      { k: 'Points', v: String(pts[0]), color: LIME },
      { k: 'Bang Ons', v: String(rozoVis[0]), color: LIME },
    ];
  }
  // In a shoot-off the note tells the dart, as in "Name 1 · dart 60", and a side that isn't in it
  // has its bare name.
  return state.sides.map(({ name }, side) => ({
    k: dotted(name, shots ? shotNote(view, side) : locked[side] && 'locked'),
    v: String(pts[side]),
    color: colorOf(side),
    on: side === state.curSide,
  }));
}

/** Of the side that throws, and at last of the one that has won. */
function readout({ sides, curSide, winners }: RozoViState, { shots, charges, locked }: RozoViView): HudFigure {
  // `winners` is empty until the game is over, and the default then falls back to the side at the
  // throw.
  const [side = curSide] = winners;
  // `??` lets a miss show as 0; the dash is for a side without a score.
  if (shots) return { k: 'Shoot-off', v: String(shots[side] ?? '–'), color: colorOf(side) };
  const color = locked[side] || sides.length === 1 ? LIME : colorOf(side);
  return { k: locked[side] ? 'Locked' : 'Charge', v: String(charges[side]), color };
}

function button({ phase, visit, sides, curSide }: RozoViState): HudModel['button'] {
  // A shoot-off has no button, because `reduce` ignores `next` outside of play.
  if (phase !== 'play') return undefined;
  return {
    label: 'END VISIT',
    note: visit.length ? `keep ${sides[curSide]?.charge}` : 'pass this visit',
    lit: visit.length > 0,
    action: { type: 'next' },
    endsVisit: true,
  };
}

/**
 * Once there are shots, the best dart takes the place of both Target and Start, which no longer
 * matter.
 */
const signs = ({ target, start }: RozoViState, view: RozoViView): HudFigure[] =>
  view.shots
    ? [{ k: 'Best dart', v: bestShot(view), color: AMBER }]
    : [
        { k: 'Target', v: String(target), color: AMBER },
        { k: 'Start', v: String(start) },
      ];

/**
 * A dart in the view without a kind leaves its slot empty. One that locks is lime whatever its
 * kind, and the note is the Charge after it, not its score.
 */
export function hud(state: RozoViState, view: RozoViView, { flat }: Pick<Context, 'flat'>): HudModel {
  const { cur, curSide, round, rounds, opts } = state;
  return {
    look: flat ? 'rv-2d' : 'rv-3d',
    who: { name: `${nameOf(state, cur)} to throw`, color: colorOf(curSide), sub: place(state) },
    // The 2D view's robots have plates, and its signs tell the Target.
    pills: flat ? undefined : pills(state, view),
    aim: aim(state),
    slots: view.darts.map(({ kind, after, locked }) =>
      kind ? { color: locked ? LIME : KIND_COLOR[kind], note: String(after) } : undefined,
    ),
    tiles: [...(flat ? [] : signs(state, view)), { k: 'Round', v: `${round}/${rounds}` }],
    readout: readout(state, view),
    button: button(state),
    visit: !flat && !view.shots && <HalvesBoard />,
    lower: !flat && !view.shots && <Reminder bullHelp={opts.bull} />,
  };
}
