import { fromHost, onHostMessage, postToHost } from './host-link';

const LANDSCAPE_CHECK_MS = 1500;
const PAINT_CHECK_MS = 80;
const PAINT_LIMIT_MS = 8000;
const root = document.documentElement;

function markLandscape(): void {
  const landscape = fromHost(
    (host) => host.innerWidth > host.innerHeight && !host.document.documentElement.classList.contains('qp-game-p'),
  );
  if (landscape !== undefined) root.classList.toggle('pl-land', landscape);
}

/** Tells the style sheets where the page runs and how far to keep from the screen's edges. */
export function markPage(): void {
  onHostMessage('plix:insets', ({ l, r, b }) => {
    for (const [side, px] of Object.entries({ L: l, R: r, B: b }))
      root.style.setProperty(`--pl${side}`, `${px || 0}px`);
  });
  // The launcher has no tools of its own, so there a page keeps its buttons.
  if (!fromHost((host) => host.plixLaunch)) return;
  root.classList.add('pl-inapp');
  markLandscape();
  window.addEventListener('resize', markLandscape);
  setInterval(markLandscape, LANDSCAPE_CHECK_MS);
}

export function reportFirstPaint(): void {
  const since = Date.now();
  const look = () => {
    const drawn = document.querySelector('canvas') || document.body.textContent.trim().length > 40;
    if (!drawn && Date.now() - since < PAINT_LIMIT_MS) return void setTimeout(look, PAINT_CHECK_MS);
    requestAnimationFrame(() => requestAnimationFrame(() => postToHost({ type: 'plix:painted' })));
  };
  // The page's own module draws right after this one has run.
  setTimeout(look);
}
