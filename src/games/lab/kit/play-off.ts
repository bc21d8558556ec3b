// What people are told in a play-off of one dart each. Every call answers how long it is read.
import { dotted } from '../../../common/wording';
import type { KitContext, LabState } from './types';

type Teller = Pick<KitContext<LabState>, 'banner' | 'sfx'>;

interface Thrown {
  value: number;
  label: string;
}

/** `brisk` where many throw, one after the other. */
export function tellThrow(ctx: Teller, { value, label }: Thrown, name: string, color: string, brisk = false): number {
  ctx.sfx(brisk ? 'click' : 'pop');
  ctx.banner(String(value), dotted(name, label), color, brisk ? 1000 : 1100);
  return brisk ? 600 : 900;
}

export function tellStillLevel(ctx: Teller, value: number, color: string): number {
  ctx.banner(`STILL LEVEL ON ${value}`, 'Again!', color, 1300);
  return 1200;
}
