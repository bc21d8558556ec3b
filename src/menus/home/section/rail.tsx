/*
 * Draws one titled row of tiles that scrolls sideways, with one tile in the frame at a time. The
 * scroll position is the source of truth: taps and the Previous button only scroll the row, and
 * the scroll handler then works out which tile is framed. That tile decides what the caption says
 * and what Play starts, through the adapter's `act`. On a phone the words and the button sit on
 * the tiles instead, and there is no caption.
 */
import './rail.css';
import { ArrowRight, ChevronLeft, Play } from 'lucide';
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { clamp } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import type { HomeAdapter } from '../adapter';
import type { Rail } from '../data/content';
import type { RailItem } from '../data/items';
import { ProgressBar, pictureStyle } from '../parts';
import { scrollManner } from '../switches';

/**
 * Rails with up to this many tiles get the `short` class, but one that shows its `empty` line does
 * not.
 */
const SHORT_RAIL = 2;

/**
 * Stands in for a picture in TileFace when an item has none.
 */
const ClockFace = () => (
  <span class="z-clock">
    <b>
      1<Icon of={ArrowRight} />
      20
    </b>
    AROUND THE CLOCK
  </span>
);

/** The title lies under the picture, and shows only where that is missing. */
function TileFace({ item }: { item: RailItem }) {
  // `prog` is a fraction, so 0.4 draws a bar at 40%. It is compared with undefined because 0 is a
  // real value and still gets its bar. `coming` wins over a badge.
  const { title, img, badge, prog, coming } = item;
  return (
    <span class="z-pic">
      {img ? title : <ClockFace />}
      {img && <i class="z-art" style={pictureStyle(img)} />}
      {coming ? <span class="z-chip plain">Coming soon</span> : badge && <span class="z-chip">{badge}</span>}
      {prog !== undefined && <ProgressBar percent={prog * 100} />}
    </span>
  );
}

/** On a phone each tile carries its own words. */
const TileFoot = ({ item: { title, meta, btn, coming } }: { item: RailItem }) => (
  <span class="z-foot">
    <span>
      <b>{title}</b>
      {meta}
    </span>
    {!coming && <span class="pl-btn">{btn}</span>}
  </span>
);

/**
 * Shows the words of the framed tile. An item still to come gets a plain label in place of the
 * button, so it can't be played from here.
 */
function Caption({ item, play }: { item: RailItem; play(): void }) {
  return (
    <div class={classes('z-caption', item.prog !== undefined && 'in-progress')}>
      <p>
        <b>{item.title}</b>
        {item.meta}
      </p>
      {item.coming ? (
        <span class="z-coming">Coming soon</span>
      ) : (
        <button type="button" class="pl-btn" onClick={play}>
          <Icon of={Play} />
          {item.btn}
        </button>
      )}
    </div>
  );
}

/** From one tile's start to the next. The row's tail lets every tile reach the frame. */
function strideOf(row: HTMLElement): number {
  // Only the tiles are buttons inside the row: the Previous button lies outside it and the phone's
  // button is a span. With fewer than two tiles there is no stride to measure, and 1 keeps the
  // division in `follow` from dividing by zero.
  const [first, second] = row.querySelectorAll('button');
  return first && second ? second.offsetLeft - first.offsetLeft : 1;
}

/**
 * Expects at least one item, which RailRow sees to.
 */
function Tiles({ items, hidden, adapter }: { items: RailItem[]; hidden: boolean; adapter: HomeAdapter }) {
  const onPhone = adapter.device === 'phone';
  const row = useRef<HTMLDivElement>(null);
  const [framed, setFramed] = useState(0);
  // The list can shrink after the last scroll. With `framed` at 5 and three items left, the last
  // tile, 2, is taken.
  const focused = clamp(framed, 0, items.length - 1);
  const item = items[focused];
  // Without an argument this plays the framed item. The check covers an index that has no item.
  const play = (chosen = item) => chosen && adapter.act({ act: chosen.act, v: chosen.v });
  const bringToFrame = (index: number, behavior: ScrollBehavior) =>
    row.current?.scrollTo({ left: index * strideOf(row.current), behavior });
  // A hidden row forgets how far it was scrolled.
  useLayoutEffect(() => void bringToFrame(focused, 'instant'), [hidden]);

  // Scroll events from a hidden row are ignored, or its lost position would overwrite the tile to
  // come back to.
  function follow({ currentTarget }: { currentTarget: HTMLElement }): void {
    // Rounds to the nearest tile: with a stride of 300, a scroll of 460 gives 1.53 and so tile 2.
    if (!hidden) setFramed(Math.round(currentTarget.scrollLeft / strideOf(currentTarget)));
  }

  function tap(index: number, target: EventTarget | null): void {
    // A first tap on a tile beside the frame only brings it in, and a tap on the framed one plays
    // it. The button on a phone's tile plays at once, framed or not; `closest` also catches taps
    // on something inside it.
    if (index === focused || (target as Element).closest('.pl-btn')) play(items[index]);
    else bringToFrame(index, scrollManner());
  }

  return (
    <>
      <div class="z-tiles">
        <div ref={row} class="z-row" tabIndex={-1} onScroll={follow}>
          {items.map((tile, index) => (
            <button
              key={index}
              type="button"
              class={classes('z-tile', onPhone && 'whole', index === focused && 'on')}
              aria-label={tile.title}
              data-main={index === focused || undefined}
              onClick={({ target }) => tap(index, target)}
            >
              <TileFace item={tile} />
              {onPhone && <TileFoot item={tile} />}
            </button>
          ))}
        </div>
        {focused > 0 && (
          <button
            type="button"
            class="z-previous"
            aria-label="Previous"
            onClick={() => bringToFrame(focused - 1, scrollManner())}
          >
            <Icon of={ChevronLeft} />
          </button>
        )}
      </div>
      {item && !onPhone && <Caption item={item} play={() => play()} />}
    </>
  );
}

export const RailHeading = ({ h, d }: Pick<Rail, 'h' | 'd'>) => (
  <header class="z-heading">
    <h2>{h}</h2>
    <p>{d}</p>
  </header>
);

/**
 * A rail that is filtered out stays mounted and is only hidden, so its Tiles remember the framed
 * tile until the rail shows again.
 */
export function RailRow({ rail, hidden, adapter }: { rail: Rail; hidden: boolean; adapter: HomeAdapter }) {
  return (
    <section
      class={classes('z-rail', rail.items.length <= SHORT_RAIL && !rail.empty && 'short')}
      aria-label={rail.h}
      hidden={hidden}
    >
      <RailHeading h={rail.h} d={rail.d} />
      {rail.items.length > 0 ? (
        <Tiles items={rail.items} hidden={hidden} adapter={adapter} />
      ) : (
        <p class="z-empty">{rail.empty}</p>
      )}
    </section>
  );
}
