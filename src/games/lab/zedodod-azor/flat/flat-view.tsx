import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Trailing } from '../../../../ui/trailing';
import { colorOf, nameOf } from '../../kit/players';
import { rowAt } from '../road';
import type { AzorState } from '../state';
import { type AzorView, STEER_COLOR } from '../view';
import { Lane } from './lane';

/** Rows before and behind the hedgehog. Those just passed scroll out of sight. */
const SEEN = { behind: 4, before: 9 };
const LEAVES = range(1, 30).map((leaf) => <i key={leaf} style={{ '--n': leaf, left: `${(leaf * 37) % 100}%` }} />);

interface Props {
  state: AzorState;
  view: AzorView;
}

/** Which way the numbers steer, on the ground before whoever throws. */
const ARROWS = (
  <svg class="arrows" viewBox="-100 -100 200 120" aria-hidden="true">
    <path fill={STEER_COLOR[-1]} d="M-92-34l26-20v10q18 0 22 14l-14 6q-4-6-8-6v12z" />
    <path fill={STEER_COLOR[0]} d="M0-98l22 24H10v16h-20v-16h-12z" />
    <path fill={STEER_COLOR[1]} d="M92-34L66-54v10q-18 0-22 14l14 6q4-6 8-6v12z" />
  </svg>
);

function Hog({ state, view, seat }: Props & { seat: number }) {
  const hog = view.hogs[seat];
  if (!hog) return null;
  const up = seat === view.seat;
  const away = hog.row - (view.hogs[view.seat]?.row ?? 0);
  // Who shares a square stands beside the one who throws, to the left and right in turn.
  const here = view.hogs.filter(({ row, col }) => row === hog.row && col === hog.col);
  const lead = here.indexOf(view.hogs[view.seat] ?? hog);
  const place = here.indexOf(hog) - Number(lead >= 0 && lead < here.indexOf(hog));
  const beside = (place % 2 ? 1 : -1) * (0.55 + 0.34 * Math.floor(place / 2));
  const aside = up ? 0 : lead >= 0 ? beside : (place - (here.length - 1) / 2) * 0.34;
  const won = view.won?.includes(seat);
  const hidden = (hog.out && !up) || away < -1 || away > SEEN.before - 1;
  const look = classes('hog', up && 'up', !up && 'waits', hidden && 'hidden', hog.shield > 0 && 'shielded');
  const act = won ? 'party' : view.act?.seat === seat ? view.act.kind : 'idle';
  return (
    <div class={look} style={{ '--k': away, '--x': hog.col + aside, '--tint': colorOf(state, seat) }}>
      {up && !state.over && state.cur === seat && !view.act && ARROWS}
      <i class="shade" />
      <div key={view.act?.seat === seat ? view.act.id : 0} class={classes('body', act)}>
        <i class={`figure hog-${seat}`} />
        <b>{seat + 1}</b>
        {range(1, hog.shield).map((bubble) => (
          <i key={bubble} class="bubble" />
        ))}
      </div>
      {up && !state.over && <span>{nameOf(state, seat)}</span>}
    </div>
  );
}

/** The road from behind the one who throws. Rows and hedgehogs are placed by the style sheet. */
function RoadView({ state, view }: Props) {
  const here = view.hogs[view.seat]?.row ?? 0;
  const rows = range(here - SEEN.behind, here + SEEN.before);
  return (
    <div class={classes('za-flat', view.won && 'won')}>
      <div key={`${view.seat} ${state.seed} ${state.hazards}`} class="track">
        {rows.map((row) => (
          <Lane
            key={row}
            row={rowAt(state, row)}
            clock={view.clock}
            away={row - here}
            glow={state.glow && !state.over}
            finish={row === state.finishRow}
          />
        ))}
        {view.hogs.map((_, seat) => (
          <Hog key={seat} state={state} view={view} seat={seat} />
        ))}
      </div>
      {view.won && <div class="leaves">{LEAVES}</div>}
    </div>
  );
}

/** A dart's own frame is for its score; the road follows in the next. */
export const FlatView = (props: Props) => (
  <Trailing>
    <RoadView {...props} />
  </Trailing>
);
