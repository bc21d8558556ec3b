// The field: horses of one shape each joint, drawn together, with their jockeys and name tags.
import {
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  Object3D,
  PlaneGeometry,
  SphereGeometry,
  type Sprite,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { cutName } from '../../../../common/names';
import { range } from '../../../../common/numbers';
import { goldCup } from '../../../scene/cup';
import { loft, painted } from '../../../scene/loft';
import { card, fittedText, heavyText, Painting, type Pen } from '../../../scene/painting';
import { stepLabel } from '../logic';
import type { Mount, Race } from '../race';
import { silksOf } from '../silks';
import { STEPS } from '../state';

/**
 * Sets the size of the instance buffers as well as the number of horses built, so a race must not
 * bring more mounts than this.
 */
const MOST = 8;
const BODY_Y = 1.55;
/** When each leg strikes out, in radians of the stride. */
const BEATS = [0, 0.35, 3.3, 3.65];
/** Name plates stand in a column at the picture's left edge, each in its own lane. */
export const TAG = { high: 1.05, named: 5.25, short: 2.25, y: 1.4, lit: 1.15 };
/**
 * The coat's colour is multiplied into this too, but it is so dark that mane, tail and hooves stay
 * nearly black on any horse.
 */
const DARK = '#1a120c';
/** Each coat gives this its colour. */
const PALE = '#ffffff';
/**
 * A little below white, so these parts come out as a darker tone of the coat.
 */
const SHADE = '#c9c2bc';

/**
 * Merging needs shapes with the same attributes that are all indexed or all not. So indexed ones
 * are unrolled and the texture coordinates dropped, which also means that a joined shape can't
 * carry an image.
 */
const join = (...shapes: BufferGeometry[]): BufferGeometry =>
  mergeGeometries(shapes.map((shape) => (shape.index ? shape.toNonIndexed() : shape).deleteAttribute('uv')));

/** Bodies face +z here, and are turned along the track by their root. */
function trunk(): BufferGeometry {
  // The sections follow each other along z, from the hindquarters at -1.32 to the muzzle at 2.58.
  const body = loft(
    [
      [0, 0.12, -1.32, 0.14, 0.2, PALE],
      [0, 0.14, -1.08, 0.42, 0.46, PALE],
      [0, 0.08, -0.6, 0.5, 0.53, PALE],
      [0, 0, 0, 0.5, 0.55, PALE],
      [0, 0.06, 0.6, 0.45, 0.55, PALE],
      [0, 0.26, 1.02, 0.31, 0.46, PALE],
      [0, 0.62, 1.38, 0.2, 0.31, PALE],
      [0, 0.95, 1.7, 0.17, 0.24, PALE],
      [0, 1.06, 1.95, 0.19, 0.22, PALE],
      [0, 0.94, 2.25, 0.14, 0.16, SHADE],
      [0, 0.8, 2.5, 0.12, 0.12, '#7d736c'],
      [0, 0.76, 2.58, 0.04, 0.05, '#4a403a'],
    ],
    { around: 12 },
  );
  const mane = loft([
    [0, 0.7, 0.95, 0.05, 0.06, DARK],
    [0, 0.98, 1.28, 0.08, 0.16, DARK],
    [0, 1.22, 1.62, 0.08, 0.15, DARK],
    [0, 1.3, 1.92, 0.05, 0.08, DARK],
    [0, 1.2, 2.08, 0.02, 0.03, DARK],
  ]);
  const ears = [-1, 1].map((side) => painted(new ConeGeometry(0.07, 0.24, 6).translate(side * 0.1, 1.36, 1.86), PALE));
  const eyes = [-1, 1].map((side) =>
    painted(new SphereGeometry(0.05, 8, 6).translate(side * 0.17, 1.08, 2.03), '#0c0806'),
  );
  return join(body, mane, ...ears, ...eyes);
}

/**
 * Starts at the origin, which makes the root of the tail the point it swings about.
 */
const tail = () =>
  loft([
    [0, 0, 0, 0.07, 0.07, DARK],
    [0, -0.1, -0.35, 0.13, 0.13, DARK],
    [0, -0.35, -0.8, 0.13, 0.13, DARK],
    [0, -0.62, -1.1, 0.03, 0.03, DARK],
  ]);

/**
 * Moved down so that its top is at the origin, where the hip turns it. It ends at about -0.75,
 * just where the knee joint hangs.
 */
const thigh = () => painted(new CylinderGeometry(0.2, 0.1, 0.78, 8).translate(0, -0.36, 0), SHADE, PALE);

const shin = () =>
  join(
    painted(new CylinderGeometry(0.095, 0.06, 0.62, 7).translate(0, -0.3, 0), SHADE, PALE),
    painted(new CylinderGeometry(0.085, 0.12, 0.16, 8).translate(0, -0.66, 0.02), DARK),
  );

/** From the shoulder down to the reins. */
const arm = (side: number, colour: string) =>
  loft([
    [side * 0.22, 0.34, 0.3, 0.07, 0.07, colour],
    [side * 0.27, 0.12, 0.48, 0.07, 0.07, colour],
    [side * 0.14, 0.08, 0.75, 0.05, 0.05, '#f0c9a4'],
  ]);

/** The rider without the arm on the near side, which is free to wave. */
function jockey(seat: number): BufferGeometry {
  const { colour, trim } = silksOf(seat);
  const back = loft([
    [0, 0, -0.3, 0.2, 0.2, '#f4f1ea'],
    [0, 0.14, -0.05, 0.24, 0.22, colour],
    [0, 0.22, 0.12, 0.25, 0.23, trim],
    [0, 0.32, 0.3, 0.26, 0.22, colour],
    [0, 0.42, 0.5, 0.12, 0.12, colour],
  ]);
  // Only the far arm is part of this shape. The near one is a mesh of its own in `Horse`, so that
  // it can be hidden while the winner holds the cup.
  const parts = [back, arm(1, colour)];
  for (const side of [-1, 1]) {
    parts.push(
      loft([
        [side * 0.2, -0.02, -0.22, 0.11, 0.11, '#f4f1ea'],
        [side * 0.46, -0.12, 0.14, 0.1, 0.1, '#f4f1ea'],
        [side * 0.5, -0.42, -0.08, 0.08, 0.08, '#151515'],
        [side * 0.52, -0.56, 0.06, 0.06, 0.05, '#151515'],
      ]),
    );
  }
  const head = painted(new SphereGeometry(0.15, 10, 8).translate(0, 0.56, 0.6), '#f0c9a4');
  // The sphere is cut off at 1.75 radians from its top, a little below the middle, which leaves
  // the face free.
  const helmet = painted(new SphereGeometry(0.2, 12, 8, 0, 2 * Math.PI, 0, 1.75).translate(0, 0.6, 0.56), trim);
  const peak = painted(new CylinderGeometry(0.15, 0.15, 0.03, 10).translate(0, 0.6, 0.74), colour);
  return join(...parts, head, helmet, peak);
}

/** The cloth under the saddle, with the number on both flanks. */
function cloth(seat: number): Mesh {
  const { colour, trim } = silksOf(seat);
  const map = new Painting(220, 140).paint((pen, width, height) => {
    pen.fillStyle = colour;
    pen.fillRect(0, 0, width, height);
    pen.fillStyle = trim;
    pen.fillRect(0, height * 0.86, width, height * 0.07);
    heavyText(pen, String(seat + 1), width / 2, height * 0.46, height * 0.94, trim, false);
  });
  // Each plane is turned about its own centre first and moved out to its flank afterwards; the
  // other way round, the turn would swing it away from the horse.
  const flanks = [-1, 1].map((side) =>
    new PlaneGeometry(1.3, 0.82)
      .rotateX(-0.12)
      .rotateY((side * Math.PI) / 2)
      .translate(side * 0.55, 0.04, -0.05),
  );
  return new Mesh(mergeGeometries(flanks), new MeshBasicMaterial({ map, side: 2 }));
}

/** What the winner is given: a wreath round the neck, and a cup that the jockey holds up. */
class Honours extends Group {
  readonly #arm = new Group();

  constructor(seat: number) {
    super();
    const petals = ['#e0303f', '#ffffff', '#ffd400'];
    // Flowers every 15 degrees form a ring of 0.44 by 0.56, every second one set forward by 0.05.
    // As 24 divides by three, the colours also alternate where the ring closes.
    const wreath = range(0, 23).map((flower) => {
      const angle = (flower * Math.PI) / 12;
      const at = [0.44 * Math.sin(angle), 0.56 * Math.cos(angle), 0.05 * (flower % 2)] as const;
      return painted(new SphereGeometry(0.12, 7, 5).translate(...at), petals[flower % 3] ?? '#ffffff');
    });
    const flowers = new Mesh(join(...wreath), new MeshLambertMaterial({ vertexColors: true }));
    flowers.position.set(0, 0.3, 1.06);
    flowers.rotation.x = 0.75;
    const { colour } = silksOf(seat);
    const sleeve = loft([
      [0, 0, 0, 0.08, 0.08, colour],
      [0, 0.28, 0.03, 0.075, 0.075, colour],
      [0, 0.5, 0.05, 0.06, 0.06, '#f0c9a4'],
      [0, 0.58, 0.05, 0.06, 0.06, '#f0c9a4'],
    ]);
    const cup = goldCup(0.62);
    cup.position.set(0, 0.54, 0.05);
    // About where the shoulder of the hidden near arm is, so that the raised one seems to grow
    // from the same place.
    this.#arm.position.set(-0.24, 1.12, 0.36);
    this.#arm.add(new Mesh(sleeve, flowers.material), cup);
    this.add(flowers, this.#arm);
  }

  wave(t: number): void {
    // The two swings have different speeds, so the movement doesn't look mechanical. The sideways
    // lean stays between 0.02 and 0.42, always to the near side.
    this.#arm.rotation.set(0.1 * Math.sin(5 * t), 0, 0.22 + 0.2 * Math.sin(3.4 * t));
  }
}

/** Whether there is room for name plates, and for names on them. */
interface Plates {
  tagged: boolean;
  named: boolean;
}

interface Label {
  player: string;
  horse: string;
}

/**
 * One horse as a set of joints, along with the parts that are its own: rider, cloth, honours and
 * tags. Trunk, tail and legs are not drawn here: `body`, `tail`, `hips` and `knees` are empty
 * objects whose positions `Field` copies into its shared meshes.
 */
class Horse extends Group {
  readonly body = new Object3D();
  readonly tail = new Object3D();
  readonly hips: Object3D[] = [];
  readonly knees: Object3D[] = [];
  readonly #rider: Mesh;
  readonly #rein: Mesh;
  readonly #honours: Honours;
  /**
   * Two plates are kept painted, a long one with the name and a short one without, and `#name`
   * shows one at most.
   */
  readonly #tag = new Painting(700, 140);
  readonly #chip = new Painting(300, 140);
  readonly #card: Sprite;
  readonly #mark: Sprite;
  #lit = false;

  constructor(readonly seat: number) {
    super();
    // Turns the body's +z to the track's +x. Within the horse, z therefore runs along the track,
    // and negative x is the near side.
    this.rotation.y = Math.PI / 2;
    this.#rider = new Mesh(jockey(seat), new MeshLambertMaterial({ vertexColors: true }));
    this.#rider.castShadow = true;
    this.#rider.position.set(0, 0.72, 0.05);
    this.#rein = new Mesh(arm(-1, silksOf(seat).colour), this.#rider.material);
    this.#rider.add(this.#rein);
    this.tail.position.set(0, 0.25, -1.25);
    this.#honours = new Honours(seat);
    this.body.add(this.tail, this.#rider, cloth(seat), this.#honours);
    // The order is fixed: fore legs first, then hind legs, each pair with the far side first.
    // `BEATS` and the `leg < 2` test in `follow` count on it.
    for (const [along, side] of [
      [0.78, 1],
      [0.78, -1],
      [-0.85, 1],
      [-0.85, -1],
    ] as const) {
      const hip = new Object3D();
      const knee = new Object3D();
      hip.position.set(side * 0.27, -0.22, along);
      knee.position.y = -0.74;
      // The knee hangs on the hip, so a swing of the thigh carries the shin with it.
      hip.add(knee);
      this.body.add(hip);
      this.hips.push(hip);
      this.knees.push(knee);
    }
    this.#card = card(this.#tag, TAG.high, true);
    this.#mark = card(this.#chip, TAG.high, true);
    this.add(this.body, this.#card, this.#mark);
  }

  hideTag(): void {
    // Holds only until the next `follow`, which decides anew what is visible.
    this.#card.visible = this.#mark.visible = false;
  }

  tag({ player, horse }: Label, aim: string, lit: boolean): void {
    const { colour, trim } = silksOf(this.seat);
    // Without a player's name the horse's own name is shown.
    const text = cutName(player || horse, 11).toUpperCase();
    this.#lit = lit;
    const ink = lit ? '#1a1405' : '#ffffff';
    // Measures from the canvas's own width, so that the long and the short plate can share it.
    const plate = (pen: Pen, width: number, height: number) => {
      pen.beginPath();
      pen.roundRect(6, 10, width - 12, height - 20, 56);
      pen.fillStyle = lit ? '#ffd400' : 'rgba(14, 20, 18, 0.86)';
      pen.fill();
      pen.beginPath();
      pen.arc(72, height / 2, 55, 0, 2 * Math.PI);
      pen.fillStyle = colour;
      pen.strokeStyle = trim;
      pen.lineWidth = 9;
      pen.fill();
      pen.stroke();
      heavyText(pen, String(this.seat + 1), 72, height / 2 + 4, 80, trim, false);
      // Words such as OUTER get small letters, while numbers of up to two digits and the tick get
      // large ones.
      heavyText(pen, aim, width - 88, height / 2 + 4, aim.length > 2 ? 42 : 88, lit ? '#1a1405' : '#ffd400', false);
    };
    this.#chip.show(`${aim}|${lit}`, plate);
    // The key holds all that can change in the picture; number and silks are fixed by the seat.
    // Anything new that varies on the plate belongs in the key too.
    this.#tag.show(`${text}|${aim}|${lit}`, (pen, width, height) => {
      plate(pen, width, height);
      const room = aim.length > 2 ? 350 : 400;
      // The name's space starts at 145, right of the numbered disc, and is 50 narrower when the
      // aim is a word.
      fittedText(pen, text, 145 + room / 2, height / 2 + 4, { px: 62, width: room, fill: ink, outline: false });
    });
  }

  /** As large in every lane, although the near ones are nearer. */
  #name({ x }: Mount, race: Race, edge: number, { tagged, named }: Plates): void {
    // No plates on the setup screen or during the lap of honour.
    const racing = tagged && race.winner === null && !race.parading;
    this.#card.visible = racing && named;
    this.#mark.visible = racing && !named;
    const shown = named ? this.#card : this.#mark;
    const width = race.width(this.seat);
    const high = TAG.high * width * (this.#lit ? TAG.lit : 1);
    // Keeps the canvas's proportions: 5.25 / 1.05 is 5, as is 700 / 140, and the short plate
    // matches 300 / 140 in the same way.
    shown.scale.set((high * (named ? TAG.named : TAG.short)) / TAG.high, high, 1);
    // Puts the plate's left side on the edge of the picture. The plate is a child of the horse, so
    // the horse's x is taken off again and the plate stays put while the horse moves.
    shown.position.set(0, TAG.y, race.inLane(this.seat, edge) + shown.scale.x / 2 - x);
  }

  honour(on: boolean, t: number): void {
    // The near arm on the reins gives way to the one with the cup, or the rider would have three.
    this.#rein.visible = !on;
    this.#honours.visible = on;
    if (on) this.#honours.wave(t);
  }

  follow(mount: Mount, race: Race, edge: number, plates: Plates): void {
    const { phase, surge, x } = mount;
    const z = race.z(this.seat);
    this.#name(mount, race, edge, plates);
    this.honour(race.winner === this.seat, race.t);
    const stride = 0.9 + 0.2 * surge;
    this.position.set(x, 0, z);
    // The absolute sine lifts the body twice in each cycle of the phase, higher in a run: `stride`
    // goes from 0.9 to 1.1 with the surge.
    this.body.position.y = BODY_Y + 0.22 * stride * Math.abs(Math.sin(phase)) * 0.8;
    this.body.rotation.x = -0.06 * stride * Math.sin(phase) + 0.05 * surge;
    this.#rider.position.y = 0.72 - 0.1 * Math.abs(Math.sin(phase + 0.6));
    this.tail.rotation.x = 0.35 + 0.15 * Math.sin(2 * phase);
    for (let leg = 0; leg < BEATS.length; leg++) {
      // The hind legs are about half a cycle behind the fore legs, and within a pair one leg
      // follows the other by 0.35.
      const beat = phase + (BEATS[leg] ?? 0);
      // Cut off at zero, so the knee folds backwards only. It runs 1.2 radians ahead of the hip's
      // swing.
      const bend = 1.15 * stride * Math.max(0, Math.sin(beat + 1.2));
      const [hip, knee] = [this.hips[leg], this.knees[leg]];
      if (hip) hip.rotation.x = -0.75 * stride * Math.sin(beat);
      if (knee) knee.rotation.x = leg < 2 ? bend : bend * 0.9;
    }
  }
}

/**
 * Draws the coats of all horses with four instanced meshes, one for each kind of part, while the
 * `Horse` objects supply the positions. Instance matrices are taken from world matrices, so this
 * group itself must stay unmoved and unscaled, or its transform would count twice.
 */
export class Field extends Group {
  /**
   * Has to stand above the meshes, whose `#copies` calls already use it.
   */
  readonly #coat = new MeshLambertMaterial({ vertexColors: true });
  readonly #trunks = this.#copies(trunk(), 1);
  readonly #tails = this.#copies(tail(), 1);
  readonly #thighs = this.#copies(thigh(), 4);
  readonly #shins = this.#copies(shin(), 4);
  readonly #stable = range(0, MOST - 1).map((seat) => new Horse(seat));

  constructor() {
    super();
    this.add(this.#trunks, this.#tails, this.#thighs, this.#shins, ...this.#stable);
    const coat = new Color();
    for (const { seat } of this.#stable) {
      // One colour object serves all horses, since its values are copied into the buffers. The
      // coat is brightened by a quarter before it multiplies the shapes' own colours.
      coat.set(silksOf(seat).coat).multiplyScalar(1.25);
      this.#trunks.setColorAt(seat, coat);
      this.#tails.setColorAt(seat, coat);
      for (const leg of range(0, 3)) {
        // Legs lie four to a seat: leg 3 of seat 2 is instance 11. `follow` must use the same
        // numbering, or legs would get another horse's coat.
        this.#thighs.setColorAt(4 * seat + leg, coat);
        this.#shins.setColorAt(4 * seat + leg, coat);
      }
    }
  }

  tag(labels: readonly Label[], { mounts, active }: Race): void {
    for (const { seat, to } of mounts) {
      // Goes by where the horse is heading, not by where it is seen, so the plate shows the new
      // target while the run is still going on. On parade there is no aim.
      const aim = active < 0 ? '' : to >= STEPS ? '✓' : stepLabel(to);
      const label = labels[seat];
      if (label) this.#stable[seat]?.tag(label, aim, seat === active);
    }
  }

  /** For pictures. */
  hideTags(): void {
    for (const horse of this.#stable) horse.hideTag();
  }

  /** `edge` is where the picture begins on the left. */
  follow(race: Race, edge: number, plates: Plates): void {
    const { mounts } = race;
    for (const horse of this.#stable) {
      const { seat, hips, knees } = horse;
      const mount = mounts[seat];
      horse.visible = !!mount;
      if (!mount) continue;
      horse.follow(mount, race, edge, plates);
      // The joints have just been moved, and their world matrices must be worked out before they
      // are copied below; otherwise the coats would trail behind their riders.
      horse.updateMatrixWorld(true);
      this.#trunks.setMatrixAt(seat, horse.body.matrixWorld);
      this.#tails.setMatrixAt(seat, horse.tail.matrixWorld);
      for (let leg = 0; leg < BEATS.length; leg++) {
        const [hip, knee] = [hips[leg], knees[leg]];
        if (hip) this.#thighs.setMatrixAt(4 * seat + leg, hip.matrixWorld);
        if (knee) this.#shins.setMatrixAt(4 * seat + leg, knee.matrixWorld);
      }
    }
    // Seats are filled from 0 upwards, so a count is enough to leave out the horses that aren't in
    // the race, whose old matrices remain in the buffers.
    this.#send(this.#trunks, mounts.length);
    this.#send(this.#tails, mounts.length);
    this.#send(this.#thighs, 4 * mounts.length);
    this.#send(this.#shins, 4 * mounts.length);
  }

  #send(mesh: InstancedMesh, count: number): void {
    mesh.count = count;
    // Without this flag the new matrices would not reach the graphics card.
    mesh.instanceMatrix.needsUpdate = true;
  }

  #copies(shape: BufferGeometry, each: number): InstancedMesh {
    const mesh = new InstancedMesh(shape, this.#coat, MOST * each);
    mesh.castShadow = true;
    // The instances move while the bounds used for culling don't follow them, so horses could
    // vanish while in view.
    mesh.frustumCulled = false;
    return mesh;
  }
}
