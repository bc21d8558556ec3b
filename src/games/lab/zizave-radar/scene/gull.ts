/*
 * Shows one player as a gull that fattens as its ring fills, and that can move from the railing to
 * a deckchair and back. Callers set plain fields such as fillT, hop, look and active, or call a
 * method that starts a move; update eases everything towards them each frame. Within update the
 * pose comes first, because the beak's place and the ring's height are taken from it. settle skips
 * all animation and puts the gull straight into a resting state, which is also how the constructor
 * ends.
 */
import {
  BoxGeometry,
  type Color,
  CylinderGeometry,
  Group,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  ShaderMaterial,
  SphereGeometry,
  type Sprite,
  Color as ThreeColor,
  TorusGeometry,
  Vector3,
} from 'three';
import { cutName } from '../../../../common/names';
import { clamp, range } from '../../../../common/numbers';
import { approach, easeOutBack, lerp, luck, seededRandom, sineBump, smoothStep } from '../../../scene/easing';
import { discard } from '../../../scene/game-scene';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { Tint } from '../../../scene/materials';
import { card, fittedText, heavyText, Painting, type Pen, plate, tex } from '../../../scene/painting';
import { firstMesh, fit, merged, shadowed } from '../../../scene/shapes';
import type { Appetite } from '../state';
import { Deckchair } from './deckchair';
import { BLUE, CHAIRS_Z, GOLD, INK, RAIL_Y, RED, type rowOf, TALL } from './layout';

export interface GullEntry {
  name: string;
  color: string;
  appetite: Appetite;
}

export type Mood = 'idle' | 'happy' | 'sad' | 'cheer' | 'king' | 'ready';

/**
 * The belly goes on growing a little past a full ring: a fill of 1.3 counts as 1.15 here, while
 * the ring stops at 1.
 */
const MOST_FAT = 1.15;
const NAME_LETTERS = 10;
const PROUD = new ThreeColor(GOLD);
/** Where the "x2" hangs on the ring, clockwise from its top. */
const BADGE_ANGLE = 0.62 * Math.PI;

/**
 * The torus's uv.x runs anticlockwise from the right, and the fragment shader turns that into a
 * clockwise share from the top: the top, 0.25, becomes 0, and the right, 0, becomes 0.25. So a
 * fill of 0.25 lights the quarter from top to right. Above 0.999 everything is lit outright, since
 * the soft edge would leave a seam at the top.
 */
const RING_VERTEX = `
varying vec2 vAround;
varying vec3 vSide;
void main() {
  vAround = uv;
  vSide = normalize(normalMatrix * normal);
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`;

// Fills clockwise from its top.
const RING_FRAGMENT = `
uniform float fill, full;
uniform vec3 tint;
varying vec2 vAround;
varying vec3 vSide;
void main() {
  float place = fract(1.25 - vAround.x);
  float lit = fill > 0.999 ? 1.0 : 1.0 - smoothstep(fill - 0.004, fill, place);
  vec3 eaten = mix(tint, vec3(1.0, 0.62, 0.03), full);
  float light = 0.62 + 0.42 * max(0.0, dot(normalize(vSide), normalize(vec3(-0.3, 0.75, 0.6))));
  vec3 color = mix(vec3(0.78, 0.85, 0.92), eaten * (1.12 + 0.25 * full), lit) * light;
  gl_FragColor = vec4(color, 1.0);
  #include <colorspace_fragment>
}`;

/** Blows the belly up from within, most at its front. */
function swelling(model: Object3D, fat: { value: number }): void {
  const { geometry, material } = firstMesh(model);
  geometry.computeBoundingBox();
  const box = geometry.boundingBox;
  if (!box) return;
  const size = box.getSize(new Vector3());
  const belly = new Vector3(0, box.min.y + 0.35 * size.y, (box.min.z + box.max.z) / 2 + 0.1 * size.z);
  // Keeps the hook that is already on the material and runs it first. The tint therefore has to be
  // applied before this function; set afterwards, it could replace this hook.
  const dye = material.onBeforeCompile;
  material.onBeforeCompile = (shader, renderer) => {
    dye.call(material, shader, renderer);
    Object.assign(shader.uniforms, { fat, belly: { value: belly }, reach: { value: 0.4 * size.y } });
    // The push fades to nothing at reach from the belly's centre, and its front factor grows from
    // 0.45 behind to 1 in front. With a fat of 0.95 and a reach of 0.4 of the height, a vertex
    // moves by less than 0.19 of the height.
    shader.vertexShader = `uniform float fat, reach;\nuniform vec3 belly;\n${shader.vertexShader}`.replace(
      '#include <begin_vertex>',
      `#include <begin_vertex>
      vec3 out3 = (position - belly) * vec3(1.0, 1.15, 1.0);
      float near = 1.0 - smoothstep(0.0, reach, length(out3));
      near = near * near * (3.0 - 2.0 * near) * (0.45 + 0.55 * clamp(out3.z / reach + 0.55, 0.0, 1.0));
      transformed += normalize(vec3(out3.x, 0.3 * out3.y, out3.z + 0.0001)) * fat * near * reach * 0.5;`,
    );
  };
  // One key for all gulls lets them share a compiled program, while the uniforms stay separate.
  // The shader text must therefore not differ from gull to gull.
  material.customProgramCacheKey = () => 'swelling gull';
}

function foodPlate(): Mesh {
  // A fixed seed, so the chips lie the same way on each plate.
  const random = seededRandom(5);
  const chips = range(0, 10).map((chip) => {
    // Every third chip goes near the middle and higher up, at 0.24, on top of the outer ones at
    // 0.13.
    const out = chip % 3 ? 0.17 : 0.05;
    const shape = new BoxGeometry(0.09, 0.09, 0.5).rotateX(0.5 * random() - 0.25).rotateY(6 * random());
    const angle = (chip * 2 * Math.PI) / 11;
    return painted(shape, '#f4bd4c').translate(out * Math.sin(angle), chip % 3 ? 0.13 : 0.24, out * Math.cos(angle));
  });
  const china = [
    painted(new CylinderGeometry(0.5, 0.36, 0.08, 24).translate(0, 0.04, 0), '#ffffff'),
    painted(new TorusGeometry(0.46, 0.025, 6, 28).rotateX(Math.PI / 2).translate(0, 0.085, 0), BLUE),
  ];
  return merged([...china, ...chips], new MeshLambertMaterial({ vertexColors: true }));
}

const twice = () =>
  tex(128, 128, (pen) => {
    for (const [radius, color] of [
      [62, INK],
      [53, GOLD],
    ] as const) {
      pen.beginPath();
      pen.arc(64, 64, radius, 0, 2 * Math.PI);
      pen.fillStyle = color;
      pen.fill();
    }
    heavyText(pen, '×2', 64, 70, 62, RED, false);
  });

/**
 * A journey of the bird under way. t is the share of it done, from 0 to 1, not seconds.
 */
interface Move {
  t: number;
  seconds: number;
  from: Vector3;
  to: Vector3;
  lean: readonly [from: number, to: number];
}

/** One player's gull, with its tummy ring, its name on the railing, its plate of chips and its deckchair. */
export class Gull extends Group {
  /** The bird itself: where it stands, and how it leans and hops. */
  readonly bird = new Group();
  /**
   * Carries the lean, the lift and the crown. The squashing happens one level down, in #shape, so
   * it doesn't stretch the crown.
   */
  readonly body = new Group();
  readonly home: Vector3;
  /** Its open beak in the world, for whatever flies there. */
  readonly mouth = new Vector3();
  readonly height: number;
  /**
   * The row's height without the appetite factor. Ring, plate and badge are sized or placed by it,
   * so they match along a row of tall and short gulls.
   */
  readonly base: number;
  fill = 0;
  /**
   * Where fill is heading. Set this one to let the ring run up; settle sets both.
   */
  fillT = 0;
  wobble = 0;
  gulp = 0;
  hop = 0;
  /** Seconds left of looking up. */
  look = 0;
  pulse = 0;
  grey = false;
  full = false;
  king = false;
  doubled = false;
  active = false;
  mood: Mood = 'idle';
  #moodS = 0;
  #fat = 0;
  readonly #shape = new Group();
  readonly #tint: Tint;
  readonly #belly = { value: 0 };
  readonly #ring = new Group();
  readonly #radius: number;
  /**
   * These objects are the ring shader's own uniforms, so #showRing only has to write their values.
   */
  readonly #paint: { fill: { value: number }; full: { value: number }; tint: { value: Color } };
  readonly #halo: Sprite;
  readonly #badge: Sprite;
  readonly #name = new Painting(512, 112);
  readonly #shown: string;
  readonly #label: Mesh;
  readonly #plate = foodPlate();
  readonly #chair: Deckchair;
  readonly #seed = 10 * luck();
  #move: Move | null = null;
  #lean = 0;
  #plateIn = 0;
  /** As `#plateIn` was when the plate was last moved. */
  #plateAt = Number.NaN;
  #badgeSize = 0;
  #badgePop = 0;
  #crown: Object3D | null = null;
  #crowned = 0;

  constructor(
    model: Object3D | undefined,
    private readonly cone: Object3D | undefined,
    readonly entry: GullEntry,
    x: number,
    row: ReturnType<typeof rowOf>,
  ) {
    super();
    const { gap, height, ring } = row;
    this.base = height;
    this.height = height * TALL[entry.appetite];
    this.home = new Vector3(x, RAIL_Y, 0);
    this.#shown = cutName(entry.name, NAME_LETTERS).toUpperCase();
    this.#tint = new Tint(entry.color, 0.1);
    this.#shape.add(this.#figure(model));
    this.body.add(this.#shape);
    this.bird.add(this.body);
    this.bird.position.copy(this.home);

    this.#radius = ring;
    this.#paint = { fill: { value: 0 }, full: { value: 0 }, tint: { value: new ThreeColor(entry.color) } };
    const torus = new TorusGeometry(1, 0.1, 10, 64);
    const hoop = new ShaderMaterial({
      vertexShader: RING_VERTEX,
      fragmentShader: RING_FRAGMENT,
      uniforms: this.#paint,
    });
    const rim = new Mesh(new TorusGeometry(1, 0.15, 6, 48).scale(1, 1, 0.25), new MeshLambertMaterial({ color: INK }));
    rim.position.z = -0.1;
    this.#halo = glow(GOLD, 3, 0);
    this.#halo.position.z = -0.15;
    this.#badge = card(twice(), 1, true);
    this.#badge.position.set(Math.sin(BADGE_ANGLE), Math.cos(BADGE_ANGLE), 0.25);
    this.#ring.add(new Mesh(torus, hoop), rim, this.#halo, this.#badge);

    // The painting is 512 by 112, so the height follows from the width: a gap of 1 gives 0.88 wide
    // and about 0.19 high.
    const width = Math.min(0.88 * gap, 1.5);
    this.#label = plate(this.#name, Math.min(0.33, (width * 112) / 512));
    this.#label.position.set(x, 0.66, 0.14);
    this.#chair = new Deckchair(0.78 * height);
    this.#chair.position.set(x, 0, CHAIRS_Z);
    this.#chair.rotation.y = x > 0.3 ? -0.6 : 0.6;
    this.add(this.bird, this.#ring, this.#label, this.#plate, this.#chair);
    this.settle(0, false);
  }

  /** Straight to how it rests: on the rail, or slumped in what was its chair. */
  settle(fill: number, full: boolean): void {
    const chair = this.#chair.size;
    this.fill = this.fillT = fill;
    this.#fat = clamp(fill, 0, MOST_FAT);
    this.wobble = this.gulp = this.hop = this.look = this.pulse = 0;
    this.full = full;
    this.king = this.grey = this.doubled = this.active = false;
    this.#move = null;
    this.#lean = full ? -0.55 : 0;
    this.mood = 'idle';
    this.#moodS = 0;
    this.#badgeSize = this.#badgePop = this.#plateIn = 0;
    this.#chair.put(full, full);
    this.#crown?.removeFromParent();
    this.#crown = null;
    this.bird.position.copy(this.home);
    // The same place and lean that sink ends with. Change them together, or a restored gull will
    // sit differently from one that was seen to collapse.
    if (full) this.bird.position.set(this.home.x, 0.05 * chair, CHAIRS_Z + 0.2 * chair);
    this.body.rotation.set(0, 0, 0);
  }

  /** Leaves the world, with the shapes that are its own. */
  retire(): void {
    for (const own of [this.#ring, this.#label, this.#plate, this.#chair]) {
      // The halo and the badge are sprites, not meshes, so this test passes them by; three shares
      // one geometry among its sprites.
      own.traverse((part) => part instanceof Mesh && part.geometry.dispose());
    }
    discard(this);
  }

  /**
   * Without a length the mood lasts until the next one, as infinity less dt stays infinite.
   * Otherwise update falls back to idle when the time is up.
   */
  feel(mood: Mood, seconds = Number.POSITIVE_INFINITY): void {
    this.mood = mood;
    this.#moodS = seconds;
  }

  /** Double Helpings, with a show, or at once. */
  double(on: boolean, atOnce = false): void {
    // Only a change from off to on starts the show, so a repeated call doesn't send the plate in
    // again.
    if (on && !this.doubled) {
      this.#plateIn = 0;
      this.#badgePop = atOnce ? 0 : 1;
    }
    this.doubled = on;
    if (atOnce) this.#plateIn = this.#badgeSize = on ? 1 : 0;
  }

  popBadge(): Vector3 {
    this.#badgePop = 1;
    return this.#badge.getWorldPosition(new Vector3());
  }

  /**
   * First of the steps to the chair: it grows from nothing here, flop lands the bird on it,
   * collapse folds it and sink lets the bird down with it. Each only starts its part, so the
   * caller has to space them out.
   */
  bringChair(): void {
    this.#chair.put(false, false);
    this.#chair.raised = true;
  }

  flop(): void {
    const { size } = this.#chair;
    this.#go(0.65, this.home.x, 0.3 * size, CHAIRS_Z + 0.1 * size, -0.32);
  }

  collapse(): void {
    this.#chair.flat = true;
  }

  sink(): void {
    const { size } = this.#chair;
    this.#go(0.3, this.home.x, 0.05 * size, CHAIRS_Z + 0.2 * size, -0.55);
  }

  /** Back on the rail, if it has left it, with a paper cone for a crown. */
  crown(): void {
    this.king = true;
    // A bird already at home stays put, which spares it a pointless leap on the spot.
    if (this.full || this.bird.position.distanceTo(this.home) > 0.01) {
      this.#go(0.7, this.home.x, this.home.y, this.home.z, 0);
    }
    if (!this.cone) return;
    const hat = fit(this.cone, 0.5 * this.height, { along: 'y' });
    // Half a turn puts the cone's mouth down, and the extra 0.2 sets it askew.
    hat.rotation.z = Math.PI + 0.2;
    hat.position.y = 0.5 * this.height;
    this.#crown = new Group().add(hat);
    this.#crown.position.set(0.03 * this.height, 0, 0);
    this.#crowned = 0;
    this.body.add(this.#crown);
  }

  head(out: Vector3): Vector3 {
    return this.body.localToWorld(out.set(0, this.height, 0));
  }

  ringAt(out: Vector3): Vector3 {
    return this.#ring.getWorldPosition(out);
  }

  update(t: number, dt: number): void {
    this.fill = approach(this.fill, this.fillT, 7, dt);
    // Slower than the ring's 7, so the belly swells a little after the ring has filled.
    this.#fat = approach(this.#fat, clamp(this.fill, 0, MOST_FAT), 4, dt);
    this.wobble *= Math.exp(-2.2 * dt);
    this.gulp *= Math.exp(-7 * dt);
    this.pulse *= Math.exp(-3 * dt);
    this.#moodS -= dt;
    if (this.#moodS <= 0) this.mood = 'idle';
    // A hop of 1 runs out in about 0.45 seconds.
    this.hop = Math.max(0, this.hop - 2.2 * dt);
    this.look = Math.max(0, this.look - dt);
    const lift = this.#stand(t, dt);
    // Taken after #stand, so the beak follows this frame's lean and lift. Chips aimed at this
    // vector rely on its being refreshed here.
    this.body.localToWorld(this.mouth.set(0, 0.74 * this.height, 0.32 * this.height));
    this.#squash(t);
    this.#showRing(t, lift);
    // Goes on after doubling ends until plate and badge have hidden themselves.
    if (this.doubled || this.#plate.visible || this.#badge.visible) this.#showHelpings(t, dt);
    // A chair no longer raised still needs updates until it has shrunk out of sight.
    if (this.#chair.raised || this.#chair.visible) this.#chair.update(dt);
    this.#tint.grey.value = approach(this.#tint.grey.value, this.grey ? 0.75 : 0, 4, dt);
    this.#tint.flash.value = this.active ? 0.02 + 0.015 * Math.sin(4 * t) : 0;
    this.#showName(t);
    if (this.#crown) {
      this.#crowned = Math.min(1, this.#crowned + 1.6 * dt);
      // Drops in from 1.4 above in about 0.63 seconds, dips slightly too low and springs back to
      // 0.9 of the height.
      this.#crown.position.y = 0.9 * this.height + 1.4 * (1 - easeOutBack(this.#crowned));
    }
  }

  #figure(model: Object3D | undefined): Object3D {
    if (!model) {
      const ball = new SphereGeometry(0.4 * this.height, 20, 14).translate(0, 0.45 * this.height, 0);
      return shadowed(new Mesh(ball, new MeshLambertMaterial({ color: '#f2f2f2' })));
    }
    const figure = fit(model, this.height, { along: 'y' });
    this.#tint.applyTo(figure);
    swelling(figure, this.#belly);
    figure.traverse((part) => {
      // The shader pushes vertices beyond the bounds that culling knows, so the bird could vanish
      // at the edge of the view.
      part.frustumCulled = false;
    });
    return figure;
  }

  #go(seconds: number, x: number, y: number, z: number, lean: number): void {
    // Starts from the present place and lean, so a new move can replace one that is still under
    // way.
    const from = this.bird.position.clone();
    this.#move = { t: 0, seconds, from, to: new Vector3(x, y, z), lean: [this.#lean, lean] };
  }

  /** Answers how high it is off its feet. */
  #stand(t: number, dt: number): number {
    const { base } = this;
    // Shifts the phase of the swaying, so that neighbours don't move in step.
    const seed = this.#seed;
    let lift = this.hop > 0 ? 0.22 * base * sineBump(1 - this.hop) : 0;
    let breath = 0.012 * base * Math.sin(2.1 * t + seed);
    let [tilt, yaw, roll] = [0, 0, 0];
    if (this.mood === 'sad') {
      tilt = 0.38;
      breath -= 0.02;
    } else if (this.mood === 'happy') {
      lift += 0.06 * base * Math.abs(Math.sin(9 * t + seed));
      roll = 0.08 * Math.sin(7 * t + seed);
    } else if (this.mood === 'cheer') {
      lift += 0.16 * base * Math.abs(Math.sin(6.5 * t + seed));
      roll = 0.12 * Math.sin(6.5 * t + seed);
    } else if (this.mood === 'king') {
      lift += 0.1 * base * Math.abs(Math.sin(4 * t));
      roll = 0.07 * Math.sin(4 * t);
    } else if (this.mood === 'ready') {
      lift += 0.05 * base * Math.abs(Math.sin(5 * t + seed));
      tilt = -0.08;
    } else {
      if (this.active) lift += 0.03 * base * Math.abs(Math.sin(3.2 * t));
      yaw = 0.3 * Math.sin(0.6 * t + seed);
      roll = 0.03 * Math.sin(0.9 * t + 2 * seed);
    }
    // Looks up fully until the last half second and then eases back: with 0.25 seconds left it is
    // half way. The yaw turns towards the side where the cone hovers.
    const up = Math.min(1, 2 * this.look);
    yaw = lerp(yaw, this.home.x > 0.3 ? 0.45 : -0.45, up);
    tilt -= 0.16 * up;
    // Must come before the slump test and the rotation below, as both read the lean it sets.
    this.#advance(dt);
    // Full alone isn't enough: the bird must also have leaned back past -0.1, so it keeps its lift
    // and breath until it is well on its way into the chair. A king doesn't slump.
    const slumped = this.full && !this.king && this.#lean < -0.1;
    if (slumped) yaw += this.home.x > 0.3 ? -0.3 : 0.3;
    this.body.position.y = slumped ? 0 : lift + breath;
    this.body.rotation.set(this.#lean + tilt, yaw, roll);
    return lift;
  }

  #advance(dt: number): void {
    const move = this.#move;
    if (!move) return;
    move.t = Math.min(1, move.t + dt / move.seconds);
    const share = smoothStep(move.t);
    this.bird.position.lerpVectors(move.from, move.to, share);
    // Moves longer than half a second, the flop and the return to the rail, leap in a high arc.
    // The 0.3 second sink gets only a small bump.
    this.bird.position.y += (move.seconds > 0.5 ? 0.6 : 0.09) * sineBump(move.t);
    this.#lean = lerp(...move.lean, share);
    if (move.t === 1) this.#move = null;
  }

  #squash(t: number): void {
    const fat = this.#fat;
    const wobble = 0.22 * this.wobble * Math.sin(17 * t);
    const gulp = 0.08 * this.gulp;
    // A calm gull with a fat of 1 comes out 1.2 wide and 1.02 high. A gulp widens it by up to 0.08
    // and shortens it by 0.064, while a wobble trades width for height and back.
    const wide = 1 + 0.2 * fat + gulp;
    this.#shape.scale.set(wide + 0.3 * wobble, 1 - 0.8 * gulp - 0.12 * wobble + 0.02 * fat, wide + 0.02 * fat);
    this.#belly.value = 0.95 * fat + 0.6 * wobble;
  }

  #showRing(t: number, lift: number): void {
    const proud = this.full || this.king;
    this.#paint.fill.value = clamp(this.fill, 0, 1);
    this.#paint.full.value = proud ? 1 : 0;
    const beat = 1 + 0.18 * this.pulse + (this.active ? 0.02 * Math.sin(4 * t) : 0);
    this.#ring.scale.setScalar(this.#radius * beat);
    this.#ring.position.copy(this.home);
    // The ring stays at the railing while the bird is away. It rides along with 0.3 of the lift,
    // except when the gull is full, crowned or on a move.
    this.#ring.position.y += 0.44 * this.base + (proud || this.#move ? 0 : 0.3 * lift);
    this.#ring.position.z = -0.32;
    const light = (proud ? 0.2 + 0.05 * Math.sin(3 * t) : 0) + 0.3 * this.pulse + (this.active ? 0.14 : 0);
    this.#halo.material.opacity = light;
    this.#halo.visible = light > 0.01;
    this.#halo.material.color.copy(proud ? PROUD : this.#paint.tint.value);
  }

  #showHelpings(t: number, dt: number): void {
    this.#plateIn = approach(this.#plateIn, this.doubled ? 1 : 0, 5, dt);
    this.#badgeSize = approach(this.#badgeSize, this.doubled ? 1 : 0, 7, dt);
    this.#badgePop *= Math.exp(-4 * dt);
    this.#plate.visible = this.#plateIn > 0.01;
    // #plateAt starts as NaN, which equals nothing, so the first pass places the plate; after that
    // a plate at rest is left alone.
    if (this.#plateIn !== this.#plateAt) this.#placePlate();
    const badge = this.#badgeSize * this.base * (0.36 + 0.2 * this.#badgePop + 0.015 * Math.sin(5 * t));
    this.#badge.visible = this.#badgeSize > 0.02;
    // The badge is a child of the ring and inherits its scale, so dividing by the radius gives it
    // a size of its own.
    this.#badge.scale.setScalar(badge / this.#radius);
  }

  #placePlate(): void {
    this.#plateAt = this.#plateIn;
    // At #plateIn 0 the plate is 1.4 to the right, turned by 3 radians and without size. It
    // reaches full size at about 0.71, before it has stopped sliding.
    const away = 1 - this.#plateIn;
    const size = 0.36 * this.base;
    this.#plate.scale.setScalar(size * Math.min(1, 1.4 * this.#plateIn));
    this.#plate.position.set(this.home.x + 1.4 * away + 0.62 * size + 0.1 * this.base, RAIL_Y, 0.14);
    this.#plate.rotation.y = 3 * away;
  }

  #showName(t: number): void {
    this.#label.scale.setScalar(this.active ? 1.1 + 0.02 * Math.sin(4 * t) : 1);
    this.#label.visible = this.#shown !== '';
    // The key stands for the state the drawing depends on. Anything else that #drawName comes to
    // read and that can change needs its place in the key.
    this.#name.show(this.active ? 'active' : this.grey ? 'grey' : 'waiting', this.#drawName);
  }

  /**
   * An arrow function, so it keeps its gull when handed to the painting as a callback.
   */
  readonly #drawName = (pen: Pen): void => {
    const { active } = this;
    const { color } = this.entry;
    pen.globalAlpha = this.grey ? 0.5 : 1;
    pen.beginPath();
    pen.roundRect(6, 6, 500, 100, 28);
    pen.fillStyle = active ? color : '#ffffff';
    pen.fill();
    pen.strokeStyle = active ? '#ffffff' : color;
    pen.lineWidth = 11;
    pen.stroke();
    fittedText(pen, this.#shown, 256, 60, { px: 66, width: 440, fill: active ? '#fff' : INK, outline: active });
  };
}
