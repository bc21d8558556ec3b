// The game's side of the contract. Every game imports this first: loading it sets the page up and greets the host.
import '../../ui/plix-ui.css';
import { BULLSEYE } from '../../common/dart';
import { Emitter } from '../../common/emitter';
import { storage } from '../../common/storage';
import { afterPaint } from '../../common/time';
import type { LaunchOptions, RosterEntry, TurnHint } from '../../contract/launch';
import { heldBack } from './game-store';
import { close, hostSeed, onHostMessage, postToHost } from './host-link';
import { shareRandom } from './online-random';
import { markPage, reportFirstPaint } from './page-marks';
import { createRecorder } from './recorder';
import { followSoundSwitch } from './sound';

export {
  acceptDarts,
  closing,
  fromHost,
  hostSeed,
  inApp,
  missByHand,
  onHostMessage,
  postToHost,
  undoByHand,
} from './host-link';
export { soundSwitchOn } from './sound';

/** For what a game saves at every dart: written once the dart is on screen, or as the page goes. */
export const gameStore = heldBack(storage, afterPaint);

const rosterArrived = new Emitter<[RosterEntry[]]>('[PlixStats] roster');
let roster: RosterEntry[] | null = null;
let options: LaunchOptions = {};

/** The seat whose app decides an online rematch. */
function hostSeat(): number {
  const seats = roster ?? [];
  const onHost = seats.findIndex((entry) => entry.dev === 'host' && !entry.cpu);
  const firstPerson = seats.findIndex((entry) => !entry.cpu);
  return onHost >= 0 ? onHost : Math.max(0, firstPerson);
}

export const PlixStats = {
  ...createRecorder(postToHost, gameStore, () => options.onlineTold ?? 0),
  /** Called each time a roster arrives, and at once when one has. */
  onRoster(listener: (roster: RosterEntry[]) => void): void {
    rosterArrived.on(listener);
    if (roster) listener(roster);
  },
  get roster(): RosterEntry[] | null {
    return roster;
  },
  get options(): LaunchOptions {
    return options;
  },
  get online(): boolean {
    return !!(window.plixOnlineRandom || options.onlineStart);
  },
  hostSeat,
  rematchTurn: (): TurnHint => ({ seat: hostSeat(), aim: { ...BULLSEYE }, between: true }),
};

export type Bridge = typeof PlixStats;

function undoStep(): { ok: boolean; endedVisit?: boolean } {
  if (!window.plixUndo) return { ok: false };
  try {
    return { ok: true, endedVisit: window.plixUndo() === true };
  } catch (error) {
    console.warn('[PlixStats] undo', error);
    return { ok: false };
  }
}

const onlineSeed = hostSeed();
if (onlineSeed) shareRandom(onlineSeed);
followSoundSwitch();
markPage();
window.addEventListener('pagehide', gameStore.flush);
document.addEventListener('visibilitychange', gameStore.flush);
Object.assign(window, { PlixStats });
window.plixClosing = close;
onHostMessage('plix:roster', (message) => {
  if (!Array.isArray(message.players)) return;
  roster = message.players;
  options = message.options ?? {};
  rosterArrived.emit(roster);
});
onHostMessage('plix:undo-request', ({ edit }) => postToHost({ type: 'plix:undo-done', ...undoStep(), edit: !!edit }));
postToHost({ type: 'plix:ready' });
reportFirstPaint();
