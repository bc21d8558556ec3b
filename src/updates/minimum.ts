// Whether the installed native app is older than the makers allow.

import { recordOf, textOf } from '../common/fields';
import { attempt } from '../common/guard';
import type { IosBuild } from '../native/build-info';
import { isOlder } from './version';

/** One platform's entry in the minimum-version file. */
export interface Rule {
  url: string;
  minBuild: number;
  minVersion: string;
  title: string;
  message: string;
  button: string;
  help: string;
}

const MESSAGE = 'There’s a new version of PLIX Games with fixes and new games. Update to keep playing.';

/** Null without an address to get the new version from. Stores have schemes of their own, so only script is refused. */
export function parseRule(value: unknown): Rule | null {
  const { url, minBuild, minVersion, title, message, button, help } = recordOf(value);
  const scheme = attempt(() => new URL(textOf(url), 'https://site.invalid').protocol);
  if (!textOf(url) || !scheme || scheme === 'javascript:') return null;
  return {
    url: textOf(url),
    minBuild: Number(minBuild) || 0,
    minVersion: String(minVersion ?? ''),
    title: textOf(title) || 'Time to update',
    message: textOf(message) || MESSAGE,
    button: textOf(button) || 'Update now',
    help: textOf(help),
  };
}

/** Null for a build that the gate leaves alone: any but a TestFlight build whose number is known. */
export function iosIsStale({ minBuild }: Rule, { build, developer, testFlight }: IosBuild): boolean | null {
  return build && testFlight && !developer ? build < minBuild : null;
}

export const androidIsStale = ({ minVersion }: Rule, version: string): boolean => isOlder(version, minVersion);
