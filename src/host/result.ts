// A game's result goes out once it stands. Until then an undo can take the end back, and with it who has won.
import { MINUTE_MS } from '../common/calendar';
import { Emitter } from '../common/emitter';
import { Timer } from '../common/time';
import type { GameRecord } from '../contract/record';
import { onGameMessage } from './frame';
import { liveMatch } from './online';
import { gameReset } from './session';

/** The running game's: known at each of its ends, undone, or standing, since the results were left or are a minute old. */
export const gameResult = new Emitter<[GameRecord | 'undone' | 'stands']>('[host] result');

let state: 'open' | 'known' | 'told' = 'open';
/** Since the launch: a rematch is another game. */
let games = 0;
const patience = new Timer();

function settle(): void {
  patience.cancel();
  if (state !== 'known') return;
  state = 'told';
  gameResult.emit('stands');
}

/** A match outlives the app, which then plays all of it again. */
function noteTold(count: number): void {
  const match = liveMatch();
  if (match) match.told = count;
}

export function startResults(): void {
  onGameMessage('plix:record', ({ record, final }) => {
    if (state === 'told') return;
    state = 'known';
    noteTold(games);
    gameResult.emit(record);
    if (final) settle();
    else patience.start(MINUTE_MS, settle);
  });
  onGameMessage('plix:reopened', () => {
    if (state !== 'known') return;
    patience.cancel();
    state = 'open';
    noteTold(games - 1);
    gameResult.emit('undone');
  });
  gameReset.on((why) => {
    settle();
    games = why === 'start' ? games + 1 : 0;
    state = games > 0 && games <= (liveMatch()?.told ?? 0) ? 'told' : 'open';
  });
}
