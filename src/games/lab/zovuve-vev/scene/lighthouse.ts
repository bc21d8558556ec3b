/*
 * Builds the moving parts of the tower round an optional model: a sleeve of light, a ring and tag
 * for each goal, a glowing lamp and two beams. The setters mostly note a wish, such as a total, an
 * aim or a timer put back to 0, and update turns it into motion, so it has to run on each frame.
 * There the total is eased, fillHeight makes a height of it, and that height drives both the
 * shader and the bright hoop at the surface. Pulse and flare fade next, before the beam takes its
 * strength from them.
 */
import {
  AdditiveBlending,
  Color,
  Group,
  LatheGeometry,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  ShaderMaterial,
  type Sprite,
  TorusGeometry,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach, easeOutCubic, smoothStep } from '../../../scene/easing';
import { glow, LightBeam } from '../../../scene/glow';
import { card, heavyText, Painting, type Pen } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import { MEDALS } from '../logic';
import type { Medal } from '../state';
import { fillHeight, MEDAL_PAINT, TOWER, wallAt } from './layout';

const SLEEVE_VERTEX = `
varying float vY;
varying vec3 vNormal;
varying vec3 vSeen;
void main() {
  vY = position.y;
  vNormal = normalMatrix * normal;
  vec4 seen = modelViewMatrix * vec4(position, 1.0);
  vSeen = -seen.xyz;
  gl_Position = projectionMatrix * seen;
}`;

/** Light up to a height, brightest at its surface, with slow ripples that rise through it. */
const SLEEVE_FRAGMENT = `
uniform float level, time, flash;
varying float vY;
varying vec3 vNormal;
varying vec3 vSeen;
void main() {
  if (vY > level) discard;
  float edge = smoothstep(level - 0.5, level, vY);
  float facing = abs(dot(normalize(vNormal), normalize(vSeen)));
  float ripple = 0.5 + 0.5 * sin(7.0 * vY - 4.0 * time);
  vec3 colour = mix(vec3(0.95, 0.2, 0.01), vec3(1.0, 0.56, 0.08), clamp(0.2 * ripple + 0.8 * facing, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.85, 0.45), 0.7 * edge * edge);
  gl_FragColor = vec4(colour * (1.0 + 0.5 * flash), 0.8 + 0.15 * edge);
  #include <colorspace_fragment>
}`;

const BEAM_REACH = 34;
const SWEEP_S = 1.15;
const SPIN_S = 2;
const FILL_RATE = 3.2;
const WAVE_S = 1.3;
const TAG = { width: 3.44, height: 0.86 };

/**
 * The profile runs from the foot at 0.16 to 6.14, just over the gold ring at 6.1, so the highest
 * level still lies on the sleeve. Its radius is 0.035 more than the wall's, which keeps the two
 * surfaces apart.
 */
const sleeve = (): LatheGeometry => {
  const { foot, rings } = TOWER;
  const profile = range(0, 12).map((step) => {
    const y = foot + ((rings.gold + 0.04 - foot) * step) / 12;
    return new Vector2(wallAt(y) + 0.035, y);
  });
  return new LatheGeometry(profile, 48);
};

/**
 * The torus has radius 1, so its scale is its radius and update can widen it by scale alone. The
 * tube is divided by the wall's radius to make up for that: at bronze, 0.09 / 1.215 scaled by
 * 1.265 comes to about 0.094.
 */
const hoop = (y: number, thick: number, paint: MeshBasicMaterial): Mesh<TorusGeometry, MeshBasicMaterial> => {
  const ring = new Mesh(new TorusGeometry(1, thick / wallAt(y), 8, 48).rotateX(Math.PI / 2), paint);
  ring.scale.setScalar(wallAt(y) + 0.05);
  ring.position.y = y;
  return ring;
};

function drawTag(pen: Pen, medal: Medal, goal: number, lit: boolean): void {
  const paint = MEDAL_PAINT[medal];
  pen.beginPath();
  pen.roundRect(6, 6, 372, 84, 42);
  pen.fillStyle = lit ? paint : 'rgba(18, 22, 48, 0.88)';
  pen.strokeStyle = paint;
  pen.lineWidth = 8;
  pen.fill();
  pen.stroke();
  heavyText(pen, medal.toUpperCase(), 122, 51, 36, lit ? '#1b1636' : paint, false);
  heavyText(pen, String(goal), 310, 51, 54, lit ? '#1b1636' : '#fff', false);
}

/** A goal on the tower: its ring, and a tag with its figure. */
class Goal extends Group {
  lit = false;
  readonly #ring: Mesh<TorusGeometry, MeshBasicMaterial>;
  readonly #wave: Mesh<TorusGeometry, MeshBasicMaterial>;
  readonly #painting = new Painting(384, 96);
  readonly #tag: Sprite;
  readonly #halo: Sprite;
  readonly #paint: Color;
  #flash = 0;
  #waveS = WAVE_S;

  constructor(private readonly medal: Medal) {
    super();
    const y = TOWER.rings[medal];
    this.#paint = new Color(MEDAL_PAINT[medal]);
    this.#ring = hoop(y, 0.09, new MeshBasicMaterial({ toneMapped: false }));
    const light = { color: this.#paint, transparent: true, blending: AdditiveBlending, depthWrite: false };
    this.#wave = hoop(y, 0.12, new MeshBasicMaterial(light));
    this.#tag = card(this.#painting, TAG.height);
    // The beam would bleach it.
    this.#tag.renderOrder = 12;
    this.#halo = glow(this.#paint, 6, 0);
    this.#halo.position.set(0, y, 0.9);
    this.add(this.#ring, this.#wave, this.#tag, this.#halo);
  }

  show(goal: number): void {
    const { lit, medal } = this;
    this.#painting.show(`${goal} ${lit}`, (pen) => drawTag(pen, medal, goal, lit));
  }

  flash(): void {
    this.#flash = 1;
    this.#waveS = 0;
  }

  calm(): void {
    this.#flash = 0;
    this.#waveS = WAVE_S;
  }

  /**
   * The flash fades by exp(-1.6 dt), whatever the frame rate: about a fifth is left after one
   * second. The wave widens to 3.4 times the ring's radius while it rises by 0.8 and fades out.
   */
  update(t: number, dt: number, tagSize: number): void {
    this.#flash *= Math.exp(-1.6 * dt);
    this.#waveS = Math.min(WAVE_S, this.#waveS + dt);
    const bright = this.lit ? 1 + 0.15 * Math.sin(2 * t) : 0.42;
    this.#ring.material.color.copy(this.#paint).multiplyScalar(bright + this.#flash);
    const y = TOWER.rings[this.medal];
    const wave = this.#waveS / WAVE_S;
    this.#wave.visible = wave < 1;
    this.#wave.scale.setScalar((wallAt(y) + 0.05) * (1 + 2.4 * easeOutCubic(wave)));
    this.#wave.position.y = y + 0.8 * wave;
    this.#wave.material.opacity = 0.9 * (1 - wave);
    const size = tagSize * (1 + 0.35 * this.#flash);
    this.#tag.scale.set(TAG.width * size, TAG.height * size, 1);
    // The place goes by tagSize without the flash, so a flashing tag swells where it is instead of
    // sliding outwards.
    this.#tag.position.set(wallAt(y) + 0.4 + (TAG.width / 2) * tagSize, y, 0.6);
    this.#halo.material.opacity = 0.9 * this.#flash;
  }
}

/** It fills with the class's light, and its lamp turns over the bay. */
export class Lighthouse extends Group {
  /** Short light of the lamp, and a long one. */
  pulse = 0;
  flare = 0;
  /** Round and round by itself, so many radians a second. */
  turning = 0;
  /** Where the beam points: along x at 0, and out to sea at a quarter turn. */
  angle = 1;
  strength = 0.75;
  /**
   * In the order of MEDALS, because light and #paintTags match the two by index.
   */
  readonly #goals = MEDALS.map((medal) => new Goal(medal));
  readonly #sleeve: Mesh<LatheGeometry, ShaderMaterial>;
  /**
   * The shader's uniforms are these three objects themselves, so a new value reaches it without
   * touching the material.
   */
  readonly #level = { value: 0 };
  readonly #time = { value: 0 };
  readonly #flash = { value: 0 };
  readonly #surface: Mesh<TorusGeometry, MeshBasicMaterial>;
  readonly #lamp = glow('#ffe08a', 5, 0.9);
  readonly #halo = glow('#ffb040', 12, 0.25);
  readonly #beams = [
    new LightBeam('#ffe2a0', { lamp: 0.35, spot: 3.4 }),
    new LightBeam('#fff2cc', { lamp: 0.25, spot: 1.3 }),
  ];
  readonly #way = new Vector3();
  readonly #from = new Vector3(0, TOWER.lamp, 0);
  readonly #to = new Vector3();
  #needed: Record<Medal, number> = { bronze: 48, silver: 72, gold: 96 };
  #tagSize = 1;
  #total = 0;
  #shown = 0;
  /** The light that the level was found for. */
  #levelOf = -1;
  #aim = 1;
  #sweepS = SWEEP_S;
  #spinS = SPIN_S;
  /** A beam on its way round is broader and brighter. */
  #bright = 0;

  constructor(model: Object3D | undefined) {
    super();
    this.position.copy(TOWER.at);
    const uniforms = { level: this.#level, time: this.#time, flash: this.#flash };
    const light = { vertexShader: SLEEVE_VERTEX, fragmentShader: SLEEVE_FRAGMENT, uniforms };
    this.#sleeve = new Mesh(sleeve(), new ShaderMaterial({ ...light, transparent: true, depthWrite: false }));
    this.#surface = hoop(TOWER.foot, 0.05, new MeshBasicMaterial({ color: '#fff4c4', toneMapped: false }));
    this.#lamp.position.set(0, TOWER.lamp, 0.8);
    this.#halo.position.set(0, TOWER.lamp, 0.8);
    if (model) this.add(shadowed(model.clone()));
    this.add(this.#sleeve, this.#surface, ...this.#goals, this.#lamp, this.#halo, ...this.#beams);
  }

  /**
   * Keeps the given object, not a copy. The shown light doesn't go below 0, so -1 in #levelOf
   * makes the next update find the height again, even for an unchanged total.
   */
  setGoals(goals: Record<Medal, number>): void {
    this.#needed = goals;
    this.#levelOf = -1;
    this.#paintTags();
  }

  fill(total: number, snap = false): void {
    this.#total = Math.max(0, total);
    if (snap) this.#shown = this.#total;
  }

  /** Lights the rings up to this medal; a flash lets everybody see the last one. */
  light(medal: Medal | null, flash = false): void {
    // Null gives -1, which is below any index, so all the rings go dark; 1 lights the first two.
    const top = medal ? MEDALS.indexOf(medal) : -1;
    for (const [index, goal] of this.#goals.entries()) {
      goal.lit = index <= top;
      if (!flash) goal.calm();
      else if (index === top) goal.flash();
    }
    this.#paintTags();
  }

  /** Larger where the picture is small. */
  tags(size: number): void {
    this.#tagSize = size;
  }

  /** Towards a place on the water. */
  pointAt({ x, z }: Vector3): void {
    // Out to sea is towards smaller z, hence the turned-round difference: a place straight out
    // gives atan2 of a positive number and 0, a quarter turn. The place has to be in the same
    // frame as the tower's position.
    this.#aim = Math.atan2(this.position.z - z, x - this.position.x);
  }

  sweep(): void {
    this.#sweepS = 0;
  }

  /** Once all the way round. */
  spin(): void {
    this.#spinS = 0;
  }

  calm(): void {
    Object.assign(this, { pulse: 0, flare: 0, turning: 0 });
    this.#aim = 0.95;
    this.#sweepS = SWEEP_S;
    this.#spinS = SPIN_S;
    this.#bright = 0;
  }

  update(t: number, dt: number, eye: Vector3): void {
    this.#time.value = t;
    // Within 0.05 the shown light jumps to the total, so it rests on the exact number and the
    // height isn't worked out again until something changes.
    this.#shown =
      Math.abs(this.#total - this.#shown) < 0.05 ? this.#total : approach(this.#shown, this.#total, FILL_RATE, dt);
    if (this.#shown !== this.#levelOf) {
      this.#levelOf = this.#shown;
      this.#level.value = fillHeight(this.#shown, this.#needed);
    }
    const level = this.#level.value;
    this.#sleeve.visible = this.#surface.visible = this.#shown > 0;
    this.#surface.position.y = level;
    this.#surface.scale.setScalar(wallAt(level) + 0.05);
    this.pulse *= Math.exp(-2.5 * dt);
    this.flare *= Math.exp(-(this.turning ? 0.6 : 1.2) * dt);
    // The stronger one counts, not the sum: a flare of 0.35 gives 0.28 and beats a full pulse at
    // 0.25.
    this.#flash.value = Math.max(0.8 * this.flare, 0.25 * this.pulse);
    const { pulse, flare } = this;
    // From 0.55 for an empty tower to 1 at gold and beyond; 48 of 96 gives 0.775.
    const share = 0.55 + 0.45 * Math.min(1, this.#shown / this.#needed.gold);
    this.#lamp.material.opacity = Math.min(1, 0.55 + 0.3 * share + 0.4 * pulse + 0.5 * flare);
    this.#lamp.scale.setScalar(4.2 + 2 * pulse + 6 * flare + 0.15 * Math.sin(2.2 * t));
    this.#halo.material.opacity = 0.18 + 0.12 * share + 0.5 * flare;
    this.#halo.scale.setScalar(10 + 16 * flare);
    for (const goal of this.#goals) goal.update(t, dt, this.#tagSize);
    this.#turn(t, dt, eye);
  }

  #turn(t: number, dt: number, eye: Vector3): void {
    this.#sweepS = Math.min(SWEEP_S, this.#sweepS + dt);
    this.#spinS = Math.min(SPIN_S, this.#spinS + dt);
    const sweep = this.#sweepS / SWEEP_S;
    const spin = this.#spinS / SPIN_S;
    if (this.turning) this.#aim += this.turning * dt;
    let angle = this.#aim + (this.turning ? 0 : 0.18 * Math.sin(0.35 * t));
    if (sweep < 1) {
      // The sweep runs from 2.5 to -0.5. Its weight is 0 at both ends and full from about 11% to
      // 89% of the time, so the beam leaves its aim and comes back to it without a jump.
      const wide = 2.5 - 3 * smoothStep(sweep);
      angle += (wide - angle) * Math.min(1, 3 * Math.sin(Math.PI * sweep));
    }
    // At rest the whole turn stays added, so a finished spin leaves nothing to unwind. A new spin
    // begins by dropping that turn, which points the same way.
    angle += 2 * Math.PI * smoothStep(spin);
    // During a move the angle is set outright, as easing would lag behind it; otherwise it glides
    // to the aim.
    this.angle = spin < 1 || sweep < 1 || this.turning ? angle : approach(this.angle, angle, 1.6, dt);
    const moving = sweep < 1 || spin < 1 ? 1 : 0;
    this.#bright = approach(this.#bright, moving, 6, dt);
    const way = this.#way.set(Math.cos(this.angle), -0.11, -Math.sin(this.angle));
    this.strength = 0.75 + 0.5 * this.pulse + 0.8 * this.flare + 1.5 * this.#bright;
    // Straight into the eye it would only blind.
    const towards = way.dot(this.#to.copy(eye).sub(this.position).normalize());
    // Full up to 0.3, half at 0.55, and nothing from 0.8 on.
    const seen = 1 - smoothStep((towards - 0.3) / 0.5);
    // Until here #to held the way to the eye; now it becomes the beam's far end, so the order
    // matters.
    this.#to.copy(this.#from).addScaledVector(way, BEAM_REACH);
    for (let index = 0; index < this.#beams.length; index++) {
      const beam = this.#beams[index] as LightBeam;
      beam.aim(this.#from, this.#to);
      beam.scale.x = beam.scale.z = 1 + 0.9 * this.#bright;
      // The broad beam is the fainter: a strength of 0.75 gives it 0.225, and the narrow one
      // 0.315, before both are dimmed by seen.
      beam.strength.value = (index ? 0.42 : 0.3) * this.strength * seen;
    }
  }

  /**
   * Has to follow any change of the goals or of lit, as both are painted into the tags.
   */
  #paintTags(): void {
    for (const [index, goal] of this.#goals.entries()) goal.show(this.#needed[MEDALS[index] ?? 'gold']);
  }
}
