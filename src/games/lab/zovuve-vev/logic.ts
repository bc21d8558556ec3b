/*
 * Scores a class game of darts in which the teams all add light to one shared total, and reports
 * what happens as events on the state. `init` builds the state and deals the first rule card;
 * after that `take` scores a dart through `lightFor`, and `endVisit` pays the full-beam bonus,
 * calls the next team and deals again when a round begins. Both hand their light to `addLight`,
 * which keeps total, boats and medal in step. The functions at the end look a finished total up
 * against the class records.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { numberOf, oneOf, recordOf } from '../../../common/fields';
import { at, countOf } from '../../../common/lists';
import { range } from '../../../common/numbers';
import type { Rng } from '../../show/common';
import { closeVisit, openClass, raisedEvents, roundsOf } from '../kit/class/teams';
import { byVisits, callNext, isLastTeam, type Thrown, withChance } from '../kit/class/visits';
import { isOn } from '../kit/options';
import type { GameConfig, LabDart, Logic } from '../kit/types';
import { BY_ID, fits, packCards, parseTeacher, reason } from './cards';
import type { BeamEvent, BeamState, Goal, Light, Medal, Pack, RuleCard } from './state';

export const COLOURS = ['#ff5a5a', '#3fa9ff', '#ffd23f', '#4ade80', '#b07cff', '#ff9a3c'];
export const COLOUR_NAMES = ['Red', 'Blue', 'Yellow', 'Green', 'Purple', 'Orange'];
export const MEDALS: readonly Medal[] = ['bronze', 'silver', 'gold'];
export const BOATS = 5;
export const FULL_BEAM = 5;
/** By multiplier. */
const BEAM_LIGHT = 3;
/**
 * Flat, whatever the multiplier: a triple that misses the rule still gives 1, where a fitting one
 * gives 9.
 */
const SPARK_LIGHT = 1;
const BULL_LIGHT = { outer: 5, bull: 10 };
/** Light for each dart of the game. */
const MEDAL_LIGHT: Record<Medal, number> = { bronze: 1, silver: 1.5, gold: 2 };
const GOAL_FACTOR: Record<Goal, number> = { gentle: 0.75, standard: 1, stretch: 1.25 };
const ROUNDS = { least: 2, most: 8 };

export const goalOf = (option: unknown): Goal => oneOf(option, ['gentle', 'standard', 'stretch']) ?? 'standard';

/** Up to a whole number, unless only rounding has put it above one. */
const up = (value: number): number => Math.ceil(value - 1e-9);

/**
 * `D` is the number of darts in the whole game, and each goal is light per dart times `D` times
 * the factor, rounded up. With `D` at 48, standard asks for 48, 72 and 96, gentle for 36, 54 and
 * 72, and stretch for 60, 90 and 120.
 */
export function goalsFor(teams: number, rounds: number, goal: Goal): { D: number; goals: Record<Medal, number> } {
  const D = teams * rounds * VISIT_DARTS;
  const after = (medal: Medal) => up(MEDAL_LIGHT[medal] * D * GOAL_FACTOR[goal]);
  return { D, goals: { bronze: after('bronze'), silver: after('silver'), gold: after('gold') } };
}

/**
 * Even steps towards gold, each rounded up: a gold of 96 gives 20, 39, 58, 77 and 96. The last
 * boat therefore comes home with exactly the light that wins gold.
 */
export const boatMarks = (gold: number): number[] => range(1, BOATS).map((boat) => up((boat * gold) / BOATS));

/**
 * Searches from the end, so `MEDALS` has to stay in rising order. With goals of 48, 72 and 96, a
 * total of 80 gives silver and one of 47 gives null.
 */
export const medalOf = (goals: Record<Medal, number>, total: number): Medal | null =>
  MEDALS.findLast((medal) => total >= goals[medal]) ?? null;

/**
 * A bull pays well but never counts as a fit, so a visit with one in it earns no full beam. `n`
 * stays null for a miss and a bull, which tells `take` that there is no number to give a reason
 * for.
 */
export function lightFor(rule: RuleCard, dart: LabDart): Light {
  const { segment, multiplier } = dart;
  if (!segment) return { kind: 'miss', light: 0, fit: false, n: null };
  if (segment === BULL) {
    const kind = multiplier === 2 ? 'bull' : 'outer';
    return { kind, light: BULL_LIGHT[kind], fit: false, n: null };
  }
  const fit = fits(rule, segment);
  return { kind: fit ? 'beam' : 'spark', light: fit ? BEAM_LIGHT * multiplier : SPARK_LIGHT, fit, n: segment };
}

// ---- Play: functions from here on change the step's own copy of the state ----

/** A pack's cards all come before any comes again, and none comes twice in a row. */
function deal(state: BeamState, random: Rng): void {
  // A teacher's rule stays up for the whole game, so the deck is left alone and the round is
  // merely logged.
  const { teacherRule, pack, lastId, ruleLog } = state;
  if (!teacherRule) {
    if (!state.deck.length) {
      const deck = random.shuffle(packCards(pack).map(({ id }) => id));
      // A fresh shuffle may open with the card that closed the last deck. That card then changes
      // places with one further back, which needs a pack of at least two cards. `lastId` can stand
      // in for `deck[0]` in the swap because the two are equal here.
      if (deck[0] === lastId) {
        const other = 1 + random.int(deck.length - 1);
        [deck[0], deck[other]] = [at(deck, other), lastId];
      }
      state.deck = deck;
    }
    state.lastId = state.deck.shift() ?? '';
    state.rule = BY_ID.get(state.lastId) ?? state.rule;
  }
  ruleLog.push(state.rule.id);
}

/**
 * Compares the old total with the new one, so a boat or medal is told just once, in the step that
 * reaches its mark. With boat marks at 20 and 39, going from 15 to 24 tells of boat 1; should one
 * step pass two marks, both boats get their event.
 */
function addLight(state: BeamState, light: number): void {
  const { total: from, boats, marks, goals } = state;
  const total = from + light;
  state.total = total;
  state.boats = countOf(marks, (mark) => mark <= total);
  state.medal = medalOf(goals, total);
  for (const i of range(boats + 1, state.boats)) state.events.push({ t: 'boat', i, total });
  for (const medal of MEDALS) {
    const goal = goals[medal];
    if (from < goal && total >= goal) state.events.push({ t: 'medal', medal, goal, total });
  }
}

/**
 * The dart's event goes out before `addLight` runs, so that boats and medals it wins follow it in
 * the list. It also carries the dart's number within the visit, which is why `visitDart` goes up
 * last.
 */
function take(state: BeamState, { dart: shot, ...thrown }: Thrown): void {
  const { rule, team, visitDart: dart, total: from, light } = state;
  const lit = lightFor(rule, shot);
  const total = from + lit.light;
  const why = lit.n ? reason(rule, lit.n) : '';
  state.events.push({
    t: 'dart',
    team,
    dart,
    ...thrown,
    ...lit,
    mult: shot.multiplier,
    reason: why,
    from,
    total,
  });
  // Kept for `endVisit`, which looks through these for a visit of nothing but fits.
  state.visit.push({ fit: lit.fit, kind: lit.kind, light: lit.light });
  light[team] = at(light, team) + lit.light;
  addLight(state, lit.light);
  state.last = { from, add: lit.light, total, reason: why, kind: lit.kind };
  state.visitDart++;
}

function endVisit(state: BeamState, random: Rng): void {
  const { team, light, visit, total: from, round, rounds, best } = state;
  if (visit.every(({ fit }) => fit)) {
    // Worked out ahead of `addLight`, which changes `state.total`; the event and `last` both need
    // the totals from before and after the bonus.
    const total = from + FULL_BEAM;
    state.fullBeams++;
    light[team] = at(light, team) + FULL_BEAM;
    state.events.push({ t: 'fullbeam', team, from, total });
    addLight(state, FULL_BEAM);
    state.last = { from, add: FULL_BEAM, total, reason: 'Full beam', kind: 'fullbeam' };
  }
  closeVisit(state);
  state.visit = [];
  if (isLastTeam(state) && round >= rounds) {
    // Read afresh, since a full beam just above may have raised all three since the top of the
    // method.
    const { medal, boats, total } = state;
    // A first result under its key is no record, as there is nothing to beat, and neither is a
    // tie.
    const record = best !== null && total > best;
    Object.assign(state, { over: true, throwers: [], newRecord: record });
    state.events.push({ t: 'over', medal, boats, total, record, best });
    return;
  }
  // Has to come before the deal and the events below, which speak of the new team and round.
  const newRound = callNext(state);
  if (newRound) {
    // It was told by the old card.
    state.last = null;
    deal(state, random);
    state.events.push({ t: 'rule', rule: state.rule, round: state.round, same: !!state.teacherRule });
  }
  state.events.push({ t: 'turn', team: state.team, round: state.round, throwers: [...state.throwers], newRound });
}

/** `records` among the options: the class records so far, by their keys. */
function init(config: GameConfig): BeamState {
  const { opts } = config;
  const teams = openClass(config, { colors: COLOURS, names: COLOUR_NAMES }, roundsOf(opts, ROUNDS.least, ROUNDS.most));
  const { players, round, throwers } = teams;
  const asked: Pack = oneOf(opts.pack, ['y2', 'y34', 'y56', 'teacher']) ?? 'y2';
  const teacherRule = asked === 'teacher' ? parseTeacher(opts.teacher) : null;
  // A teacher's rule that can't be parsed doesn't stop the game: it falls back to the `y2` pack,
  // and a `rejected` event leads the list.
  const rejected = asked === 'teacher' && !teacherRule;
  const pack = rejected ? 'y2' : asked;
  const packKey = teacherRule ? `teacher:${teacherRule.id}` : pack;
  const goal = goalOf(opts.goal);
  const { D, goals } = goalsFor(players.length, teams.rounds, goal);
  // Totals compete only where pack, goal and number of darts agree. Two teams over eight rounds
  // and four teams over four share a key, because `D` comes out the same.
  const recordKey = `${packKey}|${goal}|${D}`;
  const refusal: BeamEvent[] = rejected ? [{ t: 'rejected', teacher: String(opts.teacher ?? '') }] : [];
  const state: BeamState = {
    ...teams,
    pack,
    packKey,
    teacherRule,
    goal,
    working: isOn(opts.working),
    hint: isOn(opts.hint, false),
    D,
    goals,
    marks: boatMarks(goals.gold),
    visit: [],
    light: players.map(() => 0),
    fullBeams: 0,
    total: 0,
    boats: 0,
    medal: null,
    last: null,
    // Without a teacher's, the first deal puts one of the pack up.
    rule: teacherRule ?? at(packCards(pack), 0),
    deck: [],
    lastId: '',
    ruleLog: [],
    recordKey,
    best: bestOf(opts.records, recordKey),
    newRecord: false,
    events: [...refusal, ...raisedEvents(teams)],
  };
  // The first card needs the game's chance and a finished state to write into, so it is dealt here
  // and told after the opening events.
  withChance(state, (random) => deal(state, random));
  state.events.push({ t: 'rule', rule: state.rule, round, first: true });
  state.events.push({ t: 'turn', team: 0, round, throwers: [...throwers] });
  return state;
}

export const VuzozeZozEvivi = { init, reduce: byVisits({ take, endVisit }) } satisfies Logic<BeamState>;

// ---- Class records ----

export const bestOf = (records: unknown, key: string): number | null => numberOf(recordOf(records)[key]);

/** The records with a finished game's total, which a lower one leaves as they were. */
export function withRecord(records: unknown, { recordKey, total }: BeamState): unknown {
  // A total that doesn't beat the best hands back the very same `records`, ties included; a better
  // or first one gives a new object and leaves the old one untouched.
  const best = bestOf(records, recordKey);
  return best !== null && best >= total ? records : { ...recordOf(records), [recordKey]: total };
}
