/*
 * Draws a round gauge whose needle stands upright when the value equals the target. Callers change
 * fields or call set, countTo, whirl and quiver, which store state but move or paint nothing.
 * update does the visible work each frame: it advances the count first, then repaints the face and
 * turns the needle, since both read the new value. Times are in seconds and angles in radians,
 * with a negative turn going clockwise.
 */
import { CircleGeometry, Group, Mesh, MeshBasicMaterial, RingGeometry, Shape, ShapeGeometry, type Sprite } from 'three';
import { clamp } from '../../../../common/numbers';
import { smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Painting as Canvas, heavyText, type Painting, type Pen, plate, tex, withStops } from '../../../scene/painting';
import { LIME } from './layout';

const { PI, exp, sign, abs, max, min, sin, round } = Math;
const SIZE = 256;
/**
 * About 89 degrees, so the needle stops just inside the coloured arcs, which end at 1.6.
 */
const MOST_TURN = 1.55;
/**
 * Used as an easing rate: a step of 1/60 s closes 14/60, or about 23%, of the angle still to go.
 */
const TURNS_PER_S = 14;

interface Face {
  text: string;
  ink: string;
}

function arc(pen: Pen, from: number, to: number, color: string, width: number): void {
  pen.strokeStyle = color;
  pen.lineWidth = width;
  pen.beginPath();
  // Angles count clockwise from twelve o'clock, while the canvas starts at three o'clock, hence
  // the quarter turn taken off.
  pen.arc(SIZE / 2, SIZE / 2, 108, from - PI / 2, to - PI / 2);
  pen.stroke();
}

function paintFace(pen: Pen, { text, ink }: Face): void {
  const middle = SIZE / 2;
  pen.fillStyle = withStops(pen.createRadialGradient(middle, 102, 10, middle, middle, middle), [
    [0, '#ffffff'],
    [1, '#d9dfe8'],
  ]);
  pen.fillRect(0, 0, SIZE, SIZE);
  arc(pen, -1.6, -0.12, '#ff8a1a', 18);
  arc(pen, 0.12, 1.6, '#5fd22a', 18);
  arc(pen, -0.1, 0.1, '#1aa8ff', 24);
  heavyText(pen, text, middle, 142, text.length > 2 ? 92 : 132, ink, false);
}

/** It runs round outside the number. */
function needleShape(radius: number): ShapeGeometry {
  // The points lie around the dial's middle, so turning the mesh about z carries the needle along
  // the rim.
  const shape = new Shape();
  shape.moveTo(-0.13 * radius, 0.72 * radius);
  shape.lineTo(0, 1.06 * radius);
  shape.lineTo(0.13 * radius, 0.72 * radius);
  return new ShapeGeometry(shape);
}

/** Beside the dial of a robot that is locked on the Target. */
const padlock = () =>
  tex(128, 128, (pen) => {
    const disc = (radius: number, color: string, y = 64) => {
      pen.fillStyle = color;
      pen.beginPath();
      pen.arc(64, y, radius, 0, 2 * PI);
      pen.fill();
    };
    disc(62, '#ffffff');
    disc(54, '#2bb14f');
    // The shackle runs clockwise from PI to 0, which on a canvas is the upper half. The keyhole
    // comes last, in the green of the disc, to look cut out.
    pen.strokeStyle = pen.fillStyle = '#ffffff';
    pen.lineWidth = 11;
    pen.beginPath();
    pen.arc(64, 52, 18, PI, 0);
    pen.stroke();
    pen.fillRect(36, 52, 56, 42);
    disc(8, '#2bb14f', 68);
    pen.fillRect(61, 70, 6, 14);
  });

const plain = (color: string) => new MeshBasicMaterial({ color, toneMapped: false });

/** A robot's Charge: the number, and a needle that stands upright on the Target. */
export class Dial extends Group {
  value = 0;
  /** What it counts to. */
  charge = 0;
  /**
   * Null means there is nothing to aim at: the number is left out and the needle sways.
   */
  target: number | null = null;
  /** Shows no number. */
  blank = true;
  locked = false;
  alarmed = false;
  flat = false;
  readonly #face: Painting = new Canvas(SIZE, SIZE);
  readonly #needle: Mesh;
  readonly #rim: Mesh<RingGeometry, MeshBasicMaterial>;
  readonly #halo: Sprite;
  readonly #badge: Mesh;
  #pop = 0;
  #from = 0;
  /**
   * A count runs only while this is below #overS, so equal values mean that none is running.
   */
  #countS = 1;
  #overS = 1;
  #spin = 0;
  #spinS = 0;
  #spinOverS = 1;
  #quiverS = 0;
  #angle = 1.2;
  /**
   * The blank starting state gives -8, which differs from this, so the first update paints.
   */
  #painted = -1;
  #look = '';

  constructor(radius: number) {
    super();
    const face = new Mesh(
      new CircleGeometry(radius, 40),
      new MeshBasicMaterial({ map: this.#face, toneMapped: false }),
    );
    this.#needle = new Mesh(needleShape(radius), plain('#e0261b'));
    // Small steps in z keep the flat layers apart: face, rim, needle, halo, then badge.
    this.#needle.position.z = 0.012;
    this.#rim = new Mesh(new RingGeometry(0.98 * radius, 1.12 * radius, 44), plain('#fff'));
    this.#rim.position.z = 0.008;
    this.#halo = glow(LIME, 4.4 * radius, 0);
    this.#halo.position.z = 0.06;
    this.#badge = plate(padlock(), 0.95 * radius);
    this.#badge.position.set(0.82 * radius, 0.76 * radius, 0.07);
    this.#badge.renderOrder = 1;
    this.add(face, this.#needle, this.#rim, this.#halo, this.#badge);
  }

  /** At once, with nothing left of any movement. */
  set(value: number, { locked = false, flat = false } = {}): void {
    // Must come before the assignment below, which overwrites the old lock. A dial that is already
    // locked does not pop again.
    if (locked && !this.locked) this.#pop = 1;
    this.value = this.charge = value;
    Object.assign(this, { locked, flat, alarmed: false, blank: false });
    this.#countS = this.#overS = 1;
    this.#spin = this.#quiverS = 0;
  }

  countTo(charge: number, delayS: number, seconds: number): void {
    // Starts from what is shown now, so a new count can break into a running one without a jump.
    this.#from = this.value;
    this.charge = charge;
    // The wait is time below zero on the same clock: a delay of 0.5 and a count of 1 end after 1.5
    // s.
    this.#countS = -delayS;
    this.#overS = seconds;
  }

  /** Whole turns, clockwise, that unwind. */
  whirl(turns: number, seconds: number): void {
    this.#spin = 2 * PI * turns;
    this.#spinS = 0;
    this.#spinOverS = seconds;
  }

  quiver(seconds: number): void {
    this.#quiverS = seconds;
  }

  update(dt: number, t: number, color: string): void {
    if (this.#countS < this.#overS) {
      this.#countS = min(this.#overS, this.#countS + dt);
      const done = this.#countS >= this.#overS;
      this.value = done
        ? this.charge
        : this.#from + (this.charge - this.#from) * smoothStep(this.#countS / this.#overS);
    }
    this.#paint();
    this.#turn(dt, t);
    if (this.#look !== color) this.#rim.material.color.set((this.#look = color));
    this.#pop *= exp(-4 * dt);
    this.#badge.visible = this.locked;
    this.#badge.scale.setScalar(1 + 0.8 * this.#pop + 0.04 * sin(4 * t));
    this.#halo.material.opacity = this.locked ? 0.42 + 0.12 * sin(4 * t) : 0;
  }

  /** Only when another whole number or another state is to be seen. */
  #paint(): void {
    const number = this.target === null || this.blank ? -1 : round(this.value);
    // Packs the number and three flags into one integer: 49 when only locked gives 8 * 49 + 1 =
    // 393.
    const painted = 8 * number + 4 * Number(this.alarmed) + 2 * Number(this.flat) + Number(this.locked);
    if (painted === this.#painted) return;
    this.#painted = painted;
    const ink = this.alarmed ? '#e0261b' : this.flat ? '#6a7080' : '#141a26';
    this.#face.paint((pen) => paintFace(pen, { text: number < 0 ? '' : String(number), ink }));
  }

  #turn(dt: number, t: number): void {
    let goal = this.#goal(t);
    if (this.#spin) {
      const unwound = smoothStep((this.#spinS += dt) / this.#spinOverS);
      // Whole turns leave the needle's aim unchanged at the start, and the offset shrinks to
      // nothing as it unwinds.
      goal -= this.#spin * (1 - unwound);
      if (unwound >= 1) this.#spin = 0;
    }
    if (this.#quiverS > 0) {
      this.#quiverS -= dt;
      // Full strength until the last second, then fading: with 0.5 s left the swing is 0.06.
      goal += 0.12 * min(1, this.#quiverS) * sin(38 * t);
    }
    // A dt of 0 jumps straight to the goal. The cap at 1 stops a long frame from overshooting.
    this.#angle += (goal - this.#angle) * (dt ? min(1, TURNS_PER_S * dt) : 1);
    this.#needle.rotation.z = this.#angle;
  }

  /** To the left below the Target, to the right above it. */
  #goal(t: number): number {
    if (this.locked) return 0;
    // The object's id shifts the phase, so idle dials do not sway in step.
    if (this.target === null) return 1.2 + 0.25 * sin(0.9 * t + this.id);
    const gap = this.value - this.target;
    // For 60 against 49 the divisor is 17.15 and the turn about 0.73, to the right. Larger gaps
    // move the needle less and less.
    const turn = MOST_TURN * (1 - exp(-abs(gap) / max(10, 0.35 * this.target)));
    // The floor of 0.2 keeps a near miss outside the blue zone, which ends at 0.1. Only a gap of
    // exactly 0 stands upright.
    return gap ? -sign(gap) * clamp(turn, 0.2, MOST_TURN) : 0;
  }
}
