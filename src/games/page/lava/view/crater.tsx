/*
 * Renders the page's backdrop: embers that drift all the time and a blast for the latest burn,
 * eruption or win. Both sets of embers are computed once at load from their index, so re-rendering
 * does not shuffle them.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';

const GOLDEN_ANGLE = 2.4;

/** The last burn or eruption, which lights the page up for a moment. */
export interface Blast {
  /**
   * Used as the element's key, so each blast needs a new id to be mounted afresh and start its
   * animation again.
   */
  id: number;
  type: 'burn' | 'erupt' | 'win';
}

const drifting = range(0, 21).map((ember) => {
  // Stepping by 0.618 and keeping the fraction scatters neighbours: ember 1 sits at 61.8%, ember 2
  // at 23.6%.
  const spread = (ember * 0.618) % 1;
  return (
    <i
      key={ember}
      style={{
        left: `${100 * spread}%`,
        fontSize: `${4 + ((ember * 3) % 7)}px`,
        animationDuration: `${6 + ((ember * 5) % 7)}s`,
        animationDelay: `${-1.7 * ember}s`,
      }}
    />
  );
});

const thrown = range(0, 43).map((ember) => {
  // Reach stays from 30 to 69: ember 3 gives 30 + 51 % 40 = 41.
  const reach = 30 + ((ember * 17) % 40);
  const across = Math.sin(ember * GOLDEN_ANGLE) * reach;
  const up = Math.cos(ember * GOLDEN_ANGLE) * reach - 12;
  return (
    <i key={ember} style={{ '--x': `${across}vmax`, '--y': `${up}vmax`, fontSize: `${7 + ((ember * 5) % 12)}px` }} />
  );
});

/** The volcano behind the game. */
export const Crater = ({ blast, suddenDeath }: { blast: Blast | null; suddenDeath: boolean }) => (
  <div class={classes('lv-crater', suddenDeath && 'sudden')}>
    <div class="lv-embers">{drifting}</div>
    {blast && (
      <div key={blast.id} class={classes('lv-blast', blast.type)}>
        {blast.type !== 'burn' && thrown}
      </div>
    )}
  </div>
);
