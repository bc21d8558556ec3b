// What hangs over the stage and stands at its sides.
import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  type Mesh,
  type MeshBasicMaterial,
  MeshStandardMaterial,
  type PlaneGeometry,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { range } from '../../../../common/numbers';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { Painting, plate } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';
import { rod } from './director';
import { CANNON_Z, CARD_AT, CAST_AT, WOOD } from './layout';
import { type CardFace, drawCard, drawCast, drawLine, type Row } from './signs';

const { min, exp, sin, PI } = Math;
const matt = () => new MeshStandardMaterial({ vertexColors: true, roughness: 0.5 });

/** Something on two ropes, which flies up out of the picture and down again. */
abstract class Flown extends Group {
  /** How far above its place it is bound for. */
  away = 0;
  /**
   * Height above its place now; it eases towards `away`.
   */
  protected offset = 0;
  /**
   * From this height on it counts as out of the picture and is not drawn.
   */
  readonly #gone: number;

  constructor(gone: number) {
    super();
    this.#gone = gone;
  }

  settle(offset: number): void {
    this.offset = this.away = offset;
    this.visible = offset < this.#gone;
  }

  protected fly(dt: number): void {
    // Covers a share of the way left, slowing as it arrives. The cap keeps a long frame from
    // overshooting.
    this.offset += (this.away - this.offset) * min(1, 3.2 * dt);
    this.visible = this.offset < this.#gone;
    // Sets the whole position anew in each frame, so a subclass that wants an offset must add it
    // after this call.
    this.position.set(CARD_AT.x, CARD_AT.y + this.offset, CARD_AT.z);
  }
}

export class ShowCard extends Flown {
  readonly #painting = new Painting(1024, 560);
  readonly #halo = glow('#ffe2a0', 4.4, 0.2);
  #swing = 0;
  #swingPerS = 0;
  #pulse = 0;

  constructor() {
    super(3.2);
    const face = plate(this.#painting, 1.56);
    // Just in front of the board, whose face is at 0.04; level with it the two would flicker.
    face.position.z = 0.045;
    this.#halo.position.z = -0.25;
    const body = merged(
      [
        painted(new BoxGeometry(2.95, 1.66, 0.08), '#c8902c', '#f6cc60'),
        ...[-1.1, 1.1].map((x) => painted(rod([x, 0.8, 0], [x, 4.6, 0], 0.02), '#d8b77a')),
      ],
      matt(),
    );
    this.add(this.#halo, body, face);
  }

  show(card: CardFace): void {
    // The key is the card's contents as text, so two cards that say the same share one key.
    this.#painting.show(JSON.stringify(card), (pen) => drawCard(pen, card));
  }

  push(): void {
    // Sets the speed and does not add to it, so pushes in quick succession cannot build up a wild
    // swing.
    this.#swingPerS = 1.4;
  }

  flare(): void {
    this.#pulse = 1;
    this.push();
  }

  update(t: number, dt: number): void {
    this.fly(dt);
    // A damped spring: 9 pulls back to the middle and 2.2 slows it, for a swing of a little over 2
    // seconds. The speed is updated before the angle, which keeps the motion steady.
    this.#swingPerS -= (9 * this.#swing + 2.2 * this.#swingPerS) * dt;
    this.#swing += this.#swingPerS * dt;
    this.#pulse *= exp(-2.5 * dt);
    this.rotation.z = 0.12 * this.#swing + 0.012 * sin(0.8 * t);
    // Just after a flare the halo is at nearly 0.78, and it sinks back to 0.18.
    this.#halo.material.opacity = 0.18 + 0.6 * this.#pulse;
  }
}

/** Drops in where the card hung, for a round's numbers. */
export class NumberLine extends Flown {
  readonly #painting = new Painting(2048, 620);
  #aside = 0;

  constructor() {
    super(4);
    const ropes = [-2.3, 2.3].map((x) => painted(rod([x, 0.7, -0.02], [x, 4.8, -0.02], 0.02), '#d8b77a'));
    this.add(plate(this.#painting, 1.75), merged(ropes, matt()));
    // 4.5 is beyond the 4 at which it vanishes, so it starts out of sight with nothing to ease.
    this.settle(4.5);
  }

  show(rows: readonly Row[], target: number | null, shown: number): void {
    this.#painting.paint((pen) => drawLine(pen, rows, target, shown));
  }

  /** Out of the cast board's way, which stands nearer to the middle by this share. */
  squeeze(share: number): void {
    // A share of 1 leaves it in the middle; 0.8 moves it 0.58 to the right.
    this.#aside = 2.9 * (1 - share);
  }

  update(t: number, dt: number): void {
    this.fly(dt);
    // Has to follow `fly`, which resets x. Before it the shift would be lost, and because of the
    // reset it does not add up over frames.
    this.position.x += this.#aside;
    this.rotation.z = 0.01 * sin(0.9 * t);
  }
}

/** The middle of the cast board. */
const FACE_Y = 1.7;

/** The round's numbers so far, on an easel. */
export class CastBoard extends Group {
  readonly #painting = new Painting(448, 690);
  readonly #face: Mesh<PlaneGeometry, MeshBasicMaterial>;
  #pop = 0;

  constructor() {
    super();
    const legs = [
      rod([-0.56, 0, 0.25], [-0.42, 2.95, -0.05], 0.04),
      rod([0.56, 0, 0.25], [0.42, 2.95, -0.05], 0.04),
      rod([0, 0, -0.75], [0, 2.8, -0.12], 0.04),
      new BoxGeometry(1.5, 0.08, 0.18).translate(0, 0.52, 0.17),
    ];
    this.#face = plate(this.#painting, 2.25);
    this.#face.position.set(0, FACE_Y, 0.15);
    this.#face.rotation.x = -0.08;
    this.add(
      merged(
        legs.map((leg) => painted(leg, WOOD, '#b8763e')),
        matt(),
      ),
      this.#face,
    );
    this.position.set(CAST_AT.x, CAST_AT.y, CAST_AT.z);
    this.rotation.y = CAST_AT.yaw;
  }

  /** Nearer to the middle by this share, a little smaller, and higher, where the first digit leaves it in view. */
  squeeze(share: number): void {
    // With a share of 0.8 the board moves from x = -3.5 to -2.8, shrinks to 0.9, and its face
    // rises by 0.9. A share of 1 restores the usual place.
    this.position.x = CAST_AT.x * share;
    this.scale.setScalar((1 + share) / 2);
    this.#face.position.y = FACE_Y + 4.5 * (1 - share);
  }

  show(rows: readonly Row[], fresh?: number): void {
    this.#painting.show(JSON.stringify([rows, fresh]), (pen) => drawCast(pen, rows, fresh));
    // Compared with undefined because 0 is a valid value and must pop too.
    if (fresh !== undefined) this.#pop = 1;
  }

  update(dt: number): void {
    this.#pop *= exp(-4 * dt);
    this.#face.scale.setScalar(1 + 0.08 * this.#pop);
  }
}

export class Cannon extends Group {
  readonly #tube: Mesh;
  #kick = 0;

  constructor(readonly x: number) {
    super();
    const side = Math.sign(x);
    const base = painted(new CylinderGeometry(0.2, 0.24, 0.16, 18).translate(0, 0.08, 0), '#b3231f');
    this.#tube = merged(
      [painted(new CylinderGeometry(0.13, 0.12, 0.55, 18).translate(0, 0.3, 0), '#c8902c', '#ffdc80')],
      matt(),
    );
    // The tube's lower end is near its own origin, so it tilts and squashes from the base and its
    // mouth does the moving.
    this.#tube.position.y = 0.1;
    // Leans to the middle from either side and away from the audience, roughly along the path that
    // `Effects.cannon` gives the paper.
    this.#tube.rotation.set(-0.35, 0, 0.35 * side);
    this.add(merged([base], matt()), this.#tube);
    this.position.set(x, 0, CANNON_Z);
    this.scale.setScalar(0.8);
  }

  fire(): void {
    this.#kick = 1;
  }

  update(dt: number): void {
    this.#kick *= exp(-6 * dt);
    // At the shot the tube is a fifth wider and a quarter shorter; about half of that is gone
    // after 0.1 s.
    const wide = 1 + 0.2 * this.#kick;
    this.#tube.scale.set(wide, 1 - 0.25 * this.#kick, wide);
  }
}

export function bouquet(): Mesh {
  const flowers = ['#ff3d6e', '#ffd23f', '#ff7aa8', '#ffffff', '#e8322a'];
  const heads = range(0, 8).map((head) => {
    // The first flower sits in the middle, a little higher. The others go round it in steps of 2.4
    // radians, about 137.5 degrees, which spreads them without two in the same spot.
    const [out, angle] = [head ? 0.085 : 0, 2.4 * head];
    const flower: BufferGeometry = new SphereGeometry(0.065, 8, 6);
    return painted(
      flower.translate(out * Math.cos(angle), head ? 0.1 : 0.13, out * sin(angle)),
      flowers[head % 5] ?? '',
    );
  });
  // Turned over so that the cone's point is at the bottom, like a paper wrapping.
  const paper = painted(new ConeGeometry(0.13, 0.36, 12).rotateX(PI).translate(0, -0.08, 0), '#f4e7c8');
  const ribbon = painted(new TorusGeometry(0.06, 0.02, 6, 14).rotateX(PI / 2).translate(0, -0.14, 0), '#d93a2c');
  return shadowed(merged([...heads, paper, ribbon], matt()));
}
