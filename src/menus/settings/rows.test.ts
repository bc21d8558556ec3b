/*
 * Pins down the chip rows and one-line summaries of the settings, first for 501/301 and then for
 * the other games. Match cases lay a small change over the defaults and pass the seat count apart,
 * since the same choice can read differently with fewer players. The other games take their rows
 * from the built-in catalogue, fill in the default options and then apply what the case chooses.
 * Rows are flattened to text with the lit chip in brackets, so one string covers label, order and
 * selection.
 */
import { describe, expect, it } from 'vitest';
import { optionDefaults } from '../../common/option-rows';
import type { OptionRow } from '../../contract/lab';
import { guestSeat } from '../players/seats';
import { optionsTable } from './game-options';
import { DEFAULT_MATCH, type MatchSettings, matchSummary } from './match';
import { type ChipRow, matchRows, optionRows, optionsSummary } from './rows';

/** Each row as "Label: chip [lit chip] chip". */
const shown = (rows: ChipRow<unknown>[]) =>
  rows.map(({ label, chips }) => `${label}: ${chips.map(({ text, lit }) => (lit ? `[${text}]` : text)).join(' ')}`);

describe('501/301', () => {
  const match = (change: Partial<MatchSettings>) => ({ ...DEFAULT_MATCH, ...change });

  // Two teams need four seats: at 4 the choice reads "best of 3 legs · 2 teams", at 3 it drops to
  // "first to 3 legs". Three teams are never two sides, so best of falls away there as well.
  it.each<[Partial<MatchSettings>, number, string]>([
    [{}, 2, 'first to 3 legs'],
    [{ xmode: 'best', teams: 2 }, 4, 'best of 3 legs · 2 teams'],
    [{ xmode: 'best', teams: 2 }, 3, 'first to 3 legs'],
    [{ xmode: 'best', teams: 3 }, 6, 'first to 3 legs · 3 teams'],
    [{ unit: 'sets', legs: 1, setLegs: 2 }, 1, 'first to 1 set (each best of 3 legs)'],
  ])('sums up %j for %i seats', (change, seats, text) => {
    expect(matchSummary(match(change), seats)).toBe(`501 · straight in · double out · ${text}`);
  });

  // With 3 seats the mode falls back to first to, whose chips stop at 5, so the chosen 7 legs
  // leave none of them lit.
  it('offers best of and teams only where the seats allow them', () => {
    const chosen = match({ xmode: 'best', legs: 7, teams: 2 });
    const changing = (seats: number) =>
      shown(matchRows(chosen, seats)).filter((row) => /^(Match|Best|First|Teams)/.test(row));
    expect(changing(4)).toEqual(['Match: First to [Best of]', 'Best of: 1 3 5 [7] 9', 'Teams: None [2 teams]']);
    expect(changing(3)).toEqual(['Match: [First to]', 'First to: 1 2 3 4 5']);
  });

  it.each([
    [4, 'Best of', { xmode: 'best', legs: 5 }],
    [3, 'Best of', { xmode: 'best', legs: 3 }],
    [9, 'First to', { xmode: 'first', legs: 5 }],
    [3, '301', { x01: 301, inn: 'Double' }],
  ])('at %i legs, the chip %s sets %j', (legs, text, change) => {
    // Two seats keep both modes on offer. Switching to best of needs an odd number, so 4 becomes 5
    // and 3 stays; switching to first to caps 9 at 5.
    const chips = matchRows(match({ legs }), 2).flatMap((row) => row.chips);
    expect(chips.find((chip) => chip.text === text)?.change).toEqual(change);
  });
});

describe('other games', () => {
  const rowsOf = (key: string) => optionsTable([]).get(key)?.rows ?? [];
  const seats = ['Ann Lee', 'Player 2', 'Cy'].map(guestSeat);

  it.each([
    ['golf', {}, '9 holes · 3 darts · best dart'],
    ['golf', { dpd: 1, holes: 12 }, 'darts a hole 1 dart'],
    ['cricket', {}, 'base score 40 · wickets 3 · best of 3 legs · Ann bats first'],
    ['connect', {}, 'first to 2 games · coin flip for who throws first'],
    ['lava', { first: 1 }, 'Player 2 throws first'],
    ['derby', {}, 'outer + bull · finish the round'],
    ['duck', {}, '3 players'],
  ])('sums up %s with %j', (key, chosen, text) => {
    const rows = rowsOf(key);
    expect(optionsSummary('Title', rows, { ...optionDefaults(rows), ...chosen }, seats)).toBe(`Title · ${text}`);
  });

  // One-word choices take the row's name ("grip whole"), and so does "+2". "Best dart" stands
  // alone, "on" leaves just the name, and "off" and "none" vanish.
  it('names what is on, and leaves out what is off', () => {
    const onOff: OptionRow['2'] = [
      ['on', 'On'],
      ['off', 'Off'],
    ];
    const rows: OptionRow[] = [
      ['Rounds', 'rounds', [['auto', 'Auto']], 'auto'],
      ['Sweet Spot', 'sweet', onOff, 'on'],
      ['Weather', 'weather', onOff, 'off'],
      ['Clean Heave', 'bonus', [[2, '+2']], 2],
      ['Grip', 'grip', [['whole', 'Whole']], 'whole'],
      ['Chicks (kids)', 'chick', [['none', 'None']], 'none'],
      ['Aim', 'aim', [['best', 'Best dart']], 'best'],
    ];
    expect(optionsSummary('Ram', rows, optionDefaults(rows), seats)).toBe(
      'Ram · rounds auto · sweet spot · clean heave +2 · grip whole · best dart',
    );
  });

  it('names seat chips after the line-up, also where it is short', () => {
    // The text '2' is not the number 2, so no game count lights up. The empty second seat still
    // gets a chip, under its default name.
    const rows = optionRows(rowsOf('connect'), { bestOf: '2', firstPick: 0 }, seats.slice(0, 1));
    expect(shown(rows)).toEqual(['First to: 1 game 2 games 3 games', 'Throws first: [Ann] Player 2 Coin flip']);
  });
});
