/** The build that last ran on this device. */
export const LAST_VERSION_KEY = 'plix-version';

/** "20261118-120948" as "v2026.11.18-1209". */
export function versionLabel(version = ''): string {
  const stamp = /^(\d{4})(\d\d)(\d\d-\d{4})/.exec(version);
  return `v${stamp?.slice(1).join('.') ?? (version || ' built-in')}`;
}

/** For dotted versions. A missing part is 0, and a part that is no number decides nothing. */
export function isOlder(version: string, than: string): boolean {
  const [ours, theirs] = [version.split('.'), than.split('.')];
  for (let part = 0; part < Math.max(ours.length, theirs.length); part++) {
    const difference = Number(ours[part] ?? 0) - Number(theirs[part] ?? 0);
    if (difference) return difference < 0;
  }
  return false;
}
