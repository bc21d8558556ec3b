/*
 * Builds the land round the board from one height function, `landY`, and adds the few things that
 * move. Ground, rocks, trees and grass ask it for their height, so a change to it shifts them
 * together. The path is not modelled but painted: `paintField` draws it into a picture that is
 * laid over the coloured ground. `Valley` assembles the parts once; after that `light` recolours
 * mountains, mist and petals, `step` drifts the mist, and river and petals move in their shaders
 * by the shared `time`.
 */
import {
  BufferAttribute,
  BufferGeometry,
  CatmullRomCurve3,
  Color,
  DodecahedronGeometry,
  Group,
  IcosahedronGeometry,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Points,
  ShaderMaterial,
  TubeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import type { Random } from '../../../../common/random';
import { grass, trees } from '../../../scene/countryside/plants';
import { lerp, smoothStep } from '../../../scene/easing';
import { lumpy, painted, type Wind } from '../../../scene/loft';
import { type Painting, type Pen, tex, withStops } from '../../../scene/painting';
import { merged } from '../../../scene/shapes';
import { TEMPLE } from '../state';
import type { Daylight } from './daylight';
import { groundY, stoneAt } from './path';

const LAND = { width: 220, depth: 160, across: 132, back: 96, z: -6 };
const RIVER = { far: 30.25, near: 37.25, y: -0.55 };
/** Half the width of the valley's floor. */
const FLOOR = 21;

const LAST = stoneAt(TEMPLE);
/** Behind the last stone, on the high ground. */
export const TEMPLE_AT = new Vector3(LAST.x + 1, groundY(-26) + 0.2, -27.5);

/** Rises as steeply at first, but no higher than `most`: the mountains behind are to be seen. */
const levelling = (rise: number, most: number): number => most * (1 - Math.exp(-rise / most));

/** A floor that climbs, slopes to its sides, hills behind and a river bed before it. */
function landY(x: number, z: number): number {
  // Negative on the floor, where the slope below has to be skipped: a fractional power of a
  // negative number is NaN.
  const out = Math.abs(x) - FLOOR;
  let y = groundY(z) - 0.05 + 0.05 * (Math.sin(0.9 * x + 1.3 * z) + Math.sin(2.3 * x - 0.7 * z));
  // At 10 units out the slope adds 20 * (1 - exp(-0.2)), about 3.6, and further out it nears 20.
  // The hummocks come in over the first 4 units, so no step shows at the edge.
  if (out > 0) y += levelling(4 * (out / 10) ** 1.6, 20) + 0.8 * Math.sin(0.3 * x + 0.2 * z) * Math.min(1, out / 4);
  if (z < -24) y += levelling(5 * ((-24 - z) / 9) ** 1.7, 5) + 1.5 * Math.sin(0.2 * x) * Math.min(1, (-24 - z) / 6);
  // Behind its last rise the land drops into the mist.
  y -= 70 * smoothStep((-44 - 3 * Math.sin(0.11 * x) - z) / 20);
  // Levels the ground round the temple, whatever the slopes gave, and blends back over the next 6
  // units. The factor 1.2 makes the level place shorter along z: 6.25 against 7.5.
  const beyond = Math.hypot(x - TEMPLE_AT.x, 1.2 * (z - TEMPLE_AT.z)) - 7.5;
  y = lerp(TEMPLE_AT.y - 0.1, y, smoothStep(beyond / 6));
  // Cut last, so that nothing fills the bed again. It goes from -1.2 at its edges to -1.8 in the
  // middle, under the water at -0.55.
  const across = (z - RIVER.far) / (RIVER.near - RIVER.far);
  return across > 0 && across < 1 ? Math.min(y, -1.2 - 0.6 * Math.sin(Math.PI * across)) : y;
}

/** The square of land that is painted in detail. */
const FIELD = { left: -26, back: -22, size: 52, px: 1536 };

/** Raked sand between low edges, from the outside in. */
const TRAIL = [
  [3.5, 'rgba(52, 70, 30, 0.55)'],
  [3.2, '#a8946a'],
  [3.05, '#e3d0a2'],
  ...[2.75, 2.3, 1.85, 1.4, 0.95].flatMap((width) => [[width, '#cdb886'] as const, [width - 0.1, '#e3d0a2'] as const]),
] as const;

/** The way from stone to stone, with flowers beside it. */
function paintField(pen: Pen, random: Random): void {
  const perUnit = FIELD.px / FIELD.size;
  const across = (x: number) => (x - FIELD.left) * perUnit;
  const down = (z: number) => (z - FIELD.back) * perUnit;
  const dab = (x: number, z: number, radius: number, fill: string) => {
    pen.fillStyle = fill;
    pen.beginPath();
    pen.arc(across(x), down(z), radius * perUnit, 0, 7);
    pen.fill();
  };
  // Centres keep a unit from the field's edge and radii end at 0.5, so no tuft is cut off.
  for (let tuft = 0; tuft < 2600; tuft++) {
    const [x, z] = [lerp(-25, 25, random()), lerp(-21, 29, random())];
    dab(x, z, lerp(0.1, 0.5, random()), random() < 0.5 ? 'rgba(40, 74, 24, 0.16)' : 'rgba(196, 210, 110, 0.14)');
  }
  pen.lineCap = pen.lineJoin = 'round';
  // Goes from wide to narrow, each stroke covering the middle of the last. Of the dark stroke 2.75
  // wide, the pale one of 2.65 leaves a line of 0.05 on either side, like the furrow of a rake.
  for (const [width, stroke] of TRAIL) {
    pen.lineWidth = width * perUnit;
    pen.strokeStyle = stroke;
    pen.beginPath();
    // Begins at 0, the place before the first stone. The first `lineTo` of an empty path just sets
    // its start.
    for (const stone of range(0, TEMPLE)) {
      const { x, z } = stoneAt(stone);
      pen.lineTo(across(x), down(z));
    }
    pen.stroke();
  }
  for (const stone of range(1, TEMPLE)) {
    const { x, z } = stoneAt(stone);
    // The dabs overlap and so darken inward: 0.24 at the rim and 1 - 0.76 ** 3, about 0.56, in the
    // middle.
    for (const radius of [1.95, 1.8, 1.68]) dab(x, z, radius, 'rgba(58, 42, 20, 0.24)');
  }
  for (let flower = 0; flower < 700; flower++) {
    const aside = random() < 0.7;
    const x = aside ? (random() < 0.5 ? -1 : 1) * lerp(18.6, 25, random()) : lerp(-25, 25, random());
    const z = aside ? lerp(-21, 29, random()) : lerp(20.5, 29, random());
    const petal = ['#ffffff', '#ffd5e2', '#ffe48a', '#f6a8c0'][Math.floor(4 * random())] ?? '#ffffff';
    for (const turn of [0, 2.1, 4.2]) dab(x + 0.07 * Math.cos(turn), z + 0.07 * Math.sin(turn), 0.06, petal);
  }
}

/** Lays a picture over a ground that has colours of its own, by the picture's alpha. */
function overlaid(material: MeshLambertMaterial): MeshLambertMaterial {
  // `map_fragment` would multiply the picture into the ground's colour, so it is taken out. The
  // picture is mixed in after `color_fragment`, once the vertex colours are in, and so keeps its
  // own colours where it is opaque.
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace('#include <map_fragment>', '').replace(
      '#include <color_fragment>',
      `#include <color_fragment>
      vec4 laid = texture2D(map, vMapUv);
      diffuseColor.rgb = mix(diffuseColor.rgb, laid.rgb, laid.a);`,
    );
  };
  return material;
}

function ground(random: Random): Mesh {
  const { width, depth, across, back, z: middle } = LAND;
  // Laid flat, the plane's height becomes depth: z runs from -86 to 74.
  const land = new PlaneGeometry(width, depth, across, back).rotateX(-Math.PI / 2).translate(0, 0, middle);
  const corners = land.getAttribute('position');
  const places = land.getAttribute('uv');
  const paint = new Float32Array(3 * corners.count);
  const dyes = ['#5d8a3c', '#3d5a2a', '#8a8270', '#86ab4c'].map((dye) => new Color(dye));
  const [grassy, shady, bank, meadow] = dyes as [Color, Color, Color, Color];
  const colour = new Color();
  for (let index = 0; index < corners.count; index++) {
    const [x, z] = [corners.getX(index), corners.getZ(index)];
    corners.setY(index, landY(x, z));
    // Puts the field on 0 to 1, with v reversed: z = -22 gives 1 and z = 30 gives 0, as the top of
    // the picture is the far side.
    places.setXY(index, (x - FIELD.left) / FIELD.size, 1 - (z - FIELD.back) / FIELD.size);
    colour.lerpColors(grassy, shady, smoothStep((Math.abs(x) - 18) / 14));
    colour.lerp(meadow, 0.5 * (0.5 + 0.5 * Math.sin(0.3 * x + 2 * Math.sin(0.17 * z))) * lerp(0.6, 1, random()));
    if (z > 29 && z < 38.5) colour.lerp(bank, 0.6);
    colour.toArray(paint, 3 * index);
  }
  // The normals have to wait until the corners have their final heights.
  land.setAttribute('color', new BufferAttribute(paint, 3)).computeVertexNormals();
  const map = tex(FIELD.px, FIELD.px, (pen) => paintField(pen, random));
  const mesh = new Mesh(land, overlaid(new MeshLambertMaterial({ vertexColors: true, map })));
  mesh.receiveShadow = true;
  return mesh;
}

function rocks(random: Random): Mesh {
  // Rocks go right and left by turns. Each is turned about its own centre before it is moved, and
  // that centre lies just over the land, so nearly half of it is buried.
  const shapes = range(0, 45).map((index) => {
    const x = (index % 2 ? -1 : 1) * lerp(21, 34, random());
    const z = lerp(-28, 22, random());
    const size = lerp(0.6, 2.2, random());
    const rock = painted(lumpy(new DodecahedronGeometry(size, 1), 0.14, index), '#565248', '#8d8878');
    return rock.rotateY(6 * random()).translate(x, landY(x, z) + 0.1 * size, z);
  });
  return merged(shapes, new MeshLambertMaterial({ vertexColors: true, flatShading: true }));
}

const ORCHARD = [
  [-26, 14],
  [-29, 2],
  [-25, -10],
  [-30, -18],
  [26, 16],
  [29, 4],
  [25, -8],
  [31, -17],
] as const;
const CLUMPS = 16;
const BLOSSOM = ['#f4b6c2', '#f9d0da', '#ee9fb2'];

/** Blossom trees on both slopes. */
function orchard(random: Random): Group {
  const trunks: BufferGeometry[] = [];
  const clump = lumpy(new IcosahedronGeometry(1, 1), 0.14);
  const paint = new MeshLambertMaterial({ flatShading: true, emissive: '#5a2a33', emissiveIntensity: 0.35 });
  const crowns = new InstancedMesh(clump, paint, ORCHARD.length * CLUMPS);
  const matrix = new Matrix4();
  for (const [tree, [x, z]] of ORCHARD.entries()) {
    const height = 5 + (tree % 3);
    // Starts 0.3 under the surface, so that the trunk leaves no gap on a slope.
    const foot = new Vector3(x, landY(x, z) - 0.3, z);
    const bend = new CatmullRomCurve3([
      new Vector3(),
      new Vector3(0.6, 0.4 * height, 0.2),
      new Vector3(-0.4, 0.75 * height, -0.3),
      new Vector3(0.3, height, 0),
    ]);
    trunks.push(painted(new TubeGeometry(bend, 8, 0.32, 7), '#2c1d18', '#5a4438').translate(foot.x, foot.y, foot.z));
    for (const index of range(0, CLUMPS - 1)) {
      // 2.4 radians is close to the golden angle; with a distance that grows as the square root,
      // the clumps spread evenly. The last one is about 2.4 units out.
      const turn = 2.4 * index;
      const out = 0.62 * Math.sqrt(index);
      const size = lerp(1.5, 0.9, index / CLUMPS) * lerp(0.85, 1.25, random());
      // Sinks toward the outside, which rounds the crown: leaving chance aside, the last clump
      // sits about 2.5 below the first.
      const up = height + 1.3 - 0.13 * index - 0.09 * out * out + lerp(-0.4, 0.4, random());
      matrix
        .makeScale(size, 0.8 * size, size)
        .setPosition(foot.x + out * Math.cos(turn), foot.y + up, foot.z + 0.85 * out * Math.sin(turn));
      // Sixteen slots for each tree: clump 5 of tree 2 has slot 37.
      crowns.setMatrixAt(tree * CLUMPS + index, matrix);
      crowns.setColorAt(tree * CLUMPS + index, new Color(BLOSSOM[index % BLOSSOM.length]));
    }
  }
  crowns.castShadow = crowns.receiveShadow = true;
  return new Group().add(merged(trunks, new MeshLambertMaterial({ vertexColors: true })), crowns);
}

/** Pines and bushes further up, and grass where the floor ends. */
function greenery(wind: Wind, random: Random): Group {
  const onSlopes = (count: number, near: number, far: number, size: number) =>
    range(1, count).map((index) => {
      const x = (index % 2 ? -1 : 1) * lerp(near, far, random());
      const z = lerp(-52, 24, random());
      return { x, z, y: landY(x, z) - 0.2, size: size * lerp(0.7, 1.2, random()) };
    });
  const tufts = range(1, 420).map((index) => {
    // The power crowds the tufts toward the floor's edge: a draw of 0.5 becomes 0.38, which puts
    // the tuft at 21.8 and not at 22.8.
    const x = (index % 2 ? -1 : 1) * lerp(18.6, 27, random() ** 1.4);
    const z = lerp(-24, 29, random());
    return { x, z, y: landY(x, z), size: lerp(0.5, 1.1, random()) };
  });
  return new Group().add(
    trees('pine', onSlopes(70, 33, 80, 3), ['#3f6b4a', '#5f8f5a'], random),
    trees('bush', onSlopes(46, 22, 40, 1.7), ['#557f3a', '#8fae52'], random),
    grass(tufts, ['#6f9a3e', '#b3c862'], wind, random),
  );
}

const RANGES = [
  { name: 'near', z: -70, width: 420, height: 62, peaks: 38, seed: 1.1 },
  { name: 'middle', z: -110, width: 460, height: 84, peaks: 30, seed: 2.4 },
  { name: 'far', z: -160, width: 520, height: 112, peaks: 24, seed: 3.9 },
] as const;

/** Steep wooded peaks, as a brush would set them, that fade into the mist at their feet. */
const peaksOf = (count: number, seed: number): Painting =>
  tex(2048, 512, (pen, width, height) => {
    // White, so that `light` can give the range its colour by multiplying.
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, 'rgba(255, 255, 255, 1)'],
      [0.45, 'rgba(255, 255, 255, 0.92)'],
      [0.8, 'rgba(255, 255, 255, 0.35)'],
      [1, 'rgba(255, 255, 255, 0)'],
    ]);
    pen.beginPath();
    pen.moveTo(0, height);
    for (let x = 0; x <= width; x += 4) {
      let top = 0;
      for (let peak = 0; peak < count; peak++) {
        const middle = ((peak + 0.5 + 0.7 * Math.sin(seed * 7 + peak * 2.7)) / count) * width;
        const tall = 0.22 + 0.44 * Math.abs(Math.sin(seed + peak * 1.9)) ** 2;
        const broad = (width / count) * (0.5 + 0.4 * Math.abs(Math.cos(seed * 3 + peak * 1.3)));
        // The highest peak at this x wins, so overlaps do not add up. The power 2.4 gives broader
        // tops and steeper sides than the 2 of a bell curve.
        top = Math.max(top, tall * Math.exp(-(Math.abs((x - middle) / broad) ** 2.4)));
      }
      const crags = 0.012 * Math.sin(x * 0.11 + seed) + 0.008 * Math.sin(x * 0.31);
      // The floor of 0.09 to 0.17 fills the gaps between peaks. Peaks reach 0.66 and crags 0.02 at
      // most, so the line stays below the top third of the picture, give or take a pixel or two.
      pen.lineTo(x, height * (0.94 - 0.9 * Math.max(0.13 + 0.04 * Math.sin(x * 0.006 + seed), top + crags)));
    }
    pen.lineTo(width, height);
    pen.fill();
  });

class Mountains extends Group {
  readonly #layers = RANGES.map(({ name, z, width, height, peaks, seed }, index) => {
    const paint = new MeshBasicMaterial({
      map: peaksOf(peaks, seed),
      transparent: true,
      depthWrite: false,
      fog: false,
    });
    const mesh = new Mesh(new PlaneGeometry(width, height), paint);
    // Puts the feet at -8, -4 and 0, so that the farther ranges stand higher.
    mesh.position.set(0, height / 2 - 8 + 4 * index, z);
    // The ranges write no depth, so this order decides which covers which: the far one at -7 comes
    // first, the near one at -5 last.
    mesh.renderOrder = -5 - index;
    this.add(mesh);
    return { name, paint };
  });

  light({ colours }: Daylight): void {
    for (const { name, paint } of this.#layers) paint.color.copy(colours[name]);
  }
}

const BANKS = 9;

/** Banks of mist that drift before the mountains. */
class Mist extends InstancedMesh<BufferGeometry, MeshBasicMaterial> {
  readonly #drifts = range(0, BANKS - 1).map((index) => ({
    at: new Vector3(-60 + 18 * index, 4 + 5 * (index % 3), -60 - 17 * (index % 4)),
    speed: 0.6 + 0.05 * index,
  }));
  readonly #matrix = new Matrix4();

  constructor() {
    const map = tex(256, 64, (pen) => {
      pen.scale(1, 0.25);
      pen.fillStyle = withStops(pen.createRadialGradient(128, 128, 0, 128, 128, 128), [
        [0, 'rgba(255, 255, 255, 0.9)'],
        [0.5, 'rgba(255, 255, 255, 0.4)'],
        [1, 'rgba(255, 255, 255, 0)'],
      ]);
      pen.fillRect(0, 0, 256, 256);
    });
    const paint = new MeshBasicMaterial({ map, transparent: true, opacity: 0.55, depthWrite: false, fog: false });
    super(new PlaneGeometry(120, 18), paint, BANKS);
    // Instances are drawn by index, so the farthest has to come first for the blending. Sorting
    // once is enough, since `step` changes only x.
    this.#drifts.sort((a, b) => a.at.z - b.at.z);
    this.frustumCulled = false;
    this.renderOrder = -3;
    // Fills the matrices, so that the banks have their places before the first real step.
    this.step(0);
  }

  light({ colours }: Daylight): void {
    this.material.color.set('#fff').lerp(colours.fog, 0.6);
  }

  step(dt: number): void {
    for (const [index, { at, speed }] of this.#drifts.entries()) {
      at.x += speed * dt;
      // Starts again on the left: at a speed of 0.6 the 180 units take 300 seconds.
      if (at.x > 90) at.x = -90;
      this.setMatrixAt(index, this.#matrix.makeTranslation(at));
    }
    this.instanceMatrix.needsUpdate = true;
  }
}

/** Water whose ripples break up what it mirrors. */
function river(time: { value: number }): Mesh {
  const water = new MeshStandardMaterial({
    color: '#3f7280',
    roughness: 0.08,
    metalness: 0.4,
    transparent: true,
    opacity: 0.88,
  });
  water.onBeforeCompile = (shader) => {
    shader.uniforms.time = time;
    shader.vertexShader = `varying vec2 vRiver;\n${shader.vertexShader}`.replace(
      '#include <begin_vertex>',
      '#include <begin_vertex>\nvRiver = position.xz;',
    );
    // The water has no normal map, so that chunk's place is free for the ripples. They tilt the
    // normal by up to 0.07 * 1.6 along x and z, and `viewMatrix` with a w of 0 turns this
    // direction, without shifting it, into the view space of `normal`.
    shader.fragmentShader = `uniform float time;\nvarying vec2 vRiver;\n${shader.fragmentShader}`.replace(
      '#include <normal_fragment_maps>',
      `vec2 flow = vec2(
        sin(vRiver.x * 1.7 - time * 1.3 + sin(vRiver.y * 2.1)) + 0.6 * sin(vRiver.x * 4.1 - time * 2.9 + vRiver.y * 3.0),
        cos(vRiver.y * 3.3 + time * 0.7 + sin(vRiver.x * 1.3)) + 0.6 * sin(vRiver.y * 6.7 - time * 1.9 + vRiver.x));
      normal = normalize(normal + (viewMatrix * vec4(0.07 * flow.x, 0.0, 0.07 * flow.y, 0.0)).xyz);`,
    );
  };
  const { near, far, y } = RIVER;
  const sheet = new Mesh(new PlaneGeometry(LAND.width, near - far).rotateX(-Math.PI / 2), water);
  sheet.position.set(0, y, (near + far) / 2);
  sheet.receiveShadow = true;
  return sheet;
}

const PETALS = 260;

/**
 * Petals fall 0.8 a second and wrap at 25, the height they are strewn over, so each returns after
 * about 31 seconds. Nearer than about 28 units the size is capped, or a petal close to the camera
 * would fill the view.
 */
const PETAL_VERTEX = `
uniform float time, scale;
attribute float seed;
varying float vTurn;
void main() {
  vec3 at = position;
  at.y = mod(at.y - time * 0.8, 25.0);
  at.x += 0.6 * cos(time + seed) + 1.2 * sin(time * 0.3 + seed * 2.0);
  vTurn = time * 1.7 + seed;
  vec4 seen = modelViewMatrix * vec4(at, 1.0);
  gl_PointSize = min(0.34 * scale / -seen.z, 0.012 * scale);
  gl_Position = projectionMatrix * seen;
}`;

/**
 * Turns the point's square, then squeezes y by a factor between 0.35 and 0.95, so the petal seems
 * to tumble. A radius of 0.46 keeps it inside the square's half width of 0.5.
 */
const PETAL_FRAGMENT = `
uniform vec3 colour;
varying float vTurn;
void main() {
  vec2 at = gl_PointCoord - 0.5;
  at = mat2(cos(vTurn), -sin(vTurn), sin(vTurn), cos(vTurn)) * at;
  at.y /= 0.35 + 0.6 * abs(sin(vTurn * 0.7));
  if (length(at) > 0.46) discard;
  gl_FragColor = vec4(colour, 0.9);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

class Petals extends Points<BufferGeometry, ShaderMaterial> {
  readonly #colour = new Color();

  constructor(time: { value: number }, scale: { value: number }, random: Random) {
    const places = range(1, PETALS).flatMap(() => [lerp(-40, 40, random()), 25 * random(), lerp(-30, 30, random())]);
    // The seeds 1 to 260 are phases in the shader, so the petals sway out of step.
    const fall = new BufferGeometry()
      .setAttribute('position', new BufferAttribute(new Float32Array(places), 3))
      .setAttribute('seed', new BufferAttribute(new Float32Array(range(1, PETALS)), 1));
    super(fall, new ShaderMaterial({ vertexShader: PETAL_VERTEX, fragmentShader: PETAL_FRAGMENT, transparent: true }));
    this.material.uniforms = { time, scale, colour: { value: this.#colour } };
    this.material.depthWrite = false;
    this.frustumCulled = false;
  }

  light({ colours, levels }: Daylight): void {
    // `set` starts afresh from the pink, since the products after it work in place.
    this.#colour
      .set('#f7c3cf')
      .multiply(colours.skyLight)
      .multiplyScalar(0.35 + 0.6 * levels.skyLevel);
  }
}

/** All that stands still around the board, and the mist, petals and water that don't. */
export class Valley extends Group {
  readonly #mountains = new Mountains();
  readonly #mist = new Mist();
  readonly #petals: Petals;

  constructor(time: { value: number }, scale: { value: number }, wind: Wind, random: Random) {
    super();
    // The builders draw from one `random` in turn: petals, ground, rocks, orchard, greenery.
    // Another order, or one draw more, changes what the later ones look like.
    this.#petals = new Petals(time, scale, random);
    this.add(
      this.#mountains,
      this.#mist,
      ground(random),
      rocks(random),
      orchard(random),
      greenery(wind, random),
      river(time),
      this.#petals,
    );
  }

  light(daylight: Daylight): void {
    // The materials of these three take no light from lamps, so the hour has to be put into their
    // colours.
    for (const part of [this.#mountains, this.#mist, this.#petals]) part.light(daylight);
  }

  step(dt: number): void {
    this.#mist.step(dt);
  }
}
