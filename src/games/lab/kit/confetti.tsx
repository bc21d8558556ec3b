import { range } from '../../../common/numbers';
import { tint } from '../../../ui/classes';

const STRIPS = range(1, 28).map((strip) => <i key={strip} style={{ '--n': strip, left: `${(strip * 37) % 100}%` }} />);

/** Rains over a 2D view in the winner's colour, for a while. */
export const Confetti = ({ color }: { color: string }) => (
  <div class="lk-confetti" style={tint(color)}>
    {STRIPS}
  </div>
);
