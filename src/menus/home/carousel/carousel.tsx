/*
 * Renders whole copies of the sections side by side in a native scroller, with ghost words behind
 * and dots below. Once mounted, the track poses the cards by writing styles directly and tells
 * which is in front through its `front` signal; that signal decides selection and tab stop.
 * Clicks, keyboard focus, arrows and dots all go back to the track as requests to centre a card.
 */
import './carousel.css';
import { useComputed } from '@preact/signals';
import type { VNode } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import type { HomeSection } from '../data/sections';
import { sectionStyle } from '../parts';
import { lowPower, reducedMotion } from '../switches';
import { SECS, type ZiroR3 } from '../ziro';
import { CardFace } from './card';
import type { CardFit } from './geometry';
import { COPIES } from './track';

/**
 * The track works out a section as index modulo the number of sections, so the copies must follow
 * one another whole and in the same order. With five sections, index 7 is the third section in the
 * middle copy.
 */
const CARDS = range(1, COPIES).flatMap(() => SECS);
const ARROW_STEP = new Map([
  ['ArrowLeft', -1],
  ['ArrowRight', 1],
]);

function Card({ ziro, section, index }: { ziro: ZiroR3; section: HomeSection; index: number }) {
  const { track } = ziro;
  // Computed for each card, so that a move from card 6 to card 7 redraws those two and leaves the
  // others alone.
  const inFront = useComputed(() => track.front.value === index).value;
  // Worked out once here, so that the spoken label and the visible face agree.
  const locked = section.id === 'career' && !ziro.data.value.careerOpen;
  // Just the front card is a tab stop; the arrows reach the rest. A click on any other card merely
  // centres it, and opening it takes another click.
  return (
    <div class="z-slot" style={sectionStyle(section)}>
      <button
        type="button"
        class="z-card"
        role="option"
        aria-label={locked ? `${section.name}, locked` : section.name}
        aria-selected={inFront}
        tabIndex={inFront ? 0 : -1}
        onClick={() => (inFront ? ziro.open(section.id) : track.centre(index))}
        // A press focuses too, and centring then would turn the click that follows into an opening.
        onFocus={({ currentTarget }) => currentTarget.matches(':focus-visible') && track.centre(index)}
      >
        <CardFace ziro={ziro} section={section} locked={locked} />
      </button>
    </div>
  );
}

/** One element for each section, that of the front card marked. */
export function PerSection({
  ziro,
  children,
}: {
  ziro: ZiroR3;
  children: (section: HomeSection, on: boolean, index: number) => VNode;
}) {
  // `ziro.cur()` is called here and not in `Carousel`, so a signal it reads redraws these few
  // elements and not all the cards.
  return SECS.map((section, index) => children(section, index === ziro.cur(), index));
}

export function Carousel({ ziro, fit }: { ziro: ZiroR3; fit: CardFit }) {
  const { track } = ziro;
  const scroller = useRef<HTMLDivElement>(null);
  // Runs before the browser paints, so the cards are not seen unposed. A new `fit` object, even
  // one with equal numbers, lets go of the scroller and mounts it again, which jumps to the front
  // section and cuts short a scroll under way.
  useLayoutEffect(() => (scroller.current ? track.mount(scroller.current, fit) : undefined), [track, fit]);
  // Reading both switches here subscribes the component to them. Far cards are otherwise skipped
  // once posed, and would keep the pose of the old setting.
  useLayoutEffect(() => track.poseAnew(), [track, lowPower.value, reducedMotion.value]);

  function step(event: KeyboardEvent): void {
    const by = ARROW_STEP.get(event.key);
    if (!by) return;
    // The browser would otherwise scroll the track by itself, against the scroll that `step`
    // starts.
    event.preventDefault();
    event.stopPropagation();
    track.step(by);
  }

  return (
    <div class="z-carousel">
      <PerSection ziro={ziro}>
        {(section, on) => (
          <span
            key={section.id}
            class={classes('z-ghost', on && 'on')}
            style={sectionStyle(section)}
            aria-hidden="true"
          >
            {section.ghost}
          </span>
        )}
      </PerSection>
      <div
        ref={scroller}
        class="z-track"
        role="listbox"
        aria-label="Sections"
        aria-orientation="horizontal"
        tabIndex={-1}
        data-own-arrows
        onKeyDown={step}
      >
        {CARDS.map((section, index) => (
          <Card key={index} ziro={ziro} section={section} index={index} />
        ))}
      </div>
      <div class="z-dots">
        <PerSection ziro={ziro}>
          {(section, on, index) => (
            <button
              key={section.id}
              type="button"
              style={sectionStyle(section)}
              aria-label={section.name}
              aria-current={on}
              onClick={() => track.centre(track.middleCopy(index))}
            />
          )}
        </PerSection>
      </div>
    </div>
  );
}
