import { batch, signal } from '@preact/signals';
import { Emitter } from '../../common/emitter';
import { appended } from '../../common/lists';
import { msUntilCountedTest, readSkill } from '../../common/practice-store';
import type { Store } from '../../common/storage';
import { Timer } from '../../common/time';
import type { Hit } from '../../contract/dart';
import type { GameMessage } from '../../contract/messages';
import { type Recorded, recordGo } from './record';
import { type DrillAction, type DrillKey, type DrillState, init, reduce } from './rules';
import type { DrillOptions } from './rules/frame';
import { type DrillSettings, parseSettings, readSettings, storeSettings } from './settings';

const UNDO_DEPTH = 400;
/** Long enough to see the last dart land, and to undo it. */
const END_DELAY_MS = 700;
const SEED_MODULUS = 2_147_483_647;

function optionsFor(game: DrillKey, chosen: DrillSettings, now: number, store: Store): DrillOptions {
  switch (game) {
    case 'lockdown':
      return { per: chosen.ldPer, lock: chosen.ldLock };
    case 'climb':
      return { start: chosen.start, allowed: chosen.allowed };
    case 'bullrun':
      return { end: chosen.bullEnd, mins: chosen.bullMins };
    case 'highscore':
      return { darts: chosen.hsDarts };
    case 'target99':
      return { num: chosen.t9Num, darts: chosen.t9Darts, mode: chosen.t9Mode };
    case 'leveltest':
      return { counts: msUntilCountedTest(readSkill(store), now) === 0 };
    case 'randomco':
      return { seed: now % SEED_MODULUS };
    default:
      return {};
  }
}

/** Runs one drill, go after go: its undo history, what the host is told, and the recording of each ended go. */
export function createSession(game: DrillKey, post: (message: GameMessage) => void, store: Store) {
  const settings = signal(readSettings(store));
  const newState = (now = Date.now()) => init(game, optionsFor(game, settings.value, now, store), now);
  const state = signal(newState());
  /** Set once the ended go is in the store: from then on nothing changes it. */
  const recorded = signal<Recorded | null>(null);
  /** Darts taken back and not yet replaced. Board and camera tell of each once, so the right ones come by hand. */
  const missing = signal(0);
  const restarted = new Emitter<[DrillState]>('[drills] restart');
  const stepped = new Emitter<[DrillState]>('[drills] step');
  const undone = new Emitter('[drills] undo');
  const pendingEnd = new Timer();
  let history: { before: DrillState; wasDart: boolean }[] = [];

  function recordIfEnded(): void {
    pendingEnd.cancel();
    if (state.value.over) recorded.value ??= recordGo(state.value, Date.now(), store);
  }

  function step(action: DrillAction): void {
    const before = state.value;
    const after = reduce(before, action);
    if (after === before) return;
    history = appended(history, { before, wasDart: action.type === 'dart' }, UNDO_DEPTH);
    batch(() => {
      state.value = after;
      if (action.type === 'dart') missing.value = Math.max(0, missing.value - 1);
    });
    if (action.type === 'dart') post({ type: 'plix:dart', seat: 1, ...action.dart });
    if (after.over || !after.visit.length) post({ type: 'plix:visit-end' });
    stepped.emit(after);
    if (after.over) pendingEnd.start(END_DELAY_MS, recordIfEnded);
  }

  /** Left untold, the host would count the next go's darts into this visit. */
  function abandonVisit(): void {
    if (!state.value.over && state.value.visit.length) post({ type: 'plix:visit-end' });
  }

  function restart(): void {
    abandonVisit();
    pendingEnd.cancel();
    history = [];
    batch(() => {
      recorded.value = null;
      missing.value = 0;
      state.value = newState();
    });
    restarted.emit(state.value);
  }

  return {
    game,
    settings,
    state,
    recorded,
    missing,
    restarted,
    stepped,
    undone,
    restart,
    recordIfEnded,
    dart: (dart: Hit) => step({ type: 'dart', dart, at: Date.now() }),
    nextVisit: () => step({ type: 'next', at: Date.now() }),
    tick: () => step({ type: 'tick', at: Date.now() }),

    /** Takes back one dart, Next visit or clock tick. Throws once the go is recorded. */
    undo(): void {
      if (recorded.value) throw new Error('The go has been recorded');
      const last = history.pop();
      if (!last) return;
      pendingEnd.cancel();
      batch(() => {
        state.value = last.before;
        if (last.wasDart) missing.value++;
      });
      undone.emit();
      if (last.wasDart) post({ type: 'plix:undo' });
      else if (last.before.visit.length) post({ type: 'plix:visit-open' });
    },

    choose(change: Partial<DrillSettings>): void {
      settings.value = parseSettings({ ...settings.value, ...change });
      storeSettings(settings.value, store);
      restart();
    },

    leave(): void {
      abandonVisit();
      recordIfEnded();
    },
  };
}

export type Session = ReturnType<typeof createSession>;
