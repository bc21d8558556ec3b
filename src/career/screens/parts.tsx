// What all career screens share.
import { ArrowLeft, Coins, Ellipsis, X } from 'lucide';
import type { ComponentChildren, CSSProperties } from 'preact';
import { grouped } from '../../common/wording';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import type { Portrait as Crop } from '../state';
import * as words from '../words';
import { career } from './career';
import { KEY_ART, opponentPicture } from './pictures';

/** The app's own pictures lie beside the main page, wherever a style sheet is. */
export const picture = (path: string): string => `url("${new URL(path, document.baseURI).href}")`;

const COINS_HINT = 'Play money: earned in the career, spent on looks. Can’t be bought or cashed out.';

interface TopBarProps {
  title: string;
  subtitle?: string;
  /** Where Back leads. */
  back?: 'map' | 'close';
}

/**
 * Takes the coins from the open career itself, so a screen passes only its titles. Without a
 * career there is neither a purse nor a menu, and a button that closes takes their place. A back
 * of 'map' becomes the act 'go:map', while 'close' is an act of its own.
 */
export function TopBar({ title, subtitle = 'Rud ir Izi', back = 'map' }: TopBarProps) {
  const state = career.value;
  return (
    <header class="rir-top">
      <button
        type="button"
        class="pl-round"
        aria-label="Back"
        data-close
        data-act={back === 'close' ? 'close' : `go:${back}`}
      >
        <Icon of={ArrowLeft} />
      </button>
      <div class="rir-titles">
        <p class="rir-eyebrow">{subtitle}</p>
        <h1>{title}</h1>
      </div>
      {state ? (
        <>
          <span class="rir-coins" title={COINS_HINT}>
            <Icon of={Coins} />
            {grouped(state.coins)}
          </span>
          <button type="button" class="pl-round" aria-label="Menu" data-act="ptpmenu">
            <Icon of={Ellipsis} />
          </button>
        </>
      ) : (
        <button type="button" class="pl-round" aria-label="Exit to the main menu" data-act="close">
          <Icon of={X} />
        </button>
      )}
    </header>
  );
}

/** The main part of a screen, which scrolls under its top bar. */
export function Body({ name, children }: { name: string; children: ComponentChildren }) {
  // The name only picks the style: 'result' gives the class rir-result beside the shared rir-page.
  return (
    <main class="rir-body">
      <div class={classes('rir-page', `rir-${name}`)}>{children}</div>
    </main>
  );
}

interface PortraitProps {
  of: { first: string; last: string; portrait?: Crop };
  children?: ComponentChildren;
}

/** An opponent, cropped and tinted their own way. */
export function Portrait({ of: { first, last, portrait }, children }: PortraitProps) {
  // The defaults leave a picture as it is, and a hue of 0 adds no tint layer at all. Otherwise the
  // hue is an offset from 200 on the colour wheel: 30 gives 230, and -250 gives 310, because the
  // added 360 keeps the remainder from going negative.
  const { hue = 0, flip = false, zoom = 1, pos = '50% 35%' } = portrait ?? {};
  // A negative horizontal scale mirrors the picture, so a flipped portrait with zoom 1.2 gets
  // '-1.2 1.2'. The two factors must keep the same size, or the face is stretched.
  const style: CSSProperties = { objectPosition: pos, scale: `${flip ? -zoom : zoom} ${zoom}` };
  return (
    <figure class="rir-portrait">
      <img src={opponentPicture(portrait)} alt={`${first} ${last}`} style={style} />
      {hue !== 0 && <i style={{ '--tint': `hsl(${(200 + hue + 360) % 360} 70% 55%)` }} />}
      {children}
    </figure>
  );
}

interface PosterProps {
  of: PortraitProps['of'];
  quote: string;
  cite?: string;
}

/** An opponent with what they have to say. */
export function Poster({ of, quote, cite }: PosterProps) {
  // An empty quote drops the whole blockquote, and the cite with it, so that a name never stands
  // under no words.
  return (
    <aside class="rir-poster">
      <Portrait of={of} />
      {quote && (
        <blockquote>
          {quote}
          {cite && <cite>{cite}</cite>}
        </blockquote>
      )}
    </aside>
  );
}

/** The player, in the frame that they have bought. */
export function PlayerPortrait({ frame }: { frame: string }) {
  // A frame id that isn't in the list falls back to the first frame.
  const colour = (words.FRAMES.find(({ id }) => id === frame) ?? words.FRAMES[0])?.c;
  return (
    <figure class="rir-portrait rir-framed" style={{ '--frame': colour }}>
      <img src={KEY_ART} alt="" />
    </figure>
  );
}

/** For tables; without a crop it is the player. */
export function Face({ portrait }: { portrait?: Crop }) {
  // Unlike Portrait this leaves zoom out and turns the picture's own colours instead of laying a
  // tint over it. The turn is a third of the hue, so 45 becomes 15 degrees. A property that is
  // undefined is not set.
  const { hue = 0, flip = false, pos = '50% 35%' } = portrait ?? {};
  const style = portrait && {
    objectPosition: pos,
    scale: flip ? '-1 1' : undefined,
    filter: hue === 0 ? undefined : `hue-rotate(${Math.round(hue / 3)}deg)`,
  };
  // The same test chooses picture, style and class, so the player's key art is never cropped or
  // recoloured.
  const source = portrait ? opponentPicture(portrait) : KEY_ART;
  return <img class={classes('rir-face', portrait && 'close')} src={source} alt="" style={style} />;
}

export function Panel({ kind, children }: { kind?: string; children: ComponentChildren }) {
  return <section class={classes('rir-panel', kind && `rir-${kind}`)}>{children}</section>;
}

/** A section's heading, with a figure or note at its right end. */
export function Heading({ children, note }: { children: ComponentChildren; note?: ComponentChildren }) {
  return (
    <h2 class="rir-heading">
      <span>{children}</span>
      {note && <small>{note}</small>}
    </h2>
  );
}

/**
 * Entries that are false, null, undefined or empty make no chip, so callers can write a condition
 * straight into the list. The text is also the key, which is why the same text must not come twice
 * in one list.
 */
export function Chips({ of }: { of: (string | false | null | undefined)[] }) {
  return <ul class="rir-chips">{of.map((text) => text && <li key={text}>{text}</li>)}</ul>;
}

interface ActProps {
  id?: string;
  /**
   * Goes into data-act as it is, such as 'go:map', or 'drill:' followed by the drill's key. The
   * part after the colon is the act's argument.
   */
  act: string;
  kind?: 'ghost' | 'danger';
  disabled?: boolean;
  /** The remote's Back presses it. */
  closes?: boolean;
  children: ComponentChildren;
}

/**
 * A button without a kind is a main one and carries data-main. For the others the value is
 * undefined, not false, which leaves the attribute off. No click handler is attached here: the
 * button only says in its attributes what it stands for.
 */
export function Act({ id, act, kind, disabled, closes, children }: ActProps) {
  return (
    <button
      id={id}
      type="button"
      class={classes('pl-btn', kind)}
      data-act={act}
      data-main={!kind || undefined}
      data-close={closes}
      disabled={disabled}
    >
      {children}
    </button>
  );
}
