// Joining by QR: players with an account take a seat from their own phone.
import { computed, signal } from '@preact/signals';
import { get, hasService, isFinal } from '../../../common/api';
import { isHomeEdition, isOwnDevice } from '../../../common/edition';
import { firstName } from '../../../common/names';
import { running } from '../../../host/session';
import { toast } from '../../../host/toast';
import { account, playerId } from '../../../service/account';
import { befriend, friends, type Person, parsePeople } from '../../../service/friends';
import { lineup, setLineup, storedLineup } from '../../players/lineup';
import { addJoined } from '../../players/seats';
import { titleOf } from '../../settings/chosen';
import { pickGame, pickState } from '../navigation';
import { openPhoneCode, type PhoneCode } from '../phone-code';
import { poll } from '../poll';

const POLL_MS = 2500;
const RETRY_MS = 15_000;

interface Join extends PhoneCode {
  /** The title of the game it was opened for. */
  game: string;
  /** Who has had a seat under this code. The service goes on listing them after they were taken out by hand. */
  seated: Set<string>;
  /** Who has been offered as a friend. */
  offered: Set<string>;
}

export const canJoin = (): boolean => isHomeEdition() && hasService();

const join = signal<Join | null>(null);
const pickTitle = computed(() =>
  pickGame.value && pickState.value !== 'closed' && !running.value ? titleOf(pickGame.value) : null,
);

/** The code of the game that the window is open for. */
export const currentJoin = computed(() => (join.value?.game === pickTitle.value ? join.value : null));

/** Players who joined and might be added as friends, oldest first. */
export const friendAsk = signal<readonly Person[]>([]);

/** The question stays until the service has answered. */
export async function answerFriendAsk(person: Person, add: boolean): Promise<void> {
  const answered = !add || (await befriend([person.id]));
  // Turned down meanwhile, or another player's.
  if (!friendAsk.value.includes(person)) return;
  if (answered) friendAsk.value = friendAsk.value.filter((other) => other !== person);
  else toast(`Couldn’t add ${firstName(person.name)}. Try again.`);
}

const inLineup = (id: string): boolean => lineup.value.some(({ player_id }) => player_id === id);

function offerAsFriend(person: Person, { offered }: Join): void {
  // A venue's friends would be offered to every customer.
  if (!isOwnDevice()) return;
  const known = [...friends.value, ...friendAsk.value].some(({ id }) => id === person.id);
  if (!account.value || person.id === playerId() || known || offered.has(person.id)) return;
  offered.add(person.id);
  friendAsk.value = [...friendAsk.value, person];
}

function welcome(person: Person, opened: Join, max: number): void {
  if (!inLineup(person.id) && !opened.seated.has(person.id)) {
    offerAsFriend(person, opened);
    const next = addJoined(lineup.value, max, person);
    if (next !== lineup.value) setLineup(next);
  }
  if (inLineup(person.id)) opened.seated.add(person.id);
}

async function askAboutJoin(game: string): Promise<void> {
  const opened = currentJoin.value;
  const max = pickGame.value?.max ?? 0;
  if (!opened || (!opened.code && Date.now() - opened.at > RETRY_MS)) {
    const code = await openPhoneCode('/join', { game_title: game, max_players: max });
    join.value = { ...code, game, seated: new Set(), offered: new Set() };
  } else if (opened.code) {
    const answer = await get('/join', { code: opened.code });
    if (!isFinal(answer) || currentJoin.value !== opened) return;
    // The service no longer knows the code. A new one stands long enough to be scanned, whatever it says.
    if (!answer.ok && Date.now() - opened.at > RETRY_MS) join.value = null;
    for (const person of parsePeople(answer.body.players, 'player_id')) welcome(person, opened, max);
  }
}

/** Who was taken out by hand stays out for this code. The window's next opening has another, for the way back in. */
function retireCode(): void {
  if ([...(join.peek()?.seated ?? [])].some((id) => !inLineup(id))) join.value = null;
}

export function startJoining(): void {
  account.subscribe(() => {
    friendAsk.value = [];
    // Who has joined under it may have gone with the line-up, and wants to join again.
    join.value = null;
  });
  // So may who had a seat in a line-up that was given up. Without any, somebody may just be signing up with the code.
  storedLineup.subscribe((list) => list === null && retireCode());
  if (!canJoin()) return;
  pickTitle.subscribe((title) => title === null && retireCode());
  poll(POLL_MS, pickTitle, askAboutJoin);
}
