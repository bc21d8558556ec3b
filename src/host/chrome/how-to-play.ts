import { GAME_WORDS } from 'virtual:game-words';
import type { LabEntry } from '../../contract/lab';
import { GAMES } from '../game-table';

/** A game's rules in short, one paragraph or numbered step a line. */
export function howToPlay(key: string, lab?: Pick<LabEntry, 'how' | 'about'>): string {
  const steps = lab?.how?.map((line, index) => `${index + 1}. ${line}`).join('\n');
  return (
    steps ||
    GAME_WORDS.get(key)?.help ||
    (GAMES.get(key) ?? lab)?.about ||
    'Throw at the board; the game scores every dart.'
  );
}
