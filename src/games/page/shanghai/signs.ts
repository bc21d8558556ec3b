/** The few written signs that the game shows, in a brush's hand. `signs.woff2` holds no others. */
export const SIGN_FONT = '"Plix Signs", "Noto Serif CJK SC", serif';
