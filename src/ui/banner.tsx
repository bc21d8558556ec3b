import { signal } from '@preact/signals';
import { Timer } from '../common/time';
import { classes } from './classes';

interface BannerOptions {
  /** In red, for a bust or a refusal. */
  bad?: boolean;
  /** In place of the game's accent. */
  colour?: string;
  /** Runs once the banner has had its full time: not when it was hidden or replaced. */
  after?(): void;
}

const shown = signal<{ id: number; title: string; line: string; bad?: boolean; colour?: string } | null>(null);
const timer = new Timer();
let count = 0;

export const bannerShowing = (): boolean => shown.value !== null;

export function hideBanner(): void {
  timer.cancel();
  shown.value = null;
}

/** Replaces the banner on screen, and makes its entrance anew. */
export function showBanner(title: string, line: string, ms: number, { bad, colour, after }: BannerOptions = {}): void {
  shown.value = { id: ++count, title, line, bad, colour };
  timer.start(ms, () => {
    hideBanner();
    after?.();
  });
}

export function Banner() {
  if (!shown.value) return null;
  const { id, title, line, bad, colour } = shown.value;
  return (
    <div key={id} class={classes('pl-banner', bad && 'bad')} style={{ '--pl-accent': colour }} role="status">
      <b>{title}</b>
      <span>{line}</span>
    </div>
  );
}
