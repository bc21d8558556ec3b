/*
 * Shows three dials as stones that glow, bounce and send out rings. `set` stores a dial and at
 * once repaints the face and recolours the stone; `update` then reads the stored dial every frame
 * and drives halo, ring and scale from it. `hide` and `callFor` only note what is wanted, and the
 * next `update` carries it out. Without a model the stones have no body or paint, yet faces, halos
 * and rings still work.
 */
import {
  AdditiveBlending,
  Color,
  Group,
  Mesh,
  MeshBasicMaterial,
  type MeshStandardMaterial,
  type Object3D,
  RingGeometry,
  type Sprite,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { card, Painting, plate, tex } from '../../../scene/painting';
import { firstMesh, fit, frontAt } from '../../../scene/shapes';
import { runeColor } from '../runes';
import type { Dial } from '../view';
import { EMPTY } from '../view';
import { stoneFace } from './drawings';
import { GOLD, stoneAt, VIOLET } from './layout';

const FACE_PX = 256;
const HEIGHT = 1.14;
const LEAN = -0.3;
const WHITE = new Color('#fff');
const PLAIN = { stone: '#b9b3c9', miss: '#5d586c' };
/**
 * Shared by stones with nothing to show; callers only read it, and a change would reach them all.
 */
const UNLIT = { halo: 0, shine: 0 };

interface Stone {
  group: Group;
  tilted: Group;
  paint: MeshStandardMaterial | undefined;
  face: Painting;
  halo: Sprite;
  ring: Mesh<RingGeometry, MeshBasicMaterial>;
  dial: Dial;
  pop: number;
  lit: number;
  /** A ring that widens once when its position is solved. */
  wave: number;
}

function lookOf({ mark, solved }: Dial, t: number, pos: number): { halo: number; shine: number } {
  // Solved comes first and so outweighs any mark.
  if (solved) return { halo: 0.85 + 0.06 * Math.sin(2 * t + pos), shine: 0.35 };
  if (mark === 'glow') return { halo: 0.9 + 0.1 * Math.sin(5 * t + pos), shine: 0.4 };
  if (mark === 'flicker') {
    // Two sines of different speed make the flame uneven. It stays between 0 and 1, so the halo
    // moves from 0.3 to 0.7 and the shine from 0.1 to 0.35.
    const flame = 0.5 + 0.5 * Math.sin(7 * t + 2 * pos) * Math.sin(2.3 * t + pos);
    return { halo: 0.3 + 0.4 * flame, shine: 0.1 + 0.25 * flame };
  }
  return mark === 'set' ? { halo: 0.1, shine: 0.2 } : UNLIT;
}

/** Three stones before the chest hold the guess. An arrow tells which one the next dart is for. */
export class Stones extends Group {
  readonly #stones: Stone[];
  readonly #arrow = card(
    tex(64, 64, (pen) => {
      pen.lineJoin = 'round';
      pen.lineWidth = 8;
      pen.strokeStyle = '#2a1400';
      pen.fillStyle = '#ffd84a';
      pen.beginPath();
      pen.moveTo(8, 12);
      pen.lineTo(56, 12);
      pen.lineTo(32, 54);
      pen.closePath();
      // The fill comes second and covers the inner half of the stroke, which leaves an edge of 4
      // pixels.
      pen.stroke();
      pen.fill();
    }),
    0.4,
    true,
  );
  #next: number | null = null;
  #hidden = 0;
  #hides = false;

  constructor(model: Object3D | undefined) {
    super();
    this.#stones = range(0, 2).map((pos) => this.#make(model, pos));
    this.add(this.#arrow);
  }

  /** All three, as after a change of chest. */
  show(dials: readonly Dial[]): void {
    // A pop of 0 means no bounce, and no ring for positions that were solved already.
    for (const [pos, dial] of dials.entries()) this.set(pos, dial, 0);
  }

  set(pos: number, dial: Dial, pop = 1): void {
    const stone = this.#stones[pos];
    if (!stone) return;
    const { face, paint } = stone;
    // Has to compare before the new dial replaces the old one, or a fresh solve could not be told
    // from an old one.
    if (dial.solved && !stone.dial.solved && pop) stone.wave = 1;
    stone.dial = dial;
    stone.pop = pop;
    face.show(JSON.stringify(dial), (pen, width) => stoneFace(pen, width, dial));
    stone.halo.material.color.set(dial.mark === 'flicker' && !dial.solved ? VIOLET : GOLD);
    if (!paint) return;
    const dark = dial.mark === 'dark' && !dial.solved;
    if (dial.rune) {
      paint.color.set(runeColor(dial.rune)).lerp(WHITE, 0.2);
      if (dark) paint.color.multiplyScalar(0.35);
      // The full rune colour is only the hue of the glow; `update` sets how strong it is.
      paint.emissive.set(runeColor(dial.rune));
    } else {
      paint.color.set(dial.mark === 'miss' ? PLAIN.miss : PLAIN.stone);
      // Black cancels the glow, whatever intensity `update` sets.
      paint.emissive.set('#000');
    }
  }

  /** While chests change places. */
  hide(hides: boolean): void {
    this.#hides = hides;
  }

  /** The position of the next dart, if any. */
  callFor(pos: number | null): void {
    this.#next = pos;
  }

  update(t: number, dt: number): void {
    this.#hidden = approach(this.#hidden, Number(this.#hides), 7, dt);
    // A thousandth is left when fully hidden, because a scale of zero gives a matrix that can't be
    // inverted.
    const shown = 1 - 0.999 * this.#hidden;
    for (let pos = 0; pos < this.#stones.length; pos++) {
      const stone = this.#stones[pos];
      if (!stone) continue;
      const { dial, halo, ring, tilted, group, paint } = stone;
      const { solved, mark } = dial;
      const look = lookOf(dial, t, pos);
      stone.pop *= Math.exp(-5 * dt);
      // Falls evenly and is gone after about 0.7 seconds. It has to stop at exactly 0, since the
      // ring's scale below tests for that.
      stone.wave = Math.max(0, stone.wave - 1.4 * dt);
      stone.lit = approach(stone.lit, look.halo, 8, dt);
      halo.material.opacity = Math.min(1, stone.lit) * shown;
      halo.scale.setScalar(1.8 + 0.7 * stone.lit + 0.6 * stone.pop);
      if (paint) paint.emissiveIntensity = look.shine + 0.5 * stone.pop;
      ring.material.opacity = (stone.wave + (solved ? 0.55 : mark === 'glow' ? 0.3 : 0)) * shown;
      ring.visible = ring.material.opacity > 0.01;
      // The ring widens as the wave runs out: at 0.25 left it is 1 + 1.6 * 0.75 = 2.2 times as
      // wide. Afterwards it lies at its own size again, where a solved stone keeps it lit.
      ring.scale.setScalar(stone.wave ? 1 + 1.6 * (1 - stone.wave) : 1);
      tilted.scale.setScalar((1 + 0.16 * stone.pop) * shown);
      group.position.y = 0.07 * stone.pop;
    }
    // Compared with null, since 0 is a valid position.
    const next = this.#next === null ? undefined : this.#stones[this.#next];
    // The arrow vanishes as soon as hiding is asked for, while the stones shrink away gradually.
    this.#arrow.visible = next !== undefined && !this.#hides;
    if (next) this.#arrow.position.set(next.group.position.x, 1.5 + 0.08 * Math.sin(5 * t), 2.1);
  }

  #make(model: Object3D | undefined, pos: number): Stone {
    const group = new Group();
    const tilted = new Group();
    const body = model && fit(model, HEIGHT, { along: 'y' });
    let paint: MeshStandardMaterial | undefined;
    if (body) {
      // Each stone needs a material of its own, or colouring one in `set` could colour its
      // neighbours too.
      paint = firstMesh(body).material.clone();
      // With the stone's picture as emissive map, the glow keeps the grain instead of washing it
      // out.
      paint.emissiveMap = paint.map;
      firstMesh(body).material = paint;
      tilted.add(body);
    }
    const face = new Painting(FACE_PX, FACE_PX);
    const front = plate(face, 0.76);
    // A hair in front of the body, so that the two surfaces don't fight over the same depth.
    front.position.set(0, HEIGHT / 2, (body ? frontAt(body, HEIGHT / 2) : 0.05) + 0.012);
    tilted.add(front);
    tilted.position.y = 0.1;
    // Only the body and its face lean; the halo and the ring hang in the outer group and stay
    // level.
    tilted.rotation.x = LEAN;
    const halo = glow(GOLD, 1.5, 0);
    halo.position.set(0, 0.66, -0.25);
    const light = { color: GOLD, transparent: true, opacity: 0, blending: AdditiveBlending, depthWrite: false };
    const ring = new Mesh(new RingGeometry(0.54, 0.6, 40).rotateX(-Math.PI / 2), new MeshBasicMaterial(light));
    ring.position.y = 0.03;
    group.position.copy(stoneAt(pos));
    group.add(halo, tilted, ring);
    this.add(group);
    const stone = { group, tilted, paint, face, halo, ring, dial: EMPTY, pop: 0, lit: 0, wave: 0 };
    face.show(JSON.stringify(EMPTY), (pen, width) => stoneFace(pen, width, EMPTY));
    return stone;
  }
}
