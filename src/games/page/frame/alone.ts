import { hideBanner, showBanner } from '../../../ui/banner';
import { playSound, wakeAudio } from '../../sound/synth';
import { Frame } from './frame';
import type { PageSettings } from './pages';
import type { Properties } from './properties';
import { connect, type Page, SILENT } from './roads';
import type { PageGame, PageState } from './types';

/** Opens a page that the app does not know: it takes darts, and tells nobody of them. */
export function openAlone<State extends PageState, Event>(
  settings: PageSettings,
  game: PageGame<State, Event>,
  properties: Properties,
): Page<State, Event> {
  const frame = new Frame(settings, game, {
    bridge: null,
    hostSeed: () => 0,
    playScreen() {},
    showBanner,
    hideBanner,
    wakeAudio,
    sound: (recipe) => properties.peek().sound && playSound(recipe, SILENT),
  });
  return connect(frame, properties);
}
