/*
 * Draws a life as a gem in its player's colours, and a row of them in which those numbered above
 * the lives left are marked lost.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { shaded } from '../../frame/duel';
import { SIDES } from '../look';

/**
 * Any seat other than 0 takes the colours of seat 1.
 */
export const Gem = ({ seat, lost }: { seat: number; lost?: boolean }) => (
  <i class={classes('lv-gem', lost && 'lost')} style={shaded(SIDES[seat ? 1 : 0])} />
);

/** A player's lives, lit while they remain. */
export const Lives = ({ seat, left, most }: { seat: number; left: number; most: number }) => (
  <p class={classes('lv-lives', left === 1 && 'last')} role="img" aria-label={`Lives: ${left} of ${most}`}>
    {range(1, most).map((life) => (
      <Gem key={life} seat={seat} lost={life > left} />
    ))}
  </p>
);
