/*
 * Draws a sea monster with a sculpted head, six great arms about the board and eight thin ones
 * that grip boats, all with skins painted in code. `wake` places the thin arms and starts an age
 * in seconds; `update` derives the head's height and every arm's `rise` from that age, and goes
 * back to rest after 5.2 s. `Arms` then bends its tubes from the plain `Arm` records, so a change
 * to a record shows at its next update.
 */
import {
  BufferAttribute,
  BufferGeometry,
  DynamicDrawUsage,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  SphereGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach, seededRandom, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { type Painting, type Pen, tex } from '../../../scene/painting';

const RINGS = 30;
const AROUND = 12;
const { sin, cos, PI } = Math;

type Paint = (pen: Pen, width: number, height: number) => void;

/** Mottled, green in front and violet behind. */
const hide =
  (spots: number, middle: string): Paint =>
  (pen, width, height) => {
    // A fixed seed gives the same spots every time.
    const random = seededRandom(17);
    // Runs across the width, which goes round the arm or head; both ends have the same colour, so
    // the seam does not show.
    const ground = pen.createLinearGradient(0, 0, width, 0);
    for (const [at, colour] of [
      [0, '#3b2a63'],
      [0.24, '#1f7d6b'],
      [0.36, '#2f9d80'],
      [0.5, middle],
      [0.64, '#2f9d80'],
      [0.76, '#1f7d6b'],
      [1, '#3b2a63'],
    ] as const) {
      ground.addColorStop(at, colour);
    }
    pen.fillStyle = ground;
    pen.fillRect(0, 0, width, height);
    for (const _ of range(1, spots)) {
      // Squaring favours small spots: sizes run from 3 to 14, and a middling 0.5 gives 5.75.
      const size = 3 + 11 * random() ** 2;
      pen.fillStyle = random() < 0.5 ? 'rgba(150, 245, 205, 0.25)' : 'rgba(30, 10, 60, 0.3)';
      pen.beginPath();
      pen.ellipse(random() * width, random() * height, 1.3 * size, size, 0, 0, 2 * PI);
      pen.fill();
    }
  };

/** Two rows of suckers run down an arm's inner side. */
const armSkin: Paint = (pen, width, height) => {
  hide(260, '#e8a9a0')(pen, width, height);
  // 32 rows of 32 pixels fill the skin's height of 1024.
  for (const row of range(0, 31)) {
    for (const way of [-1, 1]) {
      // The two rows are staggered by half a step: in row 0 the left sucker sits at y = 8 and the
      // right one at y = 24.
      const [x, y] = [width / 2 + 17 * way, (row + 0.25 + 0.25 * way) * 32 + 8];
      for (const [size, ink] of [
        [14, '#fbe0d2'],
        [8, '#9b3f58'],
        [4, '#5a1c3c'],
      ] as const) {
        pen.fillStyle = ink;
        pen.beginPath();
        pen.ellipse(x, y, size, 0.9 * size, 0, 0, 2 * PI);
        pen.fill();
      }
    }
  }
};

function headSkin(): Painting {
  const skin = tex(1024, 512, (pen, width, height) => {
    hide(420, '#3ba986')(pen, width, height);
    const crown = pen.createLinearGradient(0, 0, 0, 0.62 * height);
    crown.addColorStop(0, 'rgba(74, 32, 118, 0.92)');
    crown.addColorStop(1, 'rgba(52, 40, 110, 0)');
    pen.fillStyle = crown;
    pen.fillRect(0, 0, width, height);
  }).tiled();
  // The sphere's own picture begins a quarter turn away from its front.
  skin.offset.x = 0.25;
  return skin;
}

/**
 * Plain settings for one tentacle, written by its owner and read when the tube is bent.
 */
export class Arm {
  readonly at = new Vector3();
  /** The way on the ground in which it curls. */
  way = 0;
  length = 2;
  girth = 0.15;
  /** 0 under water, 1 up. */
  rise = 0;
  curl = 1;
  /**
   * Shifts the sway in time, so that neighbours do not move alike.
   */
  phase = 0;
}

/** Tentacles: each a tube bent anew every frame, all drawn in one call. */
export class Arms extends Mesh<BufferGeometry, MeshStandardMaterial> {
  readonly arms: readonly Arm[];
  readonly #position: BufferAttribute;
  readonly #normal: BufferAttribute;

  constructor(count: number, paint: MeshStandardMaterial) {
    // 31 rings of 13 corners make 403 for each arm. Each ring's last corner repeats the place of
    // its first, so the skin can run from 0 to 1 without jumping back.
    const perArm = (RINGS + 1) * (AROUND + 1);
    const uvs: number[] = [];
    const corners: number[] = [];
    for (const arm of range(0, count - 1)) {
      for (const ring of range(0, RINGS)) {
        for (const side of range(0, AROUND)) {
          uvs.push(side / AROUND, ring / RINGS);
          // The last ring and the last corner of a ring have no neighbour beyond them, so no face
          // starts there.
          if (ring === RINGS || side === AROUND) continue;
          const a = arm * perArm + ring * (AROUND + 1) + side;
          corners.push(a, a + AROUND + 1, a + 1, a + 1, a + AROUND + 1, a + AROUND + 2);
        }
      }
    }
    const position = new BufferAttribute(new Float32Array(3 * count * perArm), 3).setUsage(DynamicDrawUsage);
    const normal = new BufferAttribute(new Float32Array(3 * count * perArm), 3).setUsage(DynamicDrawUsage);
    const shape = new BufferGeometry().setIndex(corners).setAttribute('position', position);
    shape.setAttribute('normal', normal).setAttribute('uv', new BufferAttribute(new Float32Array(uvs), 2));
    super(shape, paint);
    this.#position = position;
    this.#normal = normal;
    this.arms = range(1, count).map((phase) => Object.assign(new Arm(), { phase: 1.7 * phase }));
    // The corners move every frame while the bounds used for culling would not follow, and the
    // arms could vanish while in view.
    this.frustumCulled = false;
    this.castShadow = true;
  }

  update(t: number): void {
    this.visible = this.arms.some(({ rise }) => rise > 0.01);
    if (!this.visible) return;
    // Runs on from arm to arm, so each writes its own block of 403 corners in the order the faces
    // were indexed.
    let corner = 0;
    for (const arm of this.arms) corner = this.#bend(arm, t, corner);
    this.#position.needsUpdate = this.#normal.needsUpdate = true;
  }

  /**
   * Walks from root to tip in 30 steps, turning a little at each, and lays a ring of corners at
   * every stop. Returns the first corner of the next arm.
   */
  #bend({ at, way, length, girth, rise, curl, phase }: Arm, t: number, first: number): number {
    const [inX, inZ] = [sin(way), cos(way)];
    const step = (length * (0.35 + 0.65 * rise)) / RINGS;
    // A raised arm starts a quarter of its length under water, a sunken one a whole length: for
    // 8.6 that is -2.15 and -8.6. At `rise` 0 it also shrinks to 35%, so its tip stays below the
    // surface.
    let [reach, y, aside] = [0, -0.25 * length + (rise - 1) * 0.75 * length, 0];
    let corner = first;
    for (let ring = 0; ring <= RINGS; ring++) {
      const s = ring / RINGS;
      // Angle from the vertical. The root leans back by 0.42, and the curl grows towards the tip:
      // with `curl` 0.82 fully up it ends near 2.37. The sway is added on top, a wave running from
      // root to tip.
      const turn = -0.42 + curl * 3.4 * s ** 1.7 * rise + 0.2 * sin(2.4 * t + phase - 5 * s) * (0.3 + s);
      const [up, ahead] = [cos(turn), sin(turn)];
      // Full girth at the root, nothing at the tip. A sunken arm collapses to a line.
      const thick = rise < 0.01 ? 0 : girth * ((1 - s) ** 0.85 * 0.94 + 0.06 * (1 - s * s));
      for (let side = 0; side <= AROUND; side++) {
        // Runs from -PI to PI, so the middle of the skin, where the suckers are painted, falls on
        // the inner side of the curl.
        const around = (side / AROUND) * 2 * PI - PI;
        const [inner, across] = [cos(around), sin(around)];
        // Already of length 1, being built from perpendicular unit directions, so it serves both
        // as offset and as normal. The taper is left out of it.
        const nx = inner * up * inX - across * inZ;
        const ny = -inner * ahead;
        const nz = inner * up * inZ + across * inX;
        const x = at.x + reach * inX - aside * inZ;
        const z = at.z + reach * inZ + aside * inX;
        this.#position.setXYZ(corner, x + thick * nx, at.y + y + thick * ny, z + thick * nz);
        this.#normal.setXYZ(corner++, nx, ny, nz);
      }
      // Advanced after the ring is laid, so the first ring sits exactly on the root.
      y += up * step;
      reach += ahead * step;
      aside += 0.25 * step * sin(1.6 * t + phase + 3 * s) * s;
    }
    return corner;
  }
}

function head(paint: MeshStandardMaterial): Mesh {
  const shape = new SphereGeometry(1, 40, 30);
  const position = shape.getAttribute('position');
  const corner = new Vector3();
  for (let index = 0; index < position.count; index++) {
    corner.fromBufferAttribute(position, index);
    const { x, y, z } = corner;
    const above = Math.max(0, y);
    // Widens the skull by up to 26% between y = 0.12 and 0.57.
    const mantle = 1 + 0.26 * smoothStep((y - 0.12) / 0.45);
    // Two ridges on the front only, just above the eyes, swelling by up to 20%.
    const brow = Math.exp(-(((y - 0.21) / 0.1) ** 2) - ((Math.abs(x) - 0.44) / 0.26) ** 2) * (z > 0 ? 0.2 : 0);
    const lumps = 0.022 * sin(9 * x + 4 * y) * sin(8 * z - 5 * y) * above;
    // Stretches the upper half and bends it back: the top goes from y = 1 to about 1.75, and 0.32
    // backwards.
    corner.set(x * mantle, y * (1 + 0.75 * above), z * mantle - 0.32 * above * above).multiplyScalar(1 + brow + lumps);
    position.setXYZ(index, corner.x, corner.y, corner.z);
  }
  // The sphere's own normals no longer fit the changed shape.
  shape.computeVertexNormals();
  return new Mesh(shape, paint);
}

/**
 * `size` scales the unit head; `down` and `up` are its heights at rest and fully risen.
 */
export const HEAD = { size: 3.1, z: -9.6, up: 2.1, down: -7.5 };
/** The great arms about the board: where they rise, and how long they are. */
const GREAT = [
  [-4.6, -7.6, 8.6],
  [4.6, -7.6, 8.6],
  [-7, -4.6, 8.2],
  [7, -4.6, 8.2],
  [-8, -0.9, 6.4],
  [8, -0.9, 6.4],
] as const;
const GRASP = 4;

/** It comes up behind the board, and takes a boat of each side. */
export class Kraken extends Group {
  readonly #paint = new MeshStandardMaterial({ map: tex(256, 1024, armSkin), roughness: 0.36, metalness: 0.05 });
  readonly #great = new Arms(GREAT.length, this.#paint);
  /**
   * The arms' own vectors, not copies, so foam placed on them follows any change.
   */
  readonly #roots = this.#great.arms.map(({ at }) => at);
  /**
   * Room for two boats; `wake` ignores any further prey.
   */
  readonly #grasp = new Arms(2 * GRASP, this.#paint);
  readonly #head: Group;
  readonly #eyes: readonly Mesh[];
  /** Seconds since it was woken; none while it sleeps. */
  #ageS: number | null = null;
  #loom = 0;

  constructor() {
    super();
    this.#head = new Group().add(head(new MeshStandardMaterial({ map: headSkin(), roughness: 0.38 })));
    const socket = new MeshBasicMaterial({ color: '#ffd23a', fog: false });
    const slit = new MeshBasicMaterial({ color: '#1a0a08', fog: false });
    this.#eyes = [-1, 1].map((way) => {
      const eye = new Mesh(new SphereGeometry(0.23, 18, 12), socket);
      eye.scale.set(1.15, 0.82, 0.6);
      eye.position.set(0.46 * way, 0.0, 0.83);
      eye.rotation.set(0, 0.45 * way, -0.28 * way);
      const pupil = new Mesh(new SphereGeometry(0.11, 12, 10), slit);
      pupil.scale.set(0.42, 1.35, 0.6);
      pupil.position.z = 0.19;
      // A child of the eye, so a blink flattens the pupil along with it.
      eye.add(pupil);
      const shine = glow('#ffb52e', 1.1, 0.5);
      shine.position.z = 0.5;
      eye.add(shine);
      this.#head.add(eye);
      return eye;
    });
    this.#head.scale.setScalar(HEAD.size);
    for (const [index, [x, z, length]] of GREAT.entries()) {
      const arm = this.#great.arms[index];
      // `way` points from the root towards the origin, so all six curl in over the board.
      if (arm) Object.assign(arm, { length, girth: 0.62, way: Math.atan2(-x, -z), curl: 0.82 }).at.set(x, 0, z);
    }
    this.add(this.#head, this.#great, this.#grasp);
    this.rest();
  }

  rest(): void {
    this.#ageS = null;
    this.#loom = 0;
    for (const arm of [...this.#great.arms, ...this.#grasp.arms]) arm.rise = 0;
  }

  /** Four arms about each boat. */
  wake(prey: readonly { position: Vector3; reach: number }[]): void {
    this.rest();
    this.#ageS = 0;
    for (const [index, arm] of this.#grasp.arms.entries()) {
      // Arms 0 to 3 go to the first boat, 4 to 7 to the second. Without a boat they get no length
      // or girth and stay unseen.
      const target = prey[Math.floor(index / GRASP)];
      const angle = ((index % GRASP) / GRASP) * 2 * PI + 0.6;
      arm.length = target ? 2.3 + 1.2 * target.reach : 0;
      arm.girth = target ? 0.15 + 0.05 * target.reach : 0;
      const apart = 0.3 + 0.3 * (target?.reach ?? 0);
      if (target) arm.at.copy(target.position).add({ x: apart * sin(angle), y: 0, z: apart * cos(angle) });
      // Half a turn from the side it stands on, so it curls in over the boat. With a reach of 1 it
      // stands 0.6 away and is 3.5 long.
      arm.way = angle + PI;
    }
  }

  get awake(): boolean {
    return this.#ageS !== null;
  }

  /** How far it has come up, for the camera. */
  get loom(): number {
    return this.#loom;
  }

  /** Where it breaks the surface. */
  get wounds(): readonly Vector3[] {
    return this.#roots;
  }

  /** For a picture. */
  pose(up: number): void {
    // With no age, `update` leaves the given height alone, and `awake` stays false.
    this.#ageS = null;
    this.#loom = up;
    for (const arm of this.#great.arms) arm.rise = up;
  }

  update(dt: number, t: number): void {
    if (this.#ageS !== null) {
      const age = (this.#ageS += dt);
      // Up from 0.1 s to 1.2 s, down again from 3.7 s to 5.0 s. The great arms follow each other
      // at short intervals, the last being down at 5.1 s.
      this.#loom = smoothStep((age - 0.1) / 1.1) * (1 - smoothStep((age - 3.7) / 1.3));
      for (const [index, arm] of this.#great.arms.entries()) {
        arm.rise = smoothStep((age - 0.12 * index) / 1.1) * (1 - smoothStep((age - 3.4 - 0.1 * index) / 1.2));
      }
      for (const [index, arm] of this.#grasp.arms.entries()) {
        // Time on this boat's own scale: 0 falls at 0.9 s for the first boat and at 1.1 s for the
        // second.
        const own = age - 0.9 - 0.2 * Math.floor(index / GRASP);
        arm.rise = smoothStep(own / 0.65) * (1 - smoothStep((own - 1.35) / 1.25));
        arm.curl = 0.75 + 0.5 * smoothStep((own - 0.4) / 0.5);
      }
      // Just after the last great arm has sunk, so nothing is seen to jump.
      if (age > 5.2) this.rest();
    }
    this.#head.visible = this.#loom > 0.01;
    this.#head.position.set(0, HEAD.down + (HEAD.up - HEAD.down) * this.#loom + 0.12 * sin(1.5 * t), HEAD.z);
    this.#head.rotation.set(0.16 + 0.05 * sin(1.1 * t), 0.12 * sin(0.8 * t), 0.04 * sin(0.9 * t));
    // Shuts for about 0.22 s every 7 s; 0.82 is the height the eyes were built with.
    const blink = sin(0.9 * t) > 0.995 ? 0.1 : 0.82;
    for (const eye of this.#eyes) eye.scale.y = approach(eye.scale.y, blink, 20, dt);
    // Drawn last, once every `rise` and `curl` for this frame is set.
    this.#great.update(t);
    this.#grasp.update(t);
  }
}
