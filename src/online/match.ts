// One match between two devices, from the invitation until somebody leaves.
import { batch, computed, signal } from '@preact/signals';
import { MINUTE_MS } from '../common/calendar';
import { Timer, TimerSet } from '../common/time';
import type { GameInput } from '../contract/messages';
import { boardSetupOpen } from '../host/board-state';
import { history } from '../host/fix/keeper';
import { undoable } from '../host/fix/undo';
import { gameAnswered, hearLastWords, onGameMessage } from '../host/frame';
import { FILE, LAB, playedOnline } from '../host/game-table';
import { gameSend } from '../host/gate';
import { closeGame, launch } from '../host/launch';
import { type OnlineMatch, onlineMatch } from '../host/online';
import { offerDart } from '../host/pad/state';
import { plixCpuTurn } from '../host/seats';
import { gameKey, inGame } from '../host/session';
import { toast } from '../host/toast';
import { onlPlayDart, PageUndo, playForPeer } from './game-page';
import type { RealtimeLink } from './link';
import { type MatchMessage, type PeerApp, type Player, parseMatchMessage, type Start } from './messages';
import { forgetMatch, forgetSteps, keepStep, type SavedMatch, savedMatch, savedSteps, saveMatch } from './saved-match';
import { SharedGame, type Step, type UndoOutcome } from './shared-game';
import { windowId } from './window-id';

const PING_MS = 8000;
/** While something is unanswered, all of it is said again this soon, and then this often. */
const HURRY_MS = 1000;
const AGAIN_MS = 2000;
const LOST_MS = 30_000;
const READY_PAUSE_MS = 50;
const LOOK_FOR_UNDO_MS = 500;
const CHECK_MS = 5000;
const ASLEEP_MS = 5000;
const GOODBYE_MS = 10 * MINUTE_MS;

export const thisApp = (): PeerApp => ({ device: windowId(), agrees: true });
export const matchTopic = (match: string): string => `plix-m-${match}`;

/** In the running game, which may be a rematch. A lab game's buttons make steps too, and it tells whether it has any. */
const nothingThrown = (): boolean =>
  history.peek().inputs.length === 0 && !(undoable.peek() && LAB.has(gameKey.peek() ?? ''));

export interface MatchSetup {
  id: string;
  role: 'host' | 'guest';
  peer: Player;
  /** What is known of it already. */
  peerApp?: PeerApp;
  me: Player;
  link: RealtimeLink;
  /** The game's shown title, as the invitation named it. */
  title: string;
  /** To the host, once: the invited player is in. */
  onAccept?(): void;
}

export class Match implements OnlineMatch {
  readonly id: string;
  readonly role: 'host' | 'guest';
  readonly peer: Player;
  readonly title: string;
  readonly me: Player;
  readonly #link: RealtimeLink;
  #onAccept: (() => void) | undefined;
  #peerApp: PeerApp;
  #told = 0;

  readonly #timers = new TimerSet();
  readonly #pingTimer = new Timer();
  #pingMs = PING_MS;
  readonly #game = signal<SharedGame | null>(null);
  readonly #seenAt = signal(0);
  readonly #now = signal(Date.now());
  readonly #present = computed(() => this.#seenAt.value > 0 && this.#now.value - this.#seenAt.value < LOST_MS);
  /** Looked at once a second. */
  readonly #offline = computed(() => this.#now.value > 0 && !this.#link.joined(matchTopic(this.id)));
  /** The peer has spoken since this app started. */
  heard = false;
  #lostTold = false;
  #checkedAt = 0;
  #start: Start | null = null;
  /** The guest has not answered the start yet. */
  #unheard = false;
  /** What this device's player threw before the game had loaded. */
  #early: GameInput[] = [];
  readonly #undo = new PageUndo(() => this.#askUndo());
  #peerLeft = false;
  #ended = false;

  constructor({ id, role, peer, peerApp = {}, me, link, title, onAccept }: MatchSetup) {
    this.title = title;
    this.#peerApp = peerApp;
    this.id = id;
    this.role = role;
    this.peer = peer;
    this.me = me;
    this.#link = link;
    this.#onAccept = onAccept;
    link.rtJoin(matchTopic(id), (message) => this.#hear(message));
    this.#timers.every(HURRY_MS, () => this.#look());
    this.#pingIn(HURRY_MS);
  }

  get live(): boolean {
    return this.#game.value !== null;
  }

  get peerName(): string {
    return this.peer.name;
  }

  get peerPresent(): boolean {
    return this.#present.value;
  }

  get offline(): boolean {
    return this.#offline.value;
  }

  get undoing(): boolean {
    return this.#game.peek()?.undoing ?? false;
  }

  /** Where the peer plays, should they have several. */
  get peerDevice(): string | undefined {
    return this.#peerApp.device;
  }

  get told(): number {
    return this.#told;
  }

  set told(games: number) {
    this.#told = games;
    this.save();
  }

  /** The host still waits for an answer to the invitation. */
  get invited(): boolean {
    return this.#onAccept !== undefined;
  }

  accept(app: PeerApp): void {
    this.#peerApp = app;
    this.#seen();
    this.save();
    // The guest sees that its host is there.
    this.#ping();
  }

  #seen(): void {
    this.#now.value = this.#seenAt.value = Date.now();
    this.#lostTold = false;
    this.heard = true;
    const onAccept = this.#onAccept;
    this.#onAccept = undefined;
    onAccept?.();
  }

  /** As the host: the game is about to load on this device. */
  start(launch: Start): void {
    const start = { ...launch, device: this.#peerApp.device, agrees: true };
    this.#begin(start);
    this.#send({ t: 'start', ...start });
    this.#awaitGuest();
  }

  /** The host repeats the start until the guest answers. An older app would begin its game anew each time. */
  #awaitGuest(): void {
    this.#unheard = this.role === 'host' && !!this.#peerApp.agrees;
    this.#hurry();
  }

  /** Takes up the game that a restart of the app interrupted. */
  resume({ start, told }: SavedMatch): void {
    if (!start || !FILE.has(start.key)) return;
    this.#told = told;
    this.#seenAt.value = Date.now() - LOST_MS / 2;
    this.#begin(start, savedSteps());
    this.#awaitGuest();
    launch(start.key, start.roster, { ...start.options, onlineTold: told });
  }

  save(): void {
    const { id, role, peer, title } = this;
    if (this.invited || this.#ended) return;
    const start = this.#start;
    const mine = { me: this.me.id, device: windowId(), told: this.#told };
    saveMatch({ id, role, peer, title, ...mine, peerApp: this.#peerApp, start });
  }

  #begin(start: Start, past?: readonly Step[]): void {
    if (!past) {
      forgetSteps();
      this.#told = 0;
    }
    const { seed } = start;
    this.#start = start;
    this.save();
    const game = new SharedGame(
      {
        // All of it is said again until answered, but for the plain undo of an older app, and what goes with a "quit".
        send: (message) => this.#send(message, this.#ended || (message.t === 'undo' && message.no === undefined)),
        keep: keepStep,
        replay: (input, tape, mine) => (mine ? gameSend({ ...input, net: true, tape }) : playForPeer(input, tape)),
        play: (input, tape) => void (inGame() && playForPeer(input, tape)),
        stepBack: () => this.#undo.step(),
        answered: (outcome) => void this.#tellUndo(outcome),
        tookBack: () => toast(`${this.#name} took back the last dart`),
      },
      !!this.#peerApp.agrees,
      past,
    );
    window.plixOnlineSeed = seed;
    this.#game.value = game;
    this.#early = [];
    const ready = () => {
      if (this.#game.value !== game || game.ready) return;
      this.#undo.take();
      game.start();
      for (const input of this.#early.splice(0)) gameSend(input);
    };
    // However long a weak device takes to load the page: what it played before that would be lost.
    const unhook = onGameMessage('plix:start', () => {
      unhook();
      this.#timers.after(READY_PAUSE_MS, ready);
    });
    this.#timers.every(LOOK_FOR_UNDO_MS, () => this.#undo.take());
  }

  keepsForLater(input: GameInput): boolean {
    if (this.#game.peek()?.ready !== false) return false;
    this.#early.push(input);
    return true;
  }

  playDart(input: GameInput): number[] {
    return input.type === 'dart' ? onlPlayDart(input.dart, input.net ? (input.tape ?? []) : null) : [];
  }

  sendIn({ net: _, tape: __, ...msg }: GameInput, tape: number[] | null): void {
    this.#game.peek()?.input(msg, tape);
    this.#hurry();
  }

  /** The topic was joined (again): both ends may have missed something. */
  rejoined(): void {
    this.#ping();
  }

  quit(): void {
    if (this.#ended) return;
    if (this.#peerLeft) {
      this.end();
      return;
    }
    const topic = matchTopic(this.id);
    const game = this.#game.peek();
    this.#stop();
    const sayQuit = () => {
      game?.repeatUnconfirmed();
      this.#send({ t: 'quit', sent: game?.sent, device: windowId() });
    };
    sayQuit();
    // The words may get lost, so whoever still talks to this match hears them again.
    this.#link.rtJoin(topic, (message) => parseMatchMessage(message)?.message.t === 'ping' && sayQuit());
    setTimeout(() => this.#link.rtLeave(topic), GOODBYE_MS);
  }

  end(): void {
    if (this.#ended) return;
    this.#link.rtLeave(matchTopic(this.id));
    this.#stop();
  }

  #stop(): void {
    this.#ended = true;
    this.#timers.cancel();
    this.#pingTimer.cancel();
    // Another window may have a match of its own there.
    if ((savedMatch()?.id ?? this.id) === this.id) forgetMatch();
    window.plixOnlineSeed = 0;
    batch(() => {
      this.#game.value = null;
      if (onlineMatch.value === this) onlineMatch.value = null;
    });
  }

  get #name(): string {
    return this.peer.name || 'Your opponent';
  }

  #undoText(outcome: UndoOutcome): string {
    if (outcome === 'undone') return 'Online game: last dart undone for both players';
    return outcome === 'too late' ? `${this.#name} has already thrown` : 'This game can’t undo';
  }

  async #tellUndo(outcome: UndoOutcome): Promise<void> {
    const undone = outcome === 'undone' && history.peek().inputs.at(-1);
    // The game's own word of the undo ends what an earlier one has offered.
    await gameAnswered();
    const missing = undone && undone.entry.type === 'dart' && !plixCpuTurn();
    toast(this.#undoText(outcome), missing ? offerDart() : undefined);
  }

  #askUndo(): void {
    if (nothingThrown()) {
      toast('No dart has been thrown yet');
      return;
    }
    this.#game.peek()?.undo();
    this.#hurry();
  }

  #send(message: MatchMessage, late = true): void {
    // A "need" has a number where others name their sender.
    this.#link.rtSend(matchTopic(this.id), message.t === 'need' ? message : { ...message, from: this.me.id }, late);
  }

  #ping(): void {
    this.#send({ t: 'ping', name: this.me.name, ...thisApp() }, false);
    const game = this.#game.peek();
    if (this.#unheard && this.#start) this.#send({ t: 'start', ...this.#start }, false);
    this.save();
    game?.repeatUnconfirmed();
    game?.repeatQuestion();
    const waits = this.peerPresent && (this.#unheard || game?.unanswered);
    this.#pingIn(waits ? Math.min(2 * this.#pingMs, AGAIN_MS) : PING_MS);
  }

  #pingIn(ms: number): void {
    this.#pingMs = ms;
    this.#pingTimer.start(ms, () => this.#ping());
  }

  #hurry(): void {
    if (this.#pingMs > HURRY_MS) this.#pingIn(HURRY_MS);
  }

  /** Once a second: is the peer still there, and if not, is it this device that has lost its line? */
  #look(): void {
    const now = Date.now();
    // This device has slept: who knows how long the peer has been silent.
    if (now - this.#now.peek() > ASLEEP_MS && this.heard)
      this.#seenAt.value = Math.max(this.#seenAt.peek(), now - PING_MS);
    this.#now.value = now;
    const silentMs = now - this.#seenAt.value;
    if (!this.#seenAt.value || !this.live) return;
    if (silentMs > PING_MS + HURRY_MS && now - this.#checkedAt > CHECK_MS) {
      this.#checkedAt = now;
      this.#link.check();
    }
    if (silentMs <= LOST_MS || this.#lostTold) return;
    this.#lostTold = true;
    const lost = `${this.#name}’s connection dropped — waiting for them`;
    toast(this.offline ? 'You’re offline — your game goes on once you’re back' : lost);
  }

  #hear(raw: unknown): void {
    const heard = parseMatchMessage(raw);
    if (!heard || (heard.from !== null && heard.from !== this.peer.id)) return;
    const { message } = heard;
    // The accept itself may have been lost.
    if (message.t === 'ping' && this.invited) this.accept(message);
    else this.#seen();
    const game = this.#game.peek();
    if (message.t === 'ping') game?.tellWhatIHave();
    else if (message.t === 'start') this.#hearStart(message);
    else if (message.t === 'quit') this.#hearQuit(message);
    else {
      this.#unheard = false;
      game?.receive(message);
    }
  }

  #hearStart(start: Start): void {
    const { key, roster, options, seed, device, agrees } = start;
    // Repeated until answered.
    if (this.role !== 'guest') return;
    if (this.live && seed === this.#start?.seed) {
      this.#game.peek()?.tellWhatIHave();
      return;
    }
    if (device && device !== windowId()) {
      this.end();
      toast('You’re playing this match on your other device');
    } else if (FILE.has(key) && playedOnline(key)) {
      // What was played while waiting is no part of the match.
      hearLastWords();
      this.#peerApp = { ...this.#peerApp, agrees };
      this.#begin(start);
      this.#game.peek()?.tellWhatIHave();
      launch(key, roster, options);
      if (boardSetupOpen.peek()) toast(`${this.#name} has started the game. It’s behind your board’s set-up`);
    } else {
      this.quit();
      toast('PLIX needs updating before you can play this game');
    }
  }

  /** What the peer threw last may still be on its way, and comes again with the next "quit", which a ping asks for. */
  #hearQuit({ sent = 0, device }: { sent?: number; device?: string }): void {
    // They have accepted on two devices, and left on the one that isn't to play.
    if (device && this.peerDevice && device !== this.peerDevice) return;
    if (this.#game.peek()?.has(sent) === false) {
      this.#timers.after(LOST_MS, () => this.peerQuit());
      this.#hurry();
    } else void this.peerQuit();
  }

  async peerQuit(): Promise<void> {
    if (this.#peerLeft) return;
    this.#peerLeft = true;
    // The game's last words, such as its result, are still this match's.
    if (this.live) await gameAnswered();
    if (this.#ended) return;
    if (this.live) closeGame();
    this.end();
    toast(`${this.#name} left the game`);
  }
}
