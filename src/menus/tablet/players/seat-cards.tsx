/*
 * Draws one card for each seat that plays in the game, followed by the tiles that add a computer
 * or a guest. The cards hold no state of their own: they read the `lineup` signal, and each button
 * works out a new line-up with a helper from `seats` and hands it to `setLineup`, which brings the
 * redraw. Names take another path, through `NameField`, which notes in `typedOver` whose seat was
 * typed over. The list needs that note to keep a card in place while its seat changes kind.
 */
import { Bot, Plus, X } from 'lucide';
import { NO_FIGURE } from '../../../common/wording';
import { othersNotice, playerId, signInNotice } from '../../../service/account';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { lineup, setLineup } from '../../players/lineup';
import {
  addCpu,
  addGuest,
  CPU_LEVELS,
  cpuSeat,
  hasRoom,
  type LineupSeat,
  levelName,
  removeSeat,
  replaceSeat,
} from '../../players/seats';
import { Segments } from '../parts';
import { NameField, type SeatProps, typedOver } from './name-field';

/**
 * Pairs of value and text, the shape that `Segments` takes. They are made once, as the levels do
 * not change.
 */
const LEVEL_CHOICES = CPU_LEVELS.map((level) => [level, levelName(level)] as const);

/**
 * The number is the place in the line-up, not a count of guests: a guest in the third seat is G3
 * even when the first two are signed in.
 */
function avatarText({ t, init }: LineupSeat, index: number): string | undefined {
  if (t === 'cpu') return 'CPU';
  return t === 'guest' ? `G${index + 1}` : init;
}

/** The online opponent is there, and waits for the start. */
const isConnected = ({ t, player_id }: LineupSeat): boolean =>
  t === 'online' && !!window.plixOnline?.ready() && window.plixOnline.peer()?.id === player_id;

/**
 * The order of the tests matters: only a linked seat gets as far as the notices. A notice replaces
 * the average, because "saving" would contradict it. A computer's seat also gets the guest line
 * here, but its card does not show it.
 */
function seatLine(seat: LineupSeat): string {
  const { t, avg } = seat;
  if (t === 'online') return isConnected(seat) ? 'Online · connected' : 'Online · not connected';
  if (t !== 'linked') return 'Guest · stats not saved';
  const notice = seat.player_id === playerId() ? signInNotice : othersNotice;
  if (notice.value) return notice.value;
  return avg && avg !== NO_FIGURE ? `Signed in · avg ${avg} · saving` : 'Signed in · stats saving';
}

function SeatCard({ seat, index, max }: SeatProps) {
  // Reads the line-up at the moment of the tap, so changes made to other seats since the last draw
  // are kept.
  const become = (next: LineupSeat) => setLineup(replaceSeat(lineup.value, index, next));
  const line = seatLine(seat);
  const unsaved = seat.t === 'linked' && signInNotice.value !== null;
  return (
    <li class={classes('m-seat', seat.t, isConnected(seat) && 'connected', unsaved && 'unsaved')}>
      <span class="m-avatar">{avatarText(seat, index)}</span>
      {seat.t === 'cpu' ? <b>Computer</b> : <NameField seat={seat} index={index} max={max} line={line} />}
      <button
        type="button"
        class="m-dismiss"
        aria-label={`Remove ${seat.name}`}
        onClick={() => setLineup(removeSeat(lineup.value, index))}
      >
        <Icon of={X} />
      </button>
      {seat.t === 'cpu' && (
        <Segments options={LEVEL_CHOICES} current={seat.level} set={(level) => become(cpuSeat(level))} />
      )}
    </li>
  );
}

/**
 * Seats beyond `max` stay in the line-up and are not drawn. A card's key is its index with the
 * kind of seat it had before any typing. A linked player in the first seat who is typed over
 * becomes a guest, yet the key remains "0-linked". With the new kind in the key, the field would
 * be replaced in the middle of a word and lose the keyboard.
 */
export function SeatCards({ max }: { max: number }) {
  const all = lineup.value;
  const seats = all.slice(0, max);
  return (
    <ul class={classes('m-seats', [1, 2].includes(seats.length) && 'few')}>
      {seats.map((seat, index) => (
        <SeatCard key={`${index}-${(typedOver.get(seat) ?? seat).t}`} seat={seat} index={index} max={max} />
      ))}
      {hasRoom(all, max) && (
        <li key="cpu">
          <button type="button" class="m-add-seat" onClick={() => setLineup(addCpu(all, max))}>
            <Icon of={Bot} />
            <b>+ CPU</b>
            <small>Play the computer</small>
          </button>
        </li>
      )}
      {all.length < max && (
        <li key="guest">
          <button type="button" class="m-add-seat" onClick={() => setLineup(addGuest(all))}>
            <Icon of={Plus} />
            <b>Guest</b>
            <small>No stats saved</small>
          </button>
        </li>
      )}
    </ul>
  );
}
