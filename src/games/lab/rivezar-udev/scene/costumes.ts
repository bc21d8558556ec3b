/*
 * Builds the extra parts that tell the beasties apart, in the body's own space, and hangs them on
 * the toad. Each builder returns painted pieces, which are merged into one mesh the first time
 * that costume is worn and then kept for later. All costumes share one material, so the colours
 * have to come from the vertices. Every frame the whole group is shifted by the jelly's wobble at
 * the head, so it moves as one stiff piece.
 */
import {
  type BufferGeometry,
  CapsuleGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  MeshStandardMaterial,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { merged } from '../../../scene/shapes';
import { type Jelly, wobbleAt } from './jelly';

/** The middle of the head, between the eyes. */
const HEAD = new Vector3(0, 4.55, 0.75);

/**
 * Builds each side separately, with `side` flipping the offsets and leans. Scaling by -1 would
 * turn the faces inside out instead.
 */
const both = (shape: (side: 1 | -1) => BufferGeometry[]): BufferGeometry[] => [...shape(1), ...shape(-1)];

/** A knight's plumed helmet, and a beak. */
function goose(): BufferGeometry[] {
  // A cone points up, so it is turned to face forward first; after that, scaling y flattens the
  // beak rather than shortening it.
  const beak = (y: number, height: number) =>
    painted(
      new ConeGeometry(1, 1.9, 20)
        .rotateX(Math.PI / 2)
        .scale(1.15, height, 1)
        .translate(0, y, 3.1),
      '#e0700c',
      '#ffa32e',
    );
  const helmet = new SphereGeometry(0.82, 20, 10, 0, 2 * Math.PI, 0, Math.PI / 2);
  // Six feathers, thinner and leaning further back each time. The drop grows with the square,
  // which bends the row into an arc: the first sits at y 5.75, the last at 4.5.
  const plume = range(0, 5).map((feather) =>
    painted(
      new CapsuleGeometry(0.24 - 0.02 * feather, 0.5, 4, 10)
        .rotateX(-0.5 - 0.32 * feather)
        .translate(0, 5.75 - 0.05 * feather * feather, 1 - 0.42 * feather),
      '#a81f26',
      '#ff5a4a',
    ),
  );
  return [
    beak(3.28, 0.42),
    beak(2.86, 0.26),
    painted(helmet.translate(0, 4.62, 1), '#7f8f9a', '#f2f7fb'),
    painted(new TorusGeometry(0.83, 0.09, 8, 24).rotateX(Math.PI / 2).translate(0, 4.66, 1), '#e0a93a', '#ffe08a'),
    ...plume,
  ];
}

/** A wedge of cheese for a crown, and golden locks with some mould in them. */
function cheese(): BufferGeometry[] {
  // Three sides make the cylinder a triangular wedge.
  const wedge = new CylinderGeometry(1.15, 1.15, 0.75, 3).scale(1, 1, 0.8).translate(0, 5.15, 1);
  const holes = [
    [0.34, 5.2, 1.75],
    [-0.3, 5.02, 1.78],
    [0.0, 5.38, 1.9],
  ].map(([x = 0, y = 0, z = 0]) => painted(new SphereGeometry(0.13, 10, 8).translate(x, y, z), '#c98a14', '#d99a1e'));
  // The curls shrink from 0.48 to 0.33 as they hang down and outwards; the fourth is the mouldy
  // one.
  const locks = both((side) =>
    range(0, 5).map((curl) =>
      painted(
        new SphereGeometry(0.48 - 0.03 * curl, 12, 10).translate(side * (2.65 + 0.12 * curl), 4.35 - 0.55 * curl, 1),
        curl === 3 ? '#4f8f7a' : '#d98f10',
        curl === 3 ? '#9fd8c0' : '#ffe27a',
      ),
    ),
  );
  return [painted(wedge, '#f0b21e', '#ffe36a'), ...holes, ...locks];
}

/** A dented lid, and a dragon's spikes all down its back. */
function bin(): BufferGeometry[] {
  const lid = new CylinderGeometry(0.5, 1.3, 0.36, 24).rotateZ(0.16).translate(0, 5.05, 1);
  const handle = new TorusGeometry(0.24, 0.07, 8, 14, Math.PI).rotateZ(0.16).translate(-0.03, 5.22, 1);
  // Squared and straight drops together follow the back: from y 5 at the first spike to 2.25 at
  // the last, 2.5 further behind.
  const spikes = range(0, 5).map((spike) =>
    painted(
      new ConeGeometry(0.36, 0.95, 6)
        .rotateX(-0.35 - 0.2 * spike)
        .translate(0, 5.0 - 0.09 * spike * spike - 0.1 * spike, -0.55 - 0.5 * spike),
      '#b0301c',
      '#ffb03a',
    ),
  );
  const horns = both((side) => [
    painted(new ConeGeometry(0.2, 0.9, 8).rotateZ(-side * 0.5).translate(side * 2.35, 5.25, 0.6), '#8a7a6a', '#fff3d6'),
  ]);
  return [painted(lid, '#7d8b96', '#dfe9ef'), painted(handle, '#5d6b76', '#8d9ba6'), ...spikes, ...horns];
}

/** Ears, whiskers, a pink nose and a tail. */
function cat(): BufferGeometry[] {
  const ears = both((side) => {
    // The quarter turn puts a flat side of the four-sided cone to the front. It must come before
    // the flattening, which would otherwise squash it corner first. The smaller pink ear sits a
    // little further forward so that it shows.
    const ear = (size: number, z: number) =>
      new ConeGeometry(0.62 * size, 1.35 * size, 4)
        .rotateY(Math.PI / 4)
        .scale(1, 1, 0.45)
        .rotateZ(-side * 0.38)
        .translate(side * 2.35, 5.35, z);
    return [painted(ear(1, 0.45), '#c9691a', '#ffae5a'), painted(ear(0.62, 0.66), '#ff9ab0', '#ffc4d0')];
  });
  // Rows run from -1 to 1, and the angle changes with the row, so the top whiskers rise outwards
  // and the bottom ones droop.
  const whiskers = both((side) =>
    range(-1, 1).map((row) =>
      painted(
        new CylinderGeometry(0.035, 0.012, 1.9, 5)
          .rotateZ(-side * (Math.PI / 2 - 0.16 * row))
          .translate(side * 3.0, 2.95 + 0.28 * row, 2.35),
        '#ffffff',
        '#ffffff',
      ),
    ),
  );
  const nose = new SphereGeometry(0.26, 12, 10).scale(1.25, 0.85, 0.8).translate(0, 3.42, 2.5);
  // An arc of 3.6 radians, a little more than half a ring.
  const tail = new TorusGeometry(1.5, 0.36, 10, 20, 3.6).rotateZ(-0.4).translate(3.6, 2.8, -2.4);
  return [...ears, ...whiskers, painted(nose, '#e0507a', '#ff9ab8'), painted(tail, '#c9691a', '#ffae5a')];
}

/**
 * Indexed by the same number as the skins in `Beastie.become`, so the two lists must keep the same
 * order.
 */
const COSTUMES = [null, goose, cheese, bin, cat];

/** What sets the Trail's beasties apart: all of them are the same toad underneath. */
export class Costume extends Group {
  readonly #made = new Map<number, Group>();
  readonly #material = new MeshStandardMaterial({ vertexColors: true, roughness: 0.45 });
  readonly #sway = new Vector3();

  wear(beastie: number): void {
    // Hides them all first, so at most one shows, and a number with no costume leaves the toad
    // bare.
    for (const costume of this.#made.values()) costume.visible = false;
    const make = COSTUMES[beastie];
    if (!make) return;
    const costume = this.#made.get(beastie) ?? new Group().add(merged(make(), this.#material));
    this.#made.set(beastie, costume);
    costume.visible = true;
    this.add(costume);
  }

  update(jelly: Jelly): void {
    // The pieces don't bend with the skin: even the tail follows the wobble measured at the head.
    this.position.copy(wobbleAt(this.#sway, HEAD, jelly));
  }
}
