// How each event of the rules looks and sounds. Times are those of the full show; the game's pace shortens them.
import { at } from '../../../common/lists';
import { showBanner } from '../../../ui/banner';
import { playEvents } from '../../show/play-events';
import { NO_DARTS } from './display';
import type { Game } from './game';
import { pool, standings, wall } from './logic';
import meta from './meta.json';
import { isRed, label, money, VALUES } from './money';
import { SOUNDS } from './sounds';
import type { StealEvent, StealPlayer, StealState } from './state';
import { first, firstUp, ownTag, turnLine, verdict, wastedLine, winnersOf } from './words';

/** When a box shows what it holds. */
const REVEAL_MS = { studio: 1700, flat: 350 };
const FLAT_OPENING_MS = 900;
const CARD_MS = 2600;
const THINKING_MS = 3000;
const FLAT_RING_MS = 1500;
const HEART_MS = 1050;
const RESULTS_MS = { studio: 3200, flat: 800 };
const BANNER = { height: 0.74 };
/** The amounts whose loss the whole room feels. */
const GREAT = at(VALUES, 17);

type EventOf<Type> = Extract<StealEvent, { t: Type }>;

function say(game: Game, text: string): void {
  game.around.post({ type: 'plix:say', text });
}

function line(game: Game, text: string | null): void {
  if (text === null) return;
  game.display.line.value = text;
  game.scene?.ticker(text);
}

/** The screen asks for what this state does, and for nothing else. */
export function ask(game: Game, state: StealState): void {
  game.display.task.value = state;
  line(game, turnLine(state));
}

/** A new task, for which no dart has been thrown. */
function askAnew(game: Game, state: StealState): void {
  game.display.visit.value = NO_DARTS;
  ask(game, state);
}

/** A newer dart has been thrown than those that this state knows of. */
const isPast = ({ state }: Game, { darts, mode }: StealState): boolean => state?.darts !== darts || state.mode !== mode;

/** Puts the set as this state's player sees it. */
function setStage({ display, online, scene }: Game, state: StealState): void {
  const player = at(state.players, state.cur);
  display.state.value = state;
  display.seenBy = state.cur;
  display.opened.value = [];
  scene?.setBoxes(wall(state), player.color, ownTag(player, online));
  if (player.phase === 'final' && state.mode !== 'over') scene?.showFinal(player.own ?? 0, pool(state)[0] ?? 0);
}

/** The same within a show: what this step has opened stays shut until its turn comes. */
function stageFor(game: Game, state: StealState): void {
  setStage(game, { ...state, open: game.display.state.value?.open ?? state.open });
}

/** The heart beats for as long as this seat has the last two boxes to choose from. */
function beat(game: Game, seat: number): void {
  const { state } = game;
  if (state?.mode !== 'turn' || state.cur !== seat || state.players[seat]?.phase !== 'final') return;
  if (!game.around.paused()) game.around.sound(SOUNDS.heart);
  game.timeline.after(HEART_MS, () => beat(game, seat));
}

/** Unless they have begun already. The card waits in real time: whoever is up waits for nothing but this. */
function callUp(game: Game, state: StealState): void {
  if (game.state !== state) return;
  askAnew(game, state);
  stageFor(game, state);
  game.display.nextUp.value = firstUp(state);
  say(game, `Next up, ${firstUp(state)}.`);
  game.timeline.after(game.paced(CARD_MS), () => game.passOn());
}

/** Puts the offer on screen. */
function putOffer(game: Game, state: StealState, open: boolean): void {
  const { own, offer } = at(state.players, state.cur);
  const thinking = game.isComputer(state.cur) ? firstUp(state) : null;
  game.display.call.value = { amount: offer, box: own ?? 0, open, thinking };
}

const offerLine = (offer: number): string => `${money(offer)} · left accepts, right declines`;

function writeOffer(game: Game, state: StealState): void {
  const { own, offer } = at(state.players, state.cur);
  game.scene?.setOffer(money(offer ?? 0), `for box ${own}`);
}

async function ringBanker(game: Game, state: StealState): Promise<void> {
  const { own, offer } = at(state.players, state.cur);
  line(game, 'The banker is calling');
  say(game, 'The banker is calling.');
  game.around.sound(SOUNDS.phone);
  writeOffer(game, state);
  game.display.call.value = { amount: null, box: own ?? 0, open: false, thinking: null };
  await game.wait(game.scene?.offer() ?? FLAT_RING_MS);
  game.display.state.value = state;
  putOffer(game, state, false);
  game.around.sound(SOUNDS.offer);
  if (game.isComputer(state.cur)) {
    line(game, `${firstUp(state)} is thinking…`);
    await game.wait(THINKING_MS);
    return;
  }
  await game.wait(1000);
  if (isPast(game, state) || offer === null) return;
  putOffer(game, state, true);
  line(game, offerLine(offer));
  say(game, `${firstUp(state)}, the offer is ${money(offer)}. Accept, or decline?`);
}

function hangUp(game: Game, accepted: boolean): void {
  game.display.call.value = null;
  game.scene?.offerEnd(accepted);
}

/** Opens a box before everybody's eyes. `good` news or bad is what it sounds like. */
async function openBox(game: Game, { n, value }: { n: number; value: number }, good = !isRed(value)): Promise<void> {
  const { display, scene } = game;
  const inStudio = scene !== null;
  const length = scene?.open(n, label(value), isRed(value)) ?? FLAT_OPENING_MS;
  const revealMs = inStudio ? REVEAL_MS.studio : REVEAL_MS.flat;
  if (inStudio) game.around.sound(SOUNDS.roll);
  await game.wait(revealMs);
  const { value: shown } = display.state;
  if (shown) display.state.value = { ...shown, open: shown.open.map((open, index) => open || index === n - 1) };
  display.opened.value = [...display.opened.value, n];
  say(game, `${label(value)}.`);
  const bad = value >= GREAT ? SOUNDS.disaster : SOUNDS.red;
  game.around.sound(good ? SOUNDS.blue : bad);
  await game.wait(length - revealMs);
}

async function showResults(game: Game, state: StealState): Promise<void> {
  const rows = standings(state);
  const [winner] = winnersOf(rows);
  game.report();
  game.scene?.celebrate(at(state.players, winner?.seat ?? 0).color);
  game.around.sound(SOUNDS.win);
  line(game, verdict(rows));
  say(game, verdict(rows));
  await game.wait(game.scene ? RESULTS_MS.studio : RESULTS_MS.flat);
  game.display.clear();
  game.display.screen.value = 'over';
}

/** Says it of the player of this state, unless the next one has thrown. */
function bannerFor(game: Game, state: StealState, title: string, text: string, kicker?: string): void {
  if (!isPast(game, state)) showBanner(title, text, 20_000, { ...BANNER, kicker });
}

export const playShow = playEvents<StealState, Game>({
  turn(event, game, state) {
    const shown = game.display.state.value;
    if (shown?.mode !== 'handover') stageFor(game, state);
    // Whoever throws early has not been called up, and this state may be past their dart.
    else if (game.display.seenBy !== shown.cur) setStage(game, shown);
    if (state.events.at(-1) === event && !isPast(game, state)) askAnew(game, state);
    beat(game, state.cur);
    return 200;
  },

  async handover(_, game, state) {
    await game.wait(900);
    callUp(game, state);
  },

  async pick({ n }, game, state) {
    stageFor(game, state);
    game.scene?.claim(n);
    line(game, `${firstUp(state)} · box ${n} is yours`);
    say(game, `Box ${n}.`);
    game.around.sound(SOUNDS.pick);
    await game.wait(1400);
    if (!isPast(game, state)) askAnew(game, state);
  },

  async wasted(event, game, state) {
    line(game, wastedLine(event, state));
    game.around.sound(SOUNDS.nothing);
    await game.wait(500);
    game.display.state.value = state;
  },

  async open(event, game) {
    await openBox(game, event);
    await game.wait(200);
    const { value: task } = game.display.task;
    if (task) line(game, turnLine(task));
  },

  async offer(_, game, state) {
    await game.wait(500);
    await ringBanker(game, state);
  },

  deal({ amount, by, p }, game, state) {
    const name = first(state.players[p]);
    hangUp(game, true);
    line(game, `Offer accepted · ${money(amount)}`);
    say(game, `Offer accepted! ${name} takes ${money(amount)}.`);
    game.around.sound(SOUNDS.deal);
    const more = by === 'dart' ? ' · remove your dart' : '';
    bannerFor(game, state, `OFFER ACCEPTED · ${money(amount)}`, `${name} takes the money${more}`);
    return 1800;
  },

  nodeal({ by }, game) {
    const late = by === 'timeout';
    hangUp(game, false);
    line(game, late ? 'No answer · offer declined' : 'Offer declined');
    say(game, late ? 'Time is up. Offer declined.' : 'Declined!');
    game.around.sound(SOUNDS.nodeal);
    return 1800;
  },

  swap({ a, b }, game) {
    line(game, 'Steal!');
    say(game, 'Steal!');
    game.around.sound(SOUNDS.swap);
    const { value: shown } = game.display.state;
    const change = (player: StealPlayer) => (player.own === a ? { ...player, own: b } : player);
    if (shown) game.display.state.value = { ...shown, players: shown.players.map(change) };
    return (game.scene?.swap(a, b) ?? 300) + 300;
  },

  keep({ p }, game) {
    // Nobody asked this seat: it had nothing left to steal.
    if (p !== undefined) return 0;
    line(game, 'No steal');
    say(game, 'No steal.');
    return 900;
  },

  async reveal(event, game, state) {
    if (event.held) await showWhatWas(event, game, state);
    else {
      const { n, value, won, p } = event;
      const box = p === undefined ? `Box ${n}` : `${first(state.players[p])}’s box`;
      if (p !== undefined) {
        line(game, box);
        say(game, `${box}.`);
      }
      await openBox(game, event, won ? isRed(value) : undefined);
      if (won) line(game, `${box} · ${label(value)}`);
      await game.wait(400);
    }
  },

  async over(_, game, state) {
    await game.wait(800);
    await showResults(game, state);
  },
});

/** What the box held that somebody has just sold. */
async function showWhatWas(event: EventOf<'reveal'>, game: Game, state: StealState): Promise<void> {
  const { n, value, p = 0 } = event;
  const player = at(state.players, p);
  const amount = player.result?.amount ?? 0;
  await openBox(game, event, value <= amount);
  const whose = player.cpu ? `${first(player)} would have won` : 'You’d have won';
  line(game, `Box ${n} held ${label(value)}`);
  bannerFor(game, state, `${whose} ${label(value)}`, `Box ${n}`, `Offer accepted · ${money(amount)}`);
  await game.wait(1600);
  game.display.clear();
}

/** Brings a view that has only just come to where the show is. */
export function dress(game: Game): void {
  const { display, scene } = game;
  const { value: shown } = display.state;
  scene?.ticker(display.line.value);
  if (!shown) {
    scene?.lobby();
    return;
  }
  setStage(game, shown);
  if (!display.call.value?.amount) return;
  writeOffer(game, shown);
  scene?.standOffer();
}

/** The set as it stands now, at once and without a sound: in a new game, after an undo. */
export function restage(game: Game): void {
  const { state, display } = game;
  display.state.value = display.task.value = state;
  const { phase, offer } = state?.players[state.cur] ?? {};
  const offered = state?.mode === 'turn' && phase === 'offer' && offer;
  if (offered) putOffer(game, state, true);
  line(game, offered ? offerLine(offer) : ((state && turnLine(state)) ?? meta.title));
  dress(game);
  if (state) beat(game, state.cur);
  if (state?.mode === 'handover') callUp(game, state);
}
