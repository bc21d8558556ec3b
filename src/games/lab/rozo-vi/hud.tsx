import { VISIT_DARTS } from '../../../common/dart';
import { hyphenated } from '../../../common/names';
import { counted, dotted } from '../../../common/wording';
import type { HudFigure, HudModel } from '../kit/types';
import { HalvesBoard, Reminder } from './board';
import type { Context } from './events';
import type { RozoViState } from './state';
import { AMBER, bestShot, colorOf, hintText, KIND_COLOR, LIME, playerName, type Shown, shotNote } from './view';

/** The darts of the visit, or of the one before until the next has begun. */
const thrown = ({ visit, lastVisit }: RozoViState) => (visit.length ? visit : lastVisit);

function aim(state: RozoViState): NonNullable<HudModel['aim']> {
  const { phase, shoot, sides, curSide, target, visit, opts } = state;
  if (phase === 'shoot') {
    const last = shoot?.pos ? state.lastVisit.at(-1)?.op : null;
    return { k: 'SHOOT-OFF', text: last ?? 'One dart: highest score wins (treble 20 = 60, bullseye 50)' };
  }
  const charge = sides[curSide]?.charge ?? 0;
  const hint = opts.hint && hintText(charge, target);
  if (visit.length) {
    const workings = visit.slice(-2).map(({ op }) => op);
    return { k: dotted(`DART ${visit.length}`, hint), text: workings.join('  ·  ') };
  }
  return hint ? { k: 'HINT', text: hint } : { text: `Charge ${charge} → Target ${target}` };
}

function place({ phase, curSide, round, rounds, vn, visits, visit, ...state }: RozoViState): string {
  if (phase === 'shoot') return 'SHOOT-OFF · ONE DART · HIGHEST SCORE';
  const side = state.sides[curSide];
  return dotted(
    side && side.members.length > 1 && `FOR ${side.name.toUpperCase()}`,
    `ROUND ${round}/${rounds}`,
    `VISIT ${vn}/${visits}`,
    `${counted(VISIT_DARTS - visit.length, 'dart')} left`.toUpperCase(),
  );
}

function pills(state: RozoViState, view: Shown): HudFigure[] {
  const { pts, rozoVis, locked, side: up, shots } = view;
  if (state.sides.length === 1) {
    return [
      { k: 'Points', v: String(pts[0]), color: LIME },
      { k: 'Bang Ons', v: String(rozoVis[0]), color: LIME },
    ];
  }
  return state.sides.map(({ name }, side) => ({
    k: dotted(hyphenated(name), shots ? shotNote(view, side) : locked[side] && 'locked'),
    v: String(pts[side]),
    color: colorOf(side),
    on: side === up,
  }));
}

/** The dart that ends a visit shows its Charge until the next visit does. */
function readout(state: RozoViState, view: Shown): HudFigure {
  const { phase, shoot, sides, curSide, lastVisit, vid, over } = state;
  const last = lastVisit.at(-1);
  if (shoot || (over && state.how === 'shoot')) {
    const shown = shoot?.pos || over ? String(last?.after) : '–';
    return { k: 'Shoot-off', v: shown, color: colorOf(view.side) };
  }
  const ended = vid > view.vid || phase === 'over';
  const side = ended ? view.side : curSide;
  const charge = ended ? (last?.after ?? view.charges[side]) : sides[side]?.charge;
  const locked = ended && last?.locked;
  const color = locked || sides.length === 1 ? LIME : colorOf(side);
  return { k: locked ? 'Locked' : 'Charge', v: String(charge), color };
}

/** The next player can end a visit once it is on show. */
function button({ phase, vid, visit, sides, curSide }: RozoViState, view: Shown): HudModel['button'] {
  if (phase !== 'play' || vid !== view.vid) return undefined;
  return {
    label: 'END VISIT',
    note: visit.length ? `keep ${sides[curSide]?.charge}` : 'pass this visit',
    lit: visit.length > 0,
    action: { type: 'next' },
    endsVisit: true,
  };
}

const signs = (view: Shown): HudFigure[] =>
  view.shots
    ? [{ k: 'Best dart', v: bestShot(view), color: AMBER }]
    : [
        { k: 'Target', v: String(view.target), color: AMBER },
        { k: 'Start', v: String(view.start) },
      ];

export function hud(state: RozoViState, view: Shown, { flat }: Pick<Context, 'flat'>): HudModel {
  const { cur, curSide, rounds, opts } = state;
  return {
    look: flat ? 'rv-2d' : 'rv-3d',
    who: { name: `${playerName(state, cur)} to throw`, color: colorOf(curSide), sub: place(state) },
    // The 2D view's robots have plates, and its signs tell the Target.
    pills: flat ? undefined : pills(state, view),
    aim: aim(state),
    slots: thrown(state).map(({ kind, after, locked }) =>
      kind ? { color: locked ? LIME : KIND_COLOR[kind], note: String(after) } : undefined,
    ),
    tiles: [...(flat ? [] : signs(view)), { k: 'Round', v: `${view.round}/${rounds}` }],
    readout: readout(state, view),
    button: button(state, view),
    visit: !flat && <HalvesBoard />,
    lower: !flat && !view.shots && <Reminder bullHelp={opts.bull} />,
  };
}
