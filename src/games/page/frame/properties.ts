/*
 * Describes a page's settings in a schema and keeps their current values in one signal. Every set
 * of values, the first included, passes through the same reader, which walks the schema and puts
 * the default where a value does not fit. Outside code sees the schema and changes values through
 * `window.plixProps`, while the page reads the returned signal.
 */
import { type ReadonlySignal, signal } from '@preact/signals';
import { isRecord } from '../../../common/guard';

type Property = { section: 'Scorer' | 'Game' | 'Look' | 'Venue' } & (
  | { editor: 'text'; default: string }
  | { editor: 'boolean'; default: boolean }
  | { editor: 'enum'; default: string; options: readonly string[] }
  | { editor: 'int' | 'range'; default: number; min: number; max: number; step?: number }
);

export type Schema = Readonly<Record<string, Property>>;

/**
 * Without this a default of `true` could type its property as `true` alone, leaving no room for
 * `false`.
 */
type Widened<Value> = Value extends boolean ? boolean : Value extends number ? number : string;
type Values<S extends Schema> = { [Name in keyof S]: Widened<S[Name]['default']> };

const COMMON = {
  wsUrl: { section: 'Scorer', editor: 'text', default: '' },
  showTestBoard: { section: 'Scorer', editor: 'boolean', default: true },
  sound: { section: 'Game', editor: 'boolean', default: true },
} satisfies Schema;

export type Properties<Own extends Schema = Record<never, Property>> = ReadonlySignal<Values<typeof COMMON & Own>>;

/**
 * An enum takes only its listed options. For the rest the type alone counts; `min`, `max` and
 * `step` play no part.
 */
const fits = (property: Property, value: unknown): boolean =>
  property.editor === 'enum'
    ? property.options.some((option) => option === value)
    : typeof value === typeof property.default;

/**
 * The page's properties: those of every page, and its own. The app leaves them at their defaults; whoever shows the
 * page on its own may change them at any time through `plixProps`.
 */
export function declareProperties<Own extends Schema>(own: Own): Properties<Own> {
  // Taken out and put back last, so that `sound` follows the page's own properties in the schema's
  // order.
  const { sound, ...scorer } = COMMON;
  const schema: Schema = { ...scorer, ...own, sound };
  const read = (given: Record<string, unknown>) =>
    Object.fromEntries(
      Object.entries(schema).map(([name, property]) => [
        name,
        fits(property, given[name]) ? given[name] : property.default,
      ]),
    ) as Properties<Own>['value'];
  const values = signal(read({}));
  window.plixProps = {
    schema,
    set(changes) {
      // Merging keeps what `changes` leaves out. Names outside the schema are dropped, and a
      // misfit falls back to the default, not to the value before: after `sound: false`, a `sound`
      // of "no" gives true.
      if (isRecord(changes)) values.value = read({ ...values.value, ...changes });
    },
  };
  return values;
}
