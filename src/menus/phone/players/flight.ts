// The picture of a tapped tile grows into the header of Who's playing.
import { signal } from '@preact/signals';
import { prefersReducedMotion } from '../../../common/device';
import { sleep, Timer } from '../../../common/time';

const GROW_MS = 430;
const FADE_MS = 260;

interface Copy {
  style: Record<string, string>;
  /** The header has taken over. */
  landed: boolean;
}

export const flight = signal<Copy | null>(null);
const fade = new Timer();

let tapped: HTMLElement | null = null;

/** A tile says which game was tapped, but not where it stands. */
export function watchTaps(): void {
  const remember = ({ target }: Event) => {
    tapped = (target as Element).closest('.z-tile')?.querySelector<HTMLElement>('.z-art') ?? null;
  };
  document.addEventListener('click', remember, { capture: true, passive: true });
}

/** `picture` is the header's: it would flash if it were shown before it can be drawn. */
export function takeOff(picture: string): void {
  const from = tapped;
  tapped = null;
  fade.cancel();
  flight.value = null;
  if (!from?.isConnected || prefersReducedMotion()) return;
  const { top, left, width, height } = from.getBoundingClientRect();
  const box = Object.entries({ top, left, width, height }).map(([side, px]) => [`--${side}`, `${px}px`]);
  const copy = { style: { backgroundImage: from.style.backgroundImage, ...Object.fromEntries(box) }, landed: false };
  flight.value = copy;
  const image = Object.assign(new Image(), { src: picture });
  Promise.all([sleep(GROW_MS), image.decode().catch(() => {})]).then(() => {
    if (flight.value !== copy) return;
    flight.value = { ...copy, landed: true };
    fade.start(FADE_MS, () => (flight.value = null));
  });
}
