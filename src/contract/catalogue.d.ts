declare module 'virtual:built-games' {
  /** Keys of all games whose page is in this build. */
  export const BUILT_KEYS: readonly string[];
}

declare module 'virtual:catalogue' {
  /** The Reve Ror registry, in catalogue order. */
  export const PLIX_LAB: readonly import('./lab').LabEntry[];
}
