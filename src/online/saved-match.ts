// What outlives the app: the match it is in and every step of its game. A phone may close the app whenever it sleeps.
import { MINUTE_MS } from '../common/calendar';
import { numberOf, oneOf, recordOf, textOf } from '../common/fields';
import { storage } from '../common/storage';
import { ONLINE_MATCH_KEY } from '../host/online';
import { deviceId } from '../service/device-id';
import { type PeerApp, type Player, parseApp, parseMatchMessage, parsePlayer, type Start } from './messages';
import type { Step } from './shared-game';

const STEP_KEY = 'plix-online-step-';
/** Nobody waits longer for an opponent who has gone. */
const KEPT_MS = 15 * MINUTE_MS;

export interface SavedMatch {
  id: string;
  role: 'host' | 'guest';
  me: string;
  /** The window that plays it. */
  device: string;
  peer: Player;
  peerApp: PeerApp;
  title: string;
  /** The game, once it has started. */
  start: Start | null;
  told: number;
}

/** Each step has a key of its own, so that keeping one takes no longer late in a game. */
let steps = 0;
/** The storage had no room for one. Without it the two devices would no longer show the same game after a restart. */
let incomplete = false;

function readStep(index: number): Step | null {
  const { mine, ...message } = recordOf(storage.getJson(STEP_KEY + index));
  const { t, no, sent, got } = message;
  if (t === 'back' || t === 'answered') return { t };
  if (t === 'asked') return { t, no: Number(no), sent: Number(sent), got: Number(got) };
  const input = parseMatchMessage({ ...message, from: 'me' })?.message;
  return input?.t === 'in' ? { ...input, mine: mine === true } : null;
}

export function keepStep(step: Step): void {
  if (storage.setJson(STEP_KEY + steps++, step)) return;
  incomplete = true;
  storage.remove(ONLINE_MATCH_KEY);
}

export function savedSteps(): Step[] {
  const found: Step[] = [];
  for (let step = readStep(0); step; step = readStep(found.length)) found.push(step);
  steps = found.length;
  return found;
}

export function forgetSteps(): void {
  for (let index = 0; index < steps || storage.get(STEP_KEY + index) !== null; index++)
    storage.remove(STEP_KEY + index);
  steps = 0;
  incomplete = false;
}

export function saveMatch(match: SavedMatch): void {
  if (!incomplete) storage.setJson(ONLINE_MATCH_KEY, { ...match, at: Date.now() });
}

export function forgetMatch(): void {
  storage.remove(ONLINE_MATCH_KEY);
  forgetSteps();
}

export function savedMatch(): SavedMatch | null {
  const saved = recordOf(storage.getJson(ONLINE_MATCH_KEY));
  const peer = parsePlayer(saved.peer);
  const role = oneOf(saved.role, ['host', 'guest']);
  if (!peer || !role || Date.now() - (numberOf(saved.at) ?? 0) > KEPT_MS) return null;
  const start = parseMatchMessage({ ...recordOf(saved.start), t: 'start', from: 'me' })?.message;
  return {
    id: textOf(saved.id),
    role,
    me: textOf(saved.me),
    // Earlier versions played in one window alone.
    device: textOf(saved.device) || deviceId(),
    peer,
    peerApp: parseApp(recordOf(saved.peerApp)),
    title: textOf(saved.title),
    start: start?.t === 'start' ? start : null,
    told: numberOf(saved.told) ?? 0,
  };
}
