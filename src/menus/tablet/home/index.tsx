// Home: Ziro r3 in the home edition, else the classic Home with its news.
import { urlParam } from '../../../common/device';
import { isHomeEdition } from '../../../common/edition';
import { ZiroView } from '../../home/view';
import { ZiroR3 } from '../../home/ziro';
import { refreshed } from '../../refreshed';
import { plixHome3 } from '../home-actions';
import { homeAsked, screen } from '../navigation';
import { ClassicHome } from './classic';
import { startNews } from './news-feed';

/**
 * Stays null for the classic Home. It is a plain variable and not a signal, so `startHome` has to
 * run before `HomeScreen` first renders; a later assignment would not redraw it.
 */
let ziro: ZiroR3 | null = null;

function padBoot(): ZiroR3 {
  const instance = new ZiroR3({
    device: 'pad',
    me: plixHome3.me,
    // An empty player name falls through to the general one as well, because of `||`.
    name: () => plixHome3.me()?.player.name || plixHome3.name(),
    act: ({ act, v }) => plixHome3.act(act, v),
  });
  // A signal's `subscribe` also runs its callback at once, so the instance has to exist before
  // this line and gets its first refresh here.
  refreshed.subscribe(() => instance.refresh());
  document.addEventListener('visibilitychange', () => instance.refresh());
  homeAsked.on(() => instance.closeNow());
  screen.subscribe(() => {
    instance.closeNow();
    instance.refresh();
  });
  return instance;
}

export function startHome(): void {
  // An `oldhome` parameter forces the classic Home whatever its value, since the test is for null
  // alone.
  if (isHomeEdition() && urlParam('oldhome') === null) ziro = padBoot();
  startNews();
}

/** After a career match that was resumed from Home. */
export const openCareer = (): void => void ziro?.openCareer();

export const HomeScreen = () => (ziro ? <ZiroView ziro={ziro} /> : <ClassicHome />);
