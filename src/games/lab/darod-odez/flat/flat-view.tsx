/*
 * Draws the 2D board of a game in progress and of its end. A trailing copy of the view supplies
 * the robots, winners and running act, while turn, prices and names come straight from the newest
 * state. While the game runs, the thrower is drawn large on the bench beside the ring, and each
 * seat has a card on the shelf. At the end the ring goes and the bench takes the finalists.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { useTrailing } from '../../../../ui/trailing';
import { Confetti } from '../../kit/confetti';
import { colorOf, nameOf } from '../../kit/players';
import { score } from '../robot';
import type { OdezState } from '../state';
import type { OdezView } from '../view';
import { Figure } from './figure';
import { Ring } from './ring';

/** As many as a part costs, filled for those in the box. */
const Nuts = ({ bolts, price }: { bolts: number; price: number }) => (
  <span class="da-nuts">
    {range(1, price).map((nut) => (
      <i key={nut} class={classes(nut <= bolts && 'held')} />
    ))}
  </span>
);

/** A player's place on the shelf. */
function Card({ state, view, seat }: { state: OdezState; view: OdezView; seat: number }) {
  const robot = view.robots[seat];
  if (!robot) return null;
  const { act, winners } = view;
  const points = score(robot);
  // An up seat's card gets no act, because the bench plays it on the larger figure. After the end,
  // no card is up until the view has winners.
  const up = state.over ? winners.includes(seat) : seat === state.cur;
  return (
    <div class={classes('da-card', up && 'up')} style={{ '--player': colorOf(state, seat) }}>
      <header class="lk-said">
        <Fit>{nameOf(state, seat)}</Fit>
        <strong key={points}>{points}</strong>
      </header>
      <Figure robot={robot} color={colorOf(state, seat)} act={!up && act?.seat === seat ? act : null} />
      <footer>
        {robot.done && <em>ALIVE</em>}
        {robot.first && <em class="spark">SPARK</em>}
      </footer>
    </div>
  );
}

/** The thrower's robot, or in the end all of them, and then the winners'. */
function Bench({ state, view }: { state: OdezState; view: OdezView }) {
  const { cur, over } = state;
  const { act, winners, robots } = view;
  // With two robots and no winners yet this gives seats 0 and 1; once winners is [1], seat 1 alone
  // remains.
  const finalists = winners.length ? winners : [...robots.keys()];
  const seats = over ? finalists : [cur];
  return (
    <div class={classes('da-bench', winners.length > 0 && 'won')} style={{ '--player': colorOf(state, seats[0] ?? 0) }}>
      {seats.map((seat) => {
        const robot = robots[seat];
        const color = colorOf(state, seat);
        const acts = act?.seat === seat ? act : null;
        // Keyed by seat, so the thrower's figure stays mounted when the others join it at the end.
        return robot && <Figure key={seat} robot={robot} color={color} act={acts} happy={over} />;
      })}
      {!over && <Nuts bolts={robots[cur]?.bolts ?? 0} price={state.boltsAt} />}
    </div>
  );
}

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView({ state, view: newest }: { state: OdezState; view: OdezView }) {
  const view = useTrailing(newest);
  const { cur, over } = state;
  const { robots, winners } = view;
  // This is the robot as drawn; the ring's task below comes from the state, which may already be a
  // dart further on.
  const robot = robots[cur];
  return (
    <div class={classes('lk-duo da-flat', over && 'alone')}>
      {robot && !over && <Ring robot={robot} task={state.players[cur] ?? robot} pictures />}
      <div class="da-room">
        <div class={classes('da-shelf', `of-${robots.length}`)}>
          {[...robots.keys()].map((seat) => (
            <Card key={seat} state={state} view={view} seat={seat} />
          ))}
        </div>
        <Bench state={state} view={view} />
      </div>
      {winners.length > 0 && <Confetti color={colorOf(state, winners[0] ?? 0)} />}
    </div>
  );
}
