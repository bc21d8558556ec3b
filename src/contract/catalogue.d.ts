declare module 'virtual:built-games' {
  /** Keys of all games whose page is in this build. */
  export const BUILT_KEYS: readonly string[];
}

declare module 'virtual:catalogue' {
  /** The Reve Ror registry, in catalogue order. */
  export const PLIX_LAB: readonly import('./lab').LabEntry[];
  /** Every other game but the drills, in the tablet's order. */
  export const PLIX_GAMES: readonly import('./games').GameEntry[];
}

declare module 'virtual:game-words' {
  /** Of every game in `PLIX_GAMES`, by its key. */
  export const GAME_WORDS: ReadonlyMap<string, import('./games').GameWords>;
}
