// What the board says, read into our own types.

import { BULL } from '../common/dart';
import { attempt, isRecord } from '../common/guard';
import type { Dart } from '../contract/dart';

/**
 * The fixed port that `boardUrl` puts after the address.
 */
export const BOARD_PORT = 8765;
/**
 * Compared with the distance along each axis, not with the radius.
 */
const OFF_BOARD_MM = 250;
/** The middle of the treble ring, which parts a number's two single beds. */
const INNER_SINGLE_MM = 103;

/**
 * Values are unknown until a reader converts or checks them.
 */
export type BoardMessage = Record<string, unknown>;
export type BoardCommand = 'info' | 'StartGame' | 'Calibrate' | 'BoardEmpty' | 'GetState';

export const boardUrl = (ip: string): string => `http://${ip}:${BOARD_PORT}`;
/**
 * Checks the shape only: four groups of one to three digits.
 */
export const isAddress = (text: string): boolean => /^\d{1,3}(\.\d{1,3}){3}$/.test(text);

/**
 * Text is parsed, and anything else is taken as it is. What isn't a record becomes null, so
 * callers have one failure value to handle.
 */
export function readMessage(data: unknown): BoardMessage | null {
  const message: unknown = typeof data === 'string' ? attempt(() => JSON.parse(data)) : data;
  return isRecord(message) ? message : null;
}

export const namesDevice = ({ deviceGuid, state, product, ring }: BoardMessage): boolean =>
  !!(deviceGuid || state || product || ring);

const isNested = (value: unknown): value is object => typeof value === 'object' && value !== null;

/**
 * Turns a throw report into a dart. Missing or non-numeric fields fall back to 0, and a multiplier
 * of 0 to 1, so a plain miss is segment 0 with multiplier 1.
 */
export function mapThrow(report: BoardMessage): Dart {
  const field = Number(report.fieldHit) || 0;
  const segment = field === 50 ? BULL : field;
  const multiplier = Number(report.multiplier) || 1;
  const rho = Number(report.coordinate_rho) || 0;
  const theta = Number(report.coordinate_theta) || 0;
  // A radius of 0 means no position. Nested values are left out of `raw`, which keeps pictures out
  // of the dart.
  const seen = {
    src: 'board' as const,
    pos: rho > 0 ? { rho, theta } : null,
    raw: Object.fromEntries(Object.entries(report).filter(([, value]) => !isNested(value))) as Dart['raw'],
  };

  const bounce = !!report.isBounceout;
  const exception = !!report.has_exception;
  const off = Math.max(Math.abs(rho * Math.cos(theta)), Math.abs(rho * Math.sin(theta))) > OFF_BOARD_MM;
  // Multiplier 0 sets an unusable reading apart from a counted miss; `Calibration.testDart` relies
  // on the difference.
  if (bounce || exception || off) return { segment: 0, multiplier: 0, ...seen, bounce, exception, off };

  const dart: Dart = { segment, multiplier, ...seen };
  // Only singles of 1 to 20 with a position get a ring. Exactly 103 mm counts as outer.
  if (multiplier === 1 && segment >= 1 && segment <= 20 && rho > 0)
    dart.ring = rho < INNER_SINGLE_MM ? 'inner' : 'outer';
  return dart;
}

/**
 * Keeps the first `fields` entries and shortens their values; numbers, booleans and null pass
 * unchanged. The message itself isn't altered.
 */
function abridge(
  message: BoardMessage,
  fields: number,
  text: (value: string) => string,
  nested: (value: object) => string,
) {
  const shorten = (value: unknown) =>
    typeof value === 'string' ? text(value) : isNested(value) ? nested(value) : value;
  return Object.fromEntries(
    Object.entries(message)
      .slice(0, fields)
      .map(([name, value]) => [name, shorten(value)]),
  );
}

/** Messages can hold whole camera pictures; these two keep the activity log small. */
export const forCalibrationLog = (message: BoardMessage) =>
  abridge(
    message,
    24,
    (text) => text.slice(0, 120),
    (nested) => (Array.isArray(nested) ? '[list]' : '[obj]'),
  );

/**
 * Nested values show up to twelve of their key names and none of their contents.
 */
export const forMessageLog = (message: BoardMessage) =>
  abridge(
    message,
    30,
    (text) => (text.length > 160 ? `${text.slice(0, 160)}…(${text.length} chars)` : text),
    (nested) => `{${Object.keys(nested).slice(0, 12).join(',')}}`,
  );
