// The running match: takes the page's inputs to the rules, and their results to the bridge, the device and the screen.
import { computed, signal } from '@preact/signals';
import { BULL, isVisitTotal } from '../../common/dart';
import { Timer } from '../../common/time';
import type { Dart } from '../../contract/dart';
import type { RosterEntry } from '../../contract/launch';
import { bannerShowing, hideBanner, showBanner } from '../../ui/banner';
import { fromHost, gameStore, PlixStats, postToHost } from '../bridge';
import { remember } from '../classic/history';
import { readLiveCopy, type Steps, writeLiveCopy } from './live-copy';
import { remarkOn } from './remarks';
import * as calls from './rules/calls';
import { legWon, type Match, newMatch, nextLeg } from './rules/match';
import { type Step, throwDart, typeVisit } from './rules/scoring';
import { DEFAULT_SETTINGS, fixTeams, offered, withOptions, withPlayers } from './rules/settings';
import { careerResult, finishRows } from './rules/stats';

const GAME_KEY = 'x01';
const FINISH_HINT_DELAY_MS = 1200;

export const settings = signal(DEFAULT_SETTINGS);
export const match = signal<Match | null>(null);
/** Which dart of the visit the Fix dart sheet is open on. */
export const fixing = signal<number | null>(null);
export const onScoreboard = computed(() => match.value !== null && !legWon(match.value));

let history: Steps = [];
let roster: RosterEntry[] | undefined;
/** A dart has been thrown: only then does this match take the place of the one that is saved. */
let begun = false;
const hintTimer = new Timer();

function show(next: Match): void {
  match.value = next;
  hintTimer.cancel();
  if (legWon(next) || (fixing.value ?? 0) >= next.visit.length) fixing.value = null;
  if (begun && !PlixStats.online) {
    writeLiveCopy(gameStore, { settings: settings.value, match: next, roster, steps: history });
  }
}

/** The career block, in a match of one against one. */
const careerOf = ({ teams, sides }: Match) => (!teams && sides.length === 2 ? settings.value.career : undefined);

function call({ banner, clip, say, remark }: calls.Call): void {
  const career = match.value && careerOf(match.value);
  if (banner) showBanner(banner.title, banner.line, banner.ms, banner);
  if (say) postToHost({ type: 'plix:say', text: say });
  if (clip) postToHost({ type: 'plix:announce', clips: [clip] });
  if (remark && career) remarkOn(remark, career);
}

function startRecord({ players, teams }: Match): void {
  const title = `${settings.value.x01}${teams ? ' Teams' : ''}`;
  const { career } = settings.value;
  PlixStats.start(GAME_KEY, players, { title, scoreOrder: 'high', unsaved: PlixStats.online, career: career?.key });
}

export function startMatch(): void {
  settings.value = fixTeams(settings.value);
  const fresh = newMatch(settings.value);
  history = [];
  begun = false;
  startRecord(fresh);
  show(fresh);
  call(calls.matchStartCall(settings.value, fresh));
}

export function startNextLeg(won: Match): Match {
  const next = nextLeg(settings.value, won);
  show(next);
  call(calls.legStartCall(settings.value, next));
  return next;
}

export function showSetup(): void {
  settings.value = offered(settings.value);
  match.value = null;
}

function finishMatch(over: Match): void {
  const career = careerOf(over);
  if (career) postToHost(careerResult(career, over));
  PlixStats.finish(finishRows(settings.value, over), true);
}

/** The announcer speaks at once; the banner waits for the last visit's to have gone. */
function callFinish(now: Match): void {
  const { clip, banner } = calls.onAFinishCall(settings.value, now) ?? {};
  call({ clip });
  if (banner) hintTimer.start(FINISH_HINT_DELAY_MS, () => bannerShowing() || call({ banner }));
}

function play(before: Match, { match: next, seat, darts, end }: Step): void {
  history = remember(history, { before, darts: darts.length });
  begun = true;
  for (const dart of darts) PlixStats.dart(seat, dart);
  show(next);
  if (!end) return;
  call(calls.visitEndCall(next, end, Date.now()));
  if (next.over) finishMatch(next);
  else PlixStats.visitEnd();
  if (legWon(next)) hideBanner();
  else callFinish(next);
}

/** A career match is played once: whatever comes after its end is nobody's. */
const careerIsOver = (now: Match | null): boolean => Boolean(now?.over && careerOf(now));

export function takeDart(dart: Dart): void {
  const now = match.value;
  if (careerIsOver(now)) return;
  if (!now || now.over) {
    if (dart.segment === BULL && (now || !PlixStats.online)) startMatch();
  } else if (legWon(now)) startNextLeg(now);
  else play(now, throwDart(settings.value, now, dart));
}

export function takeVisit(typed: number): void {
  const total = Math.round(typed);
  const now = match.value;
  if (careerIsOver(now)) return;
  if (!isVisitTotal(total)) call(calls.notAScoreCall(total));
  else if (!now) return;
  else if (now.over) call(calls.matchOverCall);
  else if (now.visit.length > 0 && !legWon(now)) call(calls.midVisitCall);
  else if (legWon(now)) {
    const next = startNextLeg(now);
    call(calls.unscoredCall(settings.value, next, total));
  } else {
    const step = typeVisit(settings.value, now, total);
    if (step) play(now, step);
    else call(calls.notACheckoutCall(settings.value, total));
  }
}

export function undo(): void {
  if (!match.value || match.value.over) throw new Error('No match is running');
  const step = history.pop();
  if (!step) {
    call(calls.nothingToUndoCall(match.value));
    return;
  }
  PlixStats.undo(step.darts);
  hideBanner();
  show(step.before);
}

/** Plays the visit again from one of its darts, with that dart corrected. */
export function fixDart(index: number, corrected: Dart): void {
  const thrown = match.value?.visit.slice(index).map(({ d }) => d) ?? [];
  fixing.value = null;
  // The app knows what else it sent, and puts its own record of the visit right.
  if (thrown.length > 0 && fromHost((host) => host.plixFixDart?.(thrown.length, corrected))) return;
  // A resume carries over the steps of the latest darts alone.
  if (thrown.length === 0 || thrown.length > history.length) return;
  for (const _ of thrown) undo();
  for (const dart of [corrected, ...thrown.slice(1)]) {
    takeDart(dart);
    if (!onScoreboard.value || match.value?.visit.length === 0) return;
  }
}

function resume(career?: string): boolean {
  const saved = readLiveCopy(gameStore, career);
  if (!saved) return false;
  settings.value = saved.settings;
  roster = saved.roster ?? roster;
  history = saved.steps;
  begun = true;
  if (!PlixStats.resume(GAME_KEY, career)) startRecord(saved.match);
  if (legWon(saved.match)) startNextLeg(saved.match);
  else show(saved.match);
  call(calls.resumeCall(match.value ?? saved.match));
  return true;
}

export function takeRoster(players: RosterEntry[]): void {
  if (match.value) return;
  const { options, online } = PlixStats;
  roster = players;
  const chosen = withOptions(settings.value, options);
  if (options.resume && !online && resume(chosen.career?.key)) return;
  const names = players.map(({ name }) => name);
  // What can't be resumed doesn't make another match of the same career.
  settings.value = withPlayers(options.resume ? settings.value : chosen, names);
  if (players.length > 0 && (options.autostart || online)) startMatch();
  else showSetup();
}
