// The endless carousel: native scrolling with snap over three copies of the cards, and an unseen jump back to the
// middle copy once it has come to rest. It writes styles itself, so that a swipe causes no render.
import { signal } from '@preact/signals';
import { clamp } from '../../../common/numbers';
import { Timer } from '../../../common/time';
import { lowPower, reducedMotion, scrollManner } from '../switches';
import { type CardFit, cardPose, type Pose } from './geometry';

export const COPIES = 3;
const SETTLE_MS = 220;
/** Where the page reports the end of scrolling, but has not: two scrolls in one frame can share a report. */
const UNREPORTED_MS = 1000;
const WRAP_MS = 120;
const OFF_CENTRE_PX = 2;
/** Cards beyond this many pitches all stand alike: they are posed once and then left alone. */
const FAR = 2.6;

interface Card {
  /** Stays untransformed, because a transform would move the snap point with it. */
  slot: HTMLElement;
  face: HTMLElement | null;
  picture: HTMLElement | null;
  dim: HTMLElement | null;
  pose?: Pose;
  far?: boolean;
}

function write(card: Card, pose: Pose): void {
  const { slot, face, picture, dim, pose: last } = card;
  if (pose.zIndex !== last?.zIndex) slot.style.zIndex = pose.zIndex;
  if (face && pose.transform !== last?.transform) face.style.transform = pose.transform;
  if (picture && pose.picture !== last?.picture) picture.style.transform = pose.picture;
  if (dim && pose.dim !== last?.dim) dim.style.opacity = pose.dim;
  card.pose = pose;
}

export class Track {
  /** The card in the middle, counted over all copies. */
  readonly front;
  #mounted: { scroller: HTMLElement; fit: CardFit; cards: Card[] } | null = null;
  #fingerDown = false;
  #frame = 0;
  readonly #rest = new Timer();
  #lastLook = 0;

  constructor(private readonly sections: number) {
    this.front = signal(sections);
  }

  get frontSection(): number {
    return this.front.value % this.sections;
  }

  /** Takes over a scroller whose children are the cards' slots, keeping the front section. Answers how to let go. */
  mount(scroller: HTMLElement, fit: CardFit): () => void {
    const cards = [...scroller.querySelectorAll<HTMLElement>('.z-slot')].map(
      (slot): Card => ({
        slot,
        face: slot.querySelector('.z-card'),
        picture: slot.querySelector('.z-picture'),
        dim: slot.querySelector('.z-dim'),
      }),
    );
    this.#mounted = { scroller, fit, cards };
    this.jumpTo(this.frontSection);

    const listening = new AbortController();
    const on = (type: string, listener: () => void) =>
      scroller.addEventListener(type, listener, { passive: true, signal: listening.signal });
    on('scroll', () => this.#scrolled());
    on('scrollend', () => this.#settle());
    on('touchstart', () => this.#touch(true));
    on('touchend', () => this.#touch(false));
    on('touchcancel', () => this.#touch(false));
    return () => {
      listening.abort();
      this.#stir();
      this.#fingerDown = false;
      this.#mounted = null;
    };
  }

  /** How cards may move has changed, perhaps in the middle of a scroll. */
  poseAnew(): void {
    for (const card of this.#mounted?.cards ?? []) card.far = false;
    this.#lay();
  }

  centre(index: number, behavior = scrollManner()): void {
    if (!this.#mounted) return;
    const { scroller, fit } = this.#mounted;
    const left = index * fit.pitch;
    if (Math.abs(scroller.scrollLeft - left) <= 1) return;
    // A slow device reports the first scroll late, and settling or wrapping before that would pull the card back.
    this.#stir();
    scroller.scrollTo({ left, behavior });
  }

  /** The index of a section's card in the middle copy. */
  middleCopy(section: number): number {
    return this.sections + (section % this.sections);
  }

  jumpTo(section: number): void {
    const focused = this.#mounted?.scroller.contains(document.activeElement);
    this.front.value = this.middleCopy(section);
    this.centre(this.front.value, 'instant');
    this.#lay();
    if (focused) this.focus(this.front.value);
  }

  /** Moves on from the card with the focus, which may still be on its way to the middle. */
  step(by: number): void {
    const cards = this.#mounted?.cards ?? [];
    const focused = cards.findIndex(({ face }) => face === document.activeElement);
    const next = clamp((focused < 0 ? this.front.value : focused) + by, 0, cards.length - 1);
    this.focus(next);
    this.centre(next);
  }

  focus(index: number): void {
    this.#mounted?.cards[index]?.face?.focus({ preventScroll: true });
  }

  #scrolled(): void {
    this.#frame ||= requestAnimationFrame(() => {
      this.#frame = 0;
      this.#lay();
    });
    // On a slow device a pause between frames can pass for the end, so the page's own report is better.
    this.#whenStill('onscrollend' in window ? UNREPORTED_MS : SETTLE_MS, () => this.#settle());
  }

  #stir(): void {
    this.#rest.cancel();
    cancelAnimationFrame(this.#lastLook);
  }

  /** A busy device reports a scroll late, but no later than with its next frame. */
  #whenStill(ms: number, action: () => void): void {
    this.#stir();
    this.#rest.start(ms, () => (this.#lastLook = requestAnimationFrame(action)));
  }

  #touch(down: boolean): void {
    this.#fingerDown = down;
    this.#whenStill(SETTLE_MS, () => this.#settle());
  }

  #settle(): void {
    if (!this.#mounted || this.#fingerDown) return;
    this.#lay();
    const { scroller, fit } = this.#mounted;
    const front = this.front.value;
    if (Math.abs(scroller.scrollLeft - front * fit.pitch) > OFF_CENTRE_PX) this.centre(front);
    else if (front !== this.middleCopy(front)) this.#whenStill(WRAP_MS, () => this.#wrap(front));
  }

  /** The copy that takes the front card's place must not come to life as if it had just arrived. */
  #wrap(front: number): void {
    this.#mounted?.scroller.classList.add('still');
    this.jumpTo(front);
  }

  #lay(): void {
    if (!this.#mounted) return;
    const { scroller, fit, cards } = this.#mounted;
    const look = { reducedMotion: reducedMotion.value, lowPower: lowPower.value };
    const position = scroller.scrollLeft / fit.pitch;
    cards.forEach((card, index) => {
      const far = Math.abs(index - position) > FAR;
      if (!far || !card.far) write(card, cardPose(index - position, fit, look));
      card.far = far;
    });
    const front = clamp(Math.round(position), 0, cards.length - 1);
    if (front !== this.front.value) scroller.classList.remove('still');
    this.front.value = front;
  }
}
