/*
 * Shapes the serpents once as meshes and then moves them cheaply. A curve and a painted skin make
 * a body, a list of small coloured shapes makes a head, and both kinds of serpent draw on the same
 * helpers. The bodies on the board wind in the vertex shader by a shared clock, while `step`,
 * `glow` and `nod` wait for a caller to turn a head or change its light. The curve that shapes a
 * body is also the way of a lantern that slides down it.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  CatmullRomCurve3,
  Color,
  type ColorRepresentation,
  ConeGeometry,
  Group,
  type IUniform,
  Mesh,
  MeshStandardMaterial,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { type Painting, type Pen, tex } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';
import type { Way } from '../state';
import { serpentCurve } from './path';

interface Skin {
  base: string;
  scale: string;
  belly: string;
  metalness: number;
  emissive: string;
}

const JADE: Skin = { base: '#009a62', scale: '#00502f', belly: '#8ff0c4', metalness: 0.15, emissive: '#002a1a' };
const GOLD: Skin = { base: '#c99512', scale: '#7a5a05', belly: '#ffe08a', metalness: 0.6, emissive: '#3a2a00' };

const RADIUS = 0.42;
const RINGS = 72;
const AROUND = 10;
const REST_GLOW = 0.4;

function paintScales(pen: Pen, width: number, height: number, { base, scale, belly }: Skin): void {
  pen.fillStyle = base;
  pen.fillRect(0, 0, width, height);
  pen.strokeStyle = scale;
  pen.lineWidth = 2.5;
  for (const row of range(0, 7)) {
    // Starts a column early and ends one late, so that a half circle cut by one edge goes on at
    // the other when the picture is tiled.
    for (const column of range(-1, 16)) {
      pen.beginPath();
      pen.arc(16 * column + (row % 2 ? 16 : 8), 16 * row + 8, 8, 0, Math.PI);
      pen.stroke();
    }
  }
  // Drawn last and half clear, so the scales show through the belly.
  pen.globalAlpha = 0.55;
  pen.fillStyle = belly;
  pen.fillRect(0, 54, width, 20);
}

const scalesOf = (skin: Skin, along: number): Painting =>
  tex(256, 128, (pen, width, height) => paintScales(pen, width, height, skin)).tiled(along, 1);

/** How thick the body is, a share of the way from head to tail. */
const girth = (share: number): number =>
  share < 0.06 ? 0.75 + 4 * share : 1 - 0.82 * (Math.max(0, share - 0.25) / 0.75) ** 1.4;

/**
 * Pulls the corners of an even tube toward the centre of their ring by `girth`. A ring has `AROUND
 * + 1` corners because the seam is doubled: corner 25 is in ring 2, so its share is 2 / 72 and its
 * girth about 0.86. The tail ends at 0.18 of the radius.
 */
function bodyOf(curve: CatmullRomCurve3): BufferGeometry {
  const tube = new TubeGeometry(curve, RINGS, RADIUS, AROUND);
  const corners = tube.getAttribute('position');
  const [middle, corner] = [new Vector3(), new Vector3()];
  for (let index = 0; index < corners.count; index++) {
    const share = Math.floor(index / (AROUND + 1)) / RINGS;
    curve.getPointAt(share, middle);
    corner.fromBufferAttribute(corners, index).sub(middle).multiplyScalar(girth(share)).add(middle);
    corners.setXYZ(index, corner.x, corner.y, corner.z);
  }
  // The taper tilts the surface, so the tube's own normals no longer fit.
  tube.computeVertexNormals();
  return tube;
}

/**
 * Squashes the sphere about its own centre before moving it, so `at` remains its centre. Radii up
 * to 0.3 get a coarser mesh.
 */
const ball = (
  radius: number,
  colour: ColorRepresentation,
  at: readonly number[],
  size: readonly number[] = [1, 1, 1],
) =>
  painted(
    new SphereGeometry(radius, radius > 0.3 ? 12 : 8, radius > 0.3 ? 8 : 5).scale(
      size[0] ?? 1,
      size[1] ?? 1,
      size[2] ?? 1,
    ),
    colour,
  ).translate(at[0] ?? 0, at[1] ?? 0, at[2] ?? 0);

/** Lit from within: brighter than any lamp would make them. */
const EYES = new Color('#ffc400').multiplyScalar(2.6);
const GILT = '#f0bd2a';

/** A head that looks along +x, with horns, whiskers and a forked tongue. */
function headShape({ base, belly }: Pick<Skin, 'base' | 'belly'>): BufferGeometry[] {
  // One description gives left and right: `side` flips z and the turns about y, which mirrors the
  // shape.
  const both = [-1, 1].flatMap((side) => [
    ball(0.17, EYES, [0.42, 0.26, 0.36 * side]),
    ball(0.075, '#120a04', [0.53, 0.3, 0.43 * side], [0.6, 1.5, 0.6]),
    ball(0.2, base, [0.3, 0.38, 0.34 * side], [1.5, 0.5, 0.8]),
    ball(0.05, '#12100c', [1.16, 0.08, 0.13 * side]),
    painted(new ConeGeometry(0.1, 0.95, 7).rotateZ(1.05).rotateY(-0.25 * side), GILT).translate(-0.5, 0.58, 0.3 * side),
    painted(new ConeGeometry(0.09, 0.5, 6).rotateZ(1.5).rotateY(-0.7 * side), belly).translate(-0.5, 0.02, 0.62 * side),
    painted(
      new TubeGeometry(
        new CatmullRomCurve3(
          [
            [1.05, -0.02, 0.24],
            [1.3, 0.14, 0.6],
            [1.05, 0.3, 0.98],
            [0.72, 0.2, 1.22],
          ].map(([x = 0, y = 0, z = 0]) => new Vector3(x, y, side * z)),
        ),
        9,
        0.028,
        4,
      ),
      GILT,
    ),
    painted(new BoxGeometry(0.26, 0.025, 0.05).rotateY(0.4 * side), '#e0213f').translate(1.68, -0.12, -0.05 * side),
  ]);
  return [
    ball(0.62, base, [0, 0, 0], [1.5, 0.75, 1]),
    ball(0.4, base, [0.76, -0.02, 0], [1.35, 0.6, 0.88]),
    ball(0.36, belly, [0.62, -0.17, 0], [1.5, 0.45, 0.85]),
    painted(new BoxGeometry(0.5, 0.03, 0.08), '#e0213f').translate(1.35, -0.12, 0),
    ...both,
  ];
}

const headOf = (skin: Skin) => {
  const { metalness, emissive } = skin;
  return merged(headShape(skin), new MeshStandardMaterial({ vertexColors: true, roughness: 0.3, metalness, emissive }));
};

/** Lets a body wind to and fro along its own length. `uv.x` runs from head to tail. */
function winding(material: MeshStandardMaterial, side: Vector3, time: IUniform<number>): MeshStandardMaterial {
  // The uniform is the `time` object itself, so moving it on winds each body that shares it. The
  // shift goes after `begin_vertex`, where `transformed` first exists. Its factor is 0 at the
  // head, which so stays in place, 0.294 at 0.7 of the length and 0.24 at the tail.
  material.onBeforeCompile = (shader) => {
    shader.uniforms.time = time;
    shader.uniforms.side = { value: side };
    shader.vertexShader = `uniform float time;\nuniform vec3 side;\n${shader.vertexShader}`.replace(
      '#include <begin_vertex>',
      `#include <begin_vertex>
      transformed += side * sin(uv.x * 15.0 - time * 2.6) * uv.x * (1.4 - uv.x) * 0.6;`,
    );
  };
  return material;
}

/** A serpent asleep between two stones, its head on the first. */
export class Serpent extends Group {
  /** The way of a lantern that slides down. */
  readonly curve: CatmullRomCurve3;
  readonly #body: Mesh<BufferGeometry, MeshStandardMaterial>;
  readonly #head: Mesh<BufferGeometry, MeshStandardMaterial>;
  readonly #yaw: number;

  constructor(
    readonly way: Way,
    golden: boolean,
    time: IUniform<number>,
  ) {
    super();
    const skin = golden ? GOLD : JADE;
    const { curve, side } = serpentCurve(way);
    const { metalness, emissive } = skin;
    const hide = new MeshStandardMaterial({ map: scalesOf(skin, 10), roughness: 0.35, metalness, emissive });
    // The curve runs from head to tail, so its tangent reversed is where the head looks.
    const back = curve.getTangentAt(0).negate();
    this.curve = curve;
    this.#body = shadowed(new Mesh(bodyOf(curve), winding(hide, side, time)));
    this.#head = headOf(skin);
    this.#head.position.copy(curve.getPointAt(0)).y += 0.12;
    // Applies the nod about z before the turn about y, so the nose lifts along its own heading.
    this.#head.rotation.order = 'YZX';
    // A turn by a takes +x to (cos a, 0, -sin a), hence the minus: a `back` along -z gives a
    // quarter turn.
    this.#head.rotation.y = this.#yaw = Math.atan2(-back.z, back.x);
    // About its head, so that it grows out of its stone.
    this.position.copy(this.#head.position);
    // Takes from the children what the group was given, so nothing shifts. The curve stays in the
    // outer coordinates.
    this.#body.position.sub(this.position);
    this.#head.position.sub(this.position);
    this.#head.scale.setScalar(1.15);
    this.add(this.#body, this.#head);
    this.glow();
  }

  glow(level = REST_GLOW): void {
    this.#body.material.emissiveIntensity = this.#head.material.emissiveIntensity = level;
  }

  /** Looks about. */
  step(t: number): void {
    // The yaw also shifts the phase, so serpents that face different ways sway out of step. The
    // nose stays between 0.01 and 0.15 radians above level.
    this.#head.rotation.set(0, this.#yaw + 0.22 * Math.sin(0.9 * t + this.#yaw), 0.08 + 0.07 * Math.sin(1.3 * t));
  }
}

const FANGS = [
  [1.1, -0.2],
  [1.1, 0.2],
  [0.8, -0.34],
  [0.8, 0.34],
] as const;

const SPINE = [
  [0, -16, 2],
  [2.5, -10, 1],
  [-2, -5, 0],
  [2, 0, -1],
  [-1, 5, -1.5],
  [0.5, 9, -1],
] as const;

/** It lives in the river, and swallows the lanterns of those who hit nothing. */
export class GreatSerpent extends Group {
  readonly #head = new Group();

  constructor() {
    super();
    const neck = new CatmullRomCurve3(SPINE.map(([x, y, z]) => new Vector3(x, y, z)));
    const tube = new TubeGeometry(neck, 60, 1.5, 14);
    const look = { roughness: 0.3, metalness: 0.2, emissive: '#002a1a', emissiveIntensity: 0.5 };
    const body = new Mesh(tube, new MeshStandardMaterial({ ...look, map: scalesOf({ ...JADE, base: '#00905a' }, 7) }));
    // Shaped level like the upper head, then tipped down by 0.55 to hold the mouth open.
    const jaw = [
      ball(0.5, '#00804f', [0.55, 0, 0], [1.75, 0.32, 0.95]),
      ball(0.44, '#7a1020', [0.6, 0.1, 0], [1.75, 0.22, 0.9]),
      ...FANGS.map(([x, z]) => painted(new ConeGeometry(0.05, 0.22, 6), '#fff6dc').translate(x, 0.2, z)),
    ].map((shape) => shape.rotateZ(-0.55).translate(0.1, -0.3, 0));
    const teeth = FANGS.map(([x, z]) =>
      painted(new ConeGeometry(0.06, 0.3, 6).rotateX(Math.PI), '#fff6dc').translate(x + 0.15, -0.3, z),
    );
    const maw = ball(0.4, '#4a0a16', [0.45, -0.26, 0], [1.6, 0.6, 0.95]);
    const skull = merged(
      [...headShape({ base: '#00905a', belly: '#00704a' }), ...jaw, ...teeth, maw].map((shape) =>
        shape.scale(3.3, 3.3, 3.3),
      ),
      new MeshStandardMaterial({ ...look, vertexColors: true }),
    );
    // Turns the look from +x to +z, so that a positive `nod` about x dips the snout.
    skull.rotation.y = -Math.PI / 2;
    this.#head.position.set(0.5, 10.4, 0.6);
    this.#head.add(skull);
    this.add(body, this.#head);
    shadowed(this);
    this.visible = false;
  }

  nod(angle: number): void {
    this.#head.rotation.x = angle;
  }

  /** In the world. */
  mouth(out: Vector3): Vector3 {
    // Sums positions only, so it holds while the group is neither turned nor scaled, and it
    // ignores the nod. With the group at the origin it gives (0.5, 9.8, 3).
    return out.copy(this.#head.position).add(this.position).add({ x: 0, y: -0.6, z: 2.4 });
  }
}
