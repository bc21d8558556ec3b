/*
 * Builds the figures and texts around the picture from the state and the view. Names, sections and
 * the aim come from the state, while miles, switch rate and dart notes come from the view, so
 * these change as each dart is played.
 */
import { counted, dotted, percentOf, signed } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { nameOf } from '../kit/players';
import type { HudFigure, HudModel } from '../kit/types';
import { LineBoard } from './line-board';
import { DIFF, target, targets } from './logic';
import type { JunctionState, Shot } from './state';
import { colorOf, GREEN, type JunctionView, LINE_NAME, RED } from './view';

const OFF_TARGET = '#7d8194';
/** So many players' miles fit beside the thrower's name on an upright screen. */
const ONE_ROW = 2;

function aim(state: JunctionState): HudModel['aim'] {
  const line = target(state);
  if (!line) return undefined;
  const last = targets(state)[state.visit.length - 1];
  if (!last) return { k: 'ALL CLEAR', text: `Green on ${line}: ${LINE_NAME[line]}` };
  if (last !== line) return { k: 'POINTS CHANGE', text: `Switch to ${line} now: ${last} is red` };
  return { k: 'AIM', text: `Signal is green on ${line}: stay on that line` };
}

/**
 * A player alone has no rivals to list, so the best run and the stale darts take their place.
 */
function pills({ players, cur }: JunctionState, { tallies }: JunctionView): HudFigure[] {
  const [alone] = tallies;
  if (tallies.length === 1 && alone) {
    return [
      { k: 'Best run', v: String(alone.bestRun), color: GREEN },
      { k: 'Stale', v: String(alone.stale), color: RED },
    ];
  }
  return players.map(({ name }, seat) => ({
    k: name,
    v: String(tallies[seat]?.miles ?? 0),
    color: colorOf(seat),
    on: seat === cur,
  }));
}

/** What each dart of the visit was worth, also for a moment after its last. */
const slots = ({ visit }: JunctionView): HudModel['slots'] =>
  visit.map(({ miles, stale }: Shot) => ({
    note: signed(miles),
    color: miles > 0 ? GREEN : stale ? RED : OFF_TARGET,
  }));

export function hud(state: JunctionState, view: JunctionView, { flat }: { flat: boolean }): HudModel {
  const { cur, diff, sections, lefty, players, over } = state;
  // Beside the winner's name stand the winner's figures.
  const told = view.winner ?? cur;
  // Without a tally for that seat the figures fall back to 0.
  const { miles = 0, swHit = 0, swThrown = 0 } = view.tallies[told] ?? {};
  // `sec` counts from 0. The cap keeps the display from passing the last section, such as 11 of
  // 10.
  const section = Math.min(state.sec + 1, sections);
  return {
    look: classes(players.length > ONE_ROW && 'za-crowd', lefty && 'za-lefty', view.winner !== null && 'za-final'),
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(cur),
      sub: state.sd ? 'SUDDEN DEATH · 20 · 19 · 18' : dotted(DIFF[diff].name, `section ${section} of ${sections}`),
    },
    pills: pills(state, view),
    aim: aim(state),
    tiles: [
      { k: 'Section', v: state.sd ? 'SD' : `${section}/${sections}` },
      { k: 'Switch', v: percentOf(swHit, swThrown) },
    ],
    readout: { k: 'Miles', v: String(miles), color: players.length > 1 ? colorOf(told) : GREEN },
    slots: slots(view),
    corner: !flat && !over && <LineBoard line={target(state)} />,
  };
}

/**
 * Also words the miles in the banners of events.ts.
 */
export const milesText = (miles: number): string => counted(miles, 'mile');
