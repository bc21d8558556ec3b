// The tabs that Ziro r3 draws.
import { ALL_GAMES, type HomeSection } from '../home/data/sections';
import { SectionPage } from '../home/section/screen';
import { ZiroView } from '../home/view';
import { SECS } from '../home/ziro';
import { TopBar } from './top-bar';
import { ziro } from './ziro';

export const HomeScreen = () => (
  <ZiroView ziro={ziro}>
    <TopBar />
  </ZiroView>
);

const pageOf = (section: HomeSection) => () => (
  <div class="p-scroll">
    <TopBar />
    <SectionPage ziro={ziro} section={section} />
  </div>
);

export const GamesScreen = pageOf(ALL_GAMES);
export const PracticeScreen = pageOf(SECS.find(({ id }) => id === 'training') ?? ALL_GAMES);
