import { Tool } from '../../ui/tool';
import { missByHand, PlixStats, undoByHand } from '../bridge';

/** A button's action, left out in online play, where the other device would not learn of it. */
export const offline = (action: () => void) => (): void => {
  if (!PlixStats.online) action();
};

/** The page's own Undo and Miss. */
export function Tools({ miss }: { miss(): void }) {
  return (
    <div class="pl-tools">
      <Tool label="UNDO" onClick={undoByHand} />
      <Tool label="MISS" onClick={() => missByHand(miss)} />
    </div>
  );
}
