/*
 * Lays out everything around the set: who is up, the players, both halves of the money board, the
 * visit, the answer to the banker and the tools. Two states run through it. `state` is what has
 * been revealed and drives the board and the answer, while `task` is what is being asked for now
 * and drives the name, the status and the count. They can differ while a show is playing, so a
 * part must read the one that suits it. Taps go back through the game or the bridge, and the new
 * picture comes from the display values that the show writes.
 */
import { type Bed, REGULATION_MM } from '../../../../common/board';
import { BULL, MISS, shotLabel } from '../../../../common/dart';
import { at } from '../../../../common/lists';
import { cutName } from '../../../../common/names';
import { classes } from '../../../../ui/classes';
import { Dartboard } from '../../../../ui/dartboard';
import { Fit } from '../../../../ui/fit';
import { Tool } from '../../../../ui/tool';
import { Instant, Trailing } from '../../../../ui/trailing';
import { type Slot, VisitSlots } from '../../../../ui/visit-slots';
import { missByHand, undoByHand } from '../../../bridge';
import type { Game } from '../game';
import { boxesLeft, side } from '../logic';
import { money } from '../money';
import type { StealPlayer, StealState } from '../state';
import { first, stageText } from '../words';
import { Ladder, NextUp, PopUp, Sign, Wall } from './set';

interface HudProps {
  game: Game;
  /**
   * Drawn as what has been revealed so far; `game.state` may already be ahead of it.
   */
  state: StealState;
}

/**
 * Two per cent more than the regulation measure of the double, which leaves a narrow margin beyond
 * it.
 */
const BOARD_RIM = REGULATION_MM.double * 1.02;

interface TaskProps {
  game: Game;
  /**
   * The state whose player is asked to act, not necessarily the one that the set is showing.
   */
  task: StealState;
}

function statusOf({ game, task }: TaskProps): string {
  const { phase } = at(task.players, task.cur);
  if (phase === 'offer') return 'THE BANKER IS CALLING';
  // The boxes are counted in the shown state, so the status can't give away an opening that is
  // still to be played. The task itself serves only until something is shown.
  return phase === 'done' ? 'FINISHED' : stageText(task, boxesLeft(game.display.state.value ?? task));
}

function Who({ game, task }: TaskProps) {
  const { name, color } = at(task.players, task.cur);
  return (
    <section class="pl-panel st-who" style={{ '--seat': color }}>
      <i>{cutName(name, 2).toUpperCase()}</i>
      <div>
        <Fit>{name}</Fit>
        <small>{statusOf({ game, task })}</small>
      </div>
    </section>
  );
}

/** In a narrow place, each part has a line of its own. */
function standing({ result, own, offers }: StealPlayer): string[] {
  // A result replaces box and offers altogether.
  if (result) return [money(result.amount)];
  // Only the latest offer is listed. A player with box 7 and two offers gets "BOX 7" and the
  // second amount; with no offers yet, the slice is empty and the box stands alone.
  return own === null ? ['—'] : [`BOX ${own}`, ...offers.slice(-1).map(money)];
}

function Players({ game, state, cur }: HudProps & { cur: number }) {
  const { open, mode } = state;
  if (state.players.length < 2) return null;
  // What a player has won shows as soon as their box is open, and not before.
  const players = state.players.map((player, seat) => {
    // The result comes from the game's latest state, but `open` above comes from the shown one.
    // Taking both from the latest state would tell the winnings before the box opens.
    const { result = null } = game.state?.players[seat] ?? {};
    // Box 12 is looked up at `open[11]`. Without a result the index is -1, which finds nothing, so
    // the player counts as still playing.
    return { ...player, result: open[(result?.box ?? 0) - 1] ? result : null };
  });
  return (
    <ol class={classes('st-players', players.length > 4 && 'many')}>
      {players.map((player, seat) => (
        <li
          key={seat}
          class={classes('pl-panel', seat === cur && mode !== 'over' && 'up', player.result && 'done')}
          style={{ '--seat': player.color }}
        >
          <Fit>{first(player)}</Fit>
          <small>
            {standing(player).map((part) => (
              <span key={part}>{part}</span>
            ))}
          </small>
        </li>
      ))}
    </ol>
  );
}

/** What is left to do. The offer is told by the banker first. */
function countOf({ game, task }: TaskProps): [label: string, figure: string | number] {
  const { phase, toOpen } = at(task.players, task.cur);
  // Null while the phone is still ringing, in which case the phase below decides what is counted.
  const amount = game.display.call.value?.amount;
  if (amount) return ['OFFER', money(amount)];
  if (phase === 'pick') return ['PICK A BOX', '1 DART'];
  // Once an offer is due the visit is over, so 0 stands here until the amount is known.
  if (phase === 'open' || phase === 'offer') return ['DARTS LEFT', phase === 'open' ? toOpen : 0];
  return phase === 'final' ? ['BOXES LEFT', 2] : ['DONE', '✓'];
}

function Visit({ game, task }: TaskProps) {
  const { darts, ended } = game.display.visit.value;
  // A dart with segment 0 takes the look of a miss; every other one is a hit.
  const slots = darts.map((dart): Slot => ({ label: shotLabel(dart), look: dart.segment ? 'hit' : 'miss' }));
  const [label, figure] = countOf({ game, task });
  return (
    <section class="st-visit">
      <VisitSlots darts={slots} ended={ended} />
      <p>
        <small>{label}</small>
        <b>
          <Instant>{figure}</Instant>
        </b>
      </p>
    </section>
  );
}

const halfFill = ({ segment, dark }: Bed): string => {
  // The bull is painted with the declining half, in line with the wording on the decline button.
  // `dark` only picks the shade, so neighbouring beds stay distinct within one answer's colour.
  if (segment === BULL || side(segment) === 'decline') return dark ? '#c9203a' : '#ef3d55';
  return dark ? '#1c9a5f' : '#3ecf8e';
};

/** How to answer the banker. The shares of the board are what a dart says; the buttons stand for it offline. */
function Answer({ game, state }: HudProps) {
  const call = game.display.call.value;
  const { phase } = at(state.players, state.cur);
  // Both must hold: an amount on the call, and a shown player who is in the offer phase. While the
  // phone rings the amount is null, and nothing can be answered yet.
  if (!call?.amount || phase !== 'offer') return null;
  // Set only when a computer is up. Returning here keeps the buttons and the board away from
  // people who have no say in its decision.
  if (call.thinking) {
    return (
      <section class="st-answer">
        <p class="st-thinking">
          {`${call.thinking} is thinking`}
          <i />
          <i />
          <i />
        </p>
      </section>
    );
  }
  // Null means that no clock is running, so 0 must be told apart from it and is still drawn. From
  // 10 down the clock is marked late.
  const left = game.secondsLeft.value;
  return (
    <section class="st-answer">
      {!game.online && (
        <button type="button" class="pl-btn st-yes" onClick={() => game.answer(true)}>
          ACCEPT<small>OR THROW LEFT HALF</small>
        </button>
      )}
      <figure>
        <Dartboard rim={BOARD_RIM} fill={halfFill} wire="#00000040" />
        <figcaption>Aim left half to accept · right half to decline</figcaption>
      </figure>
      {left !== null && (
        <p class={classes('st-clock', left <= 10 && 'late')}>
          <b>{left}</b>
          <small>
            AUTO
            <br />
            DECLINE
          </small>
        </p>
      )}
      {!game.online && (
        <button type="button" class="pl-btn st-no" data-main="now" onClick={() => game.answer(false)}>
          DECLINE<small>RIGHT HALF · BULL</small>
        </button>
      )}
    </section>
  );
}

/**
 * The miss is handed over as a callback, so the bridge decides when it is thrown. It then takes
 * the same path through `handleDart` with the shared MISS dart.
 */
const Tools = ({ game }: { game: Game }) => (
  <div class="pl-tools">
    <Tool label="UNDO" onClick={undoByHand} />
    <Tool label="MISS" onClick={() => missByHand(() => game.handleDart(MISS))} />
    <Tool label="HOW TO PLAY" onClick={() => (game.display.helpOpen.value = true)} />
  </div>
);

export function Hud({ game, state }: HudProps) {
  // Without a scene the wall is drawn as elements. With one, an empty room is left in its place
  // and the pop-up repeats the opened amount.
  const flat = !game.stage.scene.value;
  // Until the show has asked for something, the state itself is the task.
  const task = game.display.task.value ?? state;
  // Read from `state` rather than `task`, so the layout changes together with the boxes on view.
  const inFinal = at(state.players, state.cur).phase === 'final';
  return (
    <div class={classes('pl-hud st-hud', flat ? 'flat' : 'studio', inFinal && 'final')}>
      <Trailing>
        <Who game={game} task={task} />
      </Trailing>
      <Sign game={game} />
      <Trailing>
        <Players game={game} state={state} cur={task.cur} />
      </Trailing>
      <Ladder state={state} red={false} />
      {flat ? <Wall game={game} state={state} /> : <div class="st-room scene-room" />}
      <Ladder state={state} red />
      <footer class="st-foot">
        <Visit game={game} task={task} />
        <Answer game={game} state={state} />
        <Tools game={game} />
      </footer>
      {!flat && <PopUp game={game} state={state} />}
      <NextUp game={game} state={state} />
    </div>
  );
}
