/*
 * Builds the balloon's cloth and its painted face, and deforms both in the vertex shader according
 * to air, fall, wobble and time. Skin and face are two lathe surfaces cut from one profile and
 * share one set of uniforms, so the face stays on the skin as it sags or collapses. The geometry
 * itself never changes: update only writes numbers. Points on the skin that other code needs are
 * worked out separately on the CPU, from a simpler form of the same shape.
 */
import { DoubleSide, Group, LatheGeometry, type Material, Mesh, MeshLambertMaterial, Vector2, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { lerp } from '../../../scene/easing';
import { Painting, type Pen, tex } from '../../../scene/painting';

export type Mood = 'calm' | 'happy' | 'worried' | 'flat';

/**
 * Also written into the shader text. There toFixed keeps a decimal point, since a bare 5 would be
 * an integer that GLSL doesn't mix with floats.
 */
const HEIGHT = 5;
const RADIUS = 2.65;
/** Of its full width and height, with no air in it. */
const EMPTY = { wide: 0.56, high: 0.58 };
/** How far round the front the face goes, in radians. */
const FACE = 1.5;
/** From the back round to the left, so the fourth is the front. */
const GORES = ['#ffcf3a', '#e8473c', '#19b8a8', '#ffcf3a', '#e8473c', '#19b8a8'];

// Sags and wrinkles without air, wobbles after a push, and in the end slides over the gondola into the grass.
const DEFORM = `
#include <begin_vertex>
{
  float up = position.y / ${HEIGHT.toFixed(1)};
  float weight = smoothstep(0.0, 0.14, up);
  float sag = 1.0 - clamp(air, 0.0, 1.0);
  float wrinkle = sin(5.0 * position.y + 2.0 * position.z + 1.6 * time) * sin(3.6 * position.z - 2.9 * position.x - 1.1 * time);
  float wide = mix(1.0, mix(${EMPTY.wide}, 1.0, air), weight);
  transformed.xz *= wide * (1.0 + weight * (0.08 * wrinkle * sag + 0.03 * wobble * sin(1.7 * position.y + 16.0 * time)));
  transformed.y *= mix(${EMPTY.high}, 1.0, air);
  transformed.x += 1.1 * up * up * sag * sag;
  transformed.y -= 0.5 * up * sag * sag * abs(position.x) / ${RADIUS.toFixed(2)};
  vec2 lies = transformed.xz * vec2(1.5, 1.35) + vec2(0.3, 0.9);
  float over = 1.0 - smoothstep(0.9, 2.1, length(lies * vec2(0.8, 1.0)));
  float lift = 0.16 * up + 0.09 * wrinkle;
  vec3 heap = vec3(lies.x, mix(ground, -0.35, over) + 0.12 + lift, lies.y);
  transformed = mix(transformed, heap, fall * weight);
}`;

/**
 * Turns a profile, running from the open neck to the top, about the upright axis. The start angle
 * of 0.24 leaves the hole at the neck, and only the lower half is drawn in to a point. Segments
 * follow the length, 44 for a full turn and 11 for the face, so both surfaces bend alike.
 */
function shape(start: number, length: number, swell = 1): LatheGeometry {
  const profile = range(0, 26).map((step) => {
    const angle = lerp(0.24, Math.PI, step / 26);
    const pointed = 1 - 0.16 * Math.max(0, Math.cos(angle));
    return new Vector2(
      Math.max(0, RADIUS * swell * Math.sin(angle) * pointed),
      (HEIGHT / 2) * (1 - swell * Math.cos(angle)),
    );
  });
  return new LatheGeometry(profile, Math.round((44 * length) / (2 * Math.PI)), start, length);
}

function eye(pen: Pen, x: number, y: number, mood: Mood): void {
  // -1 for the left eye and 1 for the right, counted from the middle of the canvas at 256.
  const side = Math.sign(x - 256);
  pen.lineWidth = 9;
  pen.strokeStyle = '#2c2118';
  pen.lineCap = 'round';
  if (mood === 'happy' || mood === 'flat') {
    pen.beginPath();
    if (mood === 'happy') pen.arc(x, y + 16, 38, Math.PI * 1.12, Math.PI * 1.88);
    // Crossed strokes for 'flat' only; for 'happy' the list is empty and the arc above is all
    // there is.
    for (const way of mood === 'flat' ? [-1, 1] : []) {
      pen.moveTo(x - 26, y - 26 * way);
      pen.lineTo(x + 26, y + 26 * way);
    }
    pen.lineWidth = 15;
    pen.stroke();
    return;
  }
  const wide = mood === 'worried' ? 1.12 : 1;
  pen.fillStyle = '#fff';
  pen.beginPath();
  pen.ellipse(x, y, 46 * wide, 58 * wide, 0, 0, 2 * Math.PI);
  pen.fill();
  pen.stroke();
  pen.fillStyle = '#2c2118';
  pen.beginPath();
  // Shifted by 9 towards the nose, so both pupils look slightly inwards.
  pen.arc(x - 9 * side, y + 16, mood === 'worried' ? 17 : 25, 0, 2 * Math.PI);
  pen.fill();
  pen.fillStyle = '#fff';
  pen.beginPath();
  pen.arc(x - 9 * side + 8, y + 7, 8, 0, 2 * Math.PI);
  pen.fill();
  if (mood !== 'worried') return;
  pen.beginPath();
  // The inner end of each brow is the higher one, since canvas y grows downwards and side mirrors
  // the slope.
  pen.moveTo(x - 44, y - 78 - 14 * side);
  pen.lineTo(x + 44, y - 78 + 14 * side);
  pen.stroke();
}

function face(pen: Pen, mood: Mood): void {
  for (const side of [-1, 1]) {
    eye(pen, 256 + 76 * side, 216, mood);
    pen.fillStyle = 'rgba(232, 71, 60, .42)';
    pen.beginPath();
    pen.ellipse(256 + 148 * side, 296, 34, 24, 0, 0, 2 * Math.PI);
    pen.fill();
  }
  // Each mood adds one mouth to this path. It is filled only where the mouth is open, and the
  // outline is then stroked over the fill.
  pen.beginPath();
  if (mood === 'happy') {
    pen.arc(256, 290, 62, 0.08, Math.PI - 0.08);
    pen.closePath();
  } else if (mood === 'worried') pen.ellipse(256, 330, 24, 30, 0, 0, 2 * Math.PI);
  else if (mood === 'flat') pen.arc(256, 366, 46, Math.PI * 1.15, Math.PI * 1.85);
  else pen.arc(256, 274, 52, 0.3, Math.PI - 0.3);
  if (mood === 'happy' || mood === 'worried') {
    pen.fillStyle = '#7a2a22';
    pen.fill();
  }
  pen.lineWidth = 10;
  pen.strokeStyle = '#2c2118';
  pen.lineCap = 'round';
  pen.stroke();
}

/** Sewn of coloured strips, each a little darker towards its seams. */
const cloth = (): Painting =>
  tex(1024, 512, (pen) => {
    const wide = 1024 / GORES.length;
    for (const [gore, colour] of GORES.entries()) {
      // The first is split by the picture's edge, which lies at the back.
      for (const x of [(gore - 0.5) * wide, (gore - 0.5 + GORES.length) * wide]) {
        pen.fillStyle = colour;
        // One pixel wider than its strip, so that rounding leaves no gap before the next one.
        pen.fillRect(x, 0, wide + 1, 512);
        for (const line of range(0, 5)) {
          pen.fillStyle = `rgba(70, 30, 10, ${0.035 * (line + 1)})`;
          const inset = 5 - line;
          pen.fillRect(x + 2.4 * inset - 2, 0, 2.6, 512);
          pen.fillRect(x + wide - 2.4 * inset, 0, 2.6, 512);
        }
      }
    }
    pen.fillStyle = '#fff3dc';
    pen.fillRect(0, 436, 1024, 12);
    pen.fillStyle = 'rgba(70, 30, 10, .16)';
    for (const y of [110, 230, 350]) pen.fillRect(0, y, 1024, 3);
  });

/** Sun shines through it. */
const lit = (map: Painting): MeshLambertMaterial =>
  new MeshLambertMaterial({ map, side: DoubleSide, emissive: '#fff', emissiveMap: map, emissiveIntensity: 0.3 });

/** The Big Wobble itself: a balloon with a face, and with as much air in it as the crew has pumped. Its neck is at 0. */
export class Envelope extends Group {
  /**
   * Both materials hold these very objects, so writing a value reaches both at once. Replacing an
   * entry would cut the compiled shaders off from it.
   */
  readonly #uniforms = {
    air: { value: 1 },
    fall: { value: 0 },
    time: { value: 0 },
    wobble: { value: 0 },
    ground: { value: -2 },
  };
  readonly #face = new Painting(512, 512);

  constructor() {
    super();
    // A lathe starts at the front, +z, for an angle of 0. Starting at PI puts the picture's edge
    // at the back and its middle in front.
    const skin = new Mesh(shape(Math.PI, 2 * Math.PI), this.#soft(lit(cloth())));
    const features = new MeshLambertMaterial({
      map: this.#face,
      transparent: true,
      polygonOffset: true,
      polygonOffsetFactor: -2,
    });
    // Centred on the front and swollen by 0.4 per cent. Together with the polygon offset and the
    // later render order, this keeps the face from being swallowed by the skin.
    const front = new Mesh(shape(-FACE / 2, FACE, 1.004), this.#soft(features));
    front.renderOrder = 1;
    // The bounds come from the undeformed geometry, so culling could hide a balloon that the
    // shader has moved into view.
    for (const part of [skin, front]) part.frustumCulled = false;
    this.add(skin, front);
    this.look('calm');
  }

  look(mood: Mood): void {
    this.#face.show(mood, (pen) => {
      // Upright on the lathe's own scale, which squeezes the sides.
      pen.translate(0, 20);
      face(pen, mood);
    });
  }

  update(t: number, air: number, fall: number, wobble: number, neckY: number): void {
    const uniforms = this.#uniforms;
    uniforms.air.value = air;
    uniforms.fall.value = fall;
    uniforms.time.value = t;
    uniforms.wobble.value = wobble;
    // The shader works from the neck, so the ground lies as far below 0 as the neck is above the
    // grass: a neck at 2 gives -2.
    uniforms.ground.value = -neckY;
  }

  /** A point of its skin, towards this way. */
  spot(out: Vector3, way: Vector3, air: number): Vector3 {
    const [wide, high] = [lerp(EMPTY.wide, 1, air), lerp(EMPTY.high, 1, air)];
    out
      .copy(way)
      .normalize()
      .multiply(scale.set(RADIUS * wide, (HEIGHT / 2) * high, RADIUS * wide));
    out.y += (HEIGHT / 2) * high;
    return this.localToWorld(out);
  }

  /**
   * Three runs this hook before it compiles the material. The replacement begins with the same
   * include it replaces, so the standard vertex set-up still happens before the deformation.
   */
  #soft<M extends Material>(material: M): M {
    material.onBeforeCompile = (shader) => {
      Object.assign(shader.uniforms, this.#uniforms);
      shader.vertexShader = `uniform float air, fall, time, wobble, ground;\n${shader.vertexShader}`.replace(
        '#include <begin_vertex>',
        DEFORM,
      );
    };
    return material;
  }
}

/**
 * Scratch for spot, overwritten on each call.
 */
const scale = new Vector3();
