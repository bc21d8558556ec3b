import { VISIT_DARTS } from '../../common/dart';
import { isFiniteNumber, isRecord } from '../../common/guard';
import { liveRecordKey } from '../../common/live-keys';
import { seatName } from '../../common/names';
import type { Hit } from '../../contract/dart';
import type { GameMessage } from '../../contract/messages';
import type { FinishRow, GameRecord, PlayerResult, RecordDart, ScoreOrder } from '../../contract/record';
import type { GameStore } from './game-store';

/** The game in progress, kept on the device so that a resumed game still uploads every dart. */
interface LiveGameRecord extends Omit<GameRecord, 'ended_at'> {
  /** The current visit; -1 before the first dart. */
  visit: number;
  /** Its darts, or 3 once the game has ended it. */
  inVisit: number;
  lastSeat: number | null;
  /** The visits that the game ended, which no later dart may join. */
  closed: number[];
}

const isGiven = (value: unknown): boolean => value !== undefined;

/** Every field of a player's result, and what it must pass to get into the record. */
const RESULT_FIELDS: Record<keyof PlayerResult, (value: unknown) => boolean> = {
  placed: isGiven,
  score: isFiniteNumber,
  best_leg: isGiven,
  high_checkout: isGiven,
  f9_points: isFiniteNumber,
  f9_darts: isFiniteNumber,
  co_attempts: isFiniteNumber,
  co_hits: isFiniteNumber,
};

function resultOf(row: FinishRow): PlayerResult {
  const fields = Object.keys(RESULT_FIELDS) as (keyof PlayerResult)[];
  const sound = fields.filter((field) => RESULT_FIELDS[field](row[field]));
  return Object.fromEntries(sound.map((field) => [field, row[field]]));
}

function readLive(stored: unknown, key: string): LiveGameRecord | null {
  const readable =
    isRecord(stored) &&
    stored.game_key === key &&
    [stored.players, stored.darts].every((list) => Array.isArray(list) && list.every(isRecord)) &&
    [stored.visit, stored.inVisit].every(isFiniteNumber);
  if (!readable) return null;
  return { ...(stored as unknown as LiveGameRecord), closed: Array.isArray(stored.closed) ? stored.closed : [] };
}

interface StartOptions {
  title?: string;
  scoreOrder?: ScoreOrder;
  /** A game that will never be resumed: it leaves the stored copy of an unfinished one alone. */
  unsaved?: boolean;
  /** The storage key of the career that the match belongs to. */
  career?: string;
}

/** What the record shows of the game: the line-up's darts, in visits without gaps. */
function listed({ players, darts }: LiveGameRecord): RecordDart[] {
  const ours = darts.filter(({ seat }) => seat <= players.length);
  const visits = [...new Set(ours.map(({ visit }) => visit))];
  return ours.map((dart) => ({ ...dart, visit: visits.indexOf(dart.visit) }));
}

/**
 * Builds a game's record dart by dart and tells the host of each step. Seats count from 0 in every call. `told`: how many
 * games' results the app has heard before it was opened again, and now plays the match from its first dart.
 */
export function createRecorder(post: (message: GameMessage) => void, store: GameStore, told = () => 0) {
  let games = 0;
  let live: LiveGameRecord | null = null;
  let unsaved = false;
  /** Where the game is kept. */
  let place = '';
  /** The game whose end the host has heard of. An undo takes that back, and the next end has a record of its own. */
  let finished: LiveGameRecord | null = null;
  const save = (record: LiveGameRecord) => unsaved || store.setJson(place, record);

  /** Answers whether the game had ended. */
  function reopen(): boolean {
    if (live || !finished) return false;
    live = finished;
    post({ type: 'plix:reopened' });
    return true;
  }

  return {
    start(key: string, players: readonly { name?: string }[], opts: StartOptions = {}) {
      games++;
      unsaved = !!opts.unsaved;
      place = liveRecordKey(key, opts.career);
      live = {
        game_key: key,
        game_title: opts.title ?? null,
        score_order: opts.scoreOrder ?? 'high',
        started_at: new Date().toISOString(),
        players: players.map(({ name }, seat) => ({ seat: seat + 1, name: seatName(name, seat) })),
        darts: [],
        visit: -1,
        inVisit: 0,
        lastSeat: null,
        closed: [],
      };
      // Not saved before its first dart: until then an unfinished game that is stored can still be resumed.
      post({ type: 'plix:start', game_key: key, players: live.players.map(({ name }) => name) });
    },

    /** Whatever the device keeps of games holds this one's result already. */
    counted: (): boolean => games <= told(),

    /** Carries on from the stored copy; false when there is none. */
    resume(key: string, career?: string): boolean {
      place = liveRecordKey(key, career);
      const stored = readLive(store.getJson(place), key);
      if (stored) live = stored;
      return stored !== null;
    },

    /** A dart of somebody who isn't in the line-up reaches the host like any other, but not the record. */
    dart(seatIndex: number, dart: Partial<Hit>) {
      if (!live) return;
      const seat = seatIndex + 1;
      if (seat !== live.lastSeat || live.inVisit >= VISIT_DARTS) {
        Object.assign(live, { visit: live.visit + 1, inVisit: 0, lastSeat: seat });
      }
      const counted = { seat, segment: dart.segment ?? 0, multiplier: dart.multiplier ?? 0 };
      live.inVisit++;
      live.darts.push({ ...counted, visit: live.visit });
      post({ type: 'plix:dart', ...counted });
      save(live);
    },

    /** Answers whether there was an open visit to end. */
    visitEnd(): boolean {
      if (!live) return false;
      const open = live.visit >= 0 && !live.closed.includes(live.visit);
      live.inVisit = VISIT_DARTS;
      if (open) live.closed.push(live.visit);
      post({ type: 'plix:visit-end' });
      save(live);
      return open;
    },

    /** A step that was no dart has been undone. `endedVisit`: it had ended an open visit. */
    stepUndone(endedVisit: boolean) {
      if (reopen()) post({ type: 'plix:entry', on: true });
      if (!live || !endedVisit) return;
      live.closed = live.closed.filter((visit) => visit !== live?.visit);
      live.inVisit = live.darts.filter(({ visit }) => visit === live?.visit).length;
      post({ type: 'plix:visit-open' });
      save(live);
    },

    /** Drops the last `count` darts as one step: a typed visit is several darts and one undo. */
    undo(count = 1) {
      reopen();
      const [firstUndone] = (count > 0 && live?.darts.splice(-count)) || [];
      if (!live || !firstUndone) return;
      const last = live.darts.at(-1);
      const visit = last?.visit ?? -1;
      live.closed = live.closed.filter((index) => index < firstUndone.visit);
      live.visit = visit;
      live.lastSeat = last?.seat ?? null;
      live.inVisit = live.closed.includes(visit)
        ? VISIT_DARTS
        : live.darts.filter((dart) => dart.visit === visit).length;
      post({ type: 'plix:undo' });
      save(live);
    },

    /** `final`: no undo takes this end back. */
    finish(rows: readonly FinishRow[], final = false) {
      if (!live) return;
      const { game_key, game_title, score_order, started_at } = live;
      const darts = listed(live);
      const players = live.players.map((player, seat) => {
        const row = rows.find((candidate) => candidate.seat === seat);
        return row ? { ...player, ...resultOf(row) } : player;
      });
      if (!unsaved) store.remove(place);
      finished = live;
      live = null;
      const ended_at = new Date().toISOString();
      post({
        type: 'plix:record',
        record: { game_key, game_title, score_order, started_at, ended_at, players, darts },
        final,
      });
    },
  };
}
