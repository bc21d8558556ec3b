// The career's engine: plain functions over one saved record. Time, storage, world and words are handed in.
import type { Store } from '../../common/storage';
import { saveKeyOf } from '../save-key';
import type {
  CareerProfile,
  CareerState,
  Cosmetic,
  MatchStep,
  NewCareerOptions,
  NextStep,
  PlayedResult,
  Time,
  WorldPlayer,
  WorldRival,
} from '../state';
import { create } from './create';
import { byId, type CareerData } from './data';
import { begin, next, pendingMatch } from './next';
import { catchUp, finish, receive, settle } from './result';
import type { Steps } from './round';
import { read, write } from './save';
import { buy, choose, type Purchase } from './story';

export class CareerEngine {
  constructor(readonly data: CareerData) {}

  create(options: NewCareerOptions, now: Time): CareerState {
    return create(this.data, options, now);
  }

  next(state: CareerState, now: Time): NextStep {
    return next(this.data, state, now);
  }

  /** Starts the next match; null when the next step isn't one. */
  begin(state: CareerState, now: Time): { match: MatchStep; id: string } | null {
    return begin(this.data, state, now);
  }

  /** The started match as its card showed it, however late it is by now. */
  pendingMatch(state: CareerState): MatchStep | null {
    return pendingMatch(this.data, state);
  }

  /** Counts the result that `receive` kept, a match of its round at a time. */
  settle(state: CareerState): Steps<boolean> {
    return settle(this.data, state);
  }

  /** Real Career: counts the events that have closed unplayed as withdrawals, a match at a time. */
  catchUp(state: CareerState, now: Time): Steps<void> {
    return catchUp(this.data, state, now);
  }

  /** Takes and counts a result at once. False when it isn't the pending match's. */
  applyResult(state: CareerState, result: PlayedResult, now: Time): boolean {
    return receive(state, result, now) && finish(this.settle(state));
  }

  choose(state: CareerState, kind: 'sponsor' | 'nickname' | 'walkon', value: string): void {
    choose(this.data.words, state, kind, value);
  }

  buy(state: CareerState, kind: Cosmetic, id: string): Purchase {
    return buy(this.data.words, state, kind, id);
  }

  /** None for "me", and for somebody whom the world doesn't know. */
  byId(id: string): WorldPlayer | WorldRival | undefined {
    return byId(this.data.world, id);
  }

  /** The career under a storage key; null when there is none that can be read. */
  read(store: Store, saveKey: string): CareerState | null {
    const state = read(store, saveKey);
    // The app was closed between a match's end and its counting.
    if (state?.pending?.result && finish(this.settle(state))) write(store, saveKey, state);
    return state;
  }

  load(store: Store, profile?: CareerProfile): CareerState | null {
    return this.read(store, saveKeyOf(profile));
  }

  /** False when the storage refused; what it held before stays. */
  save(store: Store, profile: CareerProfile | undefined, state: CareerState): boolean {
    return write(store, saveKeyOf(profile), state);
  }

  reset(store: Store, profile?: CareerProfile): void {
    store.remove(saveKeyOf(profile));
  }
}
