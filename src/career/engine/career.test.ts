// Whole careers, from the first night in the pub to the trophy, through everything that can happen to a device.
import { expect, test } from 'vitest';
import { DAY_MS, WEEK_MS } from '../../common/calendar';
import { sum } from '../../common/numbers';
import { mulberry32 } from '../../common/random';
import { guardedStore } from '../../common/storage';
import type { CareerMode } from '../../contract/career';
import type { CareerState, Time } from '../state';
import { SEASON_EPOCH } from './calendar';
import { finish, receive } from './result';
import { rulesOf } from './stages';
import { popStory } from './story';
import { table } from './tables';
import { engine, playMatch, result } from './test-kit';

const PROFILE = { player_id: 42 };
/**
 * Ends the loop if a career gets stuck, so that the test fails on the missing trophy and doesn't
 * hang.
 */
const MOST_STEPS = 2000;

/** A device's storage, which can be full. */
function device() {
  const items = new Map<string, string>();
  const disk = { full: false };
  const store = guardedStore(() => ({
    getItem: (key) => items.get(key) ?? null,
    setItem(key, text) {
      // Thrown before the map is touched, so the last good save survives a full disk.
      if (disk.full) throw new Error('QuotaExceededError');
      items.set(key, text);
    },
    removeItem: (key) => void items.delete(key),
  }));
  return { disk, store };
}

/** Every match and every coin is there once. */
function expectWhole(state: CareerState, sponsorCash: number): void {
  const { matches, history, run, trophies, earned } = state;
  // Stage, attempt and round together name a match; one that was counted twice would make the set
  // smaller than the list.
  const keys = matches.map(({ stage, attempt, round }) => `${stage} ${attempt} ${round}`);
  expect(new Set(keys).size).toBe(matches.length);
  const rounds = matches.filter(({ stage, attempt }) => stage === run.stage && attempt === run.attempt);
  // Withdrawals are in the list too, so the current attempt has one match for each round behind
  // it.
  expect(rounds).toHaveLength(run.round);
  const passed = history.filter(({ outcome }) => outcome === 'up').map(({ stage }) => rulesOf(stage));
  // The order is compared as well: trophies are added as the stages are passed.
  expect(Object.keys(trophies)).toEqual(passed.map(({ prize }) => prize));
  const bonuses = sum(passed.map(({ bonus }) => bonus));
  // Sponsor cash is added up by the caller, independently of the engine, so a payment that is lost
  // or made twice shows here.
  expect(earned).toBe(sum(matches.map(({ coins }) => coins)) + bonuses + sponsorCash);
  if (run.kind === 'league' || run.kind === 'school') {
    // The other entrants' matches are played along with the player's, so nobody is a round ahead
    // or behind.
    expect(table(run).every(({ p }) => p === run.round)).toBe(true);
  }
}

function liveOut(mode: CareerMode, seed: number): CareerState {
  // Every chance comes from the seed, so a failing career can be lived again step by step.
  const random = mulberry32(seed);
  const happens = (chance: number) => random() < chance;
  const { disk, store } = device();
  let now: Time = SEASON_EPOCH + 10 * WEEK_MS;
  let sponsorCash = 0;
  let saved = true;
  let state = engine.create({ mode, name: 'Jo', startTier: 0, realAvg: 60 }, now);
  const save = () => (saved = engine.save(store, PROFILE, state));
  save();

  for (let step = 0; step < MOST_STEPS && !(state.champion && state.story.length === 0); step++) {
    // Drawn anew at each step, so a save that fails can be made good by a later one.
    disk.full = happens(0.1);
    // What could not be saved is lost with the app, so only a saved career is opened again.
    if (saved && happens(0.3)) {
      const reopened = engine.load(store, PROFILE);
      expect(reopened).toStrictEqual(state);
      // The career goes on with the loaded copy, so damage done by saving would show in later
      // steps too.
      if (reopened) state = reopened;
    }
    // A year away closes windows in Real Career, which is what leads to catching up and
    // withdrawals.
    if (happens(0.01)) now += 365 * DAY_MS;
    const next = engine.next(state, now);
    if (next.kind === 'wait') now = next.opens;
    else if (next.kind === 'catchup') finish(engine.catchUp(state, now));
    else if (next.kind === 'story') {
      const { story } = next;
      const offer = story.type === 'sponsor' ? story.options[0] : undefined;
      // The offer has to be taken before popStory removes its card.
      if (offer) engine.choose(state, 'sponsor', offer.id);
      sponsorCash += offer?.now ?? 0;
      popStory(state);
    } else if (next.kind === 'match') {
      const { id = '', match } = engine.begin(state, now) ?? {};
      save();
      // Left half-way: the same match waits.
      if (!match || happens(0.1)) continue;
      now += DAY_MS / 24;
      const played = happens(0.1) ? result(id, false, match.toWin) : playMatch(match, id, { avg: 112 }, random);
      // receive only takes the result in, and settle counts it; the save between the two holds a
      // result that is still uncounted.
      expect(receive(state, played, now)).toBe(true);
      // The app is closed as the result arrives, and counts it when it is opened again.
      const reopened = save() && happens(0.3) ? engine.load(store, PROFILE) : null;
      expect(finish(engine.settle(state))).toBe(true);
      // The copy was loaded from before settle ran, so it can only be equal if loading settles the
      // result by itself.
      if (reopened) expect(reopened).toStrictEqual(state);
      // The same result delivered again must be refused, or its coins would be paid twice.
      expect(engine.applyResult(state, played, now)).toBe(false);
    }
    save();
    expectWhole(state, sponsorCash);
  }
  return state;
}

test.each([
  ['quick', 1],
  ['quick', 2],
  ['real', 3],
  ['real', 4],
] as const)('a %s career (%d) goes from the pub to the trophy, and nothing is lost or counted twice', (mode, seed) => {
  const state = liveOut(mode, seed);
  expect(state.champion).toBe(true);
  expect(Object.keys(state.trophies)).toHaveLength(5);
  // Makes sure that this seed has really been through a defeat.
  expect(state.matches.some(({ won, wo }) => !won && !wo)).toBe(true);
  if (mode === 'real') expect(state.matches.some(({ wo }) => wo)).toBe(true);
});
