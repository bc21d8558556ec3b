/*
 * Opens a game's page in the frame and closes it again, with a loading cover laid over it until
 * the page has something to show. A launch checks whether the game may start, swaps frame,
 * `running` and `cover` in one batch, then announces the new game. From there the page's own
 * messages take over: it asks for its roster, reports its first paint or start, and can ask to be
 * closed. `coverTimer` and `awaitStart` are shared by the launch and these messages, and decide
 * together when the cover lifts.
 */
import { batch, signal } from '@preact/signals';
import { storage } from '../common/storage';
import { Timer } from '../common/time';
import type { LaunchOptions, RosterEntry } from '../contract/launch';
import { X01_ROSTER_KEY } from '../contract/x01';
import { plixLog } from '../service/activity-log';
import { hearLastWords, onGameMessage, postToGame, setFrame } from './frame';
import { DRILL, FILE, gameName, NAMES, playedOnline } from './game-table';
import { liveMatch, onlineMatch } from './online';
import { route } from './router/router';
import { gameClosed, gameLaunched, gameReset, onBreak, running } from './session';
import { toast } from './toast';

const REVEAL_LATEST_MS = 8000;
const REVEAL_LATEST_AUTOSTART_MS = 4000;
const FIRST_DRAW_MS = 60;
const COVER_FADE_MS = 160;
const REFRESH_MS = 50;
const AFTER_GAME_MS = 80;

export const cover = signal<'shown' | 'fading' | 'gone'>('gone');
const coverTimer = new Timer();
/** The cover waits for the game to start itself, so that its setup sheet never flashes by. */
let awaitStart = false;

/**
 * Acts on a cover that is still up. A second call, such as a late paint message, leaves a running
 * fade alone.
 */
function reveal(): void {
  if (cover.value !== 'shown') return;
  cover.value = 'fading';
  coverTimer.start(COVER_FADE_MS, () => (cover.value = 'gone'));
}

/** Turns a launch against a remote player into the start of the match; null when it can't be one. */
function startOnline(key: string, roster: RosterEntry[], options: LaunchOptions) {
  // Options that already carry `onlineStart` pass unchanged, as the match has been agreed on by
  // then.
  const opponent = roster.find((entry) => entry.online);
  if (!opponent || options.onlineStart) return { roster, options };
  const match = onlineMatch.value;
  if (!playedOnline(key)) {
    toast(`${gameName(key)} can’t be played online`);
    return null;
  }
  if (match?.role !== 'host' || !match.peerPresent) {
    toast(`${opponent.name || 'Your opponent'} isn’t connected yet`);
    return null;
  }
  // The product is rounded down, so 0.5 gives 2147483647. A result of 0 becomes 7, which keeps the
  // seed from ever being 0.
  const seed = Math.floor(Math.random() * 0xffffffff) || 7;
  // `dev` names the device that scores a seat: a local player and an online one become 'host' and
  // 'guest'. `onlRemote` compares it with the match's role.
  const shared = {
    roster: roster.map((entry): RosterEntry => ({ ...entry, dev: entry.online ? 'guest' : 'host' })),
    options: { ...options, onlineStart: true, onlineSeed: seed, autostart: true },
  };
  match.start({ key, ...shared, seed });
  return shared;
}

export function launch(key: string, players?: RosterEntry[], chosen?: LaunchOptions): void {
  // Only an answer of exactly false stops the launch. The gate is handed a callback that repeats
  // it with the same arguments.
  if (window.plixAuthGate?.(() => launch(key, players, chosen), key) === false) return;
  const file = FILE.get(key);
  if (!file) {
    plixLog('game_open', { game: gameName(key), players: (players ?? []).map(({ name }) => name) });
    toast('Coming soon');
    return;
  }
  hearLastWords();
  // Copied, as they may belong to a game document that this launch replaces.
  const start = startOnline(key, structuredClone(players ?? []), structuredClone(chosen ?? {}));
  if (!start) return;
  const { roster, options } = start;
  const game = { key, roster, options, title: options.title || NAMES.get(key) || '' };

  if (key === 'x01' && !options.resume) storage.setJson(X01_ROSTER_KEY, roster);
  plixLog('game_open', { game: gameName(key), players: roster.map(({ name }) => name) });
  awaitStart = !!options.autostart && !DRILL.has(key);
  coverTimer.start(awaitStart ? REVEAL_LATEST_AUTOSTART_MS : REVEAL_LATEST_MS, reveal);
  // Effects run after the batch, so they see the new frame, game and cover together. The
  // `gameReset` listeners run inside it, when `running` already holds the new game.
  batch(() => {
    setBreak(false);
    setFrame(encodeURI(file));
    running.value = game;
    cover.value = 'shown';
    gameReset.emit('launch');
  });
  gameLaunched.emit(game);
}

export function closeGame(): void {
  const game = running.value;
  if (!game) return;
  // First, while the roster stands and an online match still knows whose record counts.
  hearLastWords();
  liveMatch()?.quit();
  coverTimer.cancel();
  batch(() => {
    setBreak(false);
    setFrame(null);
    running.value = null;
    cover.value = 'gone';
    gameReset.emit('close');
  });
  plixLog('game_close', { game: gameName(game.key) });
  gameClosed.emit(game);
  setTimeout(() => window.plixRefresh?.(), REFRESH_MS);
}

/**
 * Does nothing when the state is unchanged, so launching and closing can call it without logging
 * or routing a return from a break that never was.
 */
export function setBreak(on: boolean): void {
  if (on === onBreak.value) return;
  onBreak.value = on;
  plixLog(on ? 'break' : 'back', {});
  if (!on) route({ type: 'break-ended' });
}

export function startLauncher(): void {
  onGameMessage('plix:ready', () => {
    const game = running.value;
    if (game) postToGame({ type: 'plix:roster', players: game.roster, options: game.options });
  });
  onGameMessage('plix:painted', () => {
    if (!awaitStart) reveal();
  });
  // The cover must still be 'shown' here. If the 4 s limit has already begun the fade, taking over
  // its timer could leave the cover at 'fading'.
  onGameMessage('plix:start', () => {
    gameReset.emit('start');
    if (awaitStart && cover.value === 'shown') coverTimer.start(FIRST_DRAW_MS, reveal);
    awaitStart = false;
  });
  onGameMessage('plix:setup', () => {
    awaitStart = false;
    if (cover.value === 'shown') coverTimer.start(FIRST_DRAW_MS, reveal);
  });
  onGameMessage('plix:close', closeGame);
  onGameMessage('plix:goto', ({ to }) => {
    // Read before `closeGame` empties `running`, as the follow-up needs to know which game it was.
    const key = running.value?.key ?? '';
    closeGame();
    if (to === 'career' && window.PlixCareer?.afterMatch()) return;
    setTimeout(() => window.plixAfterGame?.(to, key), AFTER_GAME_MS);
  });
}
