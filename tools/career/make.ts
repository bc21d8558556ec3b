// Writes the career's world file: npx tsx tools/career/make.ts
// RIR_POOL tries other mean averages for the stages, as "40,56,70,90,95".
import { writeFileSync } from 'node:fs';
import type { CareerWorld } from '../../src/career/state';
import { calibrate } from '../../src/career/thrower/calibrate';
import { rounded } from '../../src/common/numbers';
import { generate, WORLD_SEED } from './generate';
import { looksOf } from './looks';

const FILE = new URL('../../src/career/world.json', import.meta.url);

const pools = process.env.RIR_POOL?.split(',').map(Number);
const world = generate(WORLD_SEED, pools);
const calibrated: CareerWorld = {
  ...world,
  players: world.players.map((player) => ({ ...player, k: calibrate(player.avg, player.traits) })),
  rivals: world.rivals.map((rival) => ({
    ...rival,
    k: world.stages.map(({ pool }, stage) => calibrate(rounded(pool + (rival.off[stage] ?? 0), 1), rival.traits)),
  })),
};

/** A player a line, so that a change shows where it is. */
const lines = (people: readonly object[]) => people.map((each) => `  ${JSON.stringify(each)}`).join(',\n');
const { players: alike, rivals, ...head } = calibrated;
const looks = looksOf(calibrated);
const players = alike.map(({ portrait: { img, ...crop }, k, ...player }) => ({
  ...player,
  portrait: { img, look: looks.get(player.id), ...crop },
  k,
}));
const rest = `"players": [\n${lines(players)}\n],\n"rivals": [\n${lines(rivals)}\n]`;
writeFileSync(FILE, `${JSON.stringify(head).slice(0, -1)},\n${rest}\n}\n`);
console.log(`${players.length} players and ${rivals.length} rivals written`);
