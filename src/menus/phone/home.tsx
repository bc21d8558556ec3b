// The tabs that Ziro r3 draws.
import { signal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { urlParam } from '../../common/device';
import { ALL_GAMES, type HomeSection } from '../home/data/sections';
import { SectionPage } from '../home/section/screen';
import { ZiroView } from '../home/view';
import { SECS } from '../home/ziro';
import { TopBar } from './top-bar';
import { ziro } from './ziro';

/** What the same tabs showed before it. */
const classic = signal<typeof import('./classic/screens') | null>(null);
/**
 * The parameter's presence is what counts, not its value. It is read once, when the module loads.
 */
const isClassic = urlParam('oldhome') !== null;
if (isClassic) void import('./classic/screens').then((screens) => (classic.value = screens));

/**
 * The choice is made once for each tab, so the component's identity stays the same between
 * renders. A classic tab draws nothing until its module has arrived; setting `classic` then
 * redraws it.
 */
function classicOr(name: 'ClassicHome' | 'ClassicGames' | 'ClassicPractice', Current: ComponentType): ComponentType {
  if (!isClassic) return Current;
  return () => {
    const Screen = classic.value?.[name];
    return Screen ? <Screen /> : null;
  };
}

export const HomeScreen = classicOr('ClassicHome', () => (
  <ZiroView ziro={ziro}>
    <TopBar />
  </ZiroView>
));

/**
 * Call this outside rendering, as below: each call makes a new component type, which Preact would
 * mount from scratch.
 */
const pageOf = (section: HomeSection) => () => (
  <div class="p-scroll">
    <TopBar />
    <SectionPage ziro={ziro} section={section} />
  </div>
);

export const GamesScreen = classicOr('ClassicGames', pageOf(ALL_GAMES));
/**
 * If no section has the id "training", the tab shows all games instead of failing on undefined.
 */
export const PracticeScreen = classicOr(
  'ClassicPractice',
  pageOf(SECS.find(({ id }) => id === 'training') ?? ALL_GAMES),
);
