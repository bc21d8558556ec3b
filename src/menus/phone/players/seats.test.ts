/*
 * Checks how the line-up on a phone follows from the stored one, the player's own seat and whether
 * they took it out, and how computers are added and change level. The seats are made once and
 * shared by the cases, and results are compared by content, not by identity.
 */
import { describe, expect, it } from 'vitest';
import { cpuSeat, guestSeat, type Lineup, linkedSeat } from '../../players/seats';
import { nextLevel, shownSeats, withComputer } from './seats';

/**
 * The id comes from the name, so different people also differ in the id by which seats are
 * matched.
 */
const person = (name: string) => linkedSeat({ id: name.toLowerCase(), name, avg: 0 });
const [ann, bob] = [person('Ann'), person('Bob')];
/**
 * Differs from a linked seat in `t` alone, which shows that the type decides who goes at signing
 * out.
 */
const opponent = { ...person('Cy'), t: 'online' as const };
const [one, two, three] = [1, 2, 3].map((number) => guestSeat(`Player ${number}`)) as [Lineup[0], Lineup[0], Lineup[0]];

describe('the line-up as shown', () => {
  it.each<[string, Lineup | null, typeof ann | null, boolean, Lineup]>([
    ['a guest starts with two', null, null, false, [one, two]],
    ['a player starts with a guest', null, ann, false, [ann, two]],
    ['a player takes the place of Player 1 only', [one, three], ann, false, [ann, three]],
    ['a player who has left stays out', [one, bob], ann, true, [one, bob]],
    ['a player keeps their place', [two, ann], ann, false, [two, ann]],
    ['signed out, accounts are gone and the others stay', [ann, bob, opponent, two], null, false, [opponent, two]],
    ['signed out, somebody is left', [ann, bob], null, false, [one]],
  ])('%s', (_, stored, own, ownTakenOut, shown) => {
    expect(shownSeats(stored, own, ownTakenOut)).toEqual(shown);
  });
});

it('gives a computer the level of the first', () => {
  expect(withComputer([one]).at(-1)).toEqual(cpuSeat('medium'));
  // The two levels differ, so this fails if the last computer were copied instead of the first.
  expect(withComputer([cpuSeat('pro'), cpuSeat('easy')]).at(-1)).toEqual(cpuSeat('pro'));
  expect(nextLevel(cpuSeat('pro'))).toEqual(cpuSeat('easy'));
});
