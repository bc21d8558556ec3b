/** Publishes the build constants. A native shell may have set its own before the app's code runs. */
export function publishEdition(): void {
  const venue = { key: import.meta.env.PLIX_VENUE_KEY, name: import.meta.env.PLIX_VENUE_NAME ?? '' };
  window.PLIX_EDITION ??= import.meta.env.PLIX_EDITION || 'home';
  // A build's own document has named it.
  window.PLIX_VERSION ??= 'dev';
  window.PLIX_VENUE ??= venue.key ? venue : null;
  if (import.meta.env.PLIX_VENUE_HOME) window.PLIX_VENUE_HOME ??= { name: import.meta.env.PLIX_VENUE_HOME };
}

export const isHomeEdition = (): boolean => (window.PLIX_EDITION ?? 'home') === 'home';

/** A player's own device: the home edition, and not a venue's tablet that runs it. */
export const isOwnDevice = (): boolean => isHomeEdition() && !window.PLIX_VENUE_HOME;
