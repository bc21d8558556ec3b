/*
 * Builds a frame around one game and joins it to the bridge, the banner, the sound and the scorer
 * link. The frame comes first because every later step hands its calls to it. From then on control
 * enters through the `window` hooks, the closing event and the rosters, and the caller gets the
 * connected page.
 */
import { hideBanner, showBanner } from '../../../ui/banner';
import { closing, hostSeed, PlixStats, postToHost, soundSwitchOn } from '../../bridge';
import { playSound } from '../../sound/synth';
import { Frame } from './frame';
import type { PageSettings } from './pages';
import type { Properties } from './properties';
import { connect, type Page, SILENT } from './roads';
import type { PageGame, PageState } from './types';

export type { Page } from './roads';

/** Puts a game behind the window's hooks, the host's messages and the scorer link. The caller draws its screens. */
export function openPage<State extends PageState, Event>(
  settings: PageSettings,
  game: PageGame<State, Event>,
  properties: Properties,
): Page<State, Event> {
  const frame = new Frame(settings, game, {
    bridge: PlixStats,
    hostSeed,
    playScreen: (on) => postToHost({ type: 'plix:entry', on }),
    showBanner,
    hideBanner,
    wakeAudio: () => soundSwitchOn() && playSound([], SILENT, game.desk),
    // `peek` reads the setting without subscribing, so an effect that plays a sound does not run
    // again when the properties change.
    sound: (recipe) => soundSwitchOn() && properties.peek().sound && playSound(recipe, SILENT, game.desk),
  });
  const page = connect(frame, properties);
  closing.on(() => frame.handOver());
  window.plixUndo = () => frame.undo();
  window.plixTurn = () => frame.turn();
  if (game.endVisit) window.plixEndVisit = () => frame.passTurn();
  if (game.finishNow && !frame.online) window.plixFinish = () => frame.finishNow();
  PlixStats.onRoster((roster) => {
    frame.takeRoster(roster);
    // The second argument sets the class either way, so a later roster without such players takes
    // it off again.
    document.documentElement.classList.toggle(
      'pg-told',
      roster.some(({ cpu, online }) => cpu || online),
    );
  });
  return page;
}
