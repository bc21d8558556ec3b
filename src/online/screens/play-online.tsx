/*
 * Draws the sheet where a player picks a friend to invite to a game, or looks somebody up by
 * username and adds them. On opening it loads the online data, and a player without a username is
 * sent to the name sheet with a callback that leads back here with the same game. Friends and
 * search results share one kind of row, which offers an invitation to a friend and adding to
 * anybody else. The invite callback is passed down unchanged from the sheet to each row.
 */
import { Search, UserPlus } from 'lucide';
import { useEffect, useRef, useState } from 'preact/hooks';
import { errorMessage } from '../../common/guard';
import { dotted } from '../../common/wording';
import { toast } from '../../host/toast';
import {
  addOnlineFriend,
  findPlayers,
  loadOnline,
  type OnlinePerson,
  onlineFriends,
  ownProfile,
} from '../../service/online-profile';
import { Icon } from '../../ui/icon';
import type { GameToPlay } from '../invitations';
import { Badge, Layer } from './layer';
import { hideSheet, sheet } from './sheet';

/**
 * Shorter texts are answered on the spot and never reach findPlayers.
 */
const LEAST = 3;
const FOCUS_MS = 200;

interface RowProps {
  person: OnlinePerson;
  invite(person: OnlinePerson): void;
}

function PersonRow({ person, invite }: RowProps) {
  const { id, name, username, avg } = person;
  const [adding, setAdding] = useState(false);
  // Either source is enough. The flag comes with the person as found, while the friends list is
  // read again at each render, so a search result can turn into an Invite row without a new search
  // once the list holds its id.
  const isFriend = person.friend || onlineFriends().some((friend) => friend.id === id);
  // Failures end in a toast and don't leave this function, so the last line enables the button
  // again in both cases. Until then the disabled button stops a second request.
  async function add(): Promise<void> {
    setAdding(true);
    try {
      await addOnlineFriend(person);
      toast(`${name} added as a friend`);
    } catch (error) {
      toast(errorMessage(error));
    }
    setAdding(false);
  }
  // The title is the username, or the name when there is none. An average of 54.26 reads "54.3
  // avg", and 0 reads "new player".
  return (
    <li class="onl-person">
      <Badge name={name} />
      <div>
        <b>{username ? `@${username}` : name}</b>
        {username && <small>{dotted(name, avg > 0 ? `${avg.toFixed(1)} avg` : 'new player')}</small>}
      </div>
      {isFriend ? (
        <button type="button" class="pl-btn" aria-label={`Invite ${name}`} onClick={() => invite(person)}>
          Invite
        </button>
      ) : (
        <button type="button" class="pl-btn ghost" disabled={adding} onClick={() => void add()}>
          {!adding && <Icon of={UserPlus} />}
          {adding ? 'Adding…' : 'Add friend'}
        </button>
      )}
    </li>
  );
}

/**
 * Either a line of text or a list, told apart by which property is present. The list is never
 * empty, because find() turns an empty result into text.
 */
type Found = { text: string; bad?: boolean } | { people: OnlinePerson[] };

function FindFriend({ first, invite }: { first: boolean; invite(person: OnlinePerson): void }) {
  const [found, setFound] = useState<Found | null>(null);
  const field = useRef<HTMLInputElement>(null);
  // Number of the latest search. It lives in a ref because a change to it needs no new render.
  const search = useRef(0);

  // The field takes the focus by itself only when there are no friends to choose from. Otherwise
  // the timer is undefined, which clearTimeout ignores.
  useEffect(() => {
    const focus = first ? setTimeout(() => field.current?.focus(), FOCUS_MS) : undefined;
    return () => clearTimeout(focus);
  }, [first]);

  async function find(): Promise<void> {
    const text = (field.current?.value ?? '').trim().replace(/^@+/, '');
    // Counted before the length check, so a text that is too short also outdates a search still
    // under way.
    const mine = ++search.current;
    if (text.length < LEAST) {
      setFound({ text: 'Type their full @username.' });
      return;
    }
    setFound({ text: 'Looking…' });
    const nobody = `Nobody is @${text.toLowerCase()}. Ask them for their exact username: it’s on their profile under You.`;
    // Both outcomes become a Found. A rejection would otherwise go unhandled, because the form
    // doesn't wait for find().
    const answer = await findPlayers(text).then(
      (people): Found => (people.length > 0 ? { people } : { text: nobody }),
      (error): Found => ({ text: errorMessage(error), bad: true }),
    );
    // If search 1 answers after search 2 has begun, its number 1 no longer equals 2 and the answer
    // is dropped.
    if (mine === search.current) setFound(answer);
  }

  return (
    <form
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void find();
      }}
    >
      <p class="onl-label">{first ? 'FIND A FRIEND' : 'ADD A NEW FRIEND'}</p>
      <div class="onl-find">
        <label class="onl-field">
          <span>@</span>
          <input
            ref={field}
            placeholder="their username"
            aria-label="Their username"
            autocomplete="off"
            autocapitalize="none"
            autocorrect="off"
            spellcheck={false}
            enterkeyhint="search"
            onInput={({ currentTarget: input }) => {
              // The label already shows an @. The value is written only when there is one to
              // remove, since writing it can move the caret.
              if (input.value.startsWith('@')) input.value = input.value.replace(/^@+/, '');
            }}
          />
        </label>
        <button type="submit" class="pl-btn ghost">
          <Icon of={Search} />
          Find
        </button>
      </div>
      {found && 'text' in found && <p class={`onl-status ${found.bad ? 'bad' : ''}`}>{found.text}</p>}
      {found && 'people' in found && (
        <ul class="onl-people">
          {found.people.map((person) => (
            <PersonRow key={person.id} person={person} invite={invite} />
          ))}
        </ul>
      )}
    </form>
  );
}

interface PlayOnlineProps {
  game: GameToPlay;
  invite(person: OnlinePerson): void;
}

export function PlayOnlineSheet({ game, invite }: PlayOnlineProps) {
  const [failure, setFailure] = useState('');
  const username = ownProfile()?.username;
  const friends = onlineFriends();
  // The callback puts the same game back on screen once a name is saved.
  const pickName = () => (sheet.value = { at: 'name', saved: () => (sheet.value = { at: 'main', game }) });

  useEffect(() => {
    // Remembers which sheet this is by identity. If the player has closed it or moved on before
    // loading ends, the name sheet must not open over what they chose. Using peek reads the signal
    // without subscribing to it.
    const mine = sheet.peek();
    loadOnline().then(
      () => sheet.peek() === mine && !ownProfile()?.username && pickName(),
      (error) => setFailure(errorMessage(error)),
    );
  }, []);

  return (
    <Layer id="onl-sheet" title="Play online" close={hideSheet}>
      {!username && <p class={`onl-status ${failure ? 'bad' : ''}`}>{failure || 'Loading…'}</p>}
      {username && (
        <>
          <p class="onl-text">
            {game.title || 'This game'} against a friend on their own board, anywhere. You’re{' '}
            <button type="button" class="onl-link" onClick={pickName}>
              @{username}
            </button>
            .
          </p>
          {friends.length > 0 && (
            <>
              <p class="onl-label">YOUR FRIENDS</p>
              <ul class="onl-people">
                {friends.map((person) => (
                  <PersonRow key={person.id} person={person} invite={invite} />
                ))}
              </ul>
            </>
          )}
          <FindFriend first={friends.length === 0} invite={invite} />
        </>
      )}
    </Layer>
  );
}
