// Who invites whom: the player's own channel, and the one match that this app is in.
import { effect, signal } from '@preact/signals';
import { closeGame } from '../host/launch';
import { onlineMatch } from '../host/online';
import { inGame } from '../host/session';
import { toast } from '../host/toast';
import { vibrate } from '../native/haptics';
import { account } from '../service/account';
import { ownProfile } from '../service/online-profile';
import type { RealtimeLink } from './link';
import { Match, matchTopic, thisApp } from './match';
import { type Invitation, type PersonalMessage, type Player, parsePersonal } from './messages';
import { forgetMatch, savedMatch } from './saved-match';
import { hideSheet } from './screens/sheet';
import { windowId } from './window-id';

const KNOCK = [20, 60, 20];
const MOST_CARDS = 5;
/** A phone that sleeps hears nothing, so it is asked until it wakes. */
const REPEAT_MS = 4000;

/** What the screen that opened online play passed. */
export interface GameToPlay {
  key: string;
  title: string;
  addSeat(opponent: { id: string; name: string }): void;
}

/** The invitations to this player, oldest first; the first is on screen. */
export const invitations = signal<readonly Invitation[]>([]);
/** As the host: who has been invited and has not answered. `late` as the link's. */
export const inviting = signal<{ person: Player; again(late?: boolean): void; cancel(): void } | null>(null);
/** As the guest: whom this player waits for, and with which game. */
export const waitingFor = signal<Match | null>(null);

const personalTopic = (id: string): string => `plix-u-${id}`;
const nameOf = ({ name }: Player): string => name || 'Your opponent';

export function onlMe(): Player | null {
  const player = account.value?.player;
  return player ? { id: player.id, name: player.name, username: ownProfile()?.username || undefined } : null;
}

const current = (): Match | null => (onlineMatch.peek() instanceof Match ? (onlineMatch.peek() as Match) : null);

function matchId(): string {
  const random = crypto.getRandomValues(new Uint32Array(6));
  return Date.now().toString(36) + Array.from(random, (value) => (value % 36).toString(36)).join('');
}

export class Invitations {
  #listening: string | null = null;
  /** This player's latest invitation. */
  #own: { id: string; host(): Match } | null = null;
  /** The matches whose card has had its time, and whether this window has declined. */
  readonly #past = new Map<string, boolean>();

  constructor(private readonly link: RealtimeLink) {
    this.#comeBack();
    account.subscribe(() => this.listen());
    // The waiting sheet goes with its match, however that ends, and when the game starts.
    effect(() => {
      const waiting = waitingFor.value;
      if (waiting && (onlineMatch.value !== waiting || waiting.live)) waitingFor.value = null;
    });
    effect(() => {
      const invited = inviting.value;
      if (!invited) return;
      const repeating = setInterval(() => invited.again(false), REPEAT_MS);
      return () => clearInterval(repeating);
    });
  }

  /** Into the match that a restart of the app interrupted. */
  #comeBack(): void {
    const [saved, me] = [savedMatch(), onlMe()];
    // It goes on in another window.
    if (saved && saved.device !== windowId()) return;
    if (!saved || saved.me !== me?.id) {
      forgetMatch();
      return;
    }
    const match = new Match({ ...saved, me, link: this.link });
    onlineMatch.value = match;
    if (saved.start) match.resume(saved);
    else if (match.role === 'guest') waitingFor.value = match;
    this.#tell(match.peer.id, { t: 'back', match: match.id, from: me, to: match.peerDevice });
  }

  /** Follows whoever is signed in. */
  listen(): void {
    const id = account.value?.player.id ?? null;
    if (id === this.#listening) return;
    if (this.#listening) {
      this.#leaveCurrent();
      this.link.rtLeave(personalTopic(this.#listening));
    }
    this.#listening = id;
    invitations.value = [];
    if (id) this.link.rtJoin(personalTopic(id), (message) => this.#hear(message));
  }

  onlInvite(person: Player, game: GameToPlay): void {
    const me = onlMe();
    if (!me) return;
    this.#leaveCurrent(person);
    const onAccept = () => {
      inviting.value = null;
      game.addSeat({ id: person.id, name: person.name });
      toast(`${nameOf(person)} is in — tap Start`);
    };
    const { key, title } = game;
    const id = matchId();
    const host = () => {
      const match = new Match({ id, role: 'host', peer: person, me, link: this.link, title, onAccept });
      onlineMatch.value = match;
      return match;
    };
    this.#own = { id, host };
    host();
    const invitation = { match: id, from: me, device: windowId(), key, title };
    const invite = (late?: boolean) => this.#tell(person.id, { t: 'invite', ...invitation }, late);
    invite();
    inviting.value = { person, again: invite, cancel: () => this.#leaveCurrent() };
  }

  accept(invitation: Invitation): void {
    const me = onlMe();
    if (!me) return;
    this.#leaveCurrent(invitation.from);
    hideSheet();
    if (inGame()) closeGame();
    const { match: id, from: peer, device, title } = invitation;
    const match = new Match({ id, role: 'guest', peer, peerApp: { device }, me, link: this.link, title });
    onlineMatch.value = match;
    match.save();
    waitingFor.value = match;
    this.#tell(peer.id, { t: 'accept', match: id, from: me, to: device, ...thisApp() });
    this.#answered(invitation);
    for (const other of invitations.value) this.decline(other);
  }

  decline(invitation: Invitation): void {
    const me = onlMe();
    if (me) this.#tell(invitation.from.id, { t: 'decline', match: invitation.match, from: me });
    this.#answered(invitation, true);
  }

  /** Whoever is left for another match, or for none, hears it. For `next` it goes without saying. */
  #leaveCurrent(next?: Player): void {
    const match = current();
    if (match?.invited) {
      if (match.peer.id !== next?.id) this.#tell(match.peer.id, { t: 'cancel', match: match.id, from: match.me });
      match.end();
    } else {
      if (match?.live) closeGame();
      match?.quit();
    }
    inviting.value = null;
  }

  /** This player's other devices show the same card. */
  #answered({ match, from }: Invitation, declined = false): void {
    this.#forget(match, declined);
    const me = onlMe();
    if (me) this.#tell(me.id, { t: 'answered', match, from });
  }

  #forget(match: string, declined = false): void {
    this.#past.set(match, declined);
    invitations.value = invitations.value.filter((invitation) => invitation.match !== match);
  }

  #tell(player: string, message: PersonalMessage, late?: boolean): void {
    this.link.rtSend(personalTopic(player), message, late);
  }

  #hear(raw: unknown): void {
    const message = parsePersonal(raw);
    if (!message) return;
    if (message.t === 'invite') this.#hearInvite(message);
    else if (message.t === 'accept') this.#hearAccept(message);
    else if (message.t === 'decline') this.#hearDecline(message);
    else if (message.t === 'cancel') this.#hearCancel(message);
    else if (message.t === 'back') this.#hearBack(message);
    else this.#forget(message.match);
  }

  #hearInvite({ t: _, ...invitation }: { t: 'invite' } & Invitation): void {
    const match = current();
    // Whoever still asks has not heard the answer, nor may another device of this player's have.
    if (this.#past.get(invitation.match)) this.decline(invitation);
    else if (match?.id === invitation.match) this.#answered(invitation);
    if (this.#past.has(invitation.match)) return;
    if (match?.live) {
      // Who asks for another match has left this one, even if that is yet to be heard. A device whose clock is behind sends
      // new invitations that look older, so once the opponent is silent any is shown.
      const fromOpponent = match.peer.id === invitation.from.id;
      if (!fromOpponent) this.decline(invitation);
      if (!fromOpponent || (match.peerPresent && invitation.match < match.id)) return;
    }
    // Who invites anew has left the match that was accepted here, unless another device of theirs holds it.
    const waits = match?.role === 'guest' && !match.live && match.id < invitation.match;
    if (waits && match.peer.id === invitation.from.id && match.peerDevice === invitation.device) match.end();
    // Somebody's newer invitation replaces their older one.
    const known = invitations.value.find(({ from }) => from.id === invitation.from.id);
    if (known && known.match >= invitation.match) return;
    const others = invitations.value.filter((card) => card !== known);
    if (others.length >= MOST_CARDS) return;
    invitations.value = [...others, invitation];
    vibrate(KNOCK);
  }

  #hearAccept({ match: id, from, to, device, agrees }: Extract<PersonalMessage, { t: 'accept' }>): void {
    const match = current();
    const app = { device, agrees };
    // Whoever accepts an invitation has given up their own.
    for (const own of invitations.value) if (own.from.id === from.id) this.#forget(own.match);
    if (match?.id === id && match.role === 'host' && match.peer.id === from.id) {
      if (match.invited) match.accept(app);
      // A card left on another device of theirs: its "Leave" would end the game that the first one plays.
      else if (match.live && device !== match.peerDevice) this.#cancel(id, from, to);
    } else if (match?.role === 'guest' && !match.live && match.peer.id === from.id && this.#own?.id === id) {
      // Each has accepted the other's: the older invitation holds.
      if (match.id < id) return;
      match.end();
      this.#own.host().accept(app);
    } else {
      // They play with another device of this player's, which invited them later, and would be asked away from it.
      if (match?.invited && match.peer.id === from.id && match.id < id) this.#leaveCurrent();
      this.#cancel(id, from, to);
    }
  }

  /** Whoever asks for a match that this window has left would wait for ever. Others of this player's may hold it. */
  #cancel(match: string, player: Player, to: string | undefined): void {
    const me = onlMe();
    if (me && to === windowId()) this.#tell(player.id, { t: 'cancel', match, from: me });
  }

  #hearBack({ match, from, to }: Extract<PersonalMessage, { t: 'back' }>): void {
    const mine = current();
    if (mine?.id === match) mine.rejoined();
    // While the match still says goodbye, whoever is back hears its last darts there.
    else if (!this.link.has(matchTopic(match))) this.#cancel(match, from, to);
  }

  #hearDecline({ match: id, from }: { match: string; from: Player }): void {
    const match = current();
    if (match?.id !== id || !match.invited || match.peer.id !== from.id) return;
    toast(`${nameOf(from)} can’t play right now`);
    // The card may just have been sent again.
    this.#leaveCurrent();
  }

  #hearCancel({ match: id, from }: { match: string; from: Player }): void {
    const match = current();
    // After a restart: the other has left meanwhile.
    if (match?.id === id && match.live && match.peer.id === from.id && !match.heard) {
      match.peerQuit();
      return;
    }
    const accepted = match?.id === id && match.role === 'guest' && !match.live && match.peer.id === from.id;
    const card = invitations.value.find((known) => known.match === id);
    if (card && card.from.id !== from.id) return;
    if (accepted) match.end();
    this.#forget(id);
    if (accepted || card) toast('The invite was cancelled');
  }
}
