// The cards of the makers' news feed, and which of them to show.
import { listOf, recordOf, recordsOf, textOf } from '../../../common/fields';

const MOST_SHOWN = 3;
const GOLD = '#f2c14e';

export type NewsAction = { kind: 'game' | 'screen' | 'link'; target: string };

export interface NewsBanner {
  /** Empty when the card cannot be dismissed. */
  id: string;
  title: string;
  text: string;
  tag: string;
  button: string;
  action: NewsAction | null;
  color: string;
  image: string;
  on: boolean;
  /** In ms; NaN where the card sets no such limit. */
  start: number;
  end: number;
  editions: unknown[];
  platforms: unknown[];
  dismiss: boolean;
}

export interface Audience {
  now: number;
  edition: 'home' | 'venue';
  platform: 'ios' | 'android' | 'web';
  hidden: readonly string[];
}

function parseAction(text: string): NewsAction | null {
  if (text.startsWith('https://')) return { kind: 'link', target: text };
  const [, kind, target] = /^(game|screen):(.+)/.exec(text) ?? [];
  return (kind === 'game' || kind === 'screen') && target ? { kind, target } : null;
}

/** The feed's cards as it sent them, which is also how they are cached. */
export const feedCards = (feed: unknown) => recordsOf(Array.isArray(feed) ? feed : recordOf(feed).banners);

export const parseBanner = (card: Record<string, unknown>): NewsBanner => ({
  id: textOf(card.id),
  title: textOf(card.title),
  text: textOf(card.text),
  tag: textOf(card.tag),
  button: textOf(card.button),
  action: parseAction(textOf(card.action)),
  color: /^#[0-9a-f]{6}$/i.test(textOf(card.color)) ? textOf(card.color) : GOLD,
  image: textOf(card.image),
  on: card.on !== false,
  start: Date.parse(textOf(card.start)),
  end: Date.parse(textOf(card.end)),
  editions: listOf(card.editions),
  platforms: listOf(card.platforms),
  dismiss: card.dismiss !== false,
});

/** An iPad calls itself a Mac, but a Mac has no touch screen. */
export function newsPlatform({
  userAgent,
  platform,
  maxTouchPoints,
}: Pick<Navigator, 'userAgent' | 'platform' | 'maxTouchPoints'>): Audience['platform'] {
  if (/iPhone|iPad|iPod/.test(userAgent) || (platform.startsWith('Mac') && maxTouchPoints > 1)) return 'ios';
  return userAgent.includes('Android') ? 'android' : 'web';
}

export function chooseNews(banners: readonly NewsBanner[], { now, edition, platform, hidden }: Audience): NewsBanner[] {
  const admits = (list: unknown[], name: string) => list.length === 0 || list.includes(name);
  return banners
    .filter(({ title, on, start, end }) => title && on && !(now < start) && !(now >= end))
    .filter(
      ({ id, editions, platforms }) => admits(editions, edition) && admits(platforms, platform) && !hidden.includes(id),
    )
    .slice(0, MOST_SHOWN);
}
