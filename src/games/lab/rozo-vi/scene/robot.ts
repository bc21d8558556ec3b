/*
 * Builds a robot on a sliding pad and animates it from a few stored states: mood, pulse, alarm,
 * throw and the dial's lock. Calls such as look and pulse set the state, and update, run each
 * frame, counts the timers down, picks one light colour and hands it to rings, lamp and pool. It
 * then moves the body and reads back the world points that effects aim at. Without a character
 * only the pad and its lights are shown, and those points keep their starting values.
 */
import {
  AdditiveBlending,
  Color,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  RingGeometry,
  type Sprite,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Tint } from '../../../scene/materials';
import { Painting, plate } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import type { RigCharacter } from '../../../scene/rig/character';
import { mountOn } from '../../../scene/rig/hands';
import { shadowed } from '../../../scene/shapes';
import { EYE, FACES, hasRoundEyes, LINE, laughs, type Mood } from '../faces';
import { Dial } from './dial';
import { ALARM, LIME, PAD, SLIDE } from './layout';

const { sin, PI, max } = Math;
const HEIGHT = 1.82;
const RIG_HEIGHT = 1.74;
/** Its maker built it this high. */
const MODEL_HEIGHT = 1.9;
/**
 * About 0.916, which turns the maker's units below into those of the rig.
 */
const MODEL_SIZE = RIG_HEIGHT / MODEL_HEIGHT;
/** From the bones that carry them, in the maker's units. */
const CHEST = { y: 0.12, z: 0.342, radius: 0.312 };
const FACE = { y: 0.215, z: 0.256, height: 0.265 };
const LAMP = { y: 0.6, z: -0.02 };
const RINGS = [0.7, 0.42];
const FOREVER = 0;
const ALARM_LIGHT = new Color(ALARM);
const LOCK_LIGHT = new Color(LIME);

/**
 * The outer radius is 1, so the scale of the mesh is its radius. It lies flat, and writes no depth
 * so that overlapping lights add up.
 */
function lightRing(inner: number): Mesh<RingGeometry, MeshBasicMaterial> {
  const light = { transparent: true, blending: AdditiveBlending, depthWrite: false, toneMapped: false, fog: false };
  return new Mesh(new RingGeometry(inner, 1, 48).rotateX(-PI / 2), new MeshBasicMaterial(light));
}

/** One side's robot on its charging pad. */
export class ChargeRobot extends Group {
  readonly dial = new Dial(CHEST.radius * MODEL_SIZE);
  /** Where lightning strikes, and where a beam ends. In the world. */
  readonly tip = new Vector3(0, HEIGHT, 0);
  readonly chest = new Vector3(0, 1, 0.3);
  readonly actor: Actor | undefined;
  /** At the throw. */
  throws = false;
  parties = false;
  readonly #tint = new Tint('#fff', 0.12);
  /**
   * Carries all the visible parts. Only this slides forward for a throw, so the robot's own
   * position stays as the caller set it.
   */
  readonly #sled = new Group();
  readonly #rings = RINGS.map(() => lightRing(0.9));
  readonly #wave = lightRing(0.93);
  readonly #pool = glow('#fff', 2.1, 0.2);
  readonly #face = new Painting(352, 200);
  readonly #lampGlow: Sprite = glow('#fff', 0.42, 0.9);
  readonly #lamp = new Group();
  readonly #color = new Color();
  readonly #light = new Color();
  #mood: Mood = 'idle';
  /**
   * Zero or less means that the mood has no end.
   */
  #moodS = 0;
  code = '#fff';
  #pulse = 0;
  #outward = true;
  #alarmS = 0;
  #sag = 0;

  constructor(character: RigCharacter | undefined, pad: Object3D | undefined) {
    super();
    this.add(this.#sled);
    if (pad) this.#sled.add(shadowed(pad));
    for (const [index, ring] of this.#rings.entries()) {
      ring.scale.setScalar(RINGS[index] ?? 1);
      // Lifted slightly off the pad so the two surfaces do not flicker through each other. The
      // wave sits a little higher for the same reason.
      ring.position.y = PAD.top + 0.01;
    }
    this.#wave.position.y = PAD.top + 0.02;
    this.#pool.position.y = PAD.top + 0.12;
    this.#sled.add(...this.#rings, this.#wave, this.#pool);
    if (!character) return;
    character.ring.visible = false;
    this.#tint.applyTo(character.root);
    // Runs on the finished pose and shakes the head for as long as the alarm timer lasts.
    this.actor = new Actor(character, HEIGHT / RIG_HEIGHT, (pose, _, time) => {
      if (this.#alarmS > 0) pose.headYaw = 0.35 * sin(30 * time);
    });
    this.actor.position.y = PAD.top;
    this.actor.settle(-PI / 2);
    this.#sled.add(this.actor);
    // Hangs a piece on a bone, so it follows the body. Offsets are in the maker's units and are
    // scaled here.
    const inModel = (bone: string, piece: Object3D, y: number, z: number) => {
      piece.position.set(0, y * MODEL_SIZE, z * MODEL_SIZE);
      mountOn(character, bone).add(piece);
    };
    inModel('Spine', this.dial, CHEST.y, CHEST.z);
    inModel('Head', plate(this.#face, FACE.height * MODEL_SIZE), FACE.y, FACE.z);
    inModel('Head', this.#lamp.add(this.#lampGlow), LAMP.y, LAMP.z);
    this.#paintFace();
  }

  wears(color: string): void {
    // The string goes to the dial's rim, while the two colours serve the lights and the body tint.
    this.code = color;
    this.#color.set(color);
    this.#tint.color.set(color);
  }

  /** At rest, as the rules know it. */
  rest(charge: number, { locked = false, flat = false } = {}): void {
    this.dial.set(charge, { locked, flat });
    this.#pulse = this.#alarmS = 0;
    this.parties = false;
    this.actor?.stop().act('idle', FOREVER);
    // The plain face goes first, because a lock or a flat charge then replaces it.
    this.look('idle');
    if (locked) this.dance();
    if (flat) this.look('empty');
  }

  /** A face and a pose, for so long or until another. */
  look(mood: Mood, act = '', seconds = 0): void {
    this.#mood = mood;
    this.#moodS = seconds;
    this.#paintFace();
    // With no act only the face changes, and the body goes on with what it was doing, a dance
    // included.
    if (!act || !this.actor) return;
    // A named act has to end the dance before it takes over the body.
    this.actor.character.dance = false;
    this.actor.act(act, seconds);
  }

  dance(): void {
    this.look('glad');
    this.actor?.act('', FOREVER);
    // Set after look and act have run, so that neither comes between the dance and its start.
    if (this.actor) this.actor.character.dance = true;
  }

  party(): void {
    this.dance();
    this.parties = true;
    if (this.actor) this.actor.character.party = true;
  }

  pulse(outward: boolean): void {
    this.#pulse = 1;
    this.#outward = outward;
  }

  alarm(seconds: number): void {
    this.#alarmS = seconds;
  }

  calm(): void {
    this.#alarmS = 0;
    // Clears the dial's flat state too, which lets the lamp and rings brighten again.
    this.dial.flat = false;
  }

  /** Puts its pad where it is bound for. */
  settle(): void {
    // Jumps there at once, where update would glide.
    this.#sled.position.z = this.throws ? SLIDE : 0;
  }

  update(dt: number, t: number): void {
    const { dial, actor } = this;
    this.#sled.position.z = approach(this.#sled.position.z, this.throws ? SLIDE : 0, 5, dt);
    // Falls from 1 to 0 in 0.625 s.
    this.#pulse = max(0, this.#pulse - 1.6 * dt);
    this.#alarmS = max(0, this.#alarmS - dt);
    dial.alarmed = this.#alarmS > 0;
    // look sets the timer back to 0, so this fires once for each timed mood. A flat dial falls
    // back to the empty face instead of the idle one.
    if (this.#moodS > 0 && (this.#moodS -= dt) <= 0) this.look(dial.flat ? 'empty' : 'idle');
    const blinks = this.#alarmS > 0 && sin(18 * t) > 0;
    const lit = dial.locked || this.parties;
    // The robot's own colour is the base. A blink of the alarm beats the lock colour, which beats
    // the base.
    this.#light.copy(this.#color);
    if (blinks) this.#light.copy(ALARM_LIGHT);
    else if (dial.locked) this.#light.copy(LOCK_LIGHT);
    this.#shine(dt, t, lit);
    dial.update(dt, t, dial.locked ? LIME : this.code);
    this.#lampGlow.material.opacity = dial.flat ? 0.08 : 0.85;
    this.#lampGlow.material.color.copy(this.#light);
    if (!actor) return;
    this.#sag = approach(this.#sag, this.#mood === 'empty' ? 1 : 0, 4, dt);
    actor.character.fwd = 0.34 * this.#sag;
    this.#tint.darkness.value = 0.4 * this.#sag;
    this.#tint.flash.value = approach(this.#tint.flash.value, lit ? 0.015 + 0.012 * sin(5 * t) : 0, 6, dt);
    actor.update(dt, t);
    // Read after the actor has moved, or lightning would aim at where the lamp and chest were a
    // frame ago.
    this.#lamp.getWorldPosition(this.tip);
    dial.getWorldPosition(this.chest);
  }

  #shine(dt: number, t: number, lit: boolean): void {
    const { flat } = this.dial;
    const glowing = 0.35 + (this.throws ? 0.45 : 0) + (lit ? 0.5 + 0.15 * sin(6 * t) : 0) + 0.6 * this.#pulse;
    // Flat overrides the throw, the lock and the pulse. Otherwise a thrower at rest has 0.35 +
    // 0.45 = 0.8.
    const bright = flat ? 0.04 : glowing;
    // Runs from 0 to 1 when outward and from 1 to 0 when inward, while the pulse itself falls in
    // both cases.
    const way = this.#outward ? 1 - this.#pulse : this.#pulse;
    for (let ring = 0; ring < this.#rings.length; ring++) {
      const paint = this.#rings[ring]?.material;
      if (!paint) continue;
      const ripple = this.#pulse ? 0.3 * sin(6 * way - 1.2 * ring) : 0;
      paint.color.copy(this.#light);
      paint.opacity = clamp(bright + ripple, 0, 1);
    }
    const pool = this.#pool.material;
    pool.color.copy(this.#light);
    pool.opacity = approach(pool.opacity, clamp(0.42 * bright, 0, 0.55), 12, dt);
    this.#wave.visible = this.#pulse > 0;
    // The radius runs between about 0.13 and 1.02, so the wave passes the pad's edge at 0.81.
    this.#wave.scale.setScalar(2 * PAD.radius * (0.08 + 0.55 * way));
    this.#wave.material.color.copy(this.#light);
    // The sine is 0 at both ends of the pulse and highest halfway, so the wave neither pops in nor
    // cuts off.
    this.#wave.material.opacity = 0.9 * sin(PI * this.#pulse);
  }

  #paintFace(): void {
    const mood = this.#mood;
    this.#face.show(mood, (pen) => {
      const [eyes, mouth] = FACES[mood];
      // The canvas of 352 by 200 becomes a window of 88 by 50 units, showing x from 66 to 154 and
      // y from 44 to 94 of the face paths.
      pen.scale(4, 4);
      pen.translate(-66, -44);
      pen.lineCap = pen.lineJoin = 'round';
      pen.strokeStyle = pen.fillStyle = mood === 'glad' ? '#c9ff6a' : mood === 'alarmed' ? '#ff7a6a' : '#dff6ff';
      pen.lineWidth = hasRoundEyes(mood) ? EYE : LINE;
      pen.stroke(new Path2D(eyes));
      pen.lineWidth = LINE;
      pen.stroke(new Path2D(mouth));
      if (laughs(mood)) pen.fill(new Path2D(mouth));
    });
  }
}
