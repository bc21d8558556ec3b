/*
 * Sets the scene's light, sky and mist from two levels, `dusk` and `hush`, of which the first
 * shifts colours towards evening and the second darkens nearly everything but the spotlight on the
 * ram. `update` works out the values afresh from the current `Show`, so nothing builds up between
 * frames. The haze colour is written into the caller's object and then tints the mist, which keeps
 * fog and mist matched.
 */
import {
  ClampToEdgeWrapping,
  Color,
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  PointLight,
  SpotLight,
  Vector3,
} from 'three';
import { type Backdrop, backdrop } from '../../../scene/backdrop';
import { lerp } from '../../../scene/easing';
import { keyLight } from '../../../scene/lights';
import { placed } from '../../../scene/shapes';
import { HAZE } from './layout';
import type { Props, Show } from './show';
import { MIST_SHADE, mistBank } from './surfaces';

export const SKY_PICTURE = 'sky_gorge.webp';

/** `top` and `bank`: where a layer begins, and over what height it thickens. Below that it is solid. */
const MIST_LAYERS = [
  { z: -24, top: -3, bank: 14, opacity: 0.6, drift: 0.006 },
  { z: -8, top: -2, bank: 11, opacity: 0.55, drift: -0.011 },
  { z: 5.5, top: -0.6, bank: 8, opacity: 0.6, drift: 0.016 },
  { z: 11, top: 1, bank: 7, opacity: 0.85, drift: -0.02 },
];
const MIST_HEIGHT = 90;

const WHITE = new Color('#fff');
/** Brightens the mist so that its shaded body comes out as the haze itself. */
const MIST_SUNLIT = new Color().fromArray(new Color(`rgb(${MIST_SHADE})`).toArray().map((share) => 1 / share));
const DAY = { haze: new Color(HAZE), sun: new Color('#ffe9c8'), sky: new Color('#e4e6ff') };
const DUSK = {
  haze: new Color('#7a5c9e'),
  sun: new Color('#c4c0ff'),
  sky: new Color('#aab0ff'),
  picture: new Color('#7d5fae'),
};

/**
 * The picture fills only the top `bank` units of the plane. With a bank of 14 it repeats 90 / 14 =
 * 6.43 times and is offset by -5.43, so the plane's upper edge reads the picture's top and 14
 * units lower its bottom. Further down, clamping stretches that bottom row.
 */
function mistLayer({ z, top, bank, opacity, drift }: (typeof MIST_LAYERS)[number]) {
  const map = mistBank().tiled(190 / (bank * 3.4), MIST_HEIGHT / bank);
  map.wrapT = ClampToEdgeWrapping;
  map.offset.y = 1 - map.repeat.y;
  map.anisotropy = 1;
  const paint = new MeshBasicMaterial({ map, transparent: true, depthWrite: false, fog: false, toneMapped: false });
  // The plane hangs from `top`, so its centre lies half its height lower.
  const mesh = placed(new Mesh(new PlaneGeometry(190, MIST_HEIGHT), paint), 0, top - MIST_HEIGHT / 2, z);
  return { mesh, map, opacity, drift };
}

/** Light, sky and mist, from the golden afternoon through dusk to the hush. */
export class Weather extends Group {
  readonly #props: Props;
  readonly #ambient = new HemisphereLight(DAY.sky, '#c98f6a');
  readonly #sun = keyLight({
    color: DAY.sun,
    intensity: 2.4,
    position: new Vector3(-13, 24, 24),
    reach: { x: 21, y: 15 },
    shadowTexels: 2048,
  });
  readonly #rim = placed(new DirectionalLight('#ff9a4d', 1.5), 6, 9, -20);
  readonly #spot = new SpotLight('#fff0d2', 0, 0, 0.62, 0.6);
  readonly #torches: PointLight[];
  readonly #sky: Backdrop | undefined;
  readonly #mist = MIST_LAYERS.map(mistLayer);

  constructor(props: Props) {
    super();
    const picture = props.pictures.get(SKY_PICTURE);
    this.#props = props;
    // Point lights are made only without `props.light`; with it, `update` adds up to 0.75 of
    // ambient light at dusk in their place.
    this.#torches = (props.light ? [] : [-3.8, 3.8]).map((x) => placed(new PointLight('#ffb469'), x, 4.2, 3.6));
    this.#sky = picture && placed(backdrop(picture, { width: 196 }, 5), 0, -15, -95);
    // The spotlight's target has to be in the scene too, or moving it would not turn the light.
    this.add(this.#ambient, this.#sun, this.#rim, this.#spot, this.#spot.target, ...this.#torches);
    this.add(...this.#mist.map(({ mesh }) => mesh));
    if (this.#sky) this.add(this.#sky);
  }

  /** Also colours `haze`, the scene's fog and background. */
  update({ t, dusk, hush, run }: Show, haze: Color): void {
    // At full hush 0.4 of the light is left.
    const dimmed = 1 - 0.6 * hush;
    this.#ambient.intensity = (lerp(1.25, 0.62, dusk) + (this.#props.light ? 0.75 * dusk : 0)) * dimmed;
    this.#ambient.color.lerpColors(DAY.sky, DUSK.sky, dusk);
    this.#sun.intensity = lerp(2.4, 0.9, dusk) * dimmed;
    this.#sun.color.lerpColors(DAY.sun, DUSK.sun, dusk);
    this.#rim.intensity = lerp(1.5, 0.8, dusk) * dimmed;
    for (const torch of this.#torches)
      torch.intensity = dusk * dimmed * (70 + 10 * Math.sin(13 * t + torch.position.x));
    this.#spot.intensity = 190 * hush;
    this.#spot.position.set(run.x, 7.5, 4.2);
    this.#spot.target.position.x = run.x;

    this.#sky?.material.color.lerpColors(WHITE, DUSK.picture, 0.8 * dusk).multiplyScalar(dimmed);
    // Has to come before the mist loop, which reads the finished haze.
    haze.lerpColors(DAY.haze, DUSK.haze, 0.85 * dusk).multiplyScalar(1 - 0.55 * hush);
    for (const { mesh, map, opacity, drift } of this.#mist) {
      mesh.material.color.copy(haze).multiply(MIST_SUNLIT);
      mesh.material.opacity = Math.min(1, opacity + 0.2 * hush);
      // Taken from the time itself rather than added up, so the drift does not depend on the frame
      // rate.
      map.offset.x = drift * t;
    }
    this.#props.effects.puffs.daylight.setScalar(lerp(1, 0.5, dusk) * dimmed);
  }
}
