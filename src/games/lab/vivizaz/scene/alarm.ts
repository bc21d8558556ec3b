/*
 * Lights the bay and turns its three red beacons, blending between a calm look and a red one.
 * Outside code sets on, warning, opening and flash; each update() eases red towards on and folds
 * them all into one level that drives the beacons and the two red lamps. The share red alone tints
 * the fog, strips and main lights through their shades. As update() overwrites those colours and
 * several intensities, the values given at construction last only until its first call.
 */
import {
  AdditiveBlending,
  BoxGeometry,
  Color,
  type ColorRepresentation,
  CylinderGeometry,
  DirectionalLight,
  DoubleSide,
  type Fog,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  PointLight,
  SphereGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach, lerp } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { tex, withStops } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { DECK_Y, DOOR, RED } from './layout';

const FOG = ['#10141f', '#3a0808'] as const;
const LAMP = ['#ffe2b0', '#ff2a14'] as const;

class Shade {
  readonly #calm: Color;
  readonly #red: Color;

  constructor(calm: ColorRepresentation, red: ColorRepresentation) {
    this.#calm = new Color(calm);
    this.#red = new Color(red);
  }

  /**
   * Writes into the given colour, so a light, fog or material keeps its own Color object. The
   * blend is not clamped: red has to stay within 0 to 1.
   */
  into(color: Color, red: number): void {
    color.lerpColors(this.#calm, this.#red, red);
  }
}

/** A red lamp whose two beams sweep round while it warns. */
class Beacon extends Group {
  readonly #dome = new MeshStandardMaterial({ color: '#7a1008', emissive: RED, roughness: 0.4 });
  readonly #glow = glow(RED, 1.1);
  readonly #beams = new Group();
  readonly #beam: MeshBasicMaterial;

  constructor(
    size: number,
    private readonly turn: 1 | -1,
  ) {
    super();
    const base = new Mesh(new CylinderGeometry(0.11, 0.13, 0.07, 16), new MeshStandardMaterial({ color: '#20242e' }));
    const dome = new Mesh(new SphereGeometry(0.1, 16, 8, 0, 2 * Math.PI, 0, Math.PI / 2).scale(1, 1.4, 1), this.#dome);
    const map = tex(64, 16, (pen, width, height) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, width, 0), [
        [0, 'rgba(255, 255, 255, 0.9)'],
        [1, 'rgba(255, 255, 255, 0)'],
      ]);
      // A wedge that widens away from the lamp, from 2 pixels high at the left edge to the full 16
      // at the right, where the gradient has faded out.
      pen.beginPath();
      pen.lineTo(0, height / 2 - 1);
      pen.lineTo(width, 0);
      pen.lineTo(width, height);
      pen.lineTo(0, height / 2 + 1);
      pen.fill();
    });
    const light = {
      map,
      color: RED,
      transparent: true,
      blending: AdditiveBlending,
      depthWrite: false,
      side: DoubleSide,
    };
    this.#beam = new MeshBasicMaterial(light);
    for (const turn of [0, Math.PI]) {
      // Shifted by half its length, the plane starts at the lamp's axis and swings about that end;
      // the second, half a turn round, points the opposite way.
      const beam = new Mesh(new PlaneGeometry(2.6, 0.9).translate(1.3, 0, 0), this.#beam);
      beam.rotation.y = turn;
      this.#beams.add(beam);
    }
    dome.position.y = 0.03;
    this.#beams.position.y = this.#glow.position.y = 0.1;
    this.add(base, dome, this.#beams, this.#glow);
    this.scale.setScalar(size);
  }

  update(level: number, spin: number, sweeping: boolean): void {
    this.#dome.emissiveIntensity = 0.1 + 0.45 * level;
    this.#glow.material.opacity = Math.min(1, 0.14 * level);
    this.#beams.visible = sweeping;
    this.#beams.rotation.y = this.turn * spin;
    this.#beam.opacity = Math.min(0.5, 0.2 * level);
  }
}

/** The bay's light: cool and warm in peace, red and sweeping in Decompression. */
export class Alarm extends Group {
  /** 0 to 1. */
  red = 0;
  on = false;
  /** 1 to 11 while the visit clock runs out. */
  warning = 0;
  /**
   * Adds brightness and speeds up the spin; above 0.2 it also brings out the beams. update()
   * lowers neither this nor warning, so the caller or calm() has to.
   */
  opening = 0;
  /** Seconds of blinking, halved. */
  flash = 0;
  #spin = 0;
  #beat = 0;
  readonly #hemisphere = new HemisphereLight('#b4c4f0', '#4a3830', 1.15);
  readonly #key: DirectionalLight;
  readonly #fill = new PointLight('#dfe8ff', 14, 12);
  readonly #lamps: readonly PointLight[];
  readonly #beacons: readonly Beacon[];
  readonly #strips: MeshBasicMaterial;
  readonly #shades = {
    fog: new Shade(...FOG),
    strip: new Shade(...LAMP),
    hemisphere: new Shade('#b4c4f0', '#ff6a58'),
    key: new Shade('#fff2e0', '#ffa090'),
    fill: new Shade('#dfe8ff', '#ff4a30'),
  };

  constructor() {
    super();
    const position = new Vector3(2.5, 7.5, 7);
    this.#key = keyLight({ color: '#fff2e0', intensity: 2, position, reach: { x: 5, y: 4 }, shadowTexels: 1024 });
    const rim = new DirectionalLight('#6f9cff', 1.3);
    rim.position.set(-5, 3.5, -4);
    this.#fill.position.set(0, 3, 3.4);
    this.#lamps = [-1, 1].map((side) => placed(new PointLight(RED, 5, 9), 2.6 * side, 1.5, -0.7));
    this.#beacons = [
      placed(new Beacon(1, 1), -2.6, 1.1, -1.05),
      placed(new Beacon(1, -1), 2.6, 1.1, -1.05),
      placed(new Beacon(1.5, 1), 0, DECK_Y + DOOR.height, DOOR.z + 0.55),
    ];
    this.#strips = new MeshBasicMaterial({ color: LAMP[0] });
    const lamps = range(-5, 4).map((lamp) => new BoxGeometry(0.8, 0.08, 0.04).translate(1.4 * lamp + 0.7, -0.36, 1.13));
    const ceiling = range(-3, 2).map((lamp) => new BoxGeometry(0.9, 0.06, 0.3).translate(2.4 * lamp + 1.2, 4.68, -2.6));
    this.add(this.#hemisphere, this.#key, rim, this.#fill, ...this.#lamps, ...this.#beacons);
    this.add(merged([...lamps, ...ceiling], this.#strips));
  }

  calm(): void {
    this.on = false;
    this.red = this.warning = this.opening = this.flash = 0;
  }

  update(t: number, dt: number, fog: Fog | null): void {
    this.red = approach(this.red, this.on ? 1 : 0, 2.5, dt);
    this.flash = Math.max(0, this.flash - 2 * dt);
    const { red, warning, opening, flash } = this;
    // flash runs down by 2 a second and is lit in the upper half of each unit: 4 gives 2 seconds
    // with four blinks of a quarter second.
    const blink = flash % 1 > 0.5 ? 1 : 0;
    // The phase is added up rather than computed from t, so a change of warning alters the tempo
    // without a jump: 2.4 beats a second at 1, 11.4 at 11.
    this.#beat += 2 * Math.PI * (1.5 + 0.9 * warning) * dt;
    const pulse = warning ? 0.5 + 0.5 * Math.sin(this.#beat) : 0;
    const level = 0.9 + 0.8 * red + 1.8 * blink + 1.4 * pulse + 0.8 * opening + 0.12 * Math.sin(2.2 * t);
    this.#spin += (2 + 4 * red + 4 * opening) * dt;
    // warning pulses the level but does not by itself bring out the beams; a blink shows them just
    // while it is lit.
    const sweeping = red > 0.3 || blink > 0 || opening > 0.2;
    for (const beacon of this.#beacons) beacon.update(level, this.#spin, sweeping);
    // At rest this is 1, give or take 0.48; with red at 1 and nothing else it centres on 1 + 3.2 +
    // 5 = 9.2.
    for (const lamp of this.#lamps) lamp.intensity = 1 + 4 * (level - 0.9) + 5 * red;

    const { fog: fogShade, strip, hemisphere, key, fill } = this.#shades;
    if (fog) fogShade.into(fog.color, red);
    strip.into(this.#strips.color, red);
    // At full red the hemisphere light stops 55% of the way to its red shade and the key light
    // 60%, while fog, strips and fill go all the way.
    hemisphere.into(this.#hemisphere.color, 0.55 * red);
    key.into(this.#key.color, 0.6 * red);
    fill.into(this.#fill.color, red);
    this.#hemisphere.intensity = lerp(1.15, 0.9, red);
    this.#key.intensity = lerp(2, 1.6, red);
  }
}
