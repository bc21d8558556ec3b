/*
 * Builds one member of the cast: a rigged body with arm poses, a tint, a floor ring and a painted
 * sprite as its tag. `enter` hands it a name, colour and figures; later changes go into public
 * fields such as `figures`, `greyT` and `tagSize`. `show` takes each frame's `dt`, eases towards
 * those targets and repaints the tag only if what it tells has changed. To keep tags apart,
 * `seeTag` measures first, `tagAt.liftT` may be raised after that, and the next `show` moves the
 * tag.
 */
import { Color, type Object3D, type PerspectiveCamera, type Sprite, Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { clamp, range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { card, fittedText, Painting, type Pen, trace } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import type { PoseVariant } from '../../../scene/rig/poser';
import type { Where } from '../state';
import { cameraYaw, WRESTLER_SIZE } from './layout';
import type { Slot } from './ringside';

/** A tag's height in units. */
const TAG_UNITS = 0.56;
/** On its picture. A short name is written larger. */
const TAG = { width: 320, height: 148, letters: 60, name: 86 };
const NAME_LETTERS = 16;
const WHERE: readonly Where[] = ['ring', 'side', 'gone'];
const GLOW = 0.16;
const { sin } = Math;
const seen = new Vector3();

/** The holds of the trade. Legs may go on walking under them. */
const holds: PoseVariant = ({ act, arms }, { flailT, seed }, t) => {
  // Leaving early keeps the arms as they were already posed, so flailing wins over any hold.
  if (flailT > 0 || !act) return;
  for (const arm of arms) {
    // The seed shifts the phase, so wrestlers with different seeds do not pump in step.
    if (act === 'flex') arm.set(1.5, 0.1, 1.9 + 0.15 * sin(6 * t + seed), -1.4);
    else if (act === 'grab') arm.set(0.45, 1.45, 0.25);
    else if (act === 'ready') arm.set(0.7, 0.55 + 0.08 * sin(2.2 * t + seed + arm.side), 1.15);
    else if (act === 'hold') arm.set(0.35, 1.25, 0.9);
    else if (act === 'line' && arm.side === 1) arm.set(1.6, 0.15, 0.04);
  }
};

export interface Figures {
  stamina: number;
  max: number;
  where: Where;
  rungs: number;
}

/** One of the cast, with a name tag that tells Stamina in the ring and rungs beside it. */
export class Wrestler extends Actor {
  readonly color = new Color();
  /** The spot in the ring. */
  readonly home = new Vector3();
  slot: Slot | undefined;
  figures: Figures = { stamina: 6, max: 6, where: 'ring', rungs: 0 };
  rungTarget = 3;
  /** On the way home, from which anything may call away. */
  strolling = false;
  /**
   * The grey it is bound for; `show` eases the tint towards it, `greyAtOnce` jumps there.
   */
  greyT = 0;
  tagSize = 1;
  /** In a crowd a tag is a name alone: the page's cards tell the rest, and who is out. */
  crowded = false;
  /** Where its tag is on screen, as the camera's frame counts, and how far it gives way to a nearer one, in units. */
  readonly tagAt = { x: 0, y: 0, width: 0, height: 0, unit: 1, liftT: 0 };
  #lift = 0;
  readonly #tint = new Tint('#fff', GLOW);
  readonly #painting = new Painting(TAG.width, TAG.height);
  readonly #tag: Sprite;
  readonly #tagY: number;
  #css = '';
  #active = false;
  /** All that its tag tells, in one number; null for a new name. */
  #told: number | null = null;

  constructor(
    model: Object3D,
    readonly seat: number,
  ) {
    // Looks repeat after six seats: seat 7 is built like seat 1.
    super(buildRigCharacter(model, seat % 6), WRESTLER_SIZE, holds);
    const { mesh, table, ring } = this.character;
    this.#tint.applyTo(mesh);
    this.#tag = card(this.#painting, TAG_UNITS, true);
    this.#tagY = Math.max(...table.map(([, top]) => top)) + 0.1;
    ring.position.y = 0.03;
    this.carries = true;
    this.add(this.#tag);
  }

  /**
   * A stroll counts as free although the actor is busy; `stop` ends the stroll along with the
   * movement.
   */
  get free(): boolean {
    return !this.busy || this.strolling;
  }

  /**
   * The figures are kept by reference, so later changes to that object reach the tag too. Clearing
   * `#told` forces a repaint, as name and colour are not part of that number.
   */
  enter(name: string, color: string, figures: Figures, rungTarget: number): void {
    this.name = name;
    this.#css = color;
    this.#told = null;
    this.color.set(color);
    this.#tint.color.set(color);
    this.character.ring.material.color.set(color);
    this.figures = figures;
    this.rungTarget = rungTarget;
    this.slot = undefined;
    this.greyT = this.#tint.grey.value = this.#tint.flash.value = 0;
    this.act('ready').stop();
  }

  override stop(): this {
    this.strolling = false;
    return super.stop();
  }

  faceCamera(): this {
    this.character.yawT = cameraYaw(this.position);
    return this;
  }

  /** Measures the tag on screen; false while there is none. */
  seeTag(camera: PerspectiveCamera): boolean {
    if (!this.#tag.visible) return false;
    const { tagAt } = this;
    // Into the camera's space, where what lies ahead has a negative z. The tag's present lift is
    // left out, so that giving way does not alter the next measurement.
    seen.set(0, this.#tagY, 0).applyMatrix4(this.matrixWorld).applyMatrix4(camera.matrixWorldInverse);
    // Screen size of one unit at this depth. The floor of 0.1 keeps it finite right at the camera.
    const unit = this.scale.y / Math.max(0.1, -seen.z);
    tagAt.x = seen.x / -seen.z;
    tagAt.y = seen.y / -seen.z;
    // Only the painted pill and a small margin count, not the clear rest of the picture.
    tagAt.width = (this.#tag.scale.x * unit * (pillWidth(this.name) + 12)) / TAG.width;
    tagAt.height = (this.#tag.scale.y * unit * (this.crowded ? TAG.name : TAG.height)) / TAG.height;
    tagAt.unit = unit;
    // Each measurement withdraws the last request to give way, so `liftT` has to be set after this
    // call and before `show`.
    tagAt.liftT = 0;
    return true;
  }

  flash(): void {
    this.#tint.flash.value = 0.5;
  }

  greyAtOnce(): void {
    this.#tint.grey.value = this.greyT;
  }

  show(t: number, dt: number, active: boolean, tagged: boolean): void {
    const { character } = this;
    const { ring } = character;
    this.update(dt, t);
    this.#active = active;
    const pulse = active ? sin(7 * t) : 0;
    ring.visible = !this.airborne && Math.abs(this.tilt) < 0.3 && (active || this.figures.where === 'ring');
    ring.material.opacity = active ? 0.75 + 0.25 * pulse : 0.45;
    ring.scale.setScalar(active ? 1.5 + 0.08 * pulse : 1.3);
    // In a crowd, those out of the ring lose their tag unless it is their turn.
    this.#tag.visible = tagged && !this.airborne && (active || !this.crowded || this.figures.where === 'ring');
    const size = this.tagSize * (active ? 1.2 : 1);
    this.#tag.scale.set((size * TAG_UNITS * TAG.width) / TAG.height, size * TAG_UNITS, 1);
    // Anchors the tag by its lower edge. In a crowd only the top 86 of 148 pixels are painted, so
    // the anchor moves up to 0.42 and the name does not float.
    this.#tag.center.set(0.5, this.crowded ? 1 - TAG.name / TAG.height : 0);
    this.#lift = approach(this.#lift, this.tagAt.liftT, 6, dt);
    this.#tag.position.y = this.#tagY + this.#lift;
    this.#tag.renderOrder = active ? 21 : 20;
    // Decay by `dt` fades alike at any frame rate: 0.5 falls to about 0.25 in a tenth of a second.
    this.#tint.flash.value *= Math.exp(-7 * dt);
    this.#tint.grey.value = approach(this.#tint.grey.value, this.greyT, 2.5, dt);
    if (tagged) this.#tell();
  }

  #tell(): void {
    const { stamina, max, where, rungs } = this.figures;
    // Each figure has its own digits, as long as Stamina and rungs stay below 16: 2 rungs at
    // ringside with no Stamina make 32 + 256 = 288, and 1312 when active.
    const told = stamina + 16 * rungs + 256 * WHERE.indexOf(where) + (this.#active ? 1024 : 0);
    if (told === this.#told) return;
    this.#told = told;
    this.#painting.paint((pen) => {
      const out = where === 'gone';
      pen.globalAlpha = out ? 0.55 : 1;
      this.#paintName(pen, out);
      if (this.crowded) return;
      if (where === 'ring') paintRow(pen, max, stamina, this.#css, false);
      else if (where === 'side') paintRow(pen, this.rungTarget, rungs, '#ffd400', true);
    });
  }

  #paintName(pen: Pen, out: boolean): void {
    const width = pillWidth(this.name);
    // The light or dark pill goes first and stands out 5 pixels above and below the coloured one,
    // or 9 when active.
    pill(pen, 43, width, 74 + (this.#active ? 9 : 5), this.#active ? '#fff6c0' : '#0a061e');
    pill(pen, 43, width, 74 - (this.#active ? 9 : 5), out ? '#555' : this.#css);
    const name = cutName(this.name, NAME_LETTERS).toUpperCase();
    fittedText(pen, name, TAG.width / 2, 46, { px: TAG.letters, width: width - 30 });
  }
}

/**
 * Three letters give 38 + 129.6 = 167.6 pixels; from seven on, the cap of 306 keeps the pill
 * inside the picture.
 */
const pillWidth = ({ length }: string): number => clamp(38 + 0.72 * TAG.letters * length, 130, 306);

/** Centred across the tag. */
function pill(pen: Pen, y: number, width: number, height: number, color: string): void {
  // Round caps add half the height at either end, so the line itself is shorter by one height. The
  // extra 0.1 below gives it some length even where width and height are equal, since a line
  // without length draws no caps.
  const half = (width - height) / 2;
  pen.lineCap = 'round';
  pen.lineWidth = height;
  pen.strokeStyle = color;
  trace(pen, [TAG.width / 2 - half - 0.1, y, TAG.width / 2 + half, y]);
  pen.stroke();
}

/** Pips of Stamina, or the rungs of a ladder as diamonds. */
function paintRow(pen: Pen, most: number, filled: number, color: string, climbing: boolean): void {
  // Long rows get smaller pips. Six points of Stamina take radius 15 and step 36, so the first
  // sits at 160 - 90 = 70.
  const radius = climbing ? (most > 4 ? 13 : 16) : most > 6 ? 12 : 15;
  const step = 2 * radius + (climbing ? 8 : 6);
  const left = TAG.width / 2 - ((most - 1) * step) / 2;
  const y = 90 + radius + 7;
  const width = (most - 1) * step + 2 * radius + 20;
  if (climbing) pill(pen, y, width, 2 * radius + 18, '#ffd400');
  pill(pen, y, width, 2 * radius + 12, '#1a1236');
  // Has to follow the pills, which set the line width to their own height.
  pen.lineWidth = 3;
  for (const pip of range(0, most - 1)) {
    const x = left + pip * step;
    if (climbing) trace(pen, [x, y - radius, x + radius, y, x, y + radius, x - radius, y, x, y - radius]);
    else {
      pen.beginPath();
      pen.arc(x, y, radius, 0, 2 * Math.PI);
    }
    pen.fillStyle = pip < filled ? color : 'rgba(255, 255, 255, 0.14)';
    pen.fill();
    pen.strokeStyle = '#fff';
    if (pip < filled) pen.stroke();
  }
}
