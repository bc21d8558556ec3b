/*
 * Draws the news cards and carries out what a tap on them asks for. `NewsCards` takes the banners
 * that `shownNews` has already filtered and gives each to `NewsCard`, which wraps the content in a
 * button if there is an action and in a plain block if not. Taps go to `follow`, and the hide
 * button goes to `hideNews`, which updates the stored ids so that the next draw leaves the card
 * out.
 */
import { X } from 'lucide';
import { isNative } from '../../../native/platform';
import { Icon } from '../../../ui/icon';
import { openGame } from '../home-actions';
import { go, isScreen } from '../navigation';
import type { NewsAction, NewsBanner } from './news';
import { hideNews, shownNews } from './news-feed';

function follow({ kind, target }: NewsAction): void {
  // The target comes from the feed as plain text. A screen name that `isScreen` does not know is
  // dropped, and the tap then does nothing.
  if (kind === 'game') openGame(target);
  else if (kind === 'link') window.open(target, isNative() ? '_self' : '_blank', 'noopener');
  else if (isScreen(target)) go(target);
}

function NewsCard({ id, title, text, tag, button, action, color, image, dismiss }: NewsBanner) {
  const content = (
    <>
      {image && <img src={image} alt="" onError={({ currentTarget }) => (currentTarget.hidden = true)} />}
      <span class="h-text">
        {tag && <small>{tag}</small>}
        <b>{title}</b>
        {text}
      </span>
      {action && button && <span class="pl-btn">{button}</span>}
    </>
  );
  // Two hex digits are appended to the colour as its opacity: #f2c14e becomes #f2c14e40, about
  // 25%, and #f2c14e59, about 35%. This works with six-digit colours only, which `parseBanner`
  // sees to.
  return (
    <article
      class="m-card h-news"
      style={{ '--pl-accent': color, '--glow': `${color}40`, '--edge': `${color}59` }}
      data-own-taps
    >
      {action ? (
        <button type="button" onClick={() => follow(action)}>
          {content}
        </button>
      ) : (
        <div>{content}</div>
      )}
      {id && dismiss && (
        <button type="button" class="h-hide" aria-label="Hide" onClick={() => hideNews(id)}>
          <Icon of={X} />
        </button>
      )}
    </article>
  );
}

/**
 * `||` and not `??`, because a card without an id has an empty string there, and several such
 * cards would share one key.
 */
export const NewsCards = () => shownNews().map((banner, index) => <NewsCard key={banner.id || index} {...banner} />);
