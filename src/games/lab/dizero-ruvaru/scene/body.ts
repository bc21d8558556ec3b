// What a performer is made of. Every digit is built once, when it first comes on.
import {
  type BufferGeometry,
  type ColorRepresentation,
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { painted } from '../../../scene/loft';
import { type Pen, tex, trace } from '../../../scene/painting';
import { type Glyph, GOLD_BODY, glyphOf, STAR, THICK, UNKNOWN } from '../glyphs';
import { DIGIT_COLORS } from '../view';
import { modelled } from './clay';

export type Part = number | 'star' | '?';
export type Look = 'smile' | 'open' | 'oh' | 'wobble' | 'sad';

const INK = '#2a1a14';
/**
 * The colour constants and HAT feed the painted shapes below, while the team's colour comes in
 * through clothOf. HAT.radius is the unit for the hats' widths and heights, so changing it resizes
 * them in proportion, apart from the brims' fixed thickness.
 */
const SHOE = '#141010';
const WHITE = '#ffffff';
const PALE = '#d9c7a4';
const HAT = { black: '#1b1418', straw: '#e8c873', radius: 0.185, tip: -0.12 };
/** Just in front of the belly. */
const FRONT = 0.95 * THICK + 0.01;
const EYE = { radius: 0.088, apart: 0.094 };
export const LEG_LENGTH = 0.3;
const ARM_LENGTH = 0.36;

/** All its shapes as one, for one draw call. */
const joined = (...shapes: BufferGeometry[]): BufferGeometry =>
  mergeGeometries(
    shapes.map((shape) => {
      // Merging fails unless the shapes all have an index or all lack one, and all carry the same
      // attributes. Indexed shapes are therefore unrolled, and uv goes because the clay body has
      // none. A shape that had no index is altered in place, so it should not be in use elsewhere.
      const loose = shape.index ? shape.toNonIndexed() : shape;
      loose.deleteAttribute('uv');
      return loose;
    }),
  );

const ball = (radius: number, color: ColorRepresentation, stretch = [1, 1, 1], fine = 12) =>
  painted(
    new SphereGeometry(radius, fine, Math.ceil(0.7 * fine)).scale(stretch[0] ?? 1, stretch[1] ?? 1, stretch[2] ?? 1),
    color,
  );

const drum = (top: number, foot: number, height: number, y: number, color: ColorRepresentation) =>
  painted(new CylinderGeometry(top, foot, height, 20).translate(0, y, 0), color);

/** The hat's own part, and the band in the team's colour. */
function hatOf({ wears, hat: [x, y] }: Glyph): { hat: BufferGeometry[]; band: BufferGeometry[] } {
  // Each hat is modelled around the centre of its brim at the origin. The band is kept apart from
  // the hat because it joins the costume, which gets its colour later, and is slightly wider than
  // the crown so that it shows outside it.
  const r = HAT.radius;
  const shapes = {
    tophat: () => ({
      hat: [drum(0.95 * r, r, 1.7 * r, 0.9 * r, HAT.black), drum(1.55 * r, 1.55 * r, 0.03, 0, HAT.black)],
      band: [drum(1.03 * r, 1.04 * r, 0.4 * r, 0.26 * r, WHITE)],
    }),
    // The dome is the upper half of a sphere. Its sweep of 7 radians is a little more than a full
    // turn, so it closes with a small overlap.
    bowler: () => ({
      hat: [
        painted(new SphereGeometry(r, 18, 9, 0, 7, 0, Math.PI / 2).scale(1, 1.05, 1), HAT.black),
        drum(1.4 * r, 1.4 * r, 0.03, 0, HAT.black),
      ],
      band: [drum(1.02 * r, 1.04 * r, 0.3 * r, 0.16 * r, WHITE)],
    }),
    boater: () => ({
      hat: [drum(0.9 * r, 0.92 * r, 0.6 * r, 0.3 * r, HAT.straw), drum(1.7 * r, 1.7 * r, 0.025, 0, HAT.straw)],
      band: [drum(0.94 * r, 0.95 * r, 0.26 * r, 0.15 * r, WHITE)],
    }),
  };
  // The entries are functions, so just the chosen hat is built. Without a hat both lists are empty
  // and the loop below does nothing.
  const made = wears.hat ? shapes[wears.hat]() : { hat: [], band: [] };
  // The tilt must come before the move: it turns about the origin, which is still the middle of
  // the brim. The other way round, the hat would swing away from its place.
  for (const shape of [...made.hat, ...made.band]) shape.rotateZ(HAT.tip).translate(x, y, 0);
  return made;
}

function bow([x, y]: readonly [number, number]): BufferGeometry[] {
  // A cone points up, and the quarter turn lays its tip towards the knot. For side 1 the tip lands
  // at x = 0.066 - 0.07 = -0.004 and the wide end at 0.136.
  const wing = (side: number) =>
    painted(
      new ConeGeometry(0.075, 0.14, 10)
        .rotateZ((side * Math.PI) / 2)
        .scale(1, 1, 0.5)
        .translate(0.066 * side, 0, 0),
      WHITE,
    );
  return [wing(-1), wing(1), ball(0.035, WHITE)].map((shape) => shape.translate(x, y, FRONT + 0.03));
}

function eyes([x, y]: readonly [number, number]): BufferGeometry {
  const { radius, apart } = EYE;
  // White, pupil and glint are stacked forwards so that each shows in front of the last: their
  // front ends lie at about 0.048, 0.062 and 0.074. Pupils sit at 0.86 of the eyes' distance,
  // which turns the look slightly inwards, while both glints shift to the same side, as from one
  // lamp.
  const both = [-1, 1].flatMap((side) => [
    ball(radius, WHITE, [1, 1.18, 0.55], 14).translate(side * apart, 0, 0),
    ball(0.5 * radius, '#120808', [1, 1.15, 0.4]).translate(0.86 * side * apart, -0.012, 0.5 * radius),
    ball(0.16 * radius, WHITE, [1, 1, 1], 6).translate(0.86 * side * apart + 0.016, 0.014, 0.68 * radius),
  ]);
  return joined(...both.map((shape) => shape.translate(x, y, FRONT)));
}

/**
 * The upper end is moved to y = 0, so turning the mesh swings the limb from its joint and not
 * about its middle.
 */
const limb = (length: number, radius: number) =>
  painted(new CylinderGeometry(radius, 0.9 * radius, length, 8).translate(0, -length / 2, 0), INK);

/** They hang from their joints. */
export const ARMS = [-1, 1].map((side) =>
  joined(
    limb(ARM_LENGTH, 0.036),
    ball(0.082, WHITE, [1, 0.95, 0.9]).translate(0, -ARM_LENGTH - 0.02, 0),
    ball(0.034, WHITE, [1, 1, 1], 8).translate(-0.05 * side, -ARM_LENGTH + 0.01, 0.05),
  ),
);
/**
 * The shoe is stretched along z and set forwards, so it reaches 0.22 ahead of the leg but 0.1
 * behind. Its sole lies at 0.05 - 0.3 - 0.062 = -0.312, slightly lower than LEG_LENGTH alone.
 */
const leg = (spats: boolean) =>
  joined(
    limb(LEG_LENGTH, 0.046),
    ball(0.1, SHOE, [1, 0.62, 1.6]).translate(0, 0.05 - LEG_LENGTH, 0.06),
    ...(spats ? [ball(0.075, WHITE, [1, 0.9, 1.05]).translate(0, 0.105 - LEG_LENGTH, 0.01)] : []),
  );
export const LEGS = { plain: leg(false), spats: leg(true) };

interface Kit {
  glyph: Glyph;
  body: BufferGeometry;
  /** In the team's colour; none for a star. */
  costume: BufferGeometry | null;
  eyes: BufferGeometry;
}

const kits = new Map<Part, Kit>();

/**
 * Later calls for the same part return the same Kit with the same geometries, so moving, altering
 * or disposing one of them affects every user of that part.
 */
export function kitOf(part: Part): Kit {
  const known = kits.get(part);
  if (known) return known;
  const special = part === 'star' ? { glyph: STAR, color: GOLD_BODY } : { glyph: UNKNOWN, color: PALE };
  const { glyph, color } =
    typeof part === 'number' ? { glyph: glyphOf(part), color: DIGIT_COLORS[part] ?? WHITE } : special;
  const { hat, band } = hatOf(glyph);
  const [x, y] = glyph.face;
  // The bow hangs 0.3 below the middle of the face. Band and bow are painted white and stay out of
  // the body; with neither there is nothing to merge, and costume is null, which callers must
  // handle.
  const costume = [...band, ...(glyph.wears.bow ? bow([x, y - 0.3]) : [])];
  const kit = {
    glyph,
    body: joined(painted(modelled(glyph.strokes), color), ...hat),
    costume: costume.length ? joined(...costume) : null,
    eyes: eyes(glyph.face),
  };
  kits.set(part, kit);
  return kit;
}

/** Hangs from its upper edge, behind the back. */
export const CAPE = new CylinderGeometry(0.2, 0.44, 0.78, 14, 1, true, 0.6 * Math.PI, 0.8 * Math.PI).translate(
  0,
  -0.39,
  0.1,
);

export const SKIN = new MeshStandardMaterial({ vertexColors: true, roughness: 0.3, metalness: 0 });

const cloths = new Map<string, MeshStandardMaterial>();

/**
 * One material for each colour string, shared by whoever asks for it, so a change to it recolours
 * them all. The key is the exact text: two spellings of one colour give two materials.
 */
export function clothOf(color: string): MeshStandardMaterial {
  const cloth = cloths.get(color) ?? new MeshStandardMaterial({ color, roughness: 0.6, side: DoubleSide });
  cloths.set(color, cloth);
  return cloth;
}

// ---- Faces: a mouth and the brows, painted on one plane ----

export const FACE = new PlaneGeometry(0.5, 0.5).translate(0, 0, FRONT + 0.035);

/**
 * Canvas y grows downwards, so a positive slant lifts the inner ends and lowers the outer ones,
 * for a worried look. With slant 1 a brow runs from y = 37 near the middle to 55 outside; with
 * -0.3 it runs from 48.7 to 43.3.
 */
function drawBrows(pen: Pen, slant: number): void {
  pen.lineWidth = 11;
  for (const side of [-1, 1]) {
    pen.beginPath();
    pen.moveTo(128 + side * 26, 46 - 9 * slant);
    pen.quadraticCurveTo(128 + side * 50, 32 - 2 * slant, 128 + side * 74, 46 + 9 * slant);
    pen.stroke();
  }
}

/**
 * These expect a fresh path and the mouth's colours and line width to be set already, as faces
 * does before it calls them.
 */
const MOUTHS: Record<Look, (pen: Pen) => void> = {
  smile: (pen) => grin(pen, 44),
  open: (pen) => grin(pen, 76),
  oh(pen) {
    pen.ellipse(128, 196, 17, 22, 0, 0, 7);
    pen.fill();
    pen.stroke();
  },
  // Even steps lie at y = 202 and odd ones at 186, so the flat list of x and y starts 86, 202,
  // 100, 186 and makes a zigzag up to x = 170.
  wobble(pen) {
    trace(
      pen,
      range(0, 6).flatMap((step) => [86 + 14 * step, step % 2 ? 186 : 202]),
    );
    pen.stroke();
  },
  sad(pen) {
    pen.moveTo(92, 212);
    pen.quadraticCurveTo(128, 170, 164, 212);
    pen.stroke();
  },
};

/**
 * A quadratic curve reaches half way to its control point, so a drop of 44 opens the mouth by 22
 * pixels and 76 by 38. The teeth come last, over the filled mouth, and leave the fill white for
 * whatever is drawn next.
 */
function grin(pen: Pen, drop: number): void {
  pen.moveTo(84, 178);
  pen.quadraticCurveTo(128, 178 + drop, 172, 178);
  pen.closePath();
  pen.fill();
  pen.stroke();
  pen.fillStyle = WHITE;
  pen.fillRect(98, 180, 60, 8);
}

const SLANTS: Record<Look, number> = { smile: 0, open: -0.3, oh: 1, wobble: 1, sad: 1.2 };

/** One for each look, shared by all. */
export const faces = (): Map<Look, MeshBasicMaterial> =>
  new Map(
    (Object.keys(MOUTHS) as Look[]).map((look) => {
      const map = tex(256, 256, (pen) => {
        pen.lineCap = pen.lineJoin = 'round';
        pen.strokeStyle = INK;
        drawBrows(pen, SLANTS[look]);
        pen.strokeStyle = '#3a0a0a';
        pen.fillStyle = '#8a1a22';
        pen.lineWidth = 7;
        // Without a new path the last brow would still be in it and be stroked again in the
        // mouth's colour.
        pen.beginPath();
        MOUTHS[look](pen);
      });
      // The plane is mostly clear, and writing depth would let its empty parts hide things drawn
      // later behind it. Each call of faces makes new textures and materials, so sharing depends
      // on keeping the returned map.
      return [look, new MeshBasicMaterial({ map, transparent: true, depthWrite: false })];
    }),
  );
