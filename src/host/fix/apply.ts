// Runs a replay against the game in the frame, while everything else that scores stands still.
import { batch, signal } from '@preact/signals';
import { careerOf } from '../../common/saved-match';
import { sleep } from '../../common/time';
import { plixLog } from '../../service/activity-log';
import { askGame, gameAnswered, gameTurn } from '../frame';
import { FX_FULL, gameName } from '../game-table';
import { gameSend } from '../gate';
import { route } from '../router/router';
import { fixBusy, fixOpen, gameKey, type RunningGame, running } from '../session';
import { toast } from '../toast';
import { type Entry, type FixInput, replayable, turnOf, visitsOf } from './history';
import { history, playerName } from './keeper';
import { type ReplayPort, replay } from './replay';
import { keepSavedCopy, replayDone } from './saved-copy';
import { seatUp } from './seat-up';
import { requestUndo } from './undo';
import { entryLabel, inputLabel, resultText } from './wording';

const ACK_LOOK_MS = 40;
const AFTER_ACK_MS = 80;

/** Which input of how many is being played again; null while the game steps back. */
export const progress = signal<{ place: number; total: number } | null>(null);

export const fullReplay = (): boolean => FX_FULL.has(gameKey.value ?? '');

export function editable(input: FixInput): boolean {
  const reach = replayable(history.value).slice(fullReplay() ? 0 : -1);
  return !history.value.over && reach.includes(input);
}

/** Once `game` has left the screen, the port answers no to everything and touches nothing. */
function portTo(game: RunningGame): ReplayPort {
  const gone = () => running.value !== game;
  return {
    stepBack: async () => (!gone() && (await requestUndo())) || { ok: false, inputs: 0 },
    seatUp: () => seatUp(game),
    async play(entry) {
      gameSend(entry);
      const id = history.value.waiting.at(-1)?.id;
      while (history.value.waiting.some((sent) => sent.id === id)) await sleep(ACK_LOOK_MS);
      await sleep(AFTER_ACK_MS);
      return history.value.inputs.some((input) => input.id === id);
    },
    part: () => gameTurn()?.part,
    visitEnded: () => !!history.value.inputs.at(-1)?.endsVisit,
    async endVisit() {
      const ended = !gone() && !!askGame((page) => page.plixEndVisit?.());
      if (ended) await gameAnswered();
      return ended;
    },
    progress: (place, total) => (progress.value = { place, total }),
  };
}

/** Makes an input into `replacement`, or with null removes it, and tells the player how that went. */
export async function fxApply(input: FixInput, replacement: Entry | null): Promise<void> {
  const game = running.value;
  if (!game || fixBusy.value || !editable(input)) return;
  const player = playerName(input.acks[0].seat);
  progress.value = null;
  fixBusy.value = true;

  // A dart may only just have been thrown.
  await gameAnswered();
  const { inputs } = history.value;
  const index = inputs.findIndex(({ id }) => id === input.id);
  if (index < 0) return void (fixBusy.value = false);
  if (game.key === 'x01') keepSavedCopy(careerOf(game.options)?.key);
  const result = await replay(portTo(game), inputs, index, replacement);
  if (running.value !== game) return;
  replayDone();

  // The latest visit had no other dart: whoever threw it is up again, and has none to pull.
  const undone = !replacement && visitsOf(history.value.inputs).length < visitsOf(inputs).length;
  batch(() => {
    if (undone) route({ type: 'undo-asked' });
    const fixed = undone ? undefined : { over: history.value.over };
    route({ type: 'turn-rebuilt', turn: turnOf(history.value), fixed });
    fixBusy.value = false;
    fixOpen.value = false;
  });
  const { replayed, dropped, failure } = result;
  const now = replacement ? entryLabel(replacement) : 'removed';
  plixLog('fix', { game: gameName(game.key), player, was: inputLabel(input), now, replayed, dropped, ok: !failure });
  toast(resultText(result, player, input, replacement));
}
