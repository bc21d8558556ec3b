/*
 * Keeps the rules of the game as a reducer: a state and an action go in, and out comes a new
 * state, or the very same object when the action is refused. `reduce` checks the action and hands
 * a deep copy to `Step`, which changes that copy and lists what happened in `events`. A player
 * picks a box, then goes through rounds of opening and an offer until a deal, a final choice or an
 * empty pool ends it. Chance stays outside: `newGame` draws it beforehand and puts it into the
 * start action.
 */
import { BULL, VISIT_DARTS, worthMost } from '../../../common/dart';
import { at } from '../../../common/lists';
import { mean, range } from '../../../common/numbers';
import { withPlaces } from '../../../common/places';
import { type Random, shuffled } from '../../../common/random';
import type { Hit } from '../../../contract/dart';
import { isRed, label, sig2, VALUES } from './money';
import type {
  NewPlayer,
  StealAction,
  StealEvent,
  StealPlayer,
  StealResult,
  StealStanding,
  StealState,
  WallSlot,
} from './state';

export const VISIT = VISIT_DARTS;
/** The banker's offer as a share of what the sealed boxes hold on average, round by round. */
const PCT = [0.16, 0.28, 0.42, 0.58, 0.75, 0.92, 1] as const;
/**
 * No clock runs in this module: running out of time reaches the reducer as a `timeout` action,
 * which counts as turning the offer down.
 */
export const ANSWER_MS = 30_000;
/** The left half of the board takes an offer, the right half and the bull turn it down. */
export const LEFT: readonly number[] = [3, 19, 7, 16, 8, 11, 14, 9, 12, 5];
/** How much a computer wants: careful, normal, gambler. */
const RISKS = [0.8, 1, 1.25] as const;

/**
 * Equals what `findIndex` gives when nothing matches, so the result of `owner` can be compared
 * with it directly.
 */
const NOBODY = -1;
const FIGURES = 6;
const USUAL_COLOR = '#ffd400';
/**
 * Boxes are numbered from 1 like the board, so `boxes` and `open` are read at `box - 1`. A 0
 * stands for no box at all.
 */
const NUMBERS = range(1, VALUES.length);

/**
 * Gives a seat, not a player. A box stays owned after it has been opened by a deal, so callers
 * that care must look at `open` too.
 */
export const owner = ({ players }: StealState, box: number): number => players.findIndex(({ own }) => own === box);

/**
 * Boxes that players hold count as sealed as well, so their amounts weigh in the banker's average.
 */
export const sealed = ({ open }: StealState): number[] => NUMBERS.filter((box) => !open[box - 1]);

/** The boxes that can still be opened: sealed, and nobody's. */
export const pool = (state: StealState): number[] => sealed(state).filter((box) => owner(state, box) === NOBODY);

export const boxesLeft = (state: StealState): number => pool(state).length;

/**
 * The bull is in neither list and therefore falls through to `decline`; a miss (0) gives null and
 * leaves the offer standing. So 19 accepts, 20 declines.
 */
export function side(segment: number): 'accept' | 'decline' | null {
  if (segment !== BULL && !NUMBERS.includes(segment)) return null;
  return LEFT.includes(segment) ? 'accept' : 'decline';
}

/** Of several readings of one dart: only a number has a box, and the bull would turn an offer down. */
export const bestReading = (readings: readonly Hit[]): number | null =>
  worthMost(readings, ({ segment }) => Number(NUMBERS.includes(segment)));

/** Alone, or with a computer at the table, nobody plays on after a deal. */
const endsOnDeal = ({ players }: StealState): boolean => players.length === 1 || players.some(({ cpu }) => cpu);

/**
 * `Step` writes through the player it gets from here, so this has to be the object in the state
 * and not a copy.
 */
const upNow = (state: StealState): StealPlayer => at(state.players, state.cur);
const heldIn = ({ boxes }: StealState, box: number): number => at(boxes, box - 1);
const averageSealed = (state: StealState): number => mean(sealed(state).map((box) => heldIn(state, box)));

/**
 * From the seventh round on the share stays at 1. With an average of 1,234,567 in round 2, 0.28 of
 * it is 345,679, which `sig2` makes 350,000. Tiny averages can leave fractions, hence the last
 * rounding and the floor of one penny.
 */
export function offerFor(state: StealState): number {
  const share = at(PCT, Math.min(upNow(state).round, PCT.length) - 1);
  return Math.max(1, Math.round(sig2(averageSealed(state) * share)));
}

/** Whether the computer in turn takes its offer; null when it has none. */
export function cpuDeal(state: StealState, luck = 0.5): boolean | null {
  // `luck` from 0 to 1 moves the bar between 0.92 and 1.08 of what the computer wants, and 0.5
  // leaves it alone. With a risk of 0.8 and that middle luck, round 5's share of 0.75 is too
  // little and round 6's 0.92 is enough.
  const { phase, offer, risk } = upNow(state);
  if (phase !== 'offer' || offer === null) return null;
  return offer >= averageSealed(state) * (risk ?? 1) * (0.92 + 0.16 * luck);
}

/**
 * Whoever has no result counts as 0, be it in mid-game or because the game ended before they had
 * picked a box.
 */
export function standings({ players }: StealState): StealStanding[] {
  const rows = players.map(({ name, result }, seat) => ({ seat, name, amount: result?.amount ?? 0, result }));
  return withPlaces(rows, (a, b) => b.amount - a.amount).map(({ item, placed }) => ({ ...item, placed }));
}

/**
 * Seen from one seat: its own box is marked by `seat`, anyone else's by `holder`. An opened box
 * shows neither, even though its player still has it in `own`.
 */
export function wall(state: StealState, seat = state.cur): WallSlot[] {
  return state.boxes.map((amount, index) => {
    const open = at(state.open, index);
    const by = open ? NOBODY : owner(state, index + 1);
    // With `NOBODY` this reads index -1, which is undefined, so the empty defaults step in.
    const { name = '', color = '' } = state.players[by] ?? {};
    const holder = by === NOBODY || by === seat ? null : { name, color };
    return { open, label: label(amount), red: isRed(amount), seat: by === seat, holder };
  });
}

/** The deal: every computer's nerve, then what lies in which box. */
export function newGame(players: readonly NewPlayer[], random: Random = Math.random): StealAction {
  // A risk that is already given is kept and uses up no random number. The nerves are drawn before
  // the shuffle; swapping the two would give another game for the same random source.
  const daring = players.map((player) =>
    player.cpu && player.risk === undefined
      ? { ...player, risk: at(RISKS, Math.floor(random() * RISKS.length)) }
      : player,
  );
  // The shuffle holds indexes into `VALUES`, not amounts; `start` turns them into money. As the
  // action carries every draw, the same action builds the same game again.
  return { type: 'start', players: daring, shuffle: shuffled([...VALUES.keys()], random) };
}

/**
 * Nothing random happens here. Only a computer gets a risk, a person's is null, and without a
 * chosen hero the seat decides, beginning again at 0 for the seventh player.
 */
function start(players: readonly NewPlayer[], shuffle: readonly number[]): StealState {
  return {
    v: 2,
    cur: 0,
    mode: 'turn',
    darts: 0,
    boxes: shuffle.map((index) => at(VALUES, index)),
    open: VALUES.map(() => false),
    players: players.map(({ name, hero, color = USUAL_COLOR, cpu = null, risk = 1 }, seat) => ({
      name,
      risk: cpu ? risk : null,
      hero: hero ?? seat % FIGURES,
      color,
      cpu,
      own: null,
      round: 1,
      phase: 'pick',
      toOpen: 0,
      thrown: 0,
      offer: null,
      offers: [],
      result: null,
    })),
    events: [{ t: 'turn', p: 0 }],
  };
}

/** One action's work on a copy of the state. */
class Step {
  /**
   * The state is changed in place, so the caller must pass a copy that nobody else is reading.
   */
  constructor(readonly state: StealState) {}

  take(action: StealAction): void {
    if (action.type === 'dart') this.#dart(action.dart);
    else if (action.type === 'answer') this.#answer(action.deal, action.by ?? 'tap');
    else if (action.type === 'timeout') this.#decline('timeout');
    else {
      // This is `next`: `#endTurn` has already moved `cur` and prepared the player, so all that
      // remains is to leave the handover and announce the turn.
      this.state.mode = 'turn';
      this.#say({ t: 'turn', p: this.state.cur });
    }
  }

  /**
   * Looks up `cur` afresh on each use, so after `#endTurn` it may mean somebody else. Methods that
   * need the same player throughout keep a local reference.
   */
  get #player(): StealPlayer {
    return upNow(this.state);
  }

  #say(event: StealEvent): void {
    this.state.events.push(event);
  }

  #dart({ segment, multiplier }: Hit = { segment: 0, multiplier: 0 }): void {
    // A dart without a multiplier is a miss whatever its segment says. `hit` keeps the bull apart
    // from a miss, while `number` is 0 for both, as neither has a box.
    const hit = multiplier ? segment : 0;
    const number = NUMBERS.includes(hit) ? hit : 0;
    this.state.darts++;
    const { phase } = this.#player;
    if (phase === 'pick') this.#pick(number, hit);
    else if (phase === 'open') this.#openWith(number, hit);
    else if (phase === 'offer') this.#answerWith(number, hit);
    else if (phase === 'final') this.#decide(number);
  }

  /** Why a dart can't have this box; null when it can. */
  #refusal(number: number, hit: number) {
    // The order of the tests matters: a box that a finished player holds is both open and owned,
    // and it is reported as `open`, not as `taken`.
    const by = number ? owner(this.state, number) : NOBODY;
    if (!number) return { why: hit === BULL ? 'bull' : 'miss', n: 0, by } as const;
    if (this.state.open[number - 1]) return { why: 'open', n: number, by } as const;
    if (by === NOBODY) return null;
    return { why: by === this.state.cur ? 'own' : 'taken', n: number, by } as const;
  }

  /**
   * A wasted dart costs nothing here: the phase stays `pick` and the player throws again, unlike
   * in `#openWith`.
   */
  #pick(number: number, hit: number): void {
    const refusal = this.#refusal(number, hit);
    if (refusal) {
      this.#say(number ? { t: 'wasted', ...refusal } : { t: 'wasted', why: refusal.why });
      return;
    }
    const player = this.#player;
    Object.assign(player, { own: number, thrown: 0 });
    this.#say({ t: 'pick', n: number });
    // Counted after the claim, so the new box is no longer in the pool. From two free boxes one is
    // left, and opening it would leave nothing to steal, so the turn passes and `#beginTurn` sorts
    // out the rest.
    if (boxesLeft(this.state) <= 1) this.#endTurn();
    else Object.assign(player, { phase: 'open', toOpen: VISIT });
  }

  /**
   * Every dart uses up one of the visit, wasted or not. The banker rings when the visit is over,
   * or earlier once a single free box remains, which is kept for the final choice.
   */
  #openWith(number: number, hit: number): void {
    const player = this.#player;
    const refusal = this.#refusal(number, hit);
    if (refusal) this.#say({ t: 'wasted', ...refusal });
    else this.#say({ t: 'open', n: number, value: this.#unseal(number) });
    player.thrown++;
    player.toOpen = VISIT - player.thrown;
    if (player.thrown >= VISIT || boxesLeft(this.state) <= 1) this.#ring();
  }

  #unseal(box: number): number {
    this.state.open[box - 1] = true;
    return heldIn(this.state, box);
  }

  /**
   * Runs after the boxes have been opened, since the offer depends on what is still sealed.
   * `offers` keeps the whole series, while `offer` holds the one that awaits an answer.
   */
  #ring(): void {
    const player = this.#player;
    const offer = offerFor(this.state);
    Object.assign(player, { phase: 'offer', toOpen: 0, offer });
    player.offers.push(offer);
    this.#say({ t: 'offer', amount: offer, round: player.round });
  }

  #answerWith(number: number, hit: number): void {
    const answer = side(hit);
    if (!answer) {
      this.#say({ t: 'wasted', why: 'answer' });
      return;
    }
    // Remembered because declining ends the turn and may move `cur`, the mode or the phase.
    const { cur } = this.state;
    this.#answer(answer === 'accept', 'dart');
    // When the same player goes straight on to open boxes, the dart that said no counts as the
    // first of the new visit. A 20 thus declines and then tries box 20; the bull declines but has
    // no box to carry to.
    const goesOn = this.state.mode === 'turn' && this.state.cur === cur && this.#player.phase === 'open';
    if (answer === 'accept' || !number || !goesOn) return;
    this.#say({ t: 'carry' });
    this.#openWith(number, hit);
  }

  #answer(deal: boolean, by: 'tap' | 'cpu' | 'dart'): void {
    if (deal) this.#accept(by);
    else this.#decline(by);
  }

  #accept(by: 'tap' | 'cpu' | 'dart'): void {
    const { cur: p } = this.state;
    const player = this.#player;
    // Taken out before `#finish` runs, which sets `offer` back to null.
    const { offer, own, round } = player;
    const [amount, box] = [offer ?? 0, own ?? 0];
    // Opening the box also takes its amount out of the average for the players who go on.
    const ownHeld = this.#unseal(box);
    this.#finish(player, { amount, how: 'deal', round, box, ownHeld });
    this.#say({ t: 'deal', amount, by, p });
    this.#say({ t: 'reveal', n: box, value: ownHeld, held: true, p });
    if (endsOnDeal(this.state)) this.#endForAll();
    else this.#endTurn();
  }

  #decline(by: 'tap' | 'cpu' | 'dart' | 'timeout'): void {
    const player = this.#player;
    // Said before the offer is cleared, as the event needs its amount. The phase stays `offer`
    // until `#beginTurn` sets it at this player's next turn.
    this.#say({ t: 'nodeal', amount: player.offer ?? 0, by });
    player.round++;
    player.offer = null;
    this.#endTurn();
  }

  #finish(player: StealPlayer, result: StealResult): void {
    Object.assign(player, { phase: 'done', toOpen: 0, offer: null, result });
  }

  /** Ends the game of a player who is left with their own box. */
  #keepOwn(player: StealPlayer, more: Pick<StealResult, 'ended'> = {}): { n: number; value: number } {
    const box = player.own ?? 0;
    const value = this.#unseal(box);
    this.#finish(player, { amount: value, how: 'keep', ...more, round: player.round, box, ownHeld: value });
    return { n: box, value };
  }

  #endForAll(): void {
    // The player who dealt is done already and is passed over. Those who never picked end without
    // a result; the others keep their own box and get what it holds.
    for (const [p, player] of this.state.players.entries()) {
      if (player.phase === 'done') continue;
      if (player.own === null) Object.assign(player, { phase: 'done', toOpen: 0, offer: null });
      else this.#say({ t: 'reveal', ...this.#keepOwn(player, { ended: true }), won: true, p });
    }
    this.#end();
  }

  #end(): void {
    this.state.mode = 'over';
    this.#say({ t: 'over' });
  }

  #decide(number: number): void {
    const player = this.#player;
    // The `final` phase begins with exactly one free box, so the first of the pool is the only
    // one.
    const [other = 0] = pool(this.state);
    const mine = player.own ?? 0;
    // Any other number wastes the dart but not the choice: the player stays in `final` and throws
    // again.
    if (!number || (number !== other && number !== mine)) {
      this.#say({ t: 'wasted', why: 'final' });
      return;
    }
    const [left, held] = [this.#unseal(other), this.#unseal(mine)];
    const steals = number === other;
    const ends = { round: player.round, box: number, ownHeld: held };
    if (steals) this.#finish(player, { amount: left, how: 'steal', ...ends });
    else this.#finish(player, { amount: held, how: 'keep', ...ends });
    // Changed after both boxes are open, so the one given up belongs to nobody without going back
    // into the pool. Holding 7 and hitting 12, the player owns 12, and 7 is revealed first, 12
    // last.
    player.own = number;
    this.#say(steals ? { t: 'swap', a: mine, b: other } : { t: 'keep', n: mine });
    const [lost, won] = steals ? [mine, other] : [other, mine];
    this.#say({ t: 'reveal', n: lost, value: heldIn(this.state, lost) });
    this.#say({ t: 'reveal', n: won, value: heldIn(this.state, won), won: true });
    this.#endTurn();
  }

  /** Finds whoever plays next: the others in seat order, the same player last. */
  #endTurn(): void {
    const { players, cur: last } = this.state;
    // The steps go from 1 up to the number of players, so the last one comes back to the same
    // seat: with three players and seat 1 just done, the order is 2, 0, 1.
    for (const step of range(1, players.length)) {
      const seat = (last + step) % players.length;
      if (players[seat]?.phase === 'done') continue;
      // Must come before `#beginTurn`, which finds its player through `cur`.
      this.state.cur = seat;
      if (!this.#beginTurn()) continue;
      // Only a change of player needs a handover, which waits for `next`; the same player carries
      // on at once.
      this.state.mode = seat === last ? 'turn' : 'handover';
      this.#say({ t: this.state.mode, p: seat } as StealEvent);
      return;
    }
    this.#end();
  }

  /** False when there is nothing left to open or to steal, which ends the player's game. */
  #beginTurn(): boolean {
    const player = this.#player;
    const left = boxesLeft(this.state);
    player.thrown = 0;
    // What is left decides the phase: no own box means picking, an empty pool means keeping what
    // one has, one free box means the final choice, and more mean another visit.
    if (player.own === null) Object.assign(player, { phase: 'pick', toOpen: 0 });
    else if (left === 0) {
      const { cur: p } = this.state;
      const kept = this.#keepOwn(player);
      this.#say({ t: 'keep', n: kept.n, p });
      this.#say({ t: 'reveal', ...kept, won: true, p });
      return false;
    } else Object.assign(player, left === 1 ? { phase: 'final', toOpen: 0 } : { phase: 'open', toOpen: VISIT });
    return true;
  }
}

/**
 * `next` fits only a handover, answers and timeouts only a standing offer, and a dart any phase of
 * a running turn. Once the game is over, `reduce` lets nothing but a new start through.
 */
function refuses(state: StealState, { type }: StealAction): boolean {
  if (state.mode === 'over') return true;
  if (type === 'next') return state.mode !== 'handover';
  const answers = type === 'answer' || type === 'timeout';
  return state.mode !== 'turn' || (answers ? upNow(state).phase !== 'offer' : type !== 'dart');
}

/** The state after one action: the very same one when the action is refused. */
export function reduce(state: StealState | null, action: StealAction): StealState | null {
  if (action.type === 'start') return start(action.players, action.shuffle);
  // Handing back the same object is a signal: `feed` compares by identity to learn whether an
  // action did anything.
  if (!state || refuses(state, action)) return state;
  // The events start empty each time, so a state tells what its latest action did and not the
  // whole story.
  const next = new Step({ ...structuredClone(state), events: [] });
  next.take(action);
  return next.state;
}

/** Plays a dart; while the turn is being handed over, it is the next player's first. */
export function feed(state: StealState, dart: Hit): StealState {
  const ready = reduce(state, { type: 'next' }) ?? state;
  const played = reduce(ready, { type: 'dart', dart }) ?? ready;
  // When both actions took effect, the second has wiped the events of the first, so they are
  // joined here in order. Otherwise the dart's own state says it all.
  if (ready === state || played === ready) return played;
  return { ...played, events: [...ready.events, ...played.events] };
}
