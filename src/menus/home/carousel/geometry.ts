// How large the cards are, and how each stands for its distance from the middle. Lengths are in px.
import { clamp } from '../../../common/numbers';
import type { HomeAdapter } from '../adapter';

type LayoutMode = 'wide' | 'mid' | 'phone';

export interface CardFit {
  mode: LayoutMode;
  width: number;
  height: number;
  /** From one card's centre to the next. */
  pitch: number;
  slant: number;
  /** Type sizes of the ghost word and of a card's title. */
  ghost: number;
  title: number;
  perspective: number;
  /** How far a card, and the picture in it, shift for each pitch from the middle. */
  tilt: number;
  parallax: number;
}

export interface Space {
  device: HomeAdapter['device'];
  width: number;
  height: number;
  /** The height left for the cards and their dots. */
  room: number;
}

const WIDE = { width: 370, height: 500, overlap: 64, slant: 30, ghost: 190, title: 50 };
const UPRIGHT = { width: 286, height: 470, overlap: 58, slant: 26, ghost: 96, title: 40 };
const DOTS_ROW = 34;
/** With less than this, shrinking the cards would not help. */
const LEAST_HEIGHT = 120;
/** On a screen lower than this, a phone on its side, upright cards would be slivers: they turn square. */
const LOW_SCREEN = 500;
const SQUARE_TITLE = 0.85;
/** Cards further out than this many pitches all stand alike. */
const FULL_TURN = 1.6;

function layoutMode({ device, width, height }: Space): LayoutMode {
  if (device === 'phone' || width < 600) return 'phone';
  return width >= 900 && width > height * 1.05 ? 'wide' : 'mid';
}

function fullWidth(mode: LayoutMode, spaceWidth: number): number {
  if (mode === 'wide') return WIDE.width;
  return Math.round(
    mode === 'mid' ? Math.min(spaceWidth * 0.62, 520) : clamp((spaceWidth * UPRIGHT.width) / 390, 250, 315),
  );
}

export function fitCards(space: Space): CardFit {
  const mode = layoutMode(space);
  const wide = mode === 'wide';
  const model = wide ? WIDE : UPRIGHT;
  const aspect = model.height / model.width;
  let width = fullWidth(mode, space.width);
  let height = Math.round(width * aspect);
  const available = Math.floor(space.room - DOTS_ROW);
  const square = mode === 'mid' && space.height < LOW_SCREEN;
  if (available < height && available > LEAST_HEIGHT) {
    height = available;
    width = Math.min(width, square ? height : Math.round((height / aspect) * 1.04));
  }
  const scale = width / model.width;
  const trim = (length: number) => Math.round(length * (mode === 'mid' ? scale : Math.min(scale, 1)));
  return {
    mode,
    width,
    height,
    pitch: width - 2 * Math.round(model.overlap * scale),
    slant: trim(model.slant),
    ghost: trim(model.ghost),
    title: trim(model.title * (square ? SQUARE_TITLE : 1)),
    perspective: mode === 'phone' ? 800 : 1100,
    tilt: wide ? 26 : 18,
    parallax: wide ? 40 : 28,
  };
}

export interface Pose {
  transform: string;
  zIndex: string;
  /** The dimming layer's opacity, and the picture's transform. */
  dim: string;
  picture: string;
}

/** `offset` is in pitches, negative to the left of the middle. */
export function cardPose(offset: number, fit: CardFit, look: { reducedMotion: boolean; lowPower: boolean }): Pose {
  const held = clamp(offset, -FULL_TURN, FULL_TURN);
  const moved = look.reducedMotion ? 0 : held;
  const shift = look.reducedMotion || look.lowPower ? 0 : Math.round(-offset * fit.parallax);
  const scale = 1 - Math.abs(moved) * 0.2;
  return {
    transform: `translateX(${(-moved * fit.tilt).toFixed(1)}px) rotateY(${(-moved * 34).toFixed(1)}deg) scale(${scale.toFixed(3)})`,
    zIndex: String(20 - Math.round(Math.abs(held) * 8)),
    dim: (Math.abs(held) * 0.42).toFixed(2),
    picture: `translateX(${shift}px) scale(1.18)`,
  };
}
