/*
 * Starts the host once for a page, then publishes on `window` what other code calls by name. Each
 * module is started by its own function, and those that listen to the game add their listeners at
 * that point. Moving a call therefore changes who hears a message first.
 */
import { PLIX_LAB } from 'virtual:catalogue';
import { plixLog } from '../service/activity-log';
import { startAnnouncer } from './announcer';
import { startAsking } from './ask-whether-over';
import { plixTakeout } from './board-state';
import { startCardTaps } from './card-tap';
import { startChrome } from './chrome';
import { startComputer } from './computer/loop';
import { stayLitInGames } from './duties';
import { startFix } from './fix';
import { startListeningToGames } from './frame';
import { goOn, goOnAwaits } from './go-on';
import { startKeys } from './keyboard';
import { launch, startLauncher } from './launch';
import { startLayout } from './layout';
import { startPad } from './pad/state';
import { paused } from './pause';
import { startRemote } from './remote';
import { startReporting } from './reporting';
import { byHand, startRouter, throwerOf } from './router/router';
import { plixCpuTurn } from './seats';
import { gameKey, inGame, onBreak } from './session';
import { startTaps } from './taps';
import { toast } from './toast';
import { startVoice } from './voice';

/** The order is the order in which the modules hear a game's messages. */
export function startHost(stage: HTMLElement): void {
  startLayout();
  startListeningToGames();
  startLauncher();
  // Ahead of the modules that read the router's turn when a message comes, or they would see the
  // turn before it.
  startRouter();
  startTaps();
  startReporting();
  startFix();
  startPad();
  startAsking();
  startComputer();
  startChrome();
  startAnnouncer();
  startVoice();
  startKeys();
  startRemote();
  startCardTaps(stage);
  stayLitInGames();

  // `satisfies` checks each entry against the declared Window type without changing what is
  // assigned.
  Object.assign(window, {
    PLIX_LAB,
    plixLaunch: launch,
    // Wrapped in a function so that each call reads the current key; the bare value would stay as
    // it was at start.
    plixGameKey: () => gameKey.value,
    plixInGame: inGame,
    plixOnBreak: () => onBreak.value,
    plixPaused: paused,
    // Callers count seats from 0, the router from 1: seat 0 asks for thrower 1.
    plixThrower: (seat: number) => throwerOf(seat + 1),
    plixCpuTurn,
    plixMiss: () => byHand.miss(),
    plixGoOn: goOn,
    plixGoOnAwaits: goOnAwaits,
    plixToast: toast,
    plixTakeout,
    plixLog,
  } satisfies Partial<Window>);
  // A seed that is already set stays, even 0; only null or undefined is replaced.
  window.plixOnlineSeed ??= 0;
}
