// Players who share a picture's number get faces of their own, as far as these last.
import { buildField } from '../../src/career/engine/run';
import type { CareerWorld } from '../../src/career/state';
import { range } from '../../src/common/numbers';
import { RIVALS } from './tables';

/** Further faces of each number. A rival keeps the first for itself. */
export const moreLooks = (img: number): number => (img <= RIVALS.length ? 4 : 2);

/** A look for each player, so that as few as possible meet their double in a stage's field. */
export function looksOf(world: CareerWorld): Map<string, number> {
  const stages = range(0, world.stages.length - 1);
  const fields = stages.flatMap((stage) => range(0, stage).map((tier) => buildField(world, stage, tier)));
  const looks = new Map<string, number>();
  const imgOf = new Map(world.players.map(({ id, portrait }) => [id, portrait.img]));
  for (const { id, portrait } of world.players) {
    const { img } = portrait;
    const met = fields.filter((field) => field.some((entry) => entry.id === id)).flat();
    const doubles = (look: number) =>
      met.filter((entry) => imgOf.get(entry.id) === img && looks.get(entry.id) === look);
    const choice = range(img <= RIVALS.length ? 1 : 0, moreLooks(img)).map((look) => ({
      look,
      doubles: doubles(look).length,
    }));
    choice.sort((a, b) => a.doubles - b.doubles);
    looks.set(id, choice[0]?.look ?? 0);
  }
  return looks;
}
