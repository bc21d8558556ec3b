import { signal } from '@preact/signals';
import { Timer } from '../common/time';
import { classes } from './classes';
import { Trailing } from './trailing';

interface BannerOptions {
  /** In red, for a bust or a refusal. */
  bad?: boolean;
  /** In place of the game's accent. */
  colour?: string;
  /** Runs once the banner has had its full time: not when it was hidden or replaced. */
  after?(): void;
}

type Shown = { id: number; title: string; line: string } & Omit<BannerOptions, 'after'>;

const shown = signal<Shown | null>(null);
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

function drawn({ id, title, line, bad, colour }: Shown) {
  return (
    <div key={id} class={classes('pl-banner', bad && 'bad')} style={{ '--pl-accent': colour }} role="status">
      <b>{title}</b>
      <span>{line}</span>
    </div>
  );
}

export const Banner = () => <Trailing>{shown.value && drawn(shown.value)}</Trailing>;
