/*
 * Lights the town and paints what is behind it, blending all of it from three eased values: dawn,
 * blackout and fog. Callers set the targets, and update moves the values towards them and derives
 * light strengths, colours and opacities from the results. The lights and the fog layers belong to
 * this group, but the backdrop, moon, dawn glow and sun disc are hung on the camera by hangOn.
 * They are therefore laid out anew in each update, so that they stay at the far edge of the
 * square.
 */
import {
  AdditiveBlending,
  type Camera,
  Color,
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  PointLight,
  type Sprite,
  type Texture,
  Vector3,
} from 'three';
import { type Backdrop, backdrop } from '../../../scene/backdrop';
import { approach, lerp, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { card, softDisc, tex, withStops } from '../../../scene/painting';
import { FAR_Z } from './layout';

/** By night and at full dawn. */
const PALETTE = {
  above: [new Color('#7f8cf0'), new Color('#ffe2c4')],
  below: [new Color('#262a58'), new Color('#9a7468')],
  haze: [new Color('#1d2050'), new Color('#e8a58c')],
  picture: [new Color(1.4, 1.35, 1.3), new Color(1.45, 1.08, 0.98)],
} as const;
/** Bright enough for faces across a room. */
const NIGHT = { sky: 2.9, moon: 3.1 };
/**
 * In units of the camera's space: the picture stands `away` before the lens, and `ground` is the
 * part of its height, from the top, where the horizon lies.
 */
const SKY = { away: 62, height: 21, taller: 5, ground: 0.86 };
/** Where the picture's foot belongs. */
const FAR_EDGE = new Vector3(0, 0, FAR_Z);
const MOON = { across: 9, up: 8.6, size: 3 };
const FOG_LAYERS = [
  { y: 1.3, size: 34 },
  { y: 2.3, size: 31 },
  { y: 3.3, size: 28 },
];

const moon = () =>
  tex(128, 128, (pen) => {
    pen.fillStyle = '#fff4d2';
    pen.beginPath();
    pen.arc(64, 64, 62, 0, 7);
    pen.fill();
    for (const [x, y, radius] of [
      [44, 42, 17],
      [84, 58, 12],
      [58, 88, 15],
      [92, 92, 7],
    ] as const) {
      softDisc(pen, x, y, 1.5 * radius, '214, 190, 160', 0.6);
    }
  });

/** Night over the town, which turns to dawn, to a blackout or to fog. */
export class Sky extends Group {
  /** 0 by night, 1 at sunrise. */
  dawnT = 0;
  /**
   * The names ending in T are targets to be set from outside. The class itself only reads them,
   * and a change shows gradually through the value of the same name without the T.
   */
  blackoutT = 0;
  fogT = 0;
  dawn = 0;
  blackout = 0;
  fog = 0;
  readonly #hemisphere = new HemisphereLight(PALETTE.above[0], PALETTE.below[0], NIGHT.sky);
  readonly #moon = keyLight({
    color: '#b4c0ff',
    intensity: NIGHT.moon,
    position: new Vector3(-7, 14, 9),
    reach: { x: 12, y: 11 },
    shadowTexels: 2048,
  });
  readonly #sun = new DirectionalLight('#ffb878', 0);
  readonly #lamps = new PointLight('#ffb050', 0, 18, 1.4);
  readonly #picture: Backdrop | undefined;
  readonly #wash: Mesh<PlaneGeometry, MeshBasicMaterial>;
  readonly #disc: Sprite = glow('#ffb04a', 9, 0);
  readonly #face = card(moon(), MOON.size);
  readonly #layers: Mesh<PlaneGeometry, MeshBasicMaterial>[];
  readonly #point = new Vector3();

  constructor(
    map: Texture | undefined,
    private readonly haze: Color,
  ) {
    super();
    this.#sun.position.set(-2, 8, -10);
    this.#lamps.position.set(0, 3.2, 1.5);
    this.add(this.#hemisphere, this.#moon, this.#sun, this.#lamps);
    this.#picture = map && backdrop(map, { height: SKY.height }, SKY.taller);
    // Laid over the backdrop by adding light, so the black from 0.74 of the height downwards
    // changes nothing there.
    const dawn = tex(4, 128, (pen, width, height) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
        [0, '#3a1a40'],
        [0.35, '#a8505a'],
        [0.6, '#ffa860'],
        [0.7, '#ffd9a0'],
        [0.74, '#000000'],
      ]);
      pen.fillRect(0, 0, width, height);
    });
    const paint = { map: dawn, blending: AdditiveBlending, transparent: true, depthWrite: false, fog: false };
    this.#wash = new Mesh(new PlaneGeometry(260, SKY.height), new MeshBasicMaterial(paint));
    // Drawn before the other transparent things, which would otherwise be painted over by the sky.
    this.#wash.renderOrder = -1;
    this.#disc.renderOrder = this.#face.renderOrder = -1;
    const cloud = tex(256, 256, (pen) => softDisc(pen, 128, 128, 128, '185, 194, 238'));
    this.#layers = FOG_LAYERS.map(({ y, size }) => {
      const mist = new MeshBasicMaterial({ map: cloud, transparent: true, depthWrite: false, fog: false });
      const layer = new Mesh(new PlaneGeometry(size, size).rotateX(-Math.PI / 2), mist);
      layer.position.y = y;
      // Late in the order, so the mist is blended over see-through things that are drawn earlier.
      layer.renderOrder = 9;
      return layer;
    });
    this.add(...this.#layers);
  }

  /** The sky stands behind the houses, wherever the camera looks from. */
  hangOn(camera: Camera): void {
    if (this.#picture) camera.add(this.#picture);
    // Children of a camera are drawn only if the camera itself is part of the scene.
    camera.add(this.#face, this.#wash, this.#disc);
  }

  /** `lamplight` is the sum of what the lamps give. */
  update(t: number, dt: number, camera: Camera, lamplight: number, slowly: boolean): void {
    const dawn = (this.dawn = approach(this.dawn, this.dawnT, slowly ? 0.9 : 1.6, dt));
    const blackout = (this.blackout = approach(this.blackout, this.blackoutT, 1.4, dt));
    this.fog = approach(this.fog, this.fogT, 4, dt);
    // The blend is written into the light's own colour, so the palette entries stay as they are.
    this.#hemisphere.color.lerpColors(...PALETTE.above, dawn);
    this.#hemisphere.groundColor.lerpColors(...PALETTE.below, dawn);
    this.#hemisphere.intensity = lerp(NIGHT.sky, 2.5, dawn) * (1 - 0.6 * blackout);
    this.#moon.intensity = lerp(NIGHT.moon, 0.5, dawn) * (1 - 0.55 * blackout);
    // Squared, so the sun holds back at first: half a dawn gives 0.8 of the full 3.2.
    this.#sun.intensity = 3.2 * dawn * dawn;
    this.#lamps.intensity = 2.4 * lamplight;
    // Changes the colour passed to the constructor in place, so whatever shares that object takes
    // on the new haze too.
    this.haze.lerpColors(...PALETTE.haze, dawn).multiplyScalar(1 - 0.6 * blackout);
    this.#picture?.material.color.lerpColors(...PALETTE.picture, dawn).multiplyScalar(1 - 0.6 * blackout);
    this.#wash.material.opacity = 0.5 * smoothStep(1.15 * dawn);
    // The disc begins to show at a dawn of 0.4 and is full at 0.8. The moon is gone by 0.625, so
    // for a while both are faintly there.
    this.#disc.material.opacity = smoothStep((dawn - 0.4) / 0.4);
    this.#face.material.opacity = (1 - smoothStep(1.6 * dawn)) * (1 - 0.6 * blackout);
    this.#layOut(camera, dawn);
    for (let layer = 0; layer < this.#layers.length; layer++) {
      const mist = this.#layers[layer];
      if (!mist) continue;
      mist.visible = this.fog > 0.01;
      // The higher the layer, the thinner: 0.62, 0.5 and 0.38 in full fog. The different phases
      // below let the layers slide against each other.
      mist.material.opacity = this.fog * (0.62 - 0.12 * layer);
      mist.position.x = 1.2 * Math.sin(0.3 * t + 2 * layer);
      mist.position.z = 0.8 * Math.cos(0.23 * t + layer);
    }
  }

  #layOut(camera: Camera, dawn: number): void {
    // Takes the far edge into the camera's space and projects it onto the plane 62 away: a point
    // at y = -4 and z = -40 gives a horizon at -6.2. This needs an up-to-date inverse matrix and
    // an edge that lies before the camera, where z is negative.
    const { x, y, z } = this.#point.copy(FAR_EDGE).applyMatrix4(camera.matrixWorldInverse);
    const horizonY = (-y / z) * SKY.away;
    // The picture's centre lies 0.36 of its height, or 7.56, above the horizon, which puts the
    // ground line of the picture on it.
    const middle = horizonY + SKY.height * (SKY.ground - 0.5);
    const across = (-x / z) * SKY.away;
    this.#picture?.position.set(across, middle, -SKY.away);
    this.#wash.position.set(across, middle, -SKY.away + 0.5);
    // Small steps in depth fix the order from back to front: picture, moon, dawn glow, sun disc.
    this.#face.position.set(across + MOON.across, horizonY + MOON.up, -SKY.away + 0.4);
    // The sun climbs from 1 below the horizon to 4.5 above it while dawn goes from 0.4 to 1.
    this.#disc.position.set(across - 3, horizonY + lerp(-1, 4.5, smoothStep((dawn - 0.4) / 0.6)), -SKY.away + 1);
    this.#disc.scale.setScalar(lerp(9, 13, dawn));
  }
}
