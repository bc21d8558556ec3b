/*
 * Paints a stormy evening around the scene: a sky dome, falling rain, a bolt sprite and a
 * directional light, gathered in one Group. The sky and rain move in their shaders, driven by a
 * time uniform that this code only reads. The caller runs update each frame with the step and the
 * running clock, both in seconds. A strike merely resets the flash's age and sets its power;
 * update then turns that age into a brightness and writes it to the shared flash uniform, the
 * light and the bolt, and reports the thunder through a callback.
 */
import {
  AdditiveBlending,
  BackSide,
  type Color,
  type DataTexture,
  DirectionalLight,
  Group,
  InstancedBufferAttribute,
  Mesh,
  ShaderMaterial,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { luck, randomAround, randomIn, seededRandom } from '../../../scene/easing';
import { type Pen, softDisc, tex } from '../../../scene/painting';
import { quads } from '../../../scene/quads';
import { BODY_VERTEX } from '../../../scene/vertices';

const RAIN = { drops: 1500, few: 500 };
const FIRST_FLASH_S = 6;
const THUNDER_AFTER_S = 0.4;

/** Storm clouds that tear open over a low evening sun. */
const SKY = `
uniform sampler2D noise;
uniform float time;
uniform float flash;
uniform vec3 haze;
varying vec3 vAt;
void main() {
  vec3 at = normalize(vAt);
  float height = max(0.0, at.y);
  vec2 roof = at.xz / (0.16 + height) * 0.13;
  vec2 drift = vec2(time * 0.0035, time * 0.0015);
  float cloud = 0.65 * texture2D(noise, roof + drift).r + 0.35 * texture2D(noise, roof * 2.7 - drift * 1.6).r;
  float edge = cloud - 0.65 * texture2D(noise, roof + drift + vec2(0.0, -0.02)).r - 0.35 * texture2D(noise, roof * 2.7 - drift * 1.6 + vec2(0.0, -0.03)).r;
  float sun = pow(max(0.0, dot(at, normalize(vec3(0.12, 0.08, -1.0)))), 10.0);
  vec3 open = mix(haze, vec3(0.10, 0.19, 0.27), smoothstep(0.02, 0.5, height));
  open = mix(open, vec3(0.8, 0.3, 0.08), sun * 0.9);
  open += vec3(1.0, 0.6, 0.28) * pow(sun, 9.0) * 0.8;
  vec3 dark = mix(vec3(0.055, 0.07, 0.095), vec3(0.02, 0.028, 0.045), height);
  dark += vec3(0.9, 0.36, 0.12) * clamp(6.0 * edge + 0.12, 0.0, 1.0) * sun * 0.8;
  float cover = smoothstep(0.28, 0.52, cloud + 0.6 * height) * smoothstep(0.015, 0.14, height);
  vec3 colour = mix(open, dark, cover);
  colour += vec3(0.55, 0.65, 0.85) * flash * (0.12 + 0.9 * cover * cloud);
  gl_FragColor = vec4(colour, 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/**
 * Each drop starts from its own seeds, drifts 1.6 a second sideways and falls at 13 plus five
 * times drop.w. The mod wraps it into a box 26 by 13 by 26 centred on about, so a drop leaving at
 * the bottom comes back at the top and no drop is ever created anew. The quad is stretched in view
 * space along the projected fall, so it faces the camera while leaning with its drift. Drops
 * nearer than 0.5 are invisible and reach full strength at 4, which keeps big streaks off the
 * lens.
 */
const RAIN_VERTEX = `
uniform float time;
uniform vec3 about;
attribute vec4 drop;
varying float vShade;
void main() {
  vec3 box = vec3(26.0, 13.0, 26.0);
  vec3 at = vec3(drop.x * box.x + 1.6 * time, drop.y * box.y - (13.0 + 5.0 * drop.w) * time, drop.z * box.z);
  at = mod(at - about + 0.5 * box, box) - 0.5 * box + about;
  vec4 middle = modelViewMatrix * vec4(at, 1.0);
  vec4 fall = modelViewMatrix * vec4(normalize(vec3(-0.11, 1.0, 0.0)), 0.0);
  vec2 way = normalize(fall.xy);
  vec2 aside = vec2(way.y, -way.x);
  middle.xy += way * position.y * 0.62 * length(fall.xy) + aside * position.x * 0.016;
  vShade = (0.5 + position.y) * smoothstep(0.5, 4.0, -middle.z);
  gl_Position = projectionMatrix * middle;
}`;

/**
 * A full flash lifts the alpha factor from 0.26 to 0.66, so lightning shows up in the rain as well
 * as in the sky.
 */
const RAIN_FRAGMENT = `
uniform float flash;
varying float vShade;
void main() {
  gl_FragColor = vec4(vec3(0.62, 0.76, 0.86), vShade * (0.26 + 0.4 * flash));
}`;

function bolt(pen: Pen, width: number, height: number): void {
  const random = seededRandom(5);
  // A fork calls this again with 0.45 of the width. The trunk is 8 wide, so its forks are 3.6,
  // which is below the 4 needed to fork again, and the recursion stops one level down.
  const strike = (x: number, y: number, thick: number, lean: number) => {
    pen.lineWidth = thick;
    pen.beginPath();
    pen.moveTo(x, y);
    let [atX, atY] = [x, y];
    while (atY < height - 20 && thick > 1) {
      atX += lean + 46 * (random() - 0.5);
      atY += 16 + 24 * random();
      pen.lineTo(atX, atY);
      if (random() < 0.2 && thick > 4) {
        // The canvas has a single current path and line width, and the fork replaces both. The
        // trunk has to be stroked before the call, then take back its width and start again from
        // the point of the fork.
        pen.stroke();
        strike(atX, atY, thick * 0.45, lean + (random() < 0.5 ? -13 : 13));
        pen.lineWidth = thick;
        pen.beginPath();
        pen.moveTo(atX, atY);
      }
      // Thin branches may die out in mid-air, while the trunk always runs on to near the bottom.
      if (thick < 4 && random() < 0.13) break;
    }
    pen.stroke();
  };
  softDisc(pen, width / 2, 0.4 * height, width / 2, '130, 160, 255', 0.3);
  pen.strokeStyle = '#f2f6ff';
  pen.shadowColor = '#8fb2ff';
  pen.shadowBlur = 22;
  strike(width / 2, 0, 8, 0);
}

/**
 * Uniform holders shared with the caller. Change the value inside a holder and not the holder
 * itself, or the materials keep reading the old one.
 */
interface Sky {
  noise: { value: DataTexture };
  time: { value: number };
  flash: { value: number };
  haze: { value: Color };
}

/** Storm clouds, rain, and lightning every so often. */
export class Weather extends Group {
  /**
   * The same holder that the dome and the rain read, so one write in update lights both.
   */
  readonly #flash: { value: number };
  readonly #light = new DirectionalLight('#cfe0ff', 0);
  readonly #bolt = new Sprite(
    new SpriteMaterial({ map: tex(512, 1024, bolt), blending: AdditiveBlending, depthWrite: false, fog: false }),
  );
  #nextS = FIRST_FLASH_S;
  /**
   * Stays at zero until the first strike, which keeps the sky dark whatever the age says.
   */
  #power = 0;
  /** Half way through a flash it flickers once. */
  #ageS = 9;

  constructor(
    sky: Sky,
    light: boolean,
    private readonly calm: boolean,
    private readonly onThunder: () => void,
  ) {
    super();
    this.#flash = sky.flash;
    // The spread copies the record but not the holders in it, so the uniforms stay linked. The
    // dome neither tests nor writes depth and would paint over other solid things if drawn late,
    // hence its low renderOrder.
    const dome = new Mesh(
      new SphereGeometry(160, 32, 20),
      new ShaderMaterial({
        vertexShader: BODY_VERTEX,
        fragmentShader: SKY,
        uniforms: { ...sky },
        side: BackSide,
        depthWrite: false,
        depthTest: false,
      }),
    );
    dome.renderOrder = -10;
    dome.frustumCulled = false;
    const drops = light ? RAIN.few : RAIN.drops;
    // Four numbers a drop, to match the item size of the attribute: 500 drops take 2000 seeds.
    const seeds = Float32Array.from(range(1, 4 * drops).map(luck));
    const rain = new Mesh(
      quads({ drop: new InstancedBufferAttribute(seeds, 4) }),
      new ShaderMaterial({
        vertexShader: RAIN_VERTEX,
        fragmentShader: RAIN_FRAGMENT,
        uniforms: { time: sky.time, flash: sky.flash, about: { value: new Vector3(0, 6, 3) } },
        transparent: true,
        depthWrite: false,
      }),
    );
    rain.geometry.instanceCount = drops;
    // The shader moves the drops far from where the geometry says they are, so culling by its
    // bounds could drop the rain while it is in view.
    rain.frustumCulled = false;
    rain.renderOrder = 12;
    this.#light.position.set(-6, 12, -9);
    this.#bolt.scale.set(30, 60, 1);
    this.#bolt.renderOrder = -9;
    this.#bolt.material.opacity = 0;
    this.add(dome, rain, this.#light, this.#bolt);
  }

  /** Also on its own account, when something dreadful comes up. */
  strike(power = 1, x = randomAround(45)): void {
    this.#ageS = 0;
    // Calm cuts the glow to a quarter and update hides the bolt altogether, but the thunder is
    // still reported.
    this.#power = this.calm ? 0.25 * power : power;
    this.#bolt.position.set(x, 26, -95);
  }

  update(dt: number, t: number): void {
    const before = this.#ageS;
    this.#ageS += dt;
    // Comparing the age before and after the step catches the crossing once, however long the
    // frame. A new strike within 0.4 seconds resets the age, so the two share one thunder.
    if (before < THUNDER_AFTER_S && this.#ageS >= THUNDER_AFTER_S) this.onThunder();
    if (t >= this.#nextS) {
      // Counted from now and not from the missed moment, so a long pause brings one strike and not
      // a burst of them. Strikes called from outside leave this timetable alone.
      this.#nextS = t + randomIn(7, 16);
      this.strike();
    }
    const age = this.#ageS;
    // Full for 0.09 seconds, a dip to 0.35 until 0.17, then back to 0.9 and fading by 1.6 a
    // second. At an age of 0.4 it is about 0.53, and it reaches zero at about 0.73.
    const glow = age < 0.09 ? 1 : age < 0.17 ? 0.35 : Math.max(0, 0.9 - 1.6 * (age - 0.17));
    this.#flash.value = this.#power * glow;
    this.#light.intensity = 2.2 * this.#flash.value;
    this.#bolt.material.opacity = this.calm ? 0 : Math.min(1, 1.4 * glow);
    this.#bolt.visible = this.#bolt.material.opacity > 0.01;
  }
}
