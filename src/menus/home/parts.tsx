// Small pieces that the cards, the stats bar and the section screens share.
import type { ComponentChildren } from 'preact';
import type { HomeSection } from './data/sections';

/**
 * The path is quoted inside url(), so a space or bracket in it does no harm.
 */
export const pictureStyle = (path: string) => ({ backgroundImage: `url("${path}")` });

/**
 * Custom properties are inherited, so what lies inside the styled element can read them too. A
 * focus of [30, 60] becomes 30% and 60%.
 */
export const sectionStyle = ({ accent, focus, lettered }: HomeSection) => ({
  '--accent': accent,
  '--focus-x': `${focus[0]}%`,
  '--focus-y': `${focus[1]}%`,
  '--veiled': lettered ? '47%' : '0%',
});

export const ProgressRing = ({ percent, children }: { percent: number; children: ComponentChildren }) => (
  <span class="z-ring" style={{ '--percent': `${percent}%` }}>
    {children}
  </span>
);

export const ProgressBar = ({ percent }: { percent: number }) => (
  <i class="z-progress" style={{ '--percent': `${percent}%` }} />
);

/**
 * The sign of `by` only picks the arrow and the class, and zero counts as a rise. `text` comes
 * without a sign of its own.
 */
export const Change = ({ by, text }: { by: number; text: string }) => (
  <em class={by < 0 ? 'z-fall' : 'z-rise'}>
    {by < 0 ? '▼' : '▲'} {text}
  </em>
);
