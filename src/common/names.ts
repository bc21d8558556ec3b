export const firstName = (name: string): string => name.trim().split(/\s/)[0] ?? '';

/** For a seat counted from 0. */
export const defaultName = (seat: number): string => `Player ${seat + 1}`;

export const isDefaultName = (name: string): boolean => /^Player \d+$/.test(name);

/** "Player 2" whole, any other name by its first word. */
export const shortName = (name: string): string => (isDefaultName(name.trim()) ? name.trim() : firstName(name));

/** The name shown for a seat counted from 0. */
export const seatName = (name: string | null | undefined, seat: number): string => name?.trim() || defaultName(seat);

export function initials(name: string): string {
  const letters = name
    .trim()
    .split(/\s+/, 2)
    .map((word) => [...word][0] ?? '');
  return letters.join('').toUpperCase() || '?';
}

/** "Ann, Ben & Cat". */
export function joinedNames(names: readonly string[]): string {
  const last = names.at(-1) ?? '';
  return names.length > 1 ? `${names.slice(0, -1).join(', ')} & ${last}` : last;
}

/** At most so many characters as people count them, so that an emoji or an accent stays whole. */
export function cutName(name: string, most: number): string {
  const letters = Array.from(new Intl.Segmenter().segment(name.trim()), ({ segment }) => segment);
  return letters.slice(0, most).join('').trim();
}

/** A name that breaks, where it must, between syllables: words of eight letters and more get soft hyphens, "th" none. */
export const hyphenated = (name: string): string =>
  name.replace(/\p{L}{8,}/gu, (word) =>
    word.replace(/(\p{L}{3,}?)(?=(?:[cpst]h|(?<![cpst])h|[bcdfgjklmnpqrstvwxz])[aeiouyäöüáéíóú]\p{L})/giu, '$1\u00AD'),
  );
