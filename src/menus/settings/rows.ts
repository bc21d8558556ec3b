// A game's settings as rows of chips. Each chip carries the change that a tap on it makes.

import { defaultName, shortName } from '../../common/names';
import { rowShows } from '../../common/option-rows';
import { counted, dotted } from '../../common/wording';
import type { OptionChoice, OptionRow, OptionValue } from '../../contract/lab';
import { MOST_FIRST_TO } from '../../contract/x01';
import type { Lineup } from '../players/seats';
import { plain } from './game-options';
import { hasTwoSides, type MatchSettings, modeInForce, startingOn, teamsInForce } from './match';

/**
 * One row as the screen draws it. At most the chip with the current value is lit, and none is when
 * the current value is not on offer. `change` holds just the fields to overwrite, so it has to be
 * merged into the settings, not put in their place.
 */
export interface ChipRow<Change> {
  label: string;
  chips: { text: string; lit: boolean; change: Change }[];
}

type Values = Record<string, OptionValue>;
type MatchRow = ChipRow<Partial<MatchSettings>>;

const TEAM_COUNTS = [2, 3, 4];

/** The chips of one match setting. `change` is for a choice that moves other settings too. */
export function matchRow<Field extends keyof MatchSettings>(
  match: MatchSettings,
  label: string,
  field: Field,
  choices: readonly (readonly [value: MatchSettings[Field], text: string])[],
  change = (value: MatchSettings[Field]): Partial<MatchSettings> => ({ [field]: value }),
): MatchRow {
  // Every `change` is worked out while the row is built, not at the tap. Rows kept from before a
  // change would carry outdated values, so build them again from the new settings.
  return {
    label,
    chips: choices.map(([value, text]) => ({ text, lit: value === match[field], change: change(value) })),
  };
}

export const checkRows = (match: MatchSettings): MatchRow[] => [
  matchRow(match, 'Check in', 'inn', plain('Straight', 'Double')),
  matchRow(match, 'Check out', 'out', plain('Double', 'Straight')),
];

const MODES = [
  ['first', 'First to'],
  ['best', 'Best of'],
] as const;
const UNITS = [
  ['legs', 'Legs'],
  ['sets', 'Sets'],
] as const;
const SET_LENGTHS = [
  [2, 'Best of 3'],
  [3, 'Best of 5'],
] as const;
const ON_OFF = [
  [true, 'On'],
  [false, 'Off'],
] as const;

/**
 * Builds the full list for the Add players window's match settings, top to bottom. Later rows
 * depend on earlier choices: the mode picks the leg counts, and playing in sets adds the set
 * length.
 */
export function matchRows(chosen: MatchSettings, seats: number): MatchRow[] {
  // Rows show what holds for this many seats, while `chosen` keeps the wish. A choice of two teams
  // shows as none at 3 seats and comes back at 4.
  const match = { ...chosen, xmode: modeInForce(chosen, seats), teams: teamsInForce(chosen, seats) };
  const { legs, xmode, unit } = match;
  // Two seats for each team at least: 6 seats offer 2 and 3 teams, 8 offer 4 too, and fewer than 4
  // offer none, which drops the row.
  const teams = TEAM_COUNTS.filter((count) => seats >= 2 * count).map((count) => [count, `${count} teams`] as const);
  // Best of must be odd to have a winner, so changing mode moves the legs too: 4 + 1 - 0 gives 5,
  // and 3 + 1 - 1 stays 3. Going to first to caps them at MOST_FIRST_TO. Game likewise moves the
  // check in through `startingOn`.
  return [
    matchRow(match, 'Game', 'x01', plain(501, 301), startingOn),
    matchRow(match, 'Match', 'xmode', hasTwoSides(match, seats) ? MODES : MODES.slice(0, 1), (mode) => ({
      xmode: mode,
      legs: mode === 'best' ? legs + 1 - (legs % 2) : Math.min(legs, MOST_FIRST_TO),
    })),
    xmode === 'best'
      ? matchRow(match, 'Best of', 'legs', plain(1, 3, 5, 7, 9))
      : matchRow(match, 'First to', 'legs', plain(1, 2, 3, 4, 5)),
    matchRow(match, 'Play in', 'unit', UNITS),
    ...(unit === 'sets' ? [matchRow(match, 'Each set', 'setLegs', SET_LENGTHS)] : []),
    ...checkRows(match),
    matchRow(match, 'Checkout %', 'coRate', ON_OFF),
    ...(teams.length > 0 ? [matchRow(match, 'Teams', 'teams', [[0, 'None'], ...teams])] : []),
  ];
}

const shownRows = (rows: readonly OptionRow[], values: Values, seats: Lineup): OptionRow[] =>
  rows.filter((row) => rowShows(row, values, seats.length));

/**
 * A row whose choices are a text instead of a list asks for a seat. The values are then the seat
 * indexes 0 and 1, labelled with the short name or, for an empty or nameless seat, the default
 * one. SEATS_FLIP adds the coin flip.
 */
function choicesOf([, , choices]: OptionRow, seats: Lineup): readonly OptionChoice[] {
  if (typeof choices !== 'string') return choices;
  const names = [0, 1].map((seat): OptionChoice => [seat, shortName(seats[seat]?.name ?? '') || defaultName(seat)]);
  return choices === 'SEATS_FLIP' ? [...names, ['flip', 'Coin flip']] : names;
}

export function optionRows(rows: readonly OptionRow[], values: Values, seats: Lineup): ChipRow<Values>[] {
  return shownRows(rows, values, seats).map((row) => {
    const [label, field] = row;
    const chip = ([value, text]: OptionChoice) => ({ text, lit: value === values[field], change: { [field]: value } });
    return { label, chips: choicesOf(row, seats).map(chip) };
  });
}

/**
 * Words one row for the summary, or gives '' to leave it out, as when the value matches none of
 * the choices. Seat rows put the name before the label, as in "Ann bats first".
 */
function summaryPart(row: OptionRow, values: Values, seats: Lineup): string {
  const [label, field, choices] = row;
  const verb = label.toLowerCase();
  const text = choicesOf(row, seats).find(([value]) => value === values[field])?.[1];
  if (text === undefined) return '';
  if (typeof choices === 'string') return values[field] === 'flip' ? `coin flip for who ${verb}` : `${text} ${verb}`;
  const choice = text.toLowerCase();
  if (choice === 'on') return verb;
  if (choice === 'off' || choice === 'none') return '';
  // The name is skipped where the choice already holds its first word, which keeps "9 holes" from
  // repeating itself. "First to" with "2 games" shares no word and becomes "first to 2 games".
  const [firstWord = ''] = verb.split(' ');
  // "12", "standard" and "all five" say nothing by themselves, "best dart" does.
  const needsName = !choice.includes(' ') || /^([+\d]|all |random )/.test(choice);
  return needsName && !choice.includes(firstWord) ? `${verb} ${choice}` : choice;
}

/**
 * Hidden rows add nothing. When no part is left, the number of players follows the title, as in
 * "Title · 3 players".
 */
export function optionsSummary(title: string, rows: readonly OptionRow[], values: Values, seats: Lineup): string {
  const parts = shownRows(rows, values, seats).map((row) => summaryPart(row, values, seats));
  return dotted(title, dotted(...parts) || counted(seats.length, 'player'));
}
