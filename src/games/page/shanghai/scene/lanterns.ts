/*
 * Draws a player's lantern, with its glow, ring and name, from a few plain fields that others set.
 * `foot` and `aside` say where it belongs, while `lit`, `crowded`, `nameless` and `shown` say how
 * it should look. `step` turns these into position, size and light in every frame and eases
 * towards them, so a setter never has to animate the change. For a jump without easing, `rest`
 * sets the stone and `settle`, once `aside` is known, the offset.
 */
import {
  type BufferGeometry,
  CatmullRomCurve3,
  Color,
  type ColorRepresentation,
  CylinderGeometry,
  DoubleSide,
  Group,
  LatheGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Sprite,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { glow, lightPool } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { card, Painting } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { stoneAt } from './path';
import { numberFont } from './stones';

interface Paper {
  colour: ColorRepresentation;
  light: ColorRepresentation;
}

/**
 * Indexed by seat, so seats 0 to 4 have a paper. The constructor throws for any other.
 */
export const PAPERS: readonly Paper[] = [
  { colour: '#c8102e', light: '#ff5b4a' },
  { colour: '#d4a017', light: '#ffd866' },
  { colour: '#00a86b', light: '#6af0bd' },
  { colour: '#2563c9', light: '#8ab8ff' },
  { colour: '#7b3fc4', light: '#c9a2ff' },
];

const SIZE = { lit: 3, alone: 2.2, many: 1.6 };
const RING = new TorusGeometry(0.62, 0.05, 6, 32).rotateX(Math.PI / 2);
const BELLY = range(0, 16).map((step) => step / 16);
/**
 * For a height from 0 to 1: 0.12 at both ends and 0.67 in the middle. Paper and ribs share it, so
 * they keep the same outline.
 */
const paperRadius = (height: number): number => 0.12 + 0.55 * Math.sin(Math.PI * height);

function frameShapes(colour: ColorRepresentation): BufferGeometry[] {
  const ribs = range(0, 7).map((rib) => {
    // Set slightly outside the paper, which would otherwise cut through the ribs.
    const line = BELLY.map((height) => new Vector3(paperRadius(height) + 0.008, height + 0.35, 0));
    return painted(new TubeGeometry(new CatmullRomCurve3(line), 12, 0.014, 4), '#2a0a0a').rotateY((rib * Math.PI) / 4);
  });
  const gilt = '#e8b524';
  return [
    ...ribs,
    painted(new CylinderGeometry(0.2, 0.24, 0.12, 14), gilt).translate(0, 1.38, 0),
    painted(new CylinderGeometry(0.24, 0.2, 0.12, 14), gilt).translate(0, 0.32, 0),
    painted(new TorusGeometry(0.1, 0.02, 5, 12), gilt).translate(0, 1.52, 0),
    painted(new CylinderGeometry(0.06, 0.02, 0.45, 7), colour).translate(0, 0.05, 0),
  ];
}

/** A player's paper lantern. Whoever moves it sets its `foot`; it bobs, turns and shines by itself. */
export class Lantern extends Group {
  readonly #inner = new Group();
  readonly #paper: Mesh<BufferGeometry, MeshStandardMaterial>;
  readonly #halo: Sprite;
  readonly #pool: ReturnType<typeof lightPool>;
  /** Around whoever throws. */
  readonly #ring = new Mesh(RING, new MeshBasicMaterial({ color: '#ffd23f', transparent: true }));
  readonly #label = new Painting(512, 128);
  readonly #tag: Sprite;
  /** Where it stands, but for the room that it gives to others. */
  readonly foot = new Vector3();
  /**
   * The offset to reach; the private `#aside` trails behind it.
   */
  readonly aside = new Vector3();
  readonly #aside = new Vector3();
  /** None while it is on its way. */
  stone: number | null = 0;
  /** Whoever throws. */
  lit = false;
  nameless = false;
  /** With others on its stone. */
  crowded = false;
  /** Shrinks to nothing as it is swallowed. */
  shown = 1;
  /**
   * The size reached so far, before `shown` is applied, so that swallowing does not disturb the
   * easing.
   */
  #size = SIZE.alone;

  constructor(
    readonly seat: number,
    readonly named: string,
  ) {
    super();
    const { colour, light } = PAPERS[seat] as Paper;
    const belly = new LatheGeometry(
      BELLY.map((height) => new Vector2(paperRadius(height), height + 0.35)),
      24,
    );
    this.#paper = merged(
      [belly],
      new MeshStandardMaterial({
        color: colour,
        emissive: new Color(colour).lerp(new Color(light), 0.3),
        roughness: 0.5,
        side: DoubleSide,
      }),
    );
    const frame = merged(
      frameShapes(colour),
      new MeshStandardMaterial({ vertexColors: true, roughness: 0.35, metalness: 0.35 }),
    );
    this.#halo = glow(light, 3.4);
    this.#halo.position.y = 0.85;
    this.#pool = lightPool(light, 2.2);
    this.#pool.position.y = 0.1;
    this.#tag = card(this.#label, 0.62, true);
    this.#tag.position.y = 2.3;
    this.#ring.position.y = 0.1;
    this.#inner.add(this.#paper, frame);
    this.add(this.#inner, this.#halo, this.#pool, this.#ring, this.#tag);
    this.tag();
  }

  tag(): void {
    const { colour } = PAPERS[this.seat] as Paper;
    this.#label.show(`${this.lit}`, (pen) => {
      pen.beginPath();
      pen.roundRect(56, 18, 400, 92, 46);
      pen.fillStyle = this.lit ? '#e8b524' : 'rgba(12, 10, 12, 0.85)';
      pen.fill();
      pen.lineWidth = 7;
      pen.strokeStyle = String(colour);
      pen.stroke();
      pen.font = numberFont(60);
      pen.textAlign = 'center';
      pen.textBaseline = 'middle';
      pen.fillStyle = this.lit ? '#121212' : '#f4ecd8';
      // The last number is the greatest width: a longer name is squeezed to 360, inside the 400 of
      // the plate.
      pen.fillText(this.named, 256, 67, 360);
    });
  }

  /** Stands on a stone, whatever it was doing. */
  rest(stone: number): void {
    this.stone = stone;
    this.shown = 1;
    // Leaves `aside` alone, so whoever calls this has to work out the offsets afterwards.
    stoneAt(stone, this.foot);
    this.rock(0);
  }

  /** Takes its place beside the others at once. */
  settle(): void {
    this.#aside.copy(this.aside);
  }

  /** Rocks to its side, as on a serpent's back. */
  rock(angle: number): void {
    this.#inner.rotation.z = angle;
  }

  step(dt: number, t: number, level: number): void {
    const { seat, lit } = this;
    // The exponent makes the glide independent of the frame rate: after an eighth of a second
    // about 63% of the gap is closed, in however many frames.
    this.#aside.lerp(this.aside, 1 - Math.exp(-8 * dt));
    // Worked out afresh each time, so a position set from outside lasts only until the next step.
    this.position.copy(this.foot).add(this.#aside);
    this.tag();
    const most = this.crowded ? SIZE.many : SIZE.alone;
    // Lit and alone it grows to 3, lit in a crowd to 2; unlit it is 2.2 alone and 1.6 in a crowd.
    this.#size = approach(this.#size, lit ? Math.max(most, this.crowded ? 2 : SIZE.lit) : most, 6.3, dt);
    // Never quite zero, even when swallowed, as a zero scale has no inverse.
    this.scale.setScalar(Math.max(0.001, this.#size * this.shown));
    // The seat shifts the phase, so neighbours do not bob in step.
    this.#inner.position.y = 0.2 + 0.08 * Math.sin(2 * t + seat) + (lit ? 0.15 : 0);
    this.#inner.rotation.y = 0.3 * Math.sin(0.8 * t + seat);
    const flicker = 1 + 0.08 * Math.sin(9 * t + 3 * seat);
    this.#paper.material.emissiveIntensity = (0.3 + level * (lit ? 0.34 : 0.22)) * flicker;
    this.#halo.material.opacity = Math.min(1, level * (lit ? 0.12 : 0.07)) * flicker;
    this.#pool.material.opacity = Math.min(1, level * (lit ? 0.1 : 0.05)) * flicker;
    // Hidden on the way, as the ring belongs to a lantern at rest on a stone.
    this.#ring.visible = lit && !this.nameless && this.stone !== null;
    this.#ring.scale.setScalar(1 + 0.16 * Math.sin(4 * t));
    this.#ring.material.opacity = 0.8 - 0.2 * Math.sin(4 * t);
    // In a crowd only the lit lantern keeps its name, so the plates do not cover each other. While
    // it is swallowed, the name goes once half its size is lost.
    this.#tag.visible = !this.nameless && this.shown > 0.5 && (lit || !this.crowded);
  }
}
