import { joinedNames } from '../../../common/names';

/** Whatever has players by seat. */
export interface Seated {
  players: readonly { name: string; color?: string | null }[];
}

/** By seat, where a game deals none of its own. */
const COLORS = [
  ...['#ff4b3e', '#3d7cff', '#ffd400', '#3ddc84', '#ff7a1a', '#c77dff'],
  ...['#ff5fa8', '#33d6c9', '#f3efe6', '#a3e635', '#fb7185', '#60a5fa'],
];

export const playerColor = (seat: number): string => COLORS[seat % COLORS.length] ?? '';

const NOBODY = '#9fb4c2';

export const nameOf = ({ players }: Seated, seat: number | null): string => players[seat ?? -1]?.name ?? '';

export const colorOf = ({ players }: Seated, seat: number | null): string => players[seat ?? -1]?.color ?? NOBODY;

/** A player who is alone needs no name. */
export const tagOf = (state: Seated, seat: number): string => (state.players.length > 1 ? nameOf(state, seat) : '');

/** "Ann, Ben & Cat". */
export const everybody = (state: Seated, seats: readonly number[]): string =>
  joinedNames(seats.map((seat) => nameOf(state, seat)));

/** "Ann v Ben". */
export const rivals = (state: Seated, seats: readonly number[]): string =>
  seats.map((seat) => nameOf(state, seat)).join(' v ');

/** "Red wins", "Owls win", "Red & Owls win". */
export const verbFor = (names: readonly string[], one: string, many: string): string =>
  names.length > 1 || /[^s]s$/i.test(names[0] ?? '') ? many : one;
