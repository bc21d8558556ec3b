export const firstName = (name: string): string => name.trim().split(/\s/)[0] ?? '';

/** The name shown for a seat counted from 0. */
export const seatName = (name: string | null | undefined, seat: number): string => name?.trim() || `Player ${seat + 1}`;

export function initials(name: string): string {
  const letters = name
    .trim()
    .split(/\s+/, 2)
    .map((word) => [...word][0] ?? '');
  return letters.join('').toUpperCase() || '?';
}
