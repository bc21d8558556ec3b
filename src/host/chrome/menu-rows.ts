/*
 * Builds the rows of the game menu from the state of the moment. menuGroups makes fresh rows at
 * each call, so labels, switch states and the choice of rows are as current as that call. action
 * makes a plain row, and toggle extends one with a state that it shows and that a press flips.
 */
import {
  Camera,
  CircleQuestionMark,
  CircleSlash,
  Crosshair,
  Flag,
  Grid3x3,
  type IconNode,
  LifeBuoy,
  ListOrdered,
  LogOut,
  Maximize,
  Mic,
  Pause,
  SkipForward,
  Undo2,
  Volume2,
} from 'lucide';
import { MISS } from '../../common/dart';
import { soundOn } from '../../common/sound-setting';
import type { Switch } from '../../contract/hooks';
import { boardConnected, boardScreens } from '../board-state';
import { fxOpen } from '../fix';
import { setBreak } from '../launch';
import { portraitGame } from '../layout';
import { manualDart } from '../pad/entry';
import { dartByDart, padOpen, setDartByDart, setManual } from '../pad/state';
import { toggleRovevur } from '../rovevur';
import { gameKey } from '../session';
import { fsAvail, fullScreen, toggleFs } from './full-screen';
import { setSound } from './game-settings';
import { nextPlayer } from './next-player';
import { askToFinish, askToQuit, canFinish, showHowToPlay } from './questions';

export interface MenuRow {
  code: string;
  icon: IconNode;
  label: string;
  /** A switch's state. A row without one closes the sheet. */
  on?: boolean;
  press(): void;
}

const action = (code: string, icon: IconNode, label: string, press: () => void): MenuRow => ({
  code,
  icon,
  label,
  press,
});

/**
 * The state is read once for drawing and again at the press, so a row drawn earlier still flips
 * what holds by then. The new value goes to set, though toggleFs takes no argument and finds the
 * direction from fullScreen itself.
 */
const toggle = (code: string, icon: IconNode, label: string, state: Switch): MenuRow => ({
  ...action(code, icon, label, () => state.set(!state.on())),
  on: state.on(),
});

/** The rows that apply now, in the groups that dividers separate. */
export function menuGroups(): MenuRow[][] {
  // Either may be absent from window, and then its row is left out.
  const { plixCamera, plixVoice } = window;
  const x01 = gameKey.value === 'x01';
  const cameraGame = x01 || gameKey.value === 'practice';
  // The keypad under an upright 501/301 takes only totals.
  const dartKeypad = x01 && !portraitGame.value;
  // A condition that fails leaves false or undefined in its row's place, to be filtered out below.
  // In practice, for example, "next", "dbd" and "voice" are missing, while "camera" may show.
  const groups = [
    [
      action('undo', Undo2, 'Undo / fix a score', fxOpen),
      action('miss', CircleSlash, 'Miss', () => manualDart(MISS)),
      // Practice keeps every dart for good, made-up ones too.
      gameKey.value !== 'practice' && action('next', SkipForward, 'Next player', nextPlayer),
    ],
    [
      toggle('pad', Grid3x3, 'Score by hand', { on: () => padOpen.value, set: setManual }),
      dartKeypad &&
        toggle('dbd', ListOrdered, 'Enter dart by dart', { on: () => dartByDart.value, set: setDartByDart }),
      cameraGame && plixCamera?.available() && toggle('camera', Camera, 'Camera scoring (beta)', plixCamera),
      x01 && plixVoice?.available && toggle('voice', Mic, 'Voice scoring: just say your score', plixVoice),
      toggle('sound', Volume2, 'Sound', { on: soundOn, set: setSound }),
      action('help', CircleQuestionMark, 'How to play', showHowToPlay),
      canFinish() && action('finish', Flag, 'Finish game now', askToFinish),
      fsAvail() && toggle('fs', Maximize, 'Full screen', { on: () => fullScreen.value, set: toggleFs }),
      action('brk', Pause, 'Toilet break', () => setBreak(true)),
      action('bump', LifeBuoy, 'Rovevur', toggleRovevur),
      action('cal', Crosshair, boardConnected.value ? 'Calibrate board' : 'Connect a board', () =>
        boardScreens.calibrate(),
      ),
    ],
    [action('quit', LogOut, 'Quit game', askToQuit)],
  ];
  // Undo, sound and quit depend on no condition, so no group ends up empty.
  return groups.map((rows) => rows.filter((row) => !!row));
}
