// What the host passes on about play: finished games to the upload queue, and the activity log.
import { shotLabel } from '../common/dart';
import type { GameInput } from '../contract/messages';
import type { GameRecord } from '../contract/record';
import { plixAuthToken } from '../service/account';
import { plixLog } from '../service/activity-log';
import { completeRecord } from '../service/complete-record';
import { holdRecord, releaseRecord, startUploads, withdrawRecord } from '../service/record-queue';
import { gameTurn, onGameMessage } from './frame';
import { gameName } from './game-table';
import { inputSent } from './gate';
import { liveMatch } from './online';
import { gameResult, startResults } from './result';
import { assistOf, noteTheirAssist } from './rovevur';
import { nameAt } from './seats';
import { gameKey, running } from './session';

/**
 * Stands in for a missing or zero place when sorting, so those players come after anyone with a
 * place below 99.
 */
const UNPLACED = 99;
const ERROR_LENGTH = 200;

const game = (): string => gameName(gameKey.value ?? '');

/**
 * Keeps one record waiting. The game's end holds it, "stands" lets it go and "undone" takes it
 * back, so an end that is undone is not released by this path.
 */
function upload(result: GameRecord | 'undone' | 'stands'): void {
  if (result === 'stands') releaseRecord();
  else if (result === 'undone') withdrawRecord();
  // In an online match the hosting device uploads for both players.
  else if (running.value && liveMatch()?.role !== 'guest') {
    // Key and roster are read at the end itself, because "stands" may come up to a minute later or
    // with the next launch.
    const { key, roster } = running.value;
    holdRecord(completeRecord(result, { key, roster, assist: assistOf }));
  }
}

/**
 * Takes note of a dart only when it came with `net` set and carries an assist. With no turn known,
 * the seat passed on is -1.
 */
function noteAssist(input: GameInput): void {
  const assist = input.net && input.type === 'dart' && input.dart.assist;
  if (assist) noteTheirAssist(gameTurn()?.seat ?? -1, assist.level);
}

function logResult(record: GameRecord): void {
  // The map makes a new array, so sorting leaves the record's own player order alone. Places 2, 0
  // and 1 come out as 1, 2, 0, and the first of them is logged as the winner.
  const players = record.players
    .map(({ name, placed, score }) => ({ name, placed, score }))
    .sort((a, b) => (a.placed || UNPLACED) - (b.placed || UNPLACED));
  plixLog('game_end', { game: game(), winner: players[0]?.name, players, darts: record.darts.length });
}

function logPlay(): void {
  onGameMessage('plix:start', ({ players }) => plixLog('game_start', { game: game(), players }));
  onGameMessage('plix:dart', (dart) => {
    // Darts count seats from 1 and names are looked up from 0, hence the minus one.
    plixLog('dart', {
      player: nameAt(dart.seat - 1),
      dart: shotLabel(dart),
      game: game(),
    });
  });
  onGameMessage('plix:undo', () => plixLog('undo', { game: game() }));
  onGameMessage('plix:record', ({ record }) => logResult(record));
}

export function startReporting(): void {
  window.plixAuthToken = plixAuthToken;
  plixLog('app_open', { version: window.PLIX_VERSION ?? null });
  window.addEventListener('error', ({ message, filename, lineno }) => {
    plixLog('error', { msg: message.slice(0, ERROR_LENGTH), at: `${filename.split('/').pop()}:${lineno}` });
  });
  startResults();
  gameResult.on(upload);
  inputSent.on(noteAssist);
  logPlay();
  startUploads();
}
