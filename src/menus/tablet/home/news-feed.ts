// Fetches the news, keeps it for offline starts, and remembers the cards that were dismissed.
import { signal } from '@preact/signals';
import { MINUTE_MS } from '../../../common/calendar';
import { isOwnDevice } from '../../../common/edition';
import { listOf, recordsOf } from '../../../common/fields';
import { appended } from '../../../common/lists';
import { request } from '../../../common/request';
import { setting } from '../../../common/settings';
import { storage } from '../../../common/storage';
import { refreshed } from '../../refreshed';
import { chooseNews, feedCards, type NewsBanner, newsPlatform, parseBanner } from './news';

const CACHE_KEY = 'plix-news';
const HIDDEN_KEY = 'plix-news-hidden';
const HIDDEN_KEPT = 50;
const RELOAD_MS = 10 * MINUTE_MS;

const news = signal<NewsBanner[]>([]);

/**
 * Empty entries go before the conversion to text; the other way round, a stored null would become
 * the id "null".
 */
function hiddenIds(): string[] {
  return listOf(storage.getJson(HIDDEN_KEY)).filter(Boolean).map(String);
}

/**
 * The id is stored before `refreshed` is raised, because the redraw reads the list back from
 * storage.
 */
export function hideNews(id: string): void {
  storage.setJson(HIDDEN_KEY, appended(hiddenIds(), id, HIDDEN_KEPT));
  refreshed.value++;
}

/**
 * Storage is not reactive, so `refreshed` has to be read for a hidden card to disappear. Start and
 * end times are compared with the clock on each call, so a card that runs out stays up until
 * something redraws.
 */
export function shownNews(): NewsBanner[] {
  void refreshed.value;
  const edition = isOwnDevice() ? 'home' : 'venue';
  return chooseNews(news.value, { now: Date.now(), edition, platform: newsPlatform(navigator), hidden: hiddenIds() });
}

async function loadNews(): Promise<void> {
  const site = setting('PLIX_SITE');
  if (!site) return;
  try {
    // The number changes once a minute, so an HTTP cache cannot keep answering with an old feed.
    const { ok, text } = await request(`${site}/app-news.json?t=${Math.floor(Date.now() / MINUTE_MS)}`);
    if (!ok) return;
    // Parsing comes before both writes: broken JSON throws here and leaves the cache and the
    // signal as they were.
    const cards = feedCards(JSON.parse(text));
    // The raw cards are stored because parsed ones would not survive JSON. A missing end is NaN,
    // which comes back as null, and `now >= null` is true, so the card would count as over.
    storage.setJson(CACHE_KEY, cards);
    news.value = cards.map(parseBanner);
  } catch {
    // What is shown stays.
  }
}

/**
 * The cached cards go up first, so there is news before the request answers or without a network.
 * Call it once: a second call would start a second timer.
 */
export function startNews(): void {
  news.value = recordsOf(storage.getJson(CACHE_KEY)).map(parseBanner);
  void loadNews();
  setInterval(loadNews, RELOAD_MS);
}
