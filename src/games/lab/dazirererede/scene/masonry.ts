/*
 * Builds the fixed scenery as one group: deck, piers, a tower for each team and, when the model is
 * there, three bridge spans. Parts that share a material are merged into one mesh. Walls and piers
 * come from `block`, which writes texture coordinates in world units so that the stones match in
 * size across blocks.
 */
import { BoxGeometry, type BufferGeometry, ConeGeometry, Group, MeshLambertMaterial, type Object3D } from 'three';
import { range } from '../../../../common/numbers';
import { sunkInMist } from '../../../scene/materials';
import { fit, merged, placed, shadowed } from '../../../scene/shapes';
import { TEAMS } from '../logic';
import { MIST_FLOOR_Y, pushWay, WALKWAY_Y } from './layout';
import type { Props } from './show';
import { planks, roofTiles, stoneBlocks } from './surfaces';

const TOWER = { width: 6.5, height: 8.6, depth: 5 };
/** The world size of one repeat of the stone picture. */
const STONE_TILE = 2.15;
const PLANK_TILE = 2.6;

/** A block standing on `y`, whose stones are the same size whatever its own. */
function block(width: number, height: number, depth: number, x: number, y: number, z: number): BufferGeometry {
  // The box is made around its centre, so half its height is added to stand it on `y`.
  const box = new BoxGeometry(width, height, depth).translate(x, y + height / 2, z);
  const [position, normal, uv] = [box.getAttribute('position'), box.getAttribute('normal'), box.getAttribute('uv')];
  for (const i of range(0, uv.count - 1)) {
    // Side faces run along z, the others along x. A wall 4.3 wide covers two repeats of the
    // picture.
    const along = normal.getX(i) ? position.getZ(i) : position.getX(i);
    // Top and bottom faces have no height to follow, so they use z instead.
    const up = normal.getY(i) ? position.getZ(i) : position.getY(i);
    uv.setXY(i, along / STONE_TILE, up / STONE_TILE);
  }
  return box;
}

function tower(stone: MeshLambertMaterial, color: string): Group {
  const { width, height, depth } = TOWER;
  const battlements = [-1, 1].flatMap((side) => [
    ...range(0, 3).map((i) => block(1, 0.9, 0.8, (i - 1.5) * 1.95, height, (side * depth) / 2)),
    ...[-0.85, 0.85].map((z) => block(0.8, 0.9, 1, (side * width) / 2, height, z)),
  ]);
  // The walls start 2 below the tower's base and end at its height; the wider ledge finishes level
  // with their top.
  const walls = [block(width, height + 2, depth, 0, -2, 0), block(width + 0.8, 0.55, depth + 0.8, 0, height - 0.55, 0)];
  const slits = [-1.6, 0, 1.6].map((x) => block(0.36, 1.3, 0.1, x, height - 3, depth / 2));
  // Four sides make the cone a pyramid, and the eighth of a turn lines its edges up with the
  // square walls.
  const roof = new ConeGeometry(2.6, 3, 4).rotateY(Math.PI / 4).translate(0, height + 1.5, 0);
  const tiles = new MeshLambertMaterial({ map: roofTiles().tiled(1, 8), flatShading: true });
  tiles.color.set(color).multiplyScalar(0.8);
  return new Group().add(
    merged([...walls, ...battlements], stone),
    merged(slits, new MeshLambertMaterial({ color: 0x241818 })),
    merged([roof], tiles),
  );
}

const spans = (model: Object3D): Object3D[] =>
  [-9, 0, 9].map((x) => {
    const span = shadowed(fit(model, 9, { depth: 1.6 }), false);
    // Lowered by its own height to bring its top to the walkway's level. The middle span is turned
    // half round.
    return placed(span, x, WALKWAY_Y - span.size.y, 0, x === 0 ? Math.PI : 0);
  });

/** What is built and never moves: the bridge, and the keep behind each gatehouse. */
export function masonry({ models, colors }: Props): Group {
  const stone = new MeshLambertMaterial({ map: stoneBlocks().tiled() });
  const wood = new MeshLambertMaterial({ map: planks().tiled(27 / PLANK_TILE) });
  // Lowered by half its thickness, which puts the top of the deck at y = 0, the level where rubble
  // comes to rest.
  const deck = merged([new BoxGeometry(27, 0.38, 3.7).translate(0, -0.19, 0)], wood);
  // The piers rise 40 from -43.4 to -3.4, where the mist's range begins. They use a copy of the
  // stone so that the towers keep the plain one.
  const piers = merged(
    [-4.5, 4.5].map((x) => block(3, 40, 6.4, x, -43.4, 0)),
    sunkInMist(stone.clone(), -3.4, MIST_FLOOR_Y),
  );
  const towers = TEAMS.map((team) =>
    placed(tower(stone, colors[team]), -pushWay(team) * 17.2, -1.4, -6.5, pushWay(team) * 0.35),
  );
  const span = models.get('bridgesection');
  return new Group().add(deck, piers, ...towers, ...(span ? spans(span) : []));
}
