import { signal } from '@preact/signals';
import { Timer } from '../common/time';
import { classes } from './classes';
import { Trailing } from './trailing';

export interface BannerLook {
  /** In place of the game's accent. */
  colour?: string;
  /** The small line over the title. */
  kicker?: string;
  /** A sign beside the title. */
  glyph?: string;
  /** A class of the game's style sheet. */
  tone?: string;
  /** The share of the page's height at which its middle lies. */
  height?: number;
}

interface BannerOptions extends BannerLook {
  /** In red, for a bust or a refusal. */
  bad?: boolean;
  /** How long it holds back, for a banner that speaks of the next task. */
  waitMs?: number;
  /** Runs once the banner has had its full time: not when it was hidden or replaced. */
  after?(): void;
}

type Shown = { id: number; title: string; line: string } & Omit<BannerOptions, 'after' | 'waitMs'>;

const shown = signal<Shown | null>(null);
const timer = new Timer();
let count = 0;

export const bannerShowing = (): boolean => shown.value !== null;

export function hideBanner(): void {
  timer.cancel();
  shown.value = null;
}

/** Replaces the banner on screen, and makes its entrance anew. A `line` that is a function is asked when it appears. */
export function showBanner(
  title: string,
  line: string | (() => string),
  ms: number,
  options: BannerOptions = {},
): void {
  const { after, waitMs, ...look } = options;
  if (waitMs) {
    hideBanner();
    timer.start(waitMs, () => showBanner(title, line, ms, { after, ...look }));
    return;
  }
  shown.value = { id: ++count, title, line: typeof line === 'string' ? line : line(), ...look };
  timer.start(ms, () => {
    hideBanner();
    after?.();
  });
}

function drawn({ id, title, line, bad, colour, kicker, glyph, tone, height }: Shown) {
  return (
    <div
      key={id}
      class={classes('pl-banner', bad && 'bad', tone)}
      style={{ '--pl-accent': colour, '--at': height && `${100 * height}%` }}
      role="status"
    >
      {kicker && <small class="pl-kicker">{kicker}</small>}
      <b>
        {glyph && <i>{glyph}</i>}
        {title}
      </b>
      <span>{line}</span>
    </div>
  );
}

export const Banner = () => <Trailing>{shown.value && drawn(shown.value)}</Trailing>;
