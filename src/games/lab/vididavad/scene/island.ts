/*
 * Builds a lighthouse on an island as one mesh, with a glow at the lamp that pulses. Each part
 * gets its colour in its vertices before the merge, which lets a single material paint them all.
 * After construction only the glow's opacity changes.
 */
import {
  CylinderGeometry,
  Group,
  IcosahedronGeometry,
  LatheGeometry,
  type Mesh,
  MeshLambertMaterial,
  SphereGeometry,
  Vector2,
} from 'three';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { merged } from '../../../scene/shapes';

const SAND = '#f0d9a0';
const RED = '#d93a2e';
const WHITE = '#fbf6ea';

/**
 * Profiles run from the low outer rim up to the axis. Listed the other way round, the faces would
 * turn inwards and the default one-sided material would not show them.
 */
const turned = (profile: readonly (readonly [radius: number, y: number])[], sides: number) =>
  new LatheGeometry(
    profile.map(([radius, y]) => new Vector2(radius, y)),
    sides,
  );

function land(): Mesh {
  const beach = painted(
    turned(
      [
        [0.99, -0.05],
        [0.93, 0.07],
        [0.7, 0.14],
        [0, 0.17],
      ],
      28,
    ),
    SAND,
  );
  const rocks = [
    [0.55, 0.12, 0.35, 0.2],
    [0.72, 0.08, 0.1, 0.13],
    [-0.58, 0.1, -0.3, 0.19],
    [-0.4, 0.12, 0.5, 0.12],
  ].map(([x = 0, y = 0, z = 0, size = 0]) => painted(new IcosahedronGeometry(size, 0).translate(x, y, z), '#a89a8c'));
  const bushes = [
    [-0.62, 0.22, 0.12, 0.2],
    [-0.45, 0.2, -0.02, 0.15],
    [0.5, 0.2, -0.42, 0.19],
  ].map(([x = 0, y = 0, z = 0, size = 0]) => painted(new IcosahedronGeometry(size, 1).translate(x, y, z), '#4f9a45'));
  // Each drum starts at the radius where the one below ends, so the tower tapers without steps:
  // band 0 goes from 0.31 to 0.288, band 4 ends at 0.2. Their tops reach 1.34, just inside the
  // gallery's underside at 1.335.
  const bands = [0, 1, 2, 3, 4].map((band) => {
    const [low, high] = [0.31 - 0.022 * band, 0.31 - 0.022 * (band + 1)];
    const drum = new CylinderGeometry(high, low, 0.24, 18).translate(0, 0.26 + 0.24 * band, 0);
    return painted(drum, band % 2 ? WHITE : RED);
  });
  const gallery = painted(new CylinderGeometry(0.31, 0.27, 0.07, 18).translate(0, 1.37, 0), '#35404e');
  const lamp = painted(new CylinderGeometry(0.14, 0.14, 0.2, 12).translate(0, 1.5, 0), '#ffe9a0');
  const cap = painted(
    turned(
      [
        [0.22, 1.6],
        [0.17, 1.7],
        [0.04, 1.8],
        [0, 1.87],
      ],
      14,
    ),
    RED,
  );
  const knob = painted(new SphereGeometry(0.04, 8, 6).translate(0, 1.88, 0), '#f2c14e');
  const paint = new MeshLambertMaterial({ vertexColors: true, flatShading: true });
  return merged([beach, ...rocks, ...bushes, ...bands, gallery, lamp, cap, knob], paint);
}

/** The bull: a sandy island with a lighthouse. */
export class Island extends Group {
  readonly #light = glow('#ffe08a', 2.2);

  constructor() {
    super();
    this.#light.position.y = 1.5;
    this.add(land(), this.#light);
  }

  update(t: number): void {
    // The negative half of the sine is cut off, so the lamp rests at 0.35 for half of each cycle
    // of about 2.9 s and then swells to 0.85.
    this.#light.material.opacity = 0.35 + 0.5 * Math.max(0, Math.sin(2.2 * t));
  }
}
