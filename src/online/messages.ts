// What two apps of a match say to each other. All of it comes from outside, so each field is read at this door.
import { MAX_VISIT, validHit } from '../common/dart';
import { numberOf, oneOf, recordOf, recordsOf, textOf } from '../common/fields';
import { isFiniteNumber, isRecord } from '../common/guard';
import type { Dart } from '../contract/dart';
import type { CpuLevel, LaunchOptions, RosterEntry } from '../contract/launch';
import type { GameInput } from '../contract/messages';
import type { StepMessage } from './shared-game';

export interface Player {
  id: string;
  name: string;
  username?: string;
}

export interface Invitation {
  match: string;
  from: Player;
  /** The inviting one: whoever it came from may have others, which know nothing of the match. */
  device?: string;
  key: string;
  title: string;
}

export interface PeerApp {
  device?: string;
  /** It answers the question that an undo asks. */
  agrees?: boolean;
}

/**
 * On a player's own channel, which all their devices hear: `to` names the one that is meant. "answered" tells the
 * player's other devices that their card may go; "back" asks, after a restart, whether the match still stands.
 */
export type PersonalMessage =
  | ({ t: 'invite' } & Invitation)
  | ({ t: 'accept'; match: string; from: Player; to?: string } & PeerApp)
  | { t: 'back'; match: string; from: Player; to?: string }
  | { t: 'decline' | 'cancel' | 'answered'; match: string; from: Player };

/** `device` names the guest's that accepted first. */
export interface Start extends PeerApp {
  key: string;
  roster: RosterEntry[];
  options: LaunchOptions;
  seed: number;
}

/**
 * On the match's channel. Each but "need" carries its sender's id as `from`. `sent` counts the inputs before a "quit",
 * and `device` is the one that has left.
 */
export type MatchMessage =
  | ({ t: 'ping'; name: string } & PeerApp)
  | ({ t: 'start' } & Start)
  | { t: 'quit'; sent?: number; device?: string }
  | StepMessage;

const MOST_SEATS = 12;
const LEVELS: readonly CpuLevel[] = ['easy', 'medium', 'hard', 'pro'];

export function parsePlayer(value: unknown): Player | null {
  const { id, name, username } = recordOf(value);
  return textOf(id) ? { id: textOf(id), name: textOf(name), username: textOf(username) || undefined } : null;
}

export function parsePersonal(value: unknown): PersonalMessage | null {
  const message = recordOf(value);
  const from = parsePlayer(message.from);
  const match = textOf(message.match);
  const t = oneOf(message.t, ['invite', 'accept', 'decline', 'cancel', 'answered', 'back']);
  if (!from || !match || !t) return null;
  const { device, agrees } = parseApp(message);
  if (t === 'invite')
    return { t, match, from, device, key: textOf(message.key) || 'x01', title: textOf(message.title) || '501' };
  const to = textOf(message.to) || undefined;
  if (t === 'accept') return { t, match, from, to, device, agrees };
  return t === 'back' ? { t, match, from, to } : { t, match, from };
}

export const parseApp = ({ device, agrees }: Record<string, unknown>): PeerApp => ({
  device: textOf(device) || undefined,
  agrees: agrees === true,
});

const count = (value: unknown): number | null => (Number.isInteger(value) && Number(value) >= 0 ? Number(value) : null);

function parseDart(value: unknown): Dart | null {
  const { segment, multiplier, ring, src, assist, act, x, y } = recordOf(value);
  const hit = validHit(Number(segment), Number(multiplier));
  if (!hit) return null;
  const { level, was } = recordOf(assist);
  const place = isFiniteNumber(x) && isFiniteNumber(y) ? { x, y } : {};
  return {
    ...hit,
    ...place,
    ring: oneOf(ring, ['inner', 'outer']),
    src: oneOf(src, ['board', 'tap']),
    assist: isFiniteNumber(level) && level > 0 ? { level, was: textOf(was) } : undefined,
    ...(isRecord(act) && { act }),
  };
}

function parseInput(value: unknown): GameInput | null {
  const { type, dart, src, total } = recordOf(value);
  if (type === 'visit') {
    const scored = count(total);
    return scored !== null && scored <= MAX_VISIT ? { type, total: scored } : null;
  }
  const parsed = type === 'dart' ? parseDart(dart) : null;
  return parsed && { type: 'dart', dart: parsed, src: oneOf(src, ['camera', 'act']) };
}

const parseEntry = ({ name, player_id, cpu, online, dev }: Record<string, unknown>): RosterEntry => ({
  name: textOf(name),
  player_id: textOf(player_id) || null,
  cpu: oneOf(cpu, LEVELS) ?? null,
  online: online === true || undefined,
  dev: oneOf(dev, ['host', 'guest']) ?? 'host',
});

function parseStart(message: Record<string, unknown>): Start | null {
  const seed = (numberOf(message.seed) ?? 0) >>> 0;
  const roster = recordsOf(message.roster).slice(0, MOST_SEATS).map(parseEntry);
  const { resume: _, career: __, title, ...rows } = recordOf(message.options);
  if (!seed || !textOf(message.key) || !roster.some(({ dev }) => dev === 'guest')) return null;
  return {
    key: textOf(message.key),
    roster,
    options: { ...rows, title: textOf(title) || undefined, autostart: true, onlineStart: true, onlineSeed: seed },
    seed,
    ...parseApp(message),
  };
}

function parseStep(message: Record<string, unknown>): StepMessage | null {
  const [n, u, no, sent, got] = [message.n, message.u, message.no, message.sent, message.got].map(count);
  switch (message.t) {
    case 'in': {
      const msg = parseInput(message.msg);
      const tape = Array.isArray(message.tape) ? message.tape.filter(isFiniteNumber) : null;
      return n ? { t: 'in', n, msg, tape, u: u ?? undefined } : null;
    }
    case 'have':
      return n === null || n === undefined ? null : { t: 'have', n, u: u ?? undefined, sent: sent ?? undefined };
    case 'need':
      return { t: 'need', from: count(message.from) || 1 };
    case 'undo':
      return no && isFiniteNumber(sent) && isFiniteNumber(got) ? { t: 'undo', no, sent, got } : { t: 'undo' };
    case 'undone': {
      if (!no || !isFiniteNumber(sent) || !isFiniteNumber(got)) return null;
      return { t: 'undone', ok: message.ok === true, late: message.late === true, no, sent, got };
    }
    default:
      return null;
  }
}

/** `from` is the sender's id; a "need" names none. */
export function parseMatchMessage(value: unknown): { from: string | null; message: MatchMessage } | null {
  const record = recordOf(value);
  const from = record.t === 'need' ? null : textOf(record.from);
  const parse = (): MatchMessage | null => {
    if (record.t === 'ping') return { t: 'ping', name: textOf(record.name), ...parseApp(record) };
    if (record.t === 'quit')
      return { t: 'quit', sent: count(record.sent) ?? undefined, device: parseApp(record).device };
    if (record.t !== 'start') return parseStep(record);
    const start = parseStart(record);
    return start && { t: 'start', ...start };
  };
  const message = parse();
  return message && { from, message };
}
