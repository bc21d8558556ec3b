import { BULLSEYE } from '../../../common/dart';
import { memoryStore } from '../../../common/storage';
import type { LaunchOptions } from '../../../contract/launch';
import type { GameMessage } from '../../../contract/messages';
import { createRecorder } from '../../bridge/recorder';
import { Frame } from './frame';
import type { PageSettings } from './pages';
import type { PageGame, PageState } from './types';

interface Launch {
  options?: LaunchOptions;
  /** Makes the game an online one. */
  seed?: number;
}

const PAGES = import.meta.glob<Record<string, PageSettings>>('../*/page.ts', { eager: true });

/** The settings of every page, by its game's key. The painted scroll has none. */
export const pages = new Map(
  Object.values(PAGES)
    .flatMap((exported) => Object.values(exported))
    .map((page) => [page.key ?? 'scroll', page]),
);

/** A game on its frame with no page round it, for tests. Ann and Bob have just been sent as its roster. */
export function bench<State extends PageState, Event>(
  page: PageSettings,
  game: PageGame<State, Event>,
  { options = {}, seed = 0 }: Launch = {},
) {
  const messages: GameMessage[] = [];
  const banners: string[] = [];
  let showing = false;
  const frame = new Frame(page, game, {
    bridge: {
      ...createRecorder((message) => messages.push(message), memoryStore()),
      options,
      online: seed !== 0,
      rematchTurn: () => ({ seat: 0, aim: BULLSEYE }),
    },
    hostSeed: () => seed,
    playScreen: (on) => messages.push({ type: 'plix:entry', on }),
    showBanner(text, sub) {
      banners.push(`${text} | ${sub}`);
      showing = true;
    },
    hideBanner() {
      showing = false;
    },
    wakeAudio() {},
    sound() {},
  });
  frame.takeRoster([{ name: 'Ann' }, { name: 'Bob' }]);
  return {
    frame,
    banners,
    /** Whether the last of them has yet to be taken down. Its own time is the page's. */
    bannerUp: () => showing,
    state: () => frame.state.value,
    heard: (type: GameMessage['type']) => messages.filter((message) => message.type === type),
    throwDarts(labels: string): void {
      for (const label of labels.split(' ')) frame.handleDart(label);
    },
  };
}
