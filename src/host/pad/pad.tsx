/*
 * Lays out the pad for scoring by hand: a dartboard to tap, the keypad, or tabs to switch between
 * them. Whether it is open is decided in the pad's state. The panel itself stays mounted and is
 * made inert while closed. The tab and the one-dart switch are remembered in storage, and each tap
 * on the board goes out through `manualDart`.
 */
import './pad.css';
import { signal } from '@preact/signals';
import type { Bed, Radii } from '../../common/board';
import { MISS } from '../../common/dart';
import { storage } from '../../common/storage';
import { classes } from '../../ui/classes';
import { Dartboard } from '../../ui/dartboard';
import { pill } from '../computer/loop';
import { ComputerPill } from '../computer/pill';
import { isPhone, portraitGame } from '../layout';
import { manualDart, oneDart, setOneDart } from './entry';
import { Key, QuickDarts, UndoKey } from './key';
import { Keypad } from './keypad';
import { hasBoardPane, hasTurns, keepPadOpen, padOpen, setManual } from './state';

/** Not to scale: doubles and trebles are wide enough for a finger. */
const FINGER_RADII: Radii = { bull: 8, outerBull: 16, innerSingle: 47, treble: 61, outerSingle: 79, double: 94 };
const TABS = [
  ['board', 'Dartboard'],
  ['keys', 'Keypad'],
] as const;

/**
 * Any stored value other than 'keys', or none, falls back to the dartboard.
 */
const tab = signal(storage.get('plix-entry') === 'keys' ? 'keys' : 'board');

function chooseTab(name: string): void {
  tab.value = name;
  storage.set('plix-entry', name);
}

/**
 * A press outside the beds arrives as null and is entered as a miss. The flash confirms the press,
 * not that the dart counted, since `manualDart` may refuse it.
 */
function pressBed(bed: Bed | null, event: PointerEvent): void {
  event.preventDefault();
  manualDart(bed ?? MISS);
  (event.currentTarget as Element).animate({ fill: ['#f2c14e', '#f2c14e'] }, 220);
}

function BoardPane() {
  return (
    <div id="qm-pane-board">
      <Dartboard class="qm-board" radii={FINGER_RADII} rim={112} onPress={pressBed} />
      <QuickDarts>
        <UndoKey>UNDO</UndoKey>
      </QuickDarts>
      {hasTurns.value && (
        <div id="qm-mode" class="qm-row qm-switch">
          <Key class={classes(!oneDart.value && 'on')} press={() => setOneDart(false)}>
            Every dart
          </Key>
          <Key class={classes(oneDart.value && 'on')} press={() => setOneDart(true)}>
            1 dart a turn
          </Key>
        </div>
      )}
    </div>
  );
}

/** A card beside the game, a sheet over it on a phone held sideways, or docked under an upright game. */
export function Pad() {
  // Where there is no board pane the keypad shows, whatever tab was stored. Touches on the panel
  // are caught in the capture phase, so a pending automatic close is cancelled before the key
  // itself acts. Someone still entering darts does not lose the pad under their finger.
  const hasTabs = hasBoardPane.value;
  return (
    <>
      {isPhone.value && !portraitGame.value && (
        <div id="qm-scrim" onPointerDown={keepPadOpen} onClick={() => setManual(false)} />
      )}
      <aside
        id="qmanual"
        class={classes(pill.value && 'qm-waits')}
        aria-label="Tap to score"
        inert={!padOpen.value}
        onPointerDownCapture={keepPadOpen}
      >
        {hasTabs && <ComputerPill inPad />}
        {hasTabs && !pill.value && (
          <div class="qm-row qm-switch qm-tabs">
            {TABS.map(([name, text]) => (
              <button
                key={name}
                type="button"
                class={classes('qm-key', tab.value === name && 'on')}
                onClick={() => chooseTab(name)}
              >
                {text}
              </button>
            ))}
          </div>
        )}
        {hasTabs && tab.value === 'board' ? <BoardPane /> : <Keypad />}
      </aside>
    </>
  );
}
