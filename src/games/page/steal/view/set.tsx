/*
 * Draws the pieces of the set as elements: the money board, the sign, the flat wall with the
 * banker's offer over it, and the cards for the next player and an opened box. They hold no state
 * of their own and follow the shown state and the display values. The wall turns the state into
 * one slot per box, as the seat in turn may see it, and lays the offer on top while there is a
 * call. Only the card for the next player acts on the game.
 */
import { at } from '../../../../common/lists';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { useTrailing } from '../../../../ui/trailing';
import type { Call } from '../display';
import type { Game } from '../game';
import { pool, wall } from '../logic';
import { label, money, RED_FROM, VALUES } from '../money';
import type { StealPlayer, StealState, WallSlot } from '../state';
import { first, ownTag, stageText } from '../words';

interface SetProps {
  game: Game;
  state: StealState;
}

/** One half of the money board: an amount goes dark with its box. */
export function Ladder({ state: { boxes, open }, red }: { state: StealState; red: boolean }) {
  // `boxes` and `open` share their index. Amounts are matched by value, which relies on no two
  // boxes holding the same one: otherwise opening either would darken both.
  const gone = new Set(boxes.filter((_, index) => open[index]));
  // The comparison with RED_FROM is made first and its outcome is matched with `red`, so RED_FROM
  // itself belongs to the red half.
  return (
    <ol class={classes('st-ladder', red && 'red')}>
      {VALUES.filter((value) => value >= RED_FROM === red).map((value) => (
        <li key={value} class={classes(gone.has(value) && 'gone')}>
          <span>{label(value)}</span>
        </li>
      ))}
    </ol>
  );
}

export function Sign({ game }: { game: Game }) {
  const line = useTrailing(game.display.line.value);
  return (
    <div class="st-sign" role="status">
      <Fit>
        <span>{line.toUpperCase()}</span>
      </Fit>
    </div>
  );
}

interface BoxProps {
  number: number;
  slot: WallSlot;
  /** Whoever is up. */
  player: StealPlayer;
  online: boolean;
  look: string;
}

function Box({ number, slot: { open, label: amount, red, seat, holder }, player, online, look }: BoxProps) {
  // A holder's name goes before the seat's own tag. A box that is neither gets false, and no tag
  // is drawn.
  const tag = holder ? first(holder) : seat && ownTag(player, online);
  // The slot carries its amount even while shut, so both the label and the red class must stay
  // behind `open`. The key makes the amount a new element instead of a changed text, so a style
  // that animates its arrival can run.
  return (
    <li
      class={classes('st-box', open && 'open', open && red && 'red', seat && 'own', look)}
      style={{ '--seat': player.color }}
    >
      <i />
      {open ? <b key="amount">{amount}</b> : <b>{number}</b>}
      {tag && <small style={{ background: holder?.color }}>{tag}</small>}
    </li>
  );
}

export function Wall({ game, state }: SetProps) {
  const { call } = game.display;
  const opened = game.display.opened.value;
  const player = at(state.players, state.cur);
  // In the final, every box outside this list is marked out. Those opened since the stage was last
  // set are kept in, so a box doesn't drop out at the moment it is revealed.
  const inFinal = player.phase === 'final' ? [player.own, ...pool(state), ...opened] : null;
  return (
    <div class={classes('st-wall', inFinal && 'final', call.value && 'dim')}>
      <ol>
        {wall(state).map((slot, index) => {
          const number = index + 1;
          // Only the latest opening is fresh: after boxes 4 and 9, that is 9.
          const look = classes(opened.at(-1) === number && 'fresh', inFinal && !inFinal.includes(number) && 'out');
          return <Box key={number} number={number} slot={slot} player={player} online={game.online} look={look} />;
        })}
      </ol>
      {call.value && <Offer {...call.value} />}
    </div>
  );
}

/**
 * A null amount means that the phone is ringing; the figure and its box appear together once it is
 * known.
 */
const Offer = ({ amount, box }: Call) => (
  <div class={classes('st-offer', amount === null && 'ringing')}>
    <Phone />
    <small>{amount === null ? 'The banker is calling' : 'The banker offers'}</small>
    {amount !== null && <strong>{money(amount)}</strong>}
    {amount !== null && <span>{`for box ${box}`}</span>}
  </div>
);

const Phone = () => (
  <svg class="st-phone" viewBox="0 0 100 72" aria-hidden="true">
    <path d="M22 36 Q50 22 78 36 L90 66 Q50 76 10 66Z" fill="#c4152c" />
    <path d="M14 58 Q50 66 86 58 L90 66 Q50 76 10 66Z" fill="#7c0a1a" />
    <circle cx="50" cy="49" r="13" fill="#f7d98a" />
    <circle cx="50" cy="49" r="13" fill="none" stroke="#7c0a1a" stroke-width="4" stroke-dasharray="3.4 3.4" />
    <circle cx="50" cy="49" r="5" fill="#c4152c" />
    <path
      class="handset"
      d="M8 30 Q4 8 50 7 Q96 8 92 30 Q82 36 74 31 L73 23 Q50 18 27 23 L26 31 Q18 36 8 30Z"
      fill="#ef3048"
    />
  </svg>
);

/** Announces who throws next. A tap, or their first dart, ends it. */
export function NextUp({ game, state }: SetProps) {
  const player = at(state.players, state.cur);
  // The value serves only as a switch here. `callUp` stages the new player before setting it, so
  // the name drawn from `state` is already theirs.
  if (game.display.nextUp.value === null) return null;
  return (
    <button type="button" class="st-next" style={{ '--seat': player.color }} onClick={() => game.passOn()}>
      <small>Next up</small>
      <b>{first(player).toUpperCase()}</b>
      <span>{stageText(state)}</span>
    </button>
  );
}

/** What has just come out of a box, where the set is too small to read it. */
export function PopUp({ game, state }: SetProps) {
  const box = game.display.opened.value.at(-1);
  // Boxes count from 1, so a missing number can only mean that none has been opened. The shown
  // state must have the box open as well, which `openBox` sees to before it adds the number.
  if (!box || !state.open[box - 1]) return null;
  const value = at(state.boxes, box - 1);
  // Keyed by box, so a second opening gets a new element rather than new text in the old one.
  return (
    <div key={box} class={classes('st-popup', value >= RED_FROM && 'red')}>
      <small>{`Box ${box}`}</small>
      <b>{label(value)}</b>
    </div>
  );
}
