/**
 * Sets the scene's shared measures, with columns and rows one unit apart, column 3 at x 0 and
 * higher rows further up.
 */
export const BOARD = { width: 7.5, height: 6.7, corner: 0.35, platesApart: 0.34, plateThick: 0.1, hole: 0.41 };

export const cellX = (column: number): number => column - 3;
export const cellY = (row: number): number => row + 0.62;

export const MIDDLE_Y = cellY(2.5);
export const TOP_Y = MIDDLE_Y + BOARD.height / 2;
export const FRONT_Z = (BOARD.platesApart + BOARD.plateThick) / 2;
export const LABEL_Y = TOP_Y + 0.46;
export const FLOOR_Y = -0.85;
