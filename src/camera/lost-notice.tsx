/*
 * Shows a notice while its signal is true, with a shorter line in a portrait game. Its button runs
 * the caller's fix, and closing it sets the signal back to false.
 */
import { signal } from '@preact/signals';
import { CameraOff } from 'lucide';
import { portraitGame } from '../host/layout';
import { Notice } from '../host/notice';

export const lostNotice = signal(false);

/** The board is lost while a game is played. */
export function LostNotice({ fix }: { fix(): void }) {
  if (!lostNotice.value) return null;
  return (
    <Notice
      id="pls-lost"
      icon={CameraOff}
      look="failed"
      title="Can’t see the board"
      line={portraitGame.value ? 'Tap scores in for now' : 'Tap your scores in until it’s back'}
      button={{ label: 'Fix', press: fix }}
      close={() => (lostNotice.value = false)}
    />
  );
}
