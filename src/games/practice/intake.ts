// The road of a dart into the log, and the player's corrections to it.
import { MISS, VISIT_DARTS } from '../../common/dart';
import { afterPaint } from '../../common/time';
import type { Dart } from '../../contract/dart';
import type { RosterEntry } from '../../contract/launch';
import type { NoReadReason } from '../../contract/messages';
import { PlixStats, postToHost } from '../bridge';
import { countForCheckout } from './checkouts/controller';
import { syncLater } from './coach/account';
import { coach3, takeBackReading } from './coach/visit-coach';
import { claimableNoRead, entryFor, hitOf, type LoggedDart, labelOf } from './log/log';
import { parse } from './log/parse';
import meta from './meta.json';
import { countForRun, dropFromRun } from './sight/controller';
import { choose, commit, log, logSheet, playerName } from './state';
import { toast } from './toast';

const FIX_WAIT_MS = 30_000;

/**
 * Guards `startGame`, which both the roster and every dart call; whichever comes first starts the
 * game.
 */
let started = false;
/** A dart that arrives before this time is the one that the player was asked to tap in. */
let fixDueBy = 0;

function startGame(): void {
  if (started) return;
  started = true;
  const { key, title } = meta;
  PlixStats.start(key, [{ name: playerName.value || title }], { title, unsaved: true });
}

export function takeRoster([player]: RosterEntry[]): void {
  // Stored before `startGame` reads `playerName`. A roster that arrives after the first dart still
  // stores its name but starts nothing.
  if (player?.name) choose('name', player.name);
  startGame();
}

/**
 * Each dart passes through here, whether read, tapped in or bounced out. The game must be started
 * before `PlixStats.dart`, as a dart can arrive before the roster.
 */
function addDart(dart: Dart, flag?: LoggedDart['f']): void {
  const entry = entryFor(log.value, dart, Date.now(), flag);
  commit({ type: 'dart', dart: entry, raw: dart.raw });
  startGame();
  PlixStats.dart(0, hitOf(entry));
  countForRun(entry);
  countForCheckout(entry);
  if (entry.k === VISIT_DARTS) syncLater();
  // Captured now, so that this dart is still the last of the list when `coach3` runs, even if
  // another lands before the paint.
  const { darts } = log.value;
  // On a busy device it may have been taken back by then.
  afterPaint(() => log.value.darts.includes(entry) && coach3(darts));
}

export function takeDart(input: unknown): void {
  const dart = parse(input);
  if (!dart) return;
  const isFix = Date.now() < fixDueBy;
  // One request covers one dart. A dart 12 s after the request is flagged as the fix, one after 31
  // s is not; input that does not parse returns earlier and leaves the deadline standing.
  fixDueBy = 0;
  logSheet.value = null;
  addDart(dart, isFix ? 'fix' : undefined);
}

export function takeNoRead({ why, reading }: { why: NoReadReason; reading?: Dart }): void {
  // Takeouts and gaps keep their own kind; all other reasons are logged as `noread`.
  const k = why === 'takeout' || why === 'gap' ? why : 'noread';
  commit({ type: 'event', event: { t: Date.now(), k, bounce: !!reading?.bounce } });
}

export function bounceOut(): void {
  const index = claimableNoRead(log.value.ev, Date.now());
  // Compared with null because 0 is a valid index, that of the first event.
  if (index !== null) commit({ type: 'claim', index });
  addDart({ ...MISS, src: index === null ? 'tap' : 'board' }, 'bounce');
  toast('Bounce-out logged');
}

function askForFix(text: string): void {
  fixDueBy = Date.now() + FIX_WAIT_MS;
  postToHost({ type: 'plix:open-pad' });
  toast(text);
}

/**
 * Takes no dart back, unlike `wrongRead`; it logs the event and waits for the tap.
 */
export function didNotRegister(): void {
  commit({ type: 'event', event: { t: Date.now(), k: 'noreg' } });
  askForFix('Logged. Tap where it landed so it counts');
}

/** Answers the label of the dart taken back; null with an empty log. */
function takeBack(k: 'misread' | 'undo'): string | null {
  const dart = log.value.darts.at(-1);
  if (!dart) return null;
  const was = labelOf(dart);
  // The label travels in the event because the dart itself leaves the log in the same commit. The
  // steps below use the `dart` held from before, as the end of the log is now an earlier one.
  commit({ type: 'take-back' }, { type: 'event', event: { t: Date.now(), k, was } });
  takeBackReading(dart);
  dropFromRun(dart);
  PlixStats.undo();
  return was;
}

export function wrongRead(): void {
  const was = takeBack('misread');
  // With an empty log there is nothing to correct, so no pad opens and no deadline is set.
  if (was) askForFix(`Board said ${was}. Tap what it really was`);
}

export function undo(): void {
  const was = takeBack('undo');
  if (was) toast(`Took back ${was}`);
}
