export const firstName = (name: string): string => name.trim().split(/\s/)[0] ?? '';

export const isDefaultName = (name: string): boolean => /^Player \d+$/.test(name);

/** "Player 2" whole, any other name by its first word. */
export const shortName = (name: string): string => (isDefaultName(name.trim()) ? name.trim() : firstName(name));

/** The name shown for a seat counted from 0. */
export const seatName = (name: string | null | undefined, seat: number): string => name?.trim() || `Player ${seat + 1}`;

export function initials(name: string): string {
  const letters = name
    .trim()
    .split(/\s+/, 2)
    .map((word) => [...word][0] ?? '');
  return letters.join('').toUpperCase() || '?';
}
