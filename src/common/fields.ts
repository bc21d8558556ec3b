// Lenient readers for what a server sends or storage holds: one bad field must not cost the rest.
import { isRecord } from './guard';

export const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

/** Also reads numeric text. Null when it is no number. */
export function numberOf(value: unknown): number | null {
  const number = textOf(value).trim() ? Number(value) : Number.NaN;
  return Number.isFinite(number) ? number : null;
}

/** The value when it is one of the choices. */
export const oneOf = <const Choice>(value: unknown, choices: readonly Choice[]): Choice | undefined =>
  choices.find((choice) => choice === value);

export const recordOf = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

export const recordsOf = (value: unknown): Record<string, unknown>[] => listOf(value).filter(isRecord);
