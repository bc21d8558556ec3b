// What lies over a screen: the menu, the question before a reset, and the song search.
import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { career } from './career';
import { Act } from './parts';
import { SongSheet } from './song-sheet';

/**
 * One signal for all the sheets, so two can't be open at once; null means that none is.
 */
export const sheet = signal<'menu' | 'reset' | 'song' | null>(null);

interface SheetProps {
  title: string;
  children: ComponentChildren;
}

/**
 * The title is both the visible heading and the label that a screen reader gives the dialog.
 */
function Sheet({ title, children }: SheetProps) {
  return (
    <div class="rir-sheet" role="dialog" aria-modal="true" aria-label={title}>
      <div>
        <h2>{title}</h2>
        {children}
      </div>
    </div>
  );
}

/**
 * Has no click handler of its own: the act to carry out is named in data-act.
 */
const CloseLink = ({ children }: { children: ComponentChildren }) => (
  <button type="button" class="rir-link" data-act="modal:close" data-close>
    {children}
  </button>
);

function Menu() {
  // With no career, or none that has a song, the menu falls back to the general label.
  const song = career.value?.me.song;
  // Pairs of act and label, in the order in which they are listed on screen. The act also serves
  // as the row's key, so it mustn't occur twice.
  const ways = [
    ['modal:go:map', 'Career map'],
    ['modal:go:settings', 'Settings'],
    ['modal:go:shop', 'Shop'],
    ['song', song ? `♫ ${song.name}` : '♫ Walk-on song'],
    ['modal:exit', 'Exit to the main menu'],
  ] as const;
  return (
    <Sheet title="Rud ir Izi">
      {ways.map(([act, name]) => (
        <Act key={act} act={act} kind="ghost">
          {name}
        </Act>
      ))}
      <CloseLink>Close</CloseLink>
    </Sheet>
  );
}

/**
 * Nothing is deleted by drawing this: both answers merely name an act, and only modal:reset stands
 * for the deletion.
 */
const ResetQuestion = () => (
  <Sheet title="Reset your career?">
    <p>This deletes your Rud ir Izi career on this device: stages, trophies, coins and story. It can’t be undone.</p>
    <Act act="modal:close" kind="ghost" closes>
      Keep it
    </Act>
    <Act act="modal:reset" kind="danger">
      Reset
    </Act>
  </Sheet>
);

/**
 * The song sheet is what remains after the other values are ruled out, so a new kind of sheet
 * needs its own branch above the last return, or it would show the song search.
 */
export function OpenSheet() {
  if (sheet.value === 'menu') return <Menu />;
  if (sheet.value === 'reset') return <ResetQuestion />;
  if (sheet.value === null) return null;
  return (
    <Sheet title="Your walk-on song">
      <SongSheet />
      <CloseLink>Done</CloseLink>
    </Sheet>
  );
}
