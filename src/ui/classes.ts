/** Joins the class names that apply. */
export const classes = (...names: (string | false | null | undefined)[]): string => names.filter(Boolean).join(' ');

/** Gives an element its own colour, where the style sheet would use the game's accent. */
export const tint = (color: string | undefined) => ({ '--tint': color });
