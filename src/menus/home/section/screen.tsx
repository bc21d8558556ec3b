/*
 * Draws an opened section: a banner with its picture and words, and below it either the career or
 * rails that tabs can filter, with the training panels on top for that section. The same banner
 * and body serve two frames, a page embedded in the app and a full screen with a Back button. The
 * screen takes the focus when it appears, and Back hands its scroll position to the flight. The
 * flight passes that on in the copy, from which the flying picture sets where its movement starts
 * and ends.
 */
import './section.css';
import { ChevronLeft } from 'lucide';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import type { Rail } from '../data/content';
import type { HomeSection } from '../data/sections';
import { pictureStyle, sectionStyle } from '../parts';
import { reducedMotion, scrollManner } from '../switches';
import type { ZiroR3 } from '../ziro';
import { CareerSection } from './career';
import type { FlyingCopy } from './flight';
import { RailRow } from './rail';
import { TrainingTop } from './training';

/**
 * Serves both as the first tab's label and as the value for no filter, so a rail's own tab can't
 * use the same word.
 */
const ALL = 'All';

function Tabs({ tabs, chosen, choose }: { tabs: string[]; chosen: string; choose(tab: string): void }) {
  const strip = useRef<HTMLDivElement>(null);
  // Scrolls the strip so that the chosen tab lies in its middle. A tab at 300 that is 80 wide, in
  // a strip 360 wide, gives 300 + (80 - 360) / 2 = 160. Near the ends the target falls out of
  // range, and the browser stops at the edge.
  function take(tab: string, { offsetLeft, offsetWidth }: HTMLElement): void {
    choose(tab);
    strip.current?.scrollTo({
      left: offsetLeft + (offsetWidth - strip.current.clientWidth) / 2,
      behavior: scrollManner(),
    });
  }
  return (
    <div ref={strip} class="z-tabs" role="tablist">
      {tabs.map((tab) => (
        <button
          key={tab}
          type="button"
          role="tab"
          class={classes('pl-chip', tab === chosen && 'on')}
          aria-selected={tab === chosen}
          onClick={(event) => take(tab, event.currentTarget)}
        >
          {tab}
        </button>
      ))}
    </div>
  );
}

/**
 * The filter starts at All and lives as long as this component, so opening the section again
 * starts afresh.
 */
function Rails({ ziro, rails }: { ziro: ZiroR3; rails: Rail[] }) {
  const [chosen, choose] = useState(ALL);
  // A rail without items is kept if it has a line to show instead.
  const shown = rails.filter(({ items, empty }) => items.length > 0 || empty);
  // Rails without a tab add nothing here. They show under All and are hidden by any other choice.
  const tabs = shown.flatMap(({ tab }) => tab ?? []);
  // A single tab would offer nothing to choose between, so the strip needs two. Rails are keyed by
  // heading, which must therefore differ within a section.
  return (
    <>
      {tabs.length > 1 && <Tabs tabs={[ALL, ...tabs]} chosen={chosen} choose={choose} />}
      {shown.map((rail) => (
        <RailRow key={rail.h} rail={rail} hidden={chosen !== ALL && chosen !== rail.tab} adapter={ziro.adapter} />
      ))}
    </>
  );
}

/**
 * `children` come before the words; the screen puts its Back button there, and the embedded page
 * passes none.
 */
function Banner({ ziro, section, children }: { ziro: ZiroR3; section: HomeSection; children?: ComponentChildren }) {
  return (
    <header class="z-banner" style={pictureStyle(section.picture)}>
      {children}
      <div>
        <span class="z-chip">{ziro.data.value.content[section.id].chip}</span>
        <h1>{section.name}</h1>
        <p>{section.blurb}</p>
      </div>
    </header>
  );
}

/**
 * The career has its own layout and ignores its rails, while training gets its panels above the
 * usual ones.
 */
const Body = ({ ziro, section }: { ziro: ZiroR3; section: HomeSection }) => (
  <div class="z-body">
    {section.id === 'training' && <TrainingTop ziro={ziro} />}
    {section.id === 'career' ? (
      <CareerSection ziro={ziro} />
    ) : (
      <Rails ziro={ziro} rails={ziro.data.value.content[section.id].rails} />
    )}
  </div>
);

/** A section as a page of the app that shows it: it lies in the page's flow and has no way back of its own. */
export const SectionPage = ({ ziro, section }: { ziro: ZiroR3; section: HomeSection }) => (
  <div
    class={classes('z-home z-embedded', ziro.adapter.device, reducedMotion.value && 'reduced-motion')}
    style={sectionStyle(section)}
    data-own-taps
  >
    <Banner ziro={ziro} section={section} />
    <Body ziro={ziro} section={section} />
  </div>
);

export function SectionScreen({ ziro, section }: { ziro: ZiroR3; section: HomeSection }) {
  // Used twice: to take the focus on arrival, and to read how far the screen is scrolled when Back
  // is tapped. That has to be read before `close`, which takes the screen away.
  const screen = useRef<HTMLElement>(null);
  // The card that had the focus is out of reach now, so the keyboard goes on from here: at once, or a quick key would
  // still turn the carousel.
  useLayoutEffect(() => screen.current?.focus({ preventScroll: true }), []);
  return (
    <section ref={screen} class="z-screen" style={sectionStyle(section)} aria-label={section.name} tabIndex={-1}>
      <Banner ziro={ziro} section={section}>
        <button
          type="button"
          class="z-back"
          data-close
          aria-label="Back"
          onClick={() => ziro.flight.close(screen.current?.scrollTop ?? 0)}
        >
          <Icon of={ChevronLeft} />
        </button>
      </Banner>
      <Body ziro={ziro} section={section} />
    </section>
  );
}

/** The front card's distance from the root's top, by layout offsets: boxes on screen mislead under a zoom. */
function cardTop(root: HTMLElement | null): number {
  // Each offsetTop counts from the nearest offsetParent, so the steps are added up on the way to
  // the root: 12 + 80 + 140 gives 232. Without a root or a card the loop does not run and the
  // result is 0.
  let top = 0;
  let element: Element | null | undefined = root?.querySelector('.z-slot');
  for (; element instanceof HTMLElement && element !== root; element = element.offsetParent) top += element.offsetTop;
  return top;
}

export function FlyingPicture({ copy, root }: { copy: FlyingCopy; root: HTMLElement | null }) {
  const { section, way, landed, scrolled } = copy;
  // The banner had moved up by the scrolled distance, so 240 px scrolled puts its end of the
  // flight at -240px. On the way up `scrolled` is 0.
  const ends = { '--card-top': `${cardTop(root)}px`, '--banner-top': `${-scrolled}px` };
  return (
    <div
      class={classes('z-flying', way, landed && 'landed')}
      style={{ ...sectionStyle(section), ...ends }}
      data-arriving
    >
      <i class="z-banner" style={pictureStyle(section.picture)} />
    </div>
  );
}
