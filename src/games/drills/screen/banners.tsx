import { signal } from '@preact/signals';
import type { BannerText } from '../effects';

const BANNER_MS = 2300;

const shown = signal<readonly { id: number; text: BannerText }[]>([]);
let count = 0;

/** One dart can raise two, such as a Triple Crown that ends a part, so they stack. */
export function raiseBanner(text: BannerText): void {
  const id = ++count;
  shown.value = [...shown.value, { id, text }];
  setTimeout(() => (shown.value = shown.value.filter((banner) => banner.id !== id)), BANNER_MS);
}

export function clearBanners(): void {
  shown.value = [];
}

export const Banners = () => (
  <div class="drill-banners" role="status">
    {shown.value.map(({ id, text: [title, line] }) => (
      <p key={id}>
        <b>{title}</b> <span>{line}</span>
      </p>
    ))}
  </div>
);
