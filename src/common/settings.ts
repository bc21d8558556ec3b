import { attempt } from './guard';

/**
 * Everything that another address provides. Each is given at build time (an environment variable or `.env.local`)
 * or, taking precedence, as a global of the same name on the app's window. None is needed to play.
 */
const BUILT_IN = {
  /** The service's base address. Absent: no sign-in, friends, joining by QR or coach; records wait in their queue. */
  PLIX_API: import.meta.env.PLIX_API,
  /** The makers' site. Absent: no news, no live updates and no minimum version. */
  PLIX_SITE: import.meta.env.PLIX_SITE,
  /** The realtime service and its public key. Absent: no online play. */
  PLIX_REALTIME_URL: import.meta.env.PLIX_REALTIME_URL,
  PLIX_REALTIME_KEY: import.meta.env.PLIX_REALTIME_KEY,
  /** The privacy page. Absent: sign-in shows no link to it. */
  PLIX_PRIVACY_URL: import.meta.env.PLIX_PRIVACY_URL,
  /** Where players write for help. Absent: the phone's help offers no e-mail. */
  PLIX_SUPPORT_EMAIL: import.meta.env.PLIX_SUPPORT_EMAIL,
  /** The music catalogue, and the service that names a linked song. Absent: no search for a walk-on song. */
  PLIX_MUSIC_URL: import.meta.env.PLIX_MUSIC_URL,
  PLIX_OEMBED_URL: import.meta.env.PLIX_OEMBED_URL,
  /** The page that finds a tablet in web mode by its code. Absent: only the tablet's own address is shown. */
  PLIX_WEB_PAGE: import.meta.env.PLIX_WEB_PAGE,
  /** The menus' first screen, by its name. Absent: Home. */
  PLIX_SCREEN: import.meta.env.PLIX_SCREEN,
  /** "off": a venue's tablet starts outside pub mode. */
  PLIX_VENUE_PUB: import.meta.env.PLIX_VENUE_PUB,
  /** The venue's own colour, as "#" and six hex digits. Absent: brass. */
  PLIX_VENUE_ACCENT: import.meta.env.PLIX_VENUE_ACCENT,
  /** The PIN of a venue's staff screen. Absent: that screen stays locked. */
  PLIX_VENUE_PIN: import.meta.env.PLIX_VENUE_PIN,
};

type SettingName = keyof typeof BUILT_IN;

/** The setting's value, an address without its closing slash; null when absent. */
export function setting(name: SettingName): string | null {
  const appWindow = attempt(() => window.parent) ?? globalThis;
  const value: unknown = attempt(() => Reflect.get(appWindow, name)) ?? BUILT_IN[name];
  return typeof value === 'string' && value ? value.replace(/\/$/, '') : null;
}
