/*
 * Turns spoken totals into visits of the open x01 game and takes the last one back on request. A
 * check every second starts or stops the native plugin to match the switch and the state of the
 * page. While it listens, heard text goes to a VoiceListener, which calls back into score and undo
 * here. Messages from the game then move spokenScore from sent to counted, or clear it once
 * something newer has happened, and undo relies on that.
 */
import { errorMessage } from '../../common/guard';
import type { VoicePlugin } from '../../native/voice';
import { plixLog } from '../../service/activity-log';
import { announcerAudible } from '../announcer/audio';
import { boardConnected } from '../board-state';
import { cameraScores } from '../camera-state';
import { readsDarts } from '../fix/keeper';
import { undoDart } from '../fix/undo';
import { askGame, gameTurn, onGameMessage } from '../frame';
import { inputSent } from '../gate';
import { liveMatch } from '../online';
import { sendVisit } from '../pad/entry';
import { cpuOf, personMayScore } from '../seats';
import { gameKey, gameReset, onBreak } from '../session';
import { toast } from '../toast';
import { beep } from './beep';
import { glow } from './glow';
import { VoiceListener } from './listener';
import { voiceSwitch } from './switch';

const CHECK_MS = 1000;
const PROBLEM_TOAST_EVERY_MS = 20_000;
const PROBLEM_CHARACTERS = 70;
const LOGGED_CHARACTERS = 40;

/**
 * What the plugin was last brought to, set only after it has answered; checkListening compares it
 * with what is wanted.
 */
let listening = false;
let busy = false;
let problemToldAt = 0;
/** An undo takes back the newest score of a person, which is the spoken one only if that counted and none came after. */
let spokenScore: 'sent' | 'counted' | null = null;
/**
 * The hint about a counting board or camera is given once until the game is reset.
 */
let toldWhy = false;

/** Whoever calls a score that has been counted would give it to the next player. */
function isCounted(): boolean {
  // A source counts only if it is both present and the one whose darts are read; the camera is
  // named first when both apply.
  const byCamera = cameraScores.value && readsDarts('camera');
  if (!byCamera && !(boardConnected.value && readsDarts('board'))) return false;
  if (!toldWhy) toast(`The ${byCamera ? 'camera' : 'board'} counts your darts, no need to call them`);
  toldWhy = true;
  return true;
}

function score(total: number, heard: string): void {
  sendVisit(total);
  // Marked after the visit is sent, because an inputSent event raised by the sending would clear a
  // mark made earlier.
  spokenScore = 'sent';
  glow('ok', String(total));
  beep('high');
  plixLog('voice', { total, heard: heard.slice(-LOGGED_CHARACTERS) });
}

function undo(): void {
  // A score that was sent but not yet confirmed by a dart message cannot be undone, nor can one in
  // a game without plixUndo.
  if (spokenScore === 'counted' && askGame((game) => !!game.plixUndo)) {
    undoDart();
    glow('undo', 'Undone');
    beep('low');
  } else {
    toast('That score can’t be undone by voice');
  }
}

const listener = new VoiceListener({
  announcerAudible,
  // The listener asks this only once it has a total, and isCounted is reached only if a person may
  // score, so its toast answers a real call rather than chatter.
  mustWait: () => !personMayScore() || isCounted(),
  hearing: () => glow('hear'),
  score,
  undo,
});

async function start(plugin: VoicePlugin): Promise<void> {
  try {
    await plugin.start();
    listening = true;
    glow('idle');
    toast('Voice scoring on · just say your score');
  } catch (error) {
    // With the switch left on, the next check would try again and repeat the error every second.
    voiceSwitch.set(false);
    toast(errorMessage(error) || 'Voice scoring could not start');
  }
}

async function stop(plugin: VoicePlugin): Promise<void> {
  // A failed stop is ignored, so that the state and the glow still go off.
  await plugin.stop().catch(() => {});
  listening = false;
  // Cancels a judgement that is still waiting, or half a sentence could score after listening has
  // ended.
  listener.newRun();
  glow('off');
}

async function checkListening(plugin: VoicePlugin): Promise<void> {
  const wanted = voiceSwitch.on() && gameKey.value === 'x01' && !onBreak.value && !document.hidden;
  // Starting and stopping can outlast the one second between checks; busy keeps a second call from
  // overlapping the first.
  if (busy || wanted === listening) return;
  busy = true;
  await (wanted ? start(plugin) : stop(plugin));
  busy = false;
}

export function scoreByVoice(plugin: VoicePlugin): void {
  plugin.addListener('session', () => listener.newRun());
  // Text that arrives before the start has finished, or after the stop, is dropped.
  plugin.addListener('heard', (heard) => listening && listener.hear(heard));
  plugin.addListener('problem', ({ message, code }) => {
    plixLog('voice', { problem: message, code });
    // Each problem is logged, but the player sees at most one toast in 20 seconds.
    if (!listening || Date.now() - problemToldAt < PROBLEM_TOAST_EVERY_MS) return;
    problemToldAt = Date.now();
    toast(`Voice scoring: ${message?.slice(0, PROBLEM_CHARACTERS) || 'not hearing anything'}`);
  });
  setInterval(() => checkListening(plugin), CHECK_MS);

  const superseded = () => (spokenScore = null);
  // Null stays null here, so darts that were not spoken never become undoable by voice.
  onGameMessage('plix:dart', () => (spokenScore &&= 'counted'));
  onGameMessage('plix:undo', superseded);
  // No 501/301 goes back over its end.
  onGameMessage('plix:record', superseded);
  // Online, an undo is one step, whoever threw.
  inputSent.on(() => (liveMatch() || !cpuOf(gameTurn()?.seat ?? -1)) && superseded());
  gameReset.on(() => {
    superseded();
    toldWhy = false;
  });
}
