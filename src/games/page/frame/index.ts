import { acceptDarts, closing, hostSeed, PlixStats, postToHost, soundSwitchOn } from '../../bridge';
import './frame.css';
import { computed, type Signal, signal } from '@preact/signals';
import { urlParam } from '../../../common/device';
import { hideBanner, showBanner } from '../../../ui/banner';
import { playSound, wakeAudio } from '../../sound/synth';
import { Frame } from './frame';
import type { PageSettings } from './pages';
import type { Properties } from './properties';
import { ScorerLink } from './scorer-link';
import type { PageGame, PageState } from './types';

/** The volume that a page's sounds die away to. */
const SILENT = 0.0001;

/** A running page, as its screens see it. */
export interface Page<State extends PageState = PageState, Event = unknown> {
  frame: Frame<State, Event>;
  properties: Properties;
  link: ScorerLink;
  boardOpen: Signal<boolean>;
  /** A button's action, left out in online play, where the other device would not learn of it. */
  offline(action: () => void): () => void;
}

/** Puts a game behind the window's hooks, the host's messages and the scorer link. The caller draws its screens. */
export function openPage<State extends PageState, Event>(
  settings: PageSettings,
  game: PageGame<State, Event>,
  properties: Properties,
): Page<State, Event> {
  const frame = new Frame(settings, game, {
    bridge: settings.key ? PlixStats : null,
    hostSeed,
    playScreen: (on) => settings.key && postToHost({ type: 'plix:entry', on }),
    showBanner,
    hideBanner,
    wakeAudio: () => soundSwitchOn() && wakeAudio(),
    sound: (recipe) => soundSwitchOn() && properties.peek().sound && playSound(recipe, SILENT),
  });
  const handleDart = (raw: unknown) => frame.handleDart(raw);
  const link = new ScorerLink(handleDart);

  acceptDarts(handleDart);
  closing.on(() => frame.handOver());
  document.addEventListener('visibilitychange', () => frame.hold(document.hidden));
  computed(() => properties.value.wsUrl || urlParam('ws')).subscribe((address) => link.connect(address));
  if (settings.key) {
    window.plixUndo = () => frame.undo();
    window.plixTurn = () => frame.turn();
    if (game.finishNow && !frame.online) window.plixFinish = () => frame.finishNow();
    PlixStats.onRoster((roster) => frame.takeRoster(roster));
  }
  const offline = (action: () => void) => () => frame.online || action();
  return { frame, properties, link, boardOpen: signal(true), offline };
}
