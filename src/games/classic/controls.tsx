import { attempt } from '../../common/guard';
import { Tool } from '../../ui/tool';
import { PlixStats } from '../bridge';

/** A button's action, left out in online play, where the other device would not learn of it. */
export const offline = (action: () => void) => (): void => {
  if (!PlixStats.online) action();
};

/** The page's own Undo and Miss. Undo goes through the hook, which the host wraps in online play. */
export function Tools({ miss }: { miss(): void }) {
  return (
    <div class="pl-tools">
      <Tool label="UNDO" onClick={() => attempt(() => window.plixUndo?.())} />
      <Tool label="MISS" onClick={offline(miss)} />
    </div>
  );
}
