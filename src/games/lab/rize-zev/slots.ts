/** The size of the patient's picture and of the ward behind it. */
export const WIDTH = 1344;
export const HEIGHT = 752;

/** In the picture's pixels: the slot's centre and radius, and the centre of its tag. */
export interface Slot {
  part: string;
  x: number;
  y: number;
  r: number;
  tx: number;
  ty: number;
}

const slot = (part: string, x: number, y: number, r: number, tx: number, ty: number): Slot => ({
  part,
  x,
  y,
  r,
  tx,
  ty,
});

export const SLOTS: readonly Slot[] = [
  slot('brain', 205, 335, 68, 205, 432),
  slot('heart', 737, 283, 68, 737, 194),
  slot('lungs', 593, 283, 68, 593, 194),
  slot('liver', 591, 428, 68, 591, 518),
  slot('kidneys', 735, 428, 68, 735, 518),
  slot('wishbone', 873, 300, 58, 873, 214),
  slot('wisdom-tooth', 873, 428, 58, 873, 518),
  slot('funny-bone', 677, 100, 50, 566, 100),
  slot('hand-left', 808, 100, 50, 922, 100),
  slot('hand-right', 664, 640, 51, 548, 640),
  slot('kneecap-left', 1031, 245, 54, 1031, 168),
  slot('kneecap-right', 1031, 488, 54, 1031, 565),
  slot('toe-left', 1191, 243, 52, 1191, 168),
  slot('toe-right', 1191, 486, 52, 1191, 565),
];
