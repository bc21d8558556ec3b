/*
 * Holds the rules as a reducer: init builds the first state, and reduce checks an action, clones
 * the state and lets one planned change work on the clone. The game runs from a warm-up through a
 * deal, where each seat looks at its card, into rounds of throwing, a tally and a vote, perhaps
 * with a re-vote. The last dart, look or ballot of a phase opens the next one by itself. Roles,
 * leak numbers and jobs live under hidden, and each step leaves behind the events it caused.
 */
import { at, countOf } from '../../../common/lists';
import { seatName } from '../../../common/names';
import { clamp, range, sum } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, Logic } from '../kit/types';
import type { Choice, Counts, HowWon, ReviewRow, ShipState, Side, Tally, VoteCount } from './state';

export const ROUNDS = 4;
const SEATS = { least: 4, most: 8 };
const TWO_FIZZLERS_FROM = 6;
const BALLAST_PUFFS = 20;
/**
 * Leak and job numbers don't overlap, so no single dart can both open a leak and do the ballast
 * job.
 */
const LEAK_NUMBERS = range(11, 20);
const JOB_NUMBERS = range(1, 5);
const LEAST_USUAL = 3;
/**
 * Applies to the first vote only; a re-vote can be settled by one ballot.
 */
const LEAST_VOTES = 2;
/**
 * Stands in when an option is missing, not a number or zero.
 */
const USUALLY = { leak: 40, timer: 20 };

/** By player count, from the least on. */
const SETUPS = [
  { fizzlers: 1, dpv: 3, targets: { easy: 260, normal: 360, hard: 510 } },
  { fizzlers: 1, dpv: 3, targets: { easy: 330, normal: 460, hard: 660 } },
  { fizzlers: 1, dpv: 2, targets: { easy: 270, normal: 380, hard: 540 } },
  { fizzlers: 2, dpv: 2, targets: { easy: 320, normal: 450, hard: 640 } },
  { fizzlers: 2, dpv: 2, targets: { easy: 370, normal: 520, hard: 740 } },
] as const;

function setupFor(players: number, difficulty: unknown) {
  // The row is the player count less four: six players get row 2, with one Fizzler and two darts
  // each. Any difficulty other than easy or hard means normal.
  const { fizzlers, dpv, targets } = at(SETUPS, clamp(Math.trunc(players), SEATS.least, SEATS.most) - SEATS.least);
  const target = difficulty === 'easy' || difficulty === 'hard' ? targets[difficulty] : targets.normal;
  return { fizzlers, dpv, target };
}

/**
 * Two Fizzlers take three catches, so one of them has to be caught again after both are known.
 */
const catchesNeeded = (fizzlers: number): number => (fizzlers === 2 ? 3 : 2);

/** Why these players can't play this game, or null. */
export function validate({ players, opts }: Pick<GameConfig, 'players' | 'opts'>): string | null {
  if (players.length < SEATS.least || players.length > SEATS.most) return 'Dezore Zedo needs 4 to 8 players';
  // The option may come as a number or as text, so it is compared as text.
  const tooFew = String(opts.fizzlers) === '2' && players.length < TWO_FIZZLERS_FROM;
  return tooFew ? 'Two Fizzlers need at least 6 players' : null;
}

/** Only this round's darts, and the warm-up's last until somebody has seen a card. */
export function canUndo({ phase, roundDarts, peeked }: ShipState): boolean {
  return phase === 'throw' ? roundDarts.some((darts) => darts.length > 0) : phase === 'deal' && !peeked.length;
}

/**
 * The zero keeps an empty count from giving minus infinity.
 */
const most = (counts: Counts): number => Math.max(0, ...Object.values(counts));
/**
 * When nobody has a vote, all the seats are level at zero and come back together, so callers have
 * to rule that case out.
 */
const withMost = (counts: Counts): number[] =>
  Object.keys(counts)
    .map(Number)
    .filter((seat) => counts[seat] === most(counts));

export function resolveFirst(counts: Counts, nobody: number): { out: number | null; tie: number[] | null } {
  // Nobody wins a draw: with two votes for a seat and two for nobody, no one goes out and there is
  // no re-vote.
  if (most(counts) < LEAST_VOTES || nobody >= most(counts)) return { out: null, tie: null };
  const [first = null, ...level] = withMost(counts);
  return first !== null && level.length ? { out: null, tie: [first, ...level] } : { out: first, tie: null };
}

export function resolveRe(counts: Counts): { out: number | null; tie: null } {
  const [first = null, ...level] = withMost(counts);
  return { out: level.length || !most(counts) ? null : first, tie: null };
}

// From here on, functions change the step's own copy of the state.

const seats = ({ n }: ShipState): number[] => range(0, n - 1);

/** From the seed alone, so that a last dart taken back and thrown again deals the same cards. */
function deal(state: ShipState): void {
  // An undo brings back the state from before the last dart, with its old seed, so the draws below
  // repeat exactly. They must not depend on the darts thrown.
  const random = LabCommon.rng(state.seed);
  const { hidden, nFizz } = state;
  const fizzlers = random.shuffle(seats(state)).slice(0, nFizz);
  const numbers = random.shuffle(LEAK_NUMBERS);
  for (const [index, seat] of fizzlers.entries()) {
    hidden.fizz[seat] = true;
    hidden.leakNum[seat] = at(numbers, index);
  }
  const crew = seats(state).filter((seat) => !hidden.fizz[seat]);
  // Jobs go to crew alone, and the same seat may be drawn for several rounds. Slot 0 stays null,
  // as the warm-up has no job.
  for (const round of range(1, ROUNDS)) hidden.jobs[round] = random.pick(crew) ?? null;
  state.seed = random.seed();
}

function endWarmUp(state: ShipState): void {
  // The average per dart in the warm-up, but at least 3: 45 puffs from three darts make 15, while
  // three misses make 3. The review measures later rounds against it.
  state.usual = state.roundPuffs.map((puffs) => Math.max(LEAST_USUAL, puffs / state.dpv));
  deal(state);
  state.phase = 'deal';
  state.events.push({ t: 'deal' });
}

function startRound(state: ShipState): void {
  const round = state.round + 1;
  // The seat voted out last is left out of the throwing order, so with seat 0 out, seat 1 begins.
  const order = seats(state).filter((seat) => seat !== state.sitOut);
  const cur = order[0] ?? 0;
  Object.assign(state, { round, order, cur, phase: 'throw', dartsLeft: state.dpv, bulls: 0, vote: null, review: null });
  // The lists keep a place for the seat that sits out, because they are read by seat number and
  // not by throwing order.
  state.roundDarts = seats(state).map(() => []);
  state.roundPuffs = seats(state).map(() => 0);
  Object.assign(state.hidden, { curLeaks: [], jobHit: false });
  state.events.push({ t: 'play' }, { t: 'round', n: round, sitOut: state.sitOut }, { t: 'turn', id: cur });
}

function finish(state: ShipState, winner: Side, how: HowWon): void {
  Object.assign(state, { over: true, phase: 'over', winner, how, vote: null });
  state.events.push({ t: 'win', side: winner, how });
}

/**
 * Works out the figures without changing the state. With 200 puffs, leaks of 40, two leaks, one
 * bull and the bonus, afterLeak is 120, afterPatch 160 and total 180.
 */
function tallied({ round, puffs: before, leakSize, ballastOn, bulls, hidden }: ShipState): Tally {
  const leaks = hidden.curLeaks.length;
  // Bulls beyond the number of leaks are worth nothing extra here.
  const patched = Math.min(bulls, leaks);
  const bonus = ballastOn && hidden.jobHit ? BALLAST_PUFFS : 0;
  const left = before - leakSize * (leaks - patched);
  const afterLeak = Math.max(0, before - leakSize * leaks);
  const afterPatch = Math.max(0, left);
  // The bonus is added to the amount before its floor: 30 puffs less a leak of 40 plus 20 gives
  // 10, not 20.
  const total = Math.max(0, left + bonus);
  return { round, leaks, patched, bonus, leakSize, before, afterLeak, afterPatch, total };
}

function reviewed({ order, roundDarts, roundPuffs, usual: usually }: ShipState): ReviewRow[] {
  return order.map((id) => {
    const [darts, total] = [[...at(roundDarts, id)], at(roundPuffs, id)];
    const usual = Math.round(at(usually, id) * darts.length);
    // A row is ok from half the usual amount upwards: at a usual 45, a total of 23 passes and 22
    // doesn't.
    return { id, darts, total, usual, ok: 2 * total >= usual };
  });
}

function openVote(state: ShipState, only: number[] | null): void {
  // In a first vote everybody has a ballot, even the seat that sat out. In a re-vote the level
  // seats have none. Each of them drew at least two votes, so they are at most half the table and
  // somebody is left to vote.
  const voters = seats(state).filter((seat) => !only?.includes(seat));
  state.phase = only ? 'revote' : 'vote';
  state.vote = { voters, choices: [...(only ?? state.order)], cast: {}, re: !!only };
  state.events.push({ t: 'vote', only, voters: [...voters] });
}

function endRound(state: ShipState): void {
  const { round, hidden, sitOut } = state;
  const tally = tallied(state);
  hidden.leaksBy[round] = [...hidden.curLeaks];
  hidden.jobDone[round] = tally.bonus > 0;
  state.puffs = tally.total;
  // This entry must be in place before the vote opens, because closing the vote fills in the last
  // entry of the log.
  state.log.push({ round, tally: { ...tally }, sitOut, vote: null, revote: null, out: null });
  state.events.push({ t: 'tally', ...tally });
  // The target counts after leaks, patches and bonus, so passing it during the throwing is not
  // enough. Winning here skips the vote.
  if (tally.total >= state.target) {
    finish(state, 'crew', 'dodizez');
    return;
  }
  state.review = reviewed(state);
  state.events.push({ t: 'review', rows: LabCommon.clone(state.review) });
  openVote(state, null);
}

function playDart(state: ShipState, thrown: unknown): void {
  const dart = LabCommon.norm(thrown);
  const [amount, label] = [LabCommon.value(dart), LabCommon.label(dart)];
  const { cur, round, hidden, order } = state;
  // Puffs go in at once, even from a dart that leaks; the loss waits for the tally.
  state.puffs += amount;
  state.byPlayer[cur] = at(state.byPlayer, cur) + amount;
  state.roundPuffs[cur] = at(state.roundPuffs, cur) + amount;
  at(state.roundDarts, cur).push(label);
  if (round > 0) {
    // Single, double and triple all count, as only the segment is compared. A seat is listed once,
    // so its second hit in a round costs nothing more.
    if (hidden.leakNum[cur] === dart.segment && !hidden.curLeaks.includes(cur)) hidden.curLeaks.push(cur);
    if (LabCommon.isBull(dart)) state.bulls++;
    if (hidden.jobs[round] === cur && JOB_NUMBERS.includes(dart.segment)) hidden.jobHit = true;
  }
  state.events.push({ t: 'pump', id: cur, amount, total: state.puffs, label });
  if (--state.dartsLeft > 0) return;
  const next = order[order.indexOf(cur) + 1] ?? null;
  // Goes out before the round closes, with null after the last thrower, so the turn event comes
  // ahead of the tally.
  state.events.push({ t: 'turn', id: next });
  if (next !== null) Object.assign(state, { cur: next, dartsLeft: state.dpv });
  else if (round === 0) endWarmUp(state);
  else endRound(state);
}

function peek(state: ShipState, seat: number): void {
  state.events.push({ t: 'tick', id: seat });
  state.peeked.push(seat);
  // Seats may look in any order. Planning refuses a second look, so the length counts different
  // seats.
  if (state.peeked.length === state.n) startRound(state);
}

function caught({ hidden, nFizz, need }: ShipState): boolean {
  // With two Fizzlers, catches of seats 0, 1 and 0 again are enough, while 0 and 1 alone are not.
  // The set makes sure that each Fizzler was caught.
  return hidden.catches.length >= need && new Set(hidden.catches).size === nFizz;
}

function closeVote(state: ShipState): void {
  const { vote, log, round, hidden } = state;
  const entry = log.at(-1);
  if (!vote || !entry) return;
  const ballots = Object.values(vote.cast);
  // A null ballot, from a re-vote that timed out, matches no choice and is left out of the voted
  // total too.
  const countFor = (choice: Choice) => countOf(ballots, (ballot) => ballot === choice);
  const counts: Counts = Object.fromEntries(vote.choices.map((seat) => [seat, countFor(seat)]));
  const nobody = countFor('nobody');
  const counted: VoteCount = { counts, nobody, voted: nobody + sum(Object.values(counts)) };
  entry[vote.re ? 'revote' : 'vote'] = counted;
  const { out, tie } = vote.re ? resolveRe(counts) : resolveFirst(counts, nobody);
  const last = round === ROUNDS;
  const told = { t: 'voteResult', counts: { ...counts }, nobody, re: vote.re, last: last && !tie } as const;
  // In the last round the event hides who went out, while the log entry below keeps the true
  // answer.
  state.events.push({ ...told, out: last ? null : out, tie });
  if (tie) {
    openVote(state, [...tie]);
    return;
  }
  entry.out = out;
  if (out !== null && hidden.fizz[out]) hidden.catches.push(out);
  // Checked before the round limit, so a deciding catch in round 4 still wins for the crew.
  if (caught(state)) finish(state, 'crew', 'catches');
  else if (last) finish(state, 'fizzlers', 'time');
  else {
    // Has to be set before the round starts, as the throwing order is built from it.
    state.sitOut = out;
    startRound(state);
  }
}

function castBallot(state: ShipState, voter: number, choice: Choice, timeout: boolean): void {
  const { vote, round, hidden } = state;
  if (!vote) return;
  vote.cast[voter] = choice;
  hidden.ballots.push({ round, re: vote.re, voter, choice, timeout });
  state.events.push({ t: 'tick', id: voter });
  // Looks for the key and not its value, so a timed-out null counts as cast and can't hold up the
  // vote.
  if (vote.voters.every((seat) => seat in vote.cast)) closeVote(state);
}

/** What an action does, or null for one that isn't open. */
function planned(state: ShipState, action: GameAction): ((next: ShipState) => void) | null {
  const { phase, peeked, n, vote } = state;
  const { type, dart } = action;
  if (type === 'dart') return phase === 'throw' ? (next) => playDart(next, dart) : null;
  if (type === 'peek') {
    const id = Number(action.id);
    // The raw id is tested, so text such as '2' is refused although it would convert.
    const open = phase === 'deal' && Number.isInteger(action.id) && id >= 0 && id < n && !peeked.includes(id);
    return open ? (next) => peek(next, id) : null;
  }
  const voter = Number(action.voter);
  // A vote is open only in the two voting phases, so this also turns away late ballots and a
  // voter's second one.
  if (!vote || !Number.isInteger(action.voter) || !vote.voters.includes(voter) || voter in vote.cast) return null;
  const none = vote.re ? null : 'nobody';
  if (type === 'voteTimeout') return (next) => castBallot(next, voter, none, true);
  if (type !== 'vote') return null;
  const { choice } = action;
  // In a first vote, leaving the choice out means nobody; in a re-vote it is refused, and only a
  // timeout can leave a ballot blank.
  if (choice === 'nobody' || choice === null || choice === undefined)
    return vote.re ? null : (next) => castBallot(next, voter, 'nobody', false);
  if (typeof choice !== 'number' || choice === voter || !vote.choices.includes(choice)) return null;
  return (next) => castBallot(next, voter, choice, false);
}

export const DezoreZedoLogic: Logic<ShipState> = {
  init(config) {
    const refusal = validate(config);
    if (refusal) throw new Error(refusal);
    const { opts, seed } = config;
    const n = config.players.length;
    const { fizzlers, dpv, target } = setupFor(n, opts.difficulty);
    const asked = String(opts.fizzlers);
    // Asking for a number of Fizzlers changes them and the catches needed, but not the darts or
    // the target.
    const nFizz = asked === '1' || asked === '2' ? Number(asked) : fizzlers;
    const all = range(0, n - 1);
    const zeros = () => all.map(() => 0);
    return {
      game: 'dezore-zedo',
      players: config.players.map(({ name, color, cpu }, seat) => ({ name: seatName(name, seat), color, cpu })),
      n,
      dpv,
      target,
      nFizz,
      need: catchesNeeded(nFizz),
      leakSize: Number(opts.leak) || USUALLY.leak,
      ballastOn: isOn(opts.ballast),
      voteSecs: Number(opts.timer) || USUALLY.timer,
      notice: null,
      seed: seed >>> 0,
      round: 0,
      phase: 'throw',
      cur: 0,
      dartsLeft: dpv,
      sitOut: null,
      order: all,
      puffs: 0,
      byPlayer: zeros(),
      usual: zeros(),
      roundDarts: all.map(() => []),
      roundPuffs: zeros(),
      bulls: 0,
      peeked: [],
      vote: null,
      review: null,
      log: [],
      over: false,
      winner: null,
      how: null,
      hidden: {
        fizz: all.map(() => false),
        leakNum: {},
        jobs: range(0, ROUNDS).map(() => null),
        leaksBy: {},
        jobDone: {},
        curLeaks: [],
        jobHit: false,
        catches: [],
        ballots: [],
      },
      events: [{ t: 'start' }, { t: 'round', n: 0, sitOut: null }, { t: 'turn', id: 0 }],
    };
  },

  reduce(state, action) {
    const step = state.over ? null : planned(state, action);
    // A refused action returns the same object, so a caller can tell by identity that nothing
    // happened.
    if (!step) return state;
    const next = LabCommon.clone(state);
    // Events cover one step only; without this, those of the step before would be told again.
    next.events = [];
    step(next);
    return next;
  },
};
