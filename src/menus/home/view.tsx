/*
 * Draws the whole home: the stats bar, the carousel of cards, the open section, the picture in
 * flight and the notice. The empty frame is laid out first and measured, and only then does the
 * carousel appear, with sizes worked out from that space. Later changes of size run through the
 * same measurement. What is open comes from the signals of `ziro.flight`, so this view only reads
 * them and sets classes to match.
 */
import './home.css';
import { Lock } from 'lucide';
import type { ComponentChildren, RefObject } from 'preact';
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { Carousel, PerSection } from './carousel/carousel';
import { type CardFit, fitCards } from './carousel/geometry';
import { pictureStyle, sectionStyle } from './parts';
import { FlyingPicture, SectionScreen } from './section/screen';
import { StatsBar } from './stats-bar';
import { lowPower, reducedMotion } from './switches';
import type { ZiroR3 } from './ziro';

/** Kept free above the cards and below their dots, in px. */
const MARGINS = 22 + 18;

/** Layout sizes rather than boxes on screen, which a zoom further up would distort. */
function useCardFit(ziro: ZiroR3, root: RefObject<HTMLElement | null>, frame: RefObject<HTMLElement | null>) {
  // Null until the first measurement, and the view must draw its frame without it, since the frame
  // is what gets measured.
  const [fit, setFit] = useState<CardFit | null>(null);
  useLayoutEffect(() => {
    const [whole, cards] = [root.current, frame.current];
    if (!whole || !cards) return;
    // Takes the height left for the cards after the margins: a frame of 640 px leaves 600. The fit
    // is compared as JSON because `fitCards` may hand back a new object with the same numbers.
    const size = () => {
      const space = { width: whole.clientWidth, height: whole.clientHeight, room: cards.clientHeight - MARGINS };
      const next = fitCards({ ...space, device: ziro.adapter.device });
      // A new fit re-centres the carousel, which would spoil a swipe for nothing.
      setFit((last) => (JSON.stringify(last) === JSON.stringify(next) ? last : next));
    };
    // Only the frame is observed, and the root's size is read along with it. The direct call to
    // `size` gives a first fit before the browser paints, as the observer reports later.
    const watcher = new ResizeObserver(size);
    watcher.observe(cards);
    size();
    return () => watcher.disconnect();
  }, [ziro, root, frame]);
  return fit;
}

/**
 * Hands the fit to the stylesheet. `--lean` is the angle whose slope is the slant over the height:
 * a slant of 50 on 500 px gives about 0.1 rad.
 */
const fitStyle = ({ width, height, pitch, slant, ghost, title, perspective }: CardFit) => ({
  '--card-width': `${width}px`,
  '--card-height': `${height}px`,
  '--pitch': `${pitch}px`,
  '--lean': `${Math.atan(slant / height)}rad`,
  '--slant': `${slant}px`,
  '--ghost': `${ghost}px`,
  '--title': `${title}px`,
  '--perspective': `${perspective}px`,
});

/**
 * Stays in the page when not shown. The words are kept after `shown` goes off, so the toast does
 * not empty while it disappears.
 */
function Notice({ ziro }: { ziro: ZiroR3 }) {
  const { line, text, shown } = ziro.notice.value;
  return (
    <div class={classes('z-toast', shown && 'on')} role="status">
      <Icon of={Lock} />
      <p>
        <b>{line}</b> {text}
      </p>
    </div>
  );
}

/** Fills its parent. `children` stand above the stats bar, and make way for a section as it does. */
export function ZiroView({ ziro, children }: { ziro: ZiroR3; children?: ComponentChildren }) {
  const root = useRef<HTMLDivElement>(null);
  const frame = useRef<HTMLDivElement>(null);
  const fit = useCardFit(ziro, root, frame);
  const screen = ziro.flight.screen.value;
  const copy = ziro.flight.copy.value;
  // The cards give way as soon as a picture starts upwards, before the screen exists. On the way
  // down the screen is already gone and the copy says `down`, so they are back in reach during the
  // flight.
  const away = screen !== null || copy?.way === 'up';
  // Empty when neither switch is on, and only then are the blurred-in backgrounds behind the cards
  // drawn at all.
  const looks = classes(lowPower.value && 'low-power', reducedMotion.value && 'reduced-motion');
  // `flying` ends when the copy lands, though the copy itself stays until it has faded. `inert`
  // keeps taps and the keyboard off the cards while a section covers them.
  return (
    <div
      ref={root}
      class={classes('z-home', fit?.mode, looks, away && 'away', copy && !copy.landed && 'flying')}
      style={fit ? fitStyle(fit) : undefined}
      data-own-taps
    >
      {!looks && (
        <PerSection ziro={ziro}>
          {(section, on) => (
            <div key={section.id} class={classes('z-ambient', on && 'on')} style={sectionStyle(section)}>
              <i style={pictureStyle(section.picture)} />
            </div>
          )}
        </PerSection>
      )}
      <div class="z-main" inert={away}>
        {children}
        <StatsBar ziro={ziro} wide={fit?.mode === 'wide'} />
        <div ref={frame} class="z-frame">
          {fit && <Carousel ziro={ziro} fit={fit} />}
        </div>
      </div>
      {screen && <SectionScreen ziro={ziro} section={screen} />}
      {copy && <FlyingPicture copy={copy} root={root.current} />}
      <Notice ziro={ziro} />
    </div>
  );
}
