import { signal } from '@preact/signals';
import { Timer } from '../common/time';

const shown = signal<{ id: number; title: string; line: string } | null>(null);
const timer = new Timer();
let count = 0;

export function hideBanner(): void {
  shown.value = null;
}

/** Replaces the banner on screen, and makes its entrance anew. */
export function showBanner(title: string, line: string, ms: number): void {
  shown.value = { id: ++count, title, line };
  timer.start(ms, hideBanner);
}

export function Banner() {
  if (!shown.value) return null;
  const { id, title, line } = shown.value;
  return (
    <div key={id} class="pl-banner" role="status">
      <b>{title}</b>
      <span>{line}</span>
    </div>
  );
}
