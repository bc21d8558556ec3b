import type { KitScene } from '../../show/types';
import type { WallSlot } from './state';

/** The 3D set, as the show directs it. A moment answers its length in ms, at the pace that plays it in full. */
export interface Studio extends KitScene {
  /** How fast its moments run: the chosen pace, whatever the frame loop's own speed is. */
  tempo: number;
  /** Before a game. */
  lobby(): void;
  ticker(text: string): void;
  /** Drops whatever moves, and stands at this wall at once, as a player sees it: `mine` is what their own box says. */
  setBoxes(slots: readonly WallSlot[], color: string, mine: string): void;
  /** Brings the player's new box from the wall to where it now stands. */
  claim(box: number): void;
  /** Brings out the two boxes that are left. */
  showFinal(mine: number, other: number): void;
  open(box: number, label: string, red: boolean): number;
  swap(mine: number, other: number): number;
  setOffer(amount: string, line: string): void;
  /** The banker rings. Once the moment is over, the offer rises. */
  offer(): number;
  /** The offer stands there at once, without a call. */
  standOffer(): void;
  offerEnd(accepted: boolean): void;
  celebrate(color: string): void;
}

export type StudioCalls = {
  /** A pill has been tapped. */
  onAnswer: [deal: boolean];
};
