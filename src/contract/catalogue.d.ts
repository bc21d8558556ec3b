declare module 'virtual:catalogue' {
  /** Keys of the game table's fixed rows whose page is in this build. */
  export const BUILT_KEYS: readonly string[];
  /** The Reve Ror registry, in catalogue order. */
  export const PLIX_LAB: readonly import('./lab').LabEntry[];
}
