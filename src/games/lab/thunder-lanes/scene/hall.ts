/*
 * Builds the neon bowling hall and lights it frame by frame. The helper functions return finished
 * meshes, merged where parts share a material, and the constructor adds them, keeping in fields
 * the parts that change later. Each update first moves the caller's Mood along, writing dim,
 * strobe and chase back into it, and then works out the lights, signs and lamps from the new
 * values. While a strobe runs, its beat replaces the usual patterns of the signs and the lane
 * lamps. Bumpers rise on a timer of their own.
 */
import {
  AdditiveBlending,
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  Color,
  type ColorRepresentation,
  CylinderGeometry,
  DirectionalLight,
  DoubleSide,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  Points,
  PointsMaterial,
  SphereGeometry,
  SpotLight,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach, seededRandom } from '../../../scene/easing';
import { LightBeam, lightPool } from '../../../scene/glow';
import { blobShadow, type Painting } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { CYAN, GUTTER, KICKBACK, LANE, LANE_LENGTH, PINK, PURPLE, YELLOW } from './layout';
import * as paint from './surfaces';

const { max, min, PI, sin } = Math;
const SIDES = [-1, 1] as const;
const MID_Z = (LANE.foulZ + LANE.endZ) / 2;
/**
 * The lane runs towards negative z, so the near end minus the far end gives a positive length.
 */
const TO_BACK = { length: LANE.foulZ - LANE.backZ, z: (LANE.foulZ + LANE.backZ) / 2 };
const KICK = { length: KICKBACK.frontZ - LANE.backZ, z: (KICKBACK.frontZ + LANE.backZ) / 2 };
const DECK_Z = -5.8;
const LAMPS = 30;
/** Flashing any faster than three times a second can make people ill. */
const STROBE_PER_S = 6;

/**
 * Shared with the caller and changed in place: update eases dim towards dimTarget, counts strobe
 * down to 0 and lets chase settle back to 0.6. To darken the hall, set dimTarget; a value written
 * to dim itself drifts away again.
 */
export interface Mood {
  mode: 'lobby' | 'play' | 'rolloff' | 'final';
  /** 0 lit, 1 dark but for the light on the pins. */
  dim: number;
  dimTarget: number;
  /** Seconds of it left. */
  strobe: number;
  /** How fast the lamps beside the lane chase each other. */
  chase: number;
  perfect: boolean;
}

/**
 * Planes are made facing positive z, and the quarter turn lays them face up. Place and turn are
 * baked into the vertices, so that pieces can be merged into one mesh and stay where they belong.
 */
const floor = (width: number, length: number, x: number, y: number, z: number) =>
  new PlaneGeometry(width, length).rotateX(-PI / 2).translate(x, y, z);
const box = (width: number, height: number, depth: number, x: number, y: number, z: number) =>
  new BoxGeometry(width, height, depth).translate(x, y, z);
const both = <T>(make: (side: -1 | 1) => T): T[] => SIDES.map(make);
/**
 * Takes no light from the lamps, so these parts keep their colour when the hall goes dark.
 */
const lit = (color: ColorRepresentation) => new MeshBasicMaterial({ color, toneMapped: false });

/**
 * Additive blending makes black parts of the picture vanish. Without depth writes, overlapping
 * glows do not cut holes into each other.
 */
function glowing(map: Painting, color: ColorRepresentation = '#fff', opacity = 1): MeshBasicMaterial {
  const look = { map, color, opacity, transparent: true, depthWrite: false, toneMapped: false, fog: false };
  return new MeshBasicMaterial({ ...look, blending: AdditiveBlending, side: DoubleSide });
}

function floors(light: boolean): Object3D[] {
  const lane = new MeshStandardMaterial({ map: paint.laneWood(), roughness: 0.22, envMapIntensity: 0.42 });
  // The mirrored pins under it shine through.
  lane.transparent = !light;
  lane.opacity = light ? 1 : 0.84;
  const approachWood = new MeshStandardMaterial({ map: paint.approachWood(), roughness: 0.3, envMapIntensity: 0.3 });
  const carpet = new MeshStandardMaterial({ map: paint.carpet(), roughness: 0.95, envMapIntensity: 0.1 });
  const bed = new MeshStandardMaterial({
    map: paint.bedWood(),
    color: '#a5768a',
    roughness: 0.28,
    envMapIntensity: 0.4,
  });
  return [
    new Mesh(floor(2 * LANE.half, LANE_LENGTH, 0, 0, MID_Z), lane),
    new Mesh(floor(4.52, 9, 0, 0, 3.7), approachWood),
    merged(
      both((side) => floor(2.94, 9, 3.73 * side, 0.001, 3.7)),
      carpet,
    ),
    merged(
      both((side) => floor(2.6, 7.58, 3.54 * side, 0, -4.59)),
      bed,
    ),
    new Mesh(floor(14, 30, 0, -1.2, -6), lit('#07020f')),
    new Mesh(floor(3.88, 0.06, 0, 0.004, LANE.foulZ), lit('#1a0820')),
    new Mesh(floor(4.08, 0.55, 0, -0.35, (LANE.endZ + LANE.backZ) / 2), lit('#05010a')),
  ];
}

function woodwork(): Object3D[] {
  // An open half tube. The angles from -90 to 90 degrees keep the half with positive z, and the
  // quarter turn about x lays it along the lane with that half underneath, as a trough.
  const gutter = new CylinderGeometry(GUTTER.radius, GUTTER.radius, LANE_LENGTH + 0.2, 18, 1, true, -PI / 2, PI);
  // Rotating and translating change a geometry in place, so each side needs its own copy.
  const gutters = both((side) =>
    gutter
      .clone()
      .rotateX(PI / 2)
      .translate(side * GUTTER.x, 0, MID_Z),
  );
  // Both faces are drawn because the troughs are seen from inside.
  const dark = new MeshStandardMaterial({ color: '#2a1248', roughness: 0.3, metalness: 0.5, side: DoubleSide });
  return [
    merged(
      [
        ...gutters,
        ...both((side) => box(0.34, 0.05, TO_BACK.length + 0.65, 2.09 * side, 0.025, TO_BACK.z)),
        ...both((side) => box(0.1, 0.95, KICK.length, 1.99 * side, 0.47, KICK.z)),
        box(4.18, 0.42, 0.16, 0, 2.57, -4.65),
      ],
      dark,
    ),
    merged(
      [...both((side) => box(0.025, 0.02, TO_BACK.length, 2.25 * side, 0.055, TO_BACK.z)), ...stripes(PINK)],
      lit(PINK),
    ),
    merged(stripes(CYAN), lit(CYAN)),
  ];
}

/** The neon tubes along the room, pink on one side where the other has cyan. */
const stripes = (color: string) =>
  both((side) => {
    // True for pink on the left and cyan on the right. So the left wall has pink at 1.05 and cyan
    // at 3.3, and the right wall the reverse.
    const low = side < 0 === (color === PINK);
    return [
      box(0.05, 0.05, 16, 5.15 * side, low ? 1.05 : 3.3, -1.5),
      ...(low ? [box(0.04, 0.025, 9, 2.26 * side, 0.012, 3.7)] : [box(0.06, 0.01, 7.58, 4.99 * side, 0.006, -4.59)]),
    ];
  }).flat();

/**
 * The side walls are one plane cloned and turned to face inwards: way 1 turns it by -90 degrees,
 * so the wall at x 5.2 looks towards negative x.
 */
function walls(): Object3D[] {
  const panels = new MeshStandardMaterial({ map: paint.wallPanels(), roughness: 0.6, metalness: 0.1 });
  const side = new PlaneGeometry(16, 5);
  const cloth = new MeshStandardMaterial({ map: paint.curtain(), color: '#c9b0ff', roughness: 0.9 });
  return [
    merged(
      both((way) =>
        side
          .clone()
          .rotateY((-way * PI) / 2)
          .translate(5.2 * way, 2.5, -1.5),
      ),
      panels,
    ),
    placed(new Mesh(new PlaneGeometry(11, 1.25), cloth), 0, 0.25, LANE.backZ),
  ];
}

function ballReturn(): Object3D {
  const chrome = new MeshStandardMaterial({ color: '#dfe6f5', metalness: 1, roughness: 0.18, side: DoubleSide });
  // The opposite half to the gutters: starting at 90 degrees, the same quarter turn leaves an arch
  // that is open below.
  const hood = new CylinderGeometry(0.34, 0.34, 0.5, 20, 1, true, PI / 2, PI).rotateX(PI / 2);
  const spare = (color: string, z: number) => {
    const gloss = new MeshStandardMaterial({ color, roughness: 0.15, metalness: 0.1 });
    return placed(new Mesh(new SphereGeometry(0.17, 18, 12), gloss), 0, 0.6, z);
  };
  // Everything is laid out around the group's own origin and then moved as a whole.
  const group = new Group().add(
    new Mesh(
      box(0.6, 0.42, 1.5, 0, 0.21, 0),
      new MeshStandardMaterial({ color: '#2a1248', roughness: 0.4, metalness: 0.3 }),
    ),
    merged([hood.translate(0, 0.42, -0.5), ...both((side) => box(0.06, 0.05, 1.5, 0.22 * side, 0.47, 0))], chrome),
    spare(PINK, -0.05),
    spare('#7dff5a', 0.31),
    spare('#ff8a1f', 0.67),
    blobShadow(1.2, 2),
  );
  return placed(group, -3.1, 0, -2, 0.1);
}

/**
 * Each sign keeps its own material, as its opacity changes apart from the others; the phase sets
 * it off from their rhythm.
 */
interface Sign {
  material: MeshBasicMaterial;
  phase: number;
}

/** Points of light, each with a brightness of its own. */
function lamps(places: readonly Vector3[], size: number): Points<BufferGeometry, PointsMaterial> {
  const shape = new BufferGeometry().setFromPoints([...places]);
  // The colours start at zero, which is black and adds no light, so the lamps stay unseen until
  // update first writes them.
  shape.setAttribute('color', new BufferAttribute(new Float32Array(3 * places.length), 3));
  const look = {
    size,
    map: paint.spark(),
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    toneMapped: false,
  };
  return new Points(shape, new PointsMaterial({ ...look, blending: AdditiveBlending, fog: false }));
}

/**
 * Scratch colour, which spares a new object for each of the 60 lane lamps in each frame.
 */
const shine = new Color();

/** The neon alley, with all that shines in it. */
export class Hall extends Group {
  /** What takes the thrower's colour. */
  readonly #own = lit(PINK);
  /**
   * The full thrower's colour, kept unscaled; #chaseLamps copies it before dimming.
   */
  readonly #color = new Color(PINK);
  readonly #streaks = glowing(paint.streak(), PINK, 0.45);
  readonly #masking = new MeshBasicMaterial({ map: paint.masking(), toneMapped: false });
  readonly #mural = new MeshBasicMaterial({ map: paint.mural(), toneMapped: false, fog: false });
  readonly #signs: Sign[] = [];
  /**
   * The first 30 points belong to the left side and the next 30 to the right, each row running
   * from z -0.4 to -4.5. #chaseLamps relies on this order.
   */
  readonly #chase = lamps(
    SIDES.flatMap((side) =>
      range(0, LAMPS - 1).map((lamp) => new Vector3(2.09 * side, 0.07, -0.4 - (4.1 * lamp) / (LAMPS - 1))),
    ),
    0.2,
  );
  readonly #stars: Points<BufferGeometry, PointsMaterial>;
  readonly #hemisphere = new HemisphereLight('#b9a6ff', '#3a1d2c', 0.9);
  readonly #key = new DirectionalLight('#fff', 1.5);
  readonly #neons = [PINK, CYAN].map((color) => new PointLight(color, 14));
  /**
   * Starts unlit; update brings it up as the rest of the hall goes dark.
   */
  readonly #spot = new SpotLight('#fff4e0', 0, 14, 0.32, 0.5, 1.2);
  readonly #beam = new LightBeam('#fff6dd', { lamp: 0.15, spot: 1.7 });
  readonly #pool = lightPool('#fff6dd', 1.8, 0);
  readonly #bumpers: Mesh;
  #bumperS = 0;
  #rise = 0;
  #phase = 0;

  constructor(light: boolean) {
    super();
    const random = seededRandom(5);
    const far = range(0, 69).map(() => new Vector3(16 * random() - 8, 2.9 + 2.6 * random(), -7.96));
    this.#stars = lamps(far, 0.13);
    // One material for the gutter lights, lane edges and kickback trims, so paint recolours them
    // all with a single call.
    const own = merged(
      both((side) => [
        floor(0.07, LANE_LENGTH + 0.2, side * GUTTER.x, -0.248, MID_Z),
        box(0.03, 0.02, LANE_LENGTH + 0.2, side * LANE.half, 0.004, MID_Z),
        box(0.035, 0.03, KICK.length, 1.94 * side, 0.95, KICK.z),
      ]).flat(),
      this.#own,
    );
    // The right streak is turned half round, which gives both outer edges the same side of the
    // picture. The turn comes before the move, or it would swing the strip over to the other side.
    const streaks = merged(
      both((side) =>
        floor(0.55, LANE_LENGTH, 0, 0, 0)
          .rotateY(side > 0 ? PI : 0)
          .translate(1.15 * side, 0.006, MID_Z),
      ),
      this.#streaks,
    );
    // Drawn after see-through things of lower order, such as the lane at 0.
    streaks.renderOrder = 2;
    const yellow = new MeshStandardMaterial({
      color: YELLOW,
      emissive: '#ffb020',
      emissiveIntensity: 1.2,
      roughness: 0.3,
    });
    this.#bumpers = merged(
      both((side) => box(0.1, 0.16, 6.18, 1.49 * side, 0, -3.89)),
      yellow,
    );
    this.add(...floors(light), ...woodwork(), ...walls(), ballReturn(), own, streaks, this.#bumpers);
    // The dark beam's front lies at z -4.57, so at -4.565 the picture stands just clear of it and
    // the two do not flicker.
    this.add(placed(new Mesh(new PlaneGeometry(4.18, 0.42), this.#masking), 0, 2.57, -4.565));
    const wall = new Mesh(new PlaneGeometry(17, 5.3), this.#mural);
    this.add(placed(wall, 0, 0.86 + 2.65, LANE.backZ - 0.05), this.#stars, this.#chase);
    this.#hangSigns();

    this.#key.position.set(1.5, 6, 8);
    this.#key.target.position.set(0, 0, -5);
    for (const [index, neon] of this.#neons.entries()) neon.position.set(index ? 2.6 : -2.6, 2.4, -4.2);
    this.#spot.position.set(0, 6, DECK_Z);
    this.#spot.target.position.set(0, 0, DECK_Z);
    this.#beam.aim(new Vector3(0, 6, DECK_Z), new Vector3(0, 0, DECK_Z));
    this.#pool.position.set(0, 0.01, DECK_Z);
    // The targets have to be in the scene as well, or their world matrices would not be updated
    // and the lights would aim from stale places.
    this.add(this.#hemisphere, this.#key, this.#key.target, ...this.#neons, this.#spot, this.#spot.target);
    this.add(this.#beam, this.#pool);
  }

  /**
   * The lane lamps follow at the next update, when #chaseLamps reads #color.
   */
  paint(color: string): void {
    this.#color.set(color);
    this.#own.color.set(color);
    this.#streaks.color.set(color);
  }

  /** For a ball that would have missed the pins. */
  raiseBumpers(): void {
    // Only starts the clock; update raises the bumpers, holds them and lets them sink when the 2.5
    // seconds are over.
    this.#bumperS = 2.5;
  }

  dropBumpers(): void {
    // Clearing the rise as well skips the slow sinking, so they are gone at the next update.
    this.#bumperS = this.#rise = 0;
  }

  update(dt: number, t: number, mood: Mood): void {
    // The cap of 1 keeps a long frame from overshooting the target: at dt 0.5 the factor would be
    // 1.5.
    mood.dim += (mood.dimTarget - mood.dim) * min(1, 3 * dt);
    mood.strobe = max(0, mood.strobe - dt);
    mood.chase = approach(mood.chase, 0.6, 0.5, dt);
    // Summed up frame by frame rather than taken as speed times t, so a change of chase alters the
    // pace without making the pulse jump.
    this.#phase += 6 * mood.chase * dt;
    // Falls from 1 in the lit hall to 0.18 in full dark, so the neon light at 14 drops to about
    // 2.5.
    const bright = 1 - 0.82 * mood.dim;
    // Null without a strobe, else 1 for lit and 0 for dark: t 0.1 gives floor(0.6) = 0 and so 1, t
    // 0.2 gives floor(1.2) = 1 and so 0. Tests must tell null from 0, since both are falsy.
    const beat = mood.strobe > 0 ? 1 - (Math.floor(STROBE_PER_S * t) % 2) : null;

    this.#hemisphere.intensity = 0.9 * bright;
    this.#key.intensity = 1.5 * bright;
    for (const neon of this.#neons) neon.intensity = 14 * bright;
    this.#spot.intensity = 60 * mood.dim;
    this.#beam.strength.value = 0.4 * mood.dim;
    this.#beam.visible = this.#pool.visible = mood.dim > 0.02;
    this.#pool.material.opacity = 0.55 * mood.dim;
    // Never goes black: in full dark it keeps 0.25 + 0.75 * 0.18, or about 0.39.
    this.#mural.color.setScalar(0.25 + 0.75 * bright);
    this.#masking.color.setScalar((beat === null ? 1 : beat ? 1.3 : 0.5) * (1 - 0.8 * mood.dim));
    this.#streaks.opacity = 0.45 * bright + (beat === null ? 0 : 0.25);
    this.#chaseLamps(t, mood, beat, bright);
    this.#twinkle(t, bright);
    for (const { material, phase } of this.#signs) {
      material.opacity = signLight(t, phase, mood, beat) * (1 - 0.85 * mood.dim);
    }

    this.#bumperS = max(0, this.#bumperS - dt);
    // The rise eases towards 1 while the clock runs and back to 0 after it.
    this.#rise += ((this.#bumperS > 0 ? 1 : 0) - this.#rise) * min(1, 7 * dt);
    this.#bumpers.visible = this.#rise > 0.02;
    // Goes from y -0.3, with the bar wholly below the lane, to 0.06, where its top stands at 0.14.
    this.#bumpers.position.y = 0.36 * this.#rise - 0.3;
  }

  /**
   * Hangs three pairs of signs along the walls. A pair shares its picture, and each sign is turned
   * in from its wall, towards the approach.
   */
  #hangSigns(): void {
    const kinds = [
      { kind: 'pin', width: 1.1, height: 2.2, z: -5.6, y: 2.1, colors: [PINK, CYAN] },
      { kind: 'bolt', width: 1.1, height: 2.2, z: -3.4, y: 2.15, colors: [CYAN, PINK] },
      { kind: 'ball', width: 1.1, height: 2.2, z: -1.4, y: 2.3, colors: [PURPLE, PURPLE] },
    ] as const;
    for (const [index, { kind, width, height, z, y, colors }] of kinds.entries()) {
      const map = paint.neon(kind);
      for (const [place, side] of SIDES.entries()) {
        const material = glowing(map, colors[place]);
        const sign = new Mesh(new PlaneGeometry(width, height), material);
        this.add(placed(sign, 4.7 * side, y, z, -side * (PI / 2 - 0.55)));
        this.#signs.push({ material, phase: 2.3 * index + 1.1 * place });
      }
    }
  }

  /** A pulse that runs towards the pins. */
  #chaseLamps(t: number, { mode }: Mood, beat: number | null, bright: number): void {
    const colors = this.#chase.geometry.getAttribute('color');
    for (let index = 0; index < 2 * LAMPS; index++) {
      const [lamp, side] = [index % LAMPS, index < LAMPS ? 0 : 1];
      // As #phase grows, the crest moves to higher lamp numbers, which lie nearer the pins. Crests
      // are 2 * PI / 0.42, or about 15 lamps, apart, so a row shows some two at once. The sixth
      // power narrows them: a sine of 0.7 leaves only 0.12.
      const pulse = max(0, sin(0.42 * lamp - this.#phase)) ** 6;
      const party = 0.3 + 0.9 * max(0, sin(0.7 * lamp - 9 * t + 1.5 * side));
      // The strobe goes before the party waves of the final, and those before the plain pulse,
      // whose lamps never fall below 0.22.
      const level = beat !== null ? (beat ? 1.4 : 0.15) : mode === 'final' ? party : 0.22 + 0.8 * pulse;
      shine.copy(this.#color).multiplyScalar(level * bright);
      colors.setXYZ(index, shine.r, shine.g, shine.b);
    }
    // Without this flag the new values would stay in memory and the picture would not change.
    colors.needsUpdate = true;
  }

  #twinkle(t: number, bright: number): void {
    const colors = this.#stars.geometry.getAttribute('color');
    for (let index = 0; index < colors.count; index++) {
      // The offset of 3 per star sets neighbours out of step, and each star is dark for half of
      // its cycle.
      const level = 0.9 * bright * max(0, sin(2.2 * t + 3 * index));
      colors.setXYZ(index, level, 0.85 * level, level);
    }
    colors.needsUpdate = true;
  }
}

/** Neon stutters while nobody plays, and dances at a party. */
function signLight(t: number, phase: number, { mode, perfect }: Mood, beat: number | null): number {
  if (beat !== null) return beat ? 1.2 : 0.4;
  // The fast sine gives short dips of about 0.06 seconds, roughly twice a second; the slow one
  // adds a dropout of about 0.7 seconds every nine. The phase keeps the signs from failing
  // together.
  if (mode === 'lobby') return sin(13 * t + phase) > 0.93 || sin(0.7 * t + phase) > 0.97 ? 0.25 : 1;
  // Swings between 0.1 and 1.1 after a perfect game, otherwise between 0.2 and 1.
  if (mode === 'final') return 0.6 + (perfect ? 0.5 : 0.4) * sin(5 * t + phase);
  return 1;
}
