import { isHomeEdition } from '../../common/edition';
import { careerOf, savedMatch } from '../../common/saved-match';
import { playerId } from '../../service/account';
import { history } from '../fix/keeper';
import { askGame } from '../frame';
import { LAB, NAMES } from '../game-table';
import { closeGame } from '../launch';
import { liveMatch } from '../online';
import { gameKey, inDrill, running } from '../session';
import { ask } from './ask';

const KEEP_PLAYING = { label: 'Keep playing', style: 'plain' } as const;

const career = () => careerOf(running.value?.options);

const resumable = (): boolean => gameKey.value === 'x01' && !liveMatch() && savedMatch(career()?.key) !== null;

const dartThrown = (): boolean => history.value.inputs.length > 0;

/** Quitting now loses nothing. */
const canComeBack = (): boolean => history.value.over || gameKey.value === 'practice' || resumable();

/** Only a finished game leaves a record, so what quitting costs depends on the game. */
function costOfQuitting(): string {
  if (history.value.over) return playerId() ? 'This game is over, and its result is saved.' : 'This game is over.';
  if (gameKey.value === 'practice') return 'Every dart you’ve thrown stays in your practice log.';
  if (!resumable()) return 'The game ends for everyone. It can’t be resumed and won’t count towards your stats.';
  const home = isHomeEdition() ? 'from “Recently Played” on Home' : 'from Home';
  const place = career() ? 'from its match card in your career' : home;
  if (!running.value?.options.resume && !dartThrown())
    return `No dart has been thrown yet. You can still resume the match you left before, ${place}.`;
  return `The match is kept, so you can resume it ${place}.`;
}

export function askToQuit(): void {
  ask('Quit this game?', costOfQuitting(), [KEEP_PLAYING, { label: 'Quit game', style: 'red', action: closeGame }]);
}

/** Leaves the game, and asks first where it couldn’t be gone on with. */
export function leaveGame(): void {
  if (inDrill.value || canComeBack()) closeGame();
  else askToQuit();
}

/** For a button that says so: before the first dart there is nothing to lose, but online somebody else is playing. */
export function leaveByTap(): void {
  if (dartThrown() || liveMatch()) leaveGame();
  else closeGame();
}

export const canFinish = (): boolean => !liveMatch() && askGame((game) => typeof game.plixFinish) === 'function';

export function askToFinish(): void {
  ask('Finish the game now?', 'Whoever is furthest ahead wins, and the result counts.', [
    KEEP_PLAYING,
    { label: 'Finish now', style: 'gold', action: () => askGame((game) => game.plixFinish?.()) },
  ]);
}

export async function showHowToPlay(): Promise<void> {
  const key = gameKey.value ?? '';
  const { howToPlay } = await import('./how-to-play');
  ask(NAMES.get(key) ?? 'How to play', howToPlay(key, LAB.get(key)), [{ label: 'Got it', style: 'gold' }]);
}
