// The line-up and the ways to add to it, for Who's playing and Match.
import './players.css';
import { Bot, Globe, Plus, UserPlus, X } from 'lucide';
import { hasService } from '../../../common/api';
import { cutName, firstName, initials, isDefaultName } from '../../../common/names';
import { playedOnline } from '../../../host/game-table';
import { toast } from '../../../host/toast';
import { account, othersNotice, playerId, signInNotice } from '../../../service/account';
import { friends } from '../../../service/friends';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { setLineup } from '../../players/lineup';
import {
  addGuest,
  addOpponent,
  type Lineup,
  type LineupSeat,
  linkedSeat,
  NAME_LENGTH,
  replaceSeat,
  typeName,
} from '../../players/seats';
import { isOwn, seats, unseat } from './lineup';
import { nextLevel, withComputer } from './seats';

/**
 * Counted after friends who already play are left out: with ten friends and one of them seated,
 * nine are free and eight get a chip.
 */
const MOST_FRIENDS = 8;

/**
 * The player's own seat is tested first, so that it gets its own wording and notice before the
 * test for linked seats. A seat that passes none of the tests is described as a guest.
 */
function statusOf(seat: LineupSeat): string {
  if (isOwn(seat)) return signInNotice.value ?? 'You · stats saving';
  if (seat.t === 'linked') return othersNotice.value ?? 'Signed in · stats saving';
  if (seat.t === 'cpu') return 'Computer · tap to change level';
  if (seat.t === 'online') return `Online · ${window.plixOnline?.ready() ? 'connected' : 'not connected'}`;
  return 'Guest · no stats saved';
}

/**
 * Cancelling the prompt gives no text and a name of blanks is trimmed to nothing; either way the
 * line-up stays as it is.
 */
function rename(seat: LineupSeat, index: number): void {
  // A default name is not put into the field, so a real one can be typed without clearing it
  // first.
  const typed = prompt('Player name', isDefaultName(seat.name) ? '' : seat.name)?.trim();
  if (typed) setLineup(typeName(seats.value, max, index, seat, cutName(typed, NAME_LENGTH)));
}

/**
 * Taps work on the words of computers and guests only; for linked and online seats `change` is
 * null and the words are a plain paragraph. With `only` set there is no remove button, so the last
 * seat shown cannot be taken away here.
 */
function Seat({ seat, index, only }: { seat: LineupSeat; index: number; only: boolean }) {
  const changeLevel = () => setLineup(replaceSeat(seats.value, index, nextLevel(seat)));
  const change = seat.t === 'cpu' ? changeLevel : seat.t === 'guest' ? () => rename(seat, index) : null;
  const words = (
    <>
      <b>{seat.name}</b>
      <small>{statusOf(seat)}</small>
    </>
  );
  return (
    <li class={classes('p-seat', seat.t, isOwn(seat) && 'own')}>
      <span class="p-badge">{initials(seat.name)}</span>
      {change ? (
        <button type="button" onClick={change}>
          {words}
        </button>
      ) : (
        <p>{words}</p>
      )}
      {!only && (
        <button type="button" class="p-unseat" aria-label={`Remove ${seat.name}`} onClick={() => unseat(index)}>
          <Icon of={X} />
        </button>
      )}
    </li>
  );
}

function Friends({ lineup }: { lineup: Lineup }) {
  // Friends are matched to seats by id, not by name, so two friends of the same name stay apart.
  const free = friends.value
    .filter(({ id }) => !lineup.some(({ player_id }) => player_id === id))
    .slice(0, MOST_FRIENDS);
  // Without this the heading would stand above an empty row.
  if (free.length === 0) return null;
  return (
    <div class="p-friends">
      <p>Add a friend</p>
      {free.map((friend) => (
        <button
          key={friend.id}
          type="button"
          class="pl-chip"
          onClick={() => setLineup([...seats.value, linkedSeat(friend)])}
        >
          {firstName(friend.name)}
        </button>
      ))}
    </div>
  );
}

/**
 * The Friend button seats nobody: it shows this text as a toast, and the chips do the adding. The
 * account is tested first, so a player who is signed out is told to sign in whatever the list of
 * friends holds.
 */
function friendHint(): string {
  if (!account.value) return 'Sign in to add friends';
  return friends.value.length > 0
    ? 'Tap a friend below to add them'
    : 'Friends show here after they’ve played with you';
}

interface SeatListProps {
  game: { key: string; title: string; max: number };
  /** Match has no need of the hint at friends. */
  compact?: boolean;
}

/** Of the game that the list was last shown for: by the time an invitation is answered, it may be another one. */
let max = 0;

/**
 * Adding a guest, a computer or a friend builds a new line-up and hands it to setLineup. Those
 * ways disappear once the game is full, which is why their handlers do not test the limit.
 */
export function SeatList({ game, compact }: SeatListProps) {
  max = game.max;
  // The cut keeps the head of the line-up, so an index in `shown` also fits `seats.value`. With
  // six seats and a game for four, the last two are not drawn but stay in the line-up.
  const shown = seats.value.slice(0, max);
  const playOnline = () =>
    window.plixOnline?.open({
      key: game.key,
      title: game.title,
      // Runs when an opponent is handed over, so the line-up, the limit and the player's id are
      // read then and not at the tap on the button.
      addSeat: (opponent) => setLineup(addOpponent(seats.value, max, opponent, playerId())),
    });
  // The key joins place and type: a guest replaced by a computer gets new elements, while a rename
  // or a new level updates those that are there.
  return (
    <>
      <ul class="p-seats p-card">
        {shown.map((seat, index) => (
          <Seat key={`${index}-${seat.t}`} seat={seat} index={index} only={shown.length === 1} />
        ))}
      </ul>
      {shown.length < max && (
        <>
          <div class="p-add">
            <button type="button" onClick={() => setLineup(addGuest(seats.value))}>
              <Icon of={Plus} />
              <b>{compact ? 'Player' : 'Guest'}</b>
              <small>{compact ? 'Guest' : 'No stats saved'}</small>
            </button>
            <button type="button" onClick={() => setLineup(withComputer(seats.value))}>
              <Icon of={Bot} />
              <b>Computer</b>
              <small>Easy to Pro</small>
            </button>
            {!compact && hasService() && (
              <button type="button" onClick={() => toast(friendHint())}>
                <Icon of={UserPlus} />
                <b>Friend</b>
                <small>Stats carry over</small>
              </button>
            )}
          </div>
          <Friends lineup={shown} />
        </>
      )}
      {/* In a full game somebody gives way, as the opponent has to play. */}
      {window.plixOnline && playedOnline(game.key) && (
        <button type="button" class="p-globe" onClick={playOnline}>
          <Icon of={Globe} />
          Play someone online
        </button>
      )}
    </>
  );
}
