// The ways to a seat besides typing a name: friends, remembered guests and phones.
import { Check, X } from 'lucide';
import { useState } from 'preact/hooks';
import { firstName, initials } from '../../../common/names';
import { friends, type Person } from '../../../service/friends';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { forgetGuest, guestNames, lineup, meSeat, setLineup } from '../../players/lineup';
import { guestSeat, hasRoom, isSeated, type LineupSeat, linkedSeat, togglePerson } from '../../players/seats';
import { CodeTile, joinAddress } from '../phone-code';
import { answerFriendAsk, currentJoin, friendAsk } from './join';
import { withSeatBack } from './name-field';

/**
 * A chip is in one of four states: seated, able to take back a seat that was typed over, free to
 * join, or without room. Only the last is faded, and the button still responds then, leaving the
 * outcome to `togglePerson`.
 */
function PersonChip({ person, max }: { person: LineupSeat; max: number }) {
  const all = lineup.value;
  const seated = isSeated(all, max, person);
  // Getting the old seat back comes before toggling. Otherwise somebody whose name was typed over
  // would be treated as a newcomer, and might find no room although their own card is still there.
  const back = seated ? null : withSeatBack(all, max, person);
  const isGuest = person.t === 'guest';
  return (
    <li class={classes('m-person', person.t, seated && 'on', !seated && !back && !hasRoom(all, max) && 'm-faded')}>
      <button type="button" aria-pressed={seated} onClick={() => setLineup(back ?? togglePerson(all, max, person))}>
        <span class="m-avatar" aria-hidden="true">
          {initials(person.name)}
        </span>
        {seated && <Icon of={Check} />}
        {isGuest ? person.name : firstName(person.name)}
      </button>
      {isGuest && (
        <button
          type="button"
          class="m-dismiss"
          aria-label={`Forget ${person.name}`}
          onClick={() => forgetGuest(person.name)}
        >
          <Icon of={X} />
        </button>
      )}
    </li>
  );
}

/**
 * The player's own chip shows only while they have no seat among the first `max`, whereas friends
 * and guests keep theirs when seated. With nobody to offer, the heading goes too.
 */
export function QuickAdd({ max }: { max: number }) {
  const own = meSeat();
  // Without a chip, a player who removed their own seat could only get it back by signing in again.
  const unseated = own && !isSeated(lineup.value, max, own) ? [own] : [];
  // The order here is the order on screen: the player, friends, then remembered guests. The key
  // falls back on the name for a seat that has no `player_id`.
  const people = [...unseated, ...friends.value.map(linkedSeat), ...guestNames.value.map(guestSeat)];
  if (people.length === 0) return null;
  return (
    <section class="m-quick">
      <p class="q-label">QUICK ADD</p>
      <ul>
        {people.map((person) => (
          <PersonChip key={person.player_id ?? person.name} person={person} max={max} />
        ))}
      </ul>
    </section>
  );
}

/** Below the list of players, which it must neither cover nor scroll away. */
export function FriendAsk() {
  // Holds the person and not just a flag, so only the question that was answered shows as busy. If
  // the list moves on while the service is still working, the next person's buttons are ready at
  // once.
  const [asked, setAsked] = useState<Person | null>(null);
  // Takes the head of the list, which is its oldest entry. The others wait, and each comes up when
  // the one before it has been removed.
  const [person] = friendAsk.value;
  if (!person) return null;
  const busy = asked === person;
  function add(): void {
    // The first test stops a second tap from sending the request twice. The second is for the type
    // checker, which does not carry the early return above into a function declaration.
    if (busy || !person) return;
    setAsked(person);
    // On a refusal `answerFriendAsk` leaves the person in the list, so clearing `asked` turns the
    // button back into "Add friend" for another try.
    void answerFriendAsk(person, true).then(() => setAsked(null));
  }
  // The key makes a new section for each person, so nothing in the page carries over from one
  // question to the next.
  return (
    <section key={person.id} class="m-ask">
      <p>
        <b>Add {firstName(person.name)} as a friend?</b>
        <small>Next time add them with one tap, signed in with their stats saving.</small>
      </p>
      <button type="button" class="pl-btn ghost" onClick={() => answerFriendAsk(person, false)}>
        Not now
      </button>
      <button type="button" class={classes('pl-btn', busy && 'm-faded')} onClick={add}>
        {busy ? 'Please wait…' : 'Add friend'}
      </button>
    </section>
  );
}

/**
 * `opened` is null until a code for this game has been asked for, and its code is empty when the
 * service gave none. Both show dashes. Only the first hyphen becomes a space, so "AB-12" reads "AB
 * 12".
 */
export function JoinCard() {
  const opened = currentJoin.value;
  return (
    <section class="m-join">
      <CodeTile opened={opened} offline="GUESTS ONLY" />
      <div>
        <p class="q-label">SCAN TO JOIN</p>
        <h3>Sign in with your phone</h3>
        <small>
          Scan with a phone camera to play signed in with stats saving. Or go to {joinAddress(opened)} ·{' '}
          <b>{opened?.code.replace('-', ' ') || '— —'}</b>
        </small>
      </div>
    </section>
  );
}
