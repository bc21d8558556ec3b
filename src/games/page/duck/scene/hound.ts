/*
 * Builds a dog from merged, vertex-coloured shapes and poses it on each call of follow from the
 * flock's state and a running time. The constructor makes the parts once, with a cup and three
 * birds it may hold up, and later calls just move, turn, show or hide them. While no show is on,
 * follow hands over to #watch, which lets the dog peek and look at a duck; otherwise dog.mood and
 * dog.ducks pick the pose. Both paths set the visibility of the dog, its arms, the cup and the
 * birds, so nothing is left over from the other path.
 */
import { Group, Mesh, MeshLambertMaterial, SphereGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp } from '../../../../common/numbers';
import { goldCup } from '../../../scene/cup';
import { loft, painted, type Section } from '../../../scene/loft';
import type { Flock } from '../flock';
import { Bird } from './bird';

/** Where it stands while it hides, and how far it comes up. */
const FOOT = { down: -2.9, rise: 3.9 };
const BROWN = '#9a5b2c';
const DARK = '#6d3c1b';
const WHITE = '#f6ead6';

/**
 * The squash comes before the move, or it would shrink the height too: a brow at y 0.6 with squash
 * 0.4 would land at 0.24.
 */
const ball = (x: number, y: number, z: number, r: number, colour: string, squash = 1) =>
  painted(new SphereGeometry(r, 12, 9).scale(1, squash, 1).translate(x, y, z), colour);

/**
 * mergeGeometries needs shapes that agree on having an index and on their attributes. So indexed
 * ones are unrolled and the uv is dropped, which turns several shapes into one mesh with one
 * material.
 */
const piece = (material: MeshLambertMaterial, ...shapes: ReturnType<typeof loft>[]) => {
  const mesh = new Mesh(
    mergeGeometries(shapes.map((shape) => (shape.index ? shape.toNonIndexed() : shape).deleteAttribute('uv'))),
    material,
  );
  mesh.castShadow = true;
  return mesh;
};

/** An upright body part, from its foot to its top. */
const standing = (sections: readonly Section[]) => loft(sections, { around: 14 });

/** The dog that comes up behind the reeds, to laugh or to show what it fetched. */
export class Hound extends Group {
  readonly #head = new Group();
  readonly #jaw = new Group();
  readonly #ears: Group[] = [];
  readonly #arms: Group[] = [];
  readonly #catch: Bird[];
  readonly #cup = goldCup(1.3);

  constructor() {
    super();
    const fur = new MeshLambertMaterial({ vertexColors: true });
    const chest = standing([
      [0, -1.6, 0, 0.7, 0.55, BROWN],
      [0, -0.8, 0.02, 0.85, 0.62, WHITE],
      [0, 0, 0.02, 0.72, 0.55, WHITE],
      [0, 0.55, 0, 0.42, 0.4, BROWN],
      [0, 0.9, -0.02, 0.3, 0.3, BROWN],
    ]);
    const collar = standing([
      [0, 0.5, 0, 0.3, 0.28, '#c8302a'],
      [0, 0.52, 0, 0.5, 0.47, '#c8302a'],
      [0, 0.7, 0, 0.44, 0.42, '#c8302a'],
      [0, 0.72, 0, 0.3, 0.28, '#c8302a'],
    ]);
    this.add(piece(fur, chest, collar, ball(0, 0.42, 0.5, 0.12, '#f2c14e')));

    const skull = loft(
      [
        [0, 0.1, -0.6, 0.2, 0.2, BROWN],
        [0, 0.2, -0.28, 0.56, 0.5, BROWN],
        [0, 0.22, 0.1, 0.62, 0.54, BROWN],
        [0, 0.1, 0.38, 0.5, 0.42, BROWN],
        [0, -0.12, 0.52, 0.36, 0.27, WHITE],
        [0, -0.17, 0.82, 0.31, 0.21, WHITE],
        [0, -0.15, 1.02, 0.16, 0.1, WHITE],
      ],
      { around: 14 },
    );
    const face = [ball(0, -0.02, 1.02, 0.14, '#231711', 0.72)];
    for (const side of [-1, 1]) {
      // The pupil reaches z 0.645 (0.57 + 0.075) and the white ends at 0.61, so the pupil shows in
      // front of it.
      face.push(
        ball(side * 0.25, 0.3, 0.46, 0.15, '#ffffff', 1.15),
        ball(side * 0.23, 0.3, 0.57, 0.075, '#17110d', 1.2),
      );
      face.push(ball(side * 0.28, 0.6, 0.38, 0.13, DARK, 0.4));
    }
    this.#head.position.set(0, 1.3, 0.1);
    this.#head.add(piece(fur, skull, ...face), this.#jaw);
    // The jaw hangs in the head's group with its hinge at this point, so it turns with the head
    // and opens by rotation.x alone.
    this.#jaw.position.set(0, -0.3, 0.42);
    this.#jaw.add(
      piece(
        fur,
        loft([
          [0, -0.04, 0, 0.28, 0.07, WHITE],
          [0, -0.05, 0.35, 0.24, 0.08, WHITE],
          [0, -0.02, 0.58, 0.12, 0.05, WHITE],
        ]),
        loft([
          [0, 0.03, 0.1, 0.14, 0.05, '#e8707a'],
          [0, 0.03, 0.45, 0.15, 0.05, '#e8707a'],
          [0, -0.06, 0.68, 0.1, 0.03, '#e8707a'],
        ]),
      ),
    );
    // The left side, at negative x, is built first. Index 0 of #ears and #arms is therefore x < 0
    // and index 1 is x > 0, which follow relies on for its signs. Each group sits at the joint, so
    // a rotation swings the part from its root.
    for (const side of [-1, 1]) {
      const ear = new Group();
      ear.position.set(side * 0.5, 0.42, 0);
      ear.add(
        piece(
          fur,
          loft([
            [0, 0, 0, 0.1, 0.12, DARK],
            [side * 0.16, -0.35, 0.05, 0.1, 0.27, DARK],
            [side * 0.18, -0.85, 0.08, 0.09, 0.3, DARK],
            [side * 0.14, -1.08, 0.08, 0.04, 0.12, DARK],
          ]),
        ),
      );
      this.#head.add(ear);
      this.#ears.push(ear);

      const arm = new Group();
      arm.position.set(side * 0.7, 0.1, 0.15);
      arm.add(
        piece(
          fur,
          loft([
            [0, 0, 0, 0.2, 0.2, BROWN],
            [side * 0.22, 0.5, 0.14, 0.17, 0.17, BROWN],
            [side * 0.3, 0.95, 0.24, 0.19, 0.19, WHITE],
            [side * 0.3, 1.2, 0.26, 0.17, 0.17, WHITE],
            [side * 0.3, 1.3, 0.26, 0.05, 0.05, WHITE],
          ]),
        ),
      );
      this.add(arm);
      this.#arms.push(arm);
    }
    this.add(this.#head);
    // A bird's index here equals its place in the wave, which is how follow finds it in dog.ducks.
    this.#catch = [0, 1, 2].map((place) => {
      const bird = new Bird(place);
      bird.scale.setScalar(0.5);
      this.add(bird);
      return bird;
    });
    // The same point as the paw's section at height 1.2, in the arm's own space, so the cup swings
    // with that arm.
    this.#cup.position.set(0.3, 1.2, 0.26);
    this.#arms[1]?.add(this.#cup);
    this.scale.setScalar(1.2);
    this.visible = false;
  }

  /** Behind the reeds, with its eyes on a duck. */
  #watch({ peek, watched }: Flock, t: number): void {
    this.visible = peek > 0.02;
    this.position.y = FOOT.down + FOOT.rise * peek + 0.04 * Math.sin(t * 3);
    const { x, y } = watched ?? { x: 0, y: 3 };
    const { rotation } = this.#head;
    // Each call covers 8% of the way that is left, so the head glides. A duck at x 3.5 asks for a
    // turn of 0.5, and from 0 the first call gives 0.04. It also eases out of the last show's
    // pose, as rotation is the head's live object.
    rotation.y += (clamp(x / 7, -0.9, 0.9) - rotation.y) * 0.08;
    rotation.x += (-clamp((y - 2) / 12, 0, 0.5) - rotation.x) * 0.08;
    this.#jaw.rotation.x = 0.12;
    this.#cup.visible = false;
    for (const arm of this.#arms) arm.visible = false;
    for (const bird of this.#catch) bird.visible = false;
    for (const ear of this.#ears) ear.rotation.z = 0;
  }

  follow(flock: Flock, t: number): void {
    const { dog, dogUp, peek } = flock;
    if (!dog || !dogUp) {
      this.#watch(flock, t);
      return;
    }
    // The higher of the two keeps the dog from dropping when a show starts while it peeks: peek
    // 0.3 with dogUp 0.1 stays at 0.3.
    const up = Math.max(peek, dogUp);
    this.visible = true;
    const laughs = dog.mood === 'laughs';
    // Runs from 0 to 1 about 3.5 times a second, and drives bounce, head, jaw and ears together so
    // that a laugh stays in step.
    const ha = Math.abs(Math.sin(t * 11));
    this.position.y = FOOT.down + FOOT.rise * up + (laughs ? 0.08 * ha : 0.05 * Math.sin(t * 5));
    this.#head.rotation.set(
      laughs ? 0.02 - 0.14 * ha : 0.08,
      laughs ? 0.28 * Math.sin(t * 5.5) : 0.16 * Math.sin(t * 2),
      0,
    );
    this.#jaw.rotation.x = laughs ? 0.3 + 0.4 * ha : 0.35;
    // The opposite signs swing both ears outward.
    for (const [side, ear] of this.#ears.entries())
      ear.rotation.z = (side ? 1 : -1) * (0.12 + (laughs ? 0.3 * ha : 0.05));
    const wins = dog.mood === 'cup';
    this.#cup.visible = wins;
    for (const [side, arm] of this.#arms.entries()) {
      arm.visible = !laughs;
      // Its free paw waves.
      arm.rotation.z = (side ? -1 : 1) * (wins && !side ? 0.2 + 0.35 * Math.sin(t * 7) : 0.12 * Math.sin(t * 5));
    }
    for (const [place, bird] of this.#catch.entries()) {
      // The order in dog.ducks picks the spot, not the place itself. With ducks [2, 0], bird 2
      // hangs at 1, bird 0 at -1, and bird 1 is hidden.
      const shown = dog.ducks.indexOf(place);
      bird.visible = shown >= 0;
      if (shown >= 0) bird.hang([1, -1, 0][shown] ?? 0);
    }
  }
}
