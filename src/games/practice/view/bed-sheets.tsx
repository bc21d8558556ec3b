// How a run went whose darts only show the bed they hit: nothing is measured, and no change recommended.
import type { ComponentChildren } from 'preact';
import { Tool } from '../../../ui/tool';
import { sightSheet, startTest } from '../sight/controller';
import type { BedHits } from '../sight/results';
import { targetLabel } from '../target';
import { Dialog, Table } from './parts';

interface BedSheetProps {
  title: string;
  /** What the rows are, and the name of each. */
  column: string;
  /**
   * Matched to beds by position, so both lists need the same order and length.
   */
  names: readonly string[];
  /**
   * One row each, in the order given. Three darts with one in the bed read "1 of 3".
   */
  beds: readonly BedHits[];
  close?(): void;
  actions: ComponentChildren;
}

/**
 * Knows nothing of which run it shows: the caller supplies the row names, the closing and the
 * buttons, so the same table serves targets as well as options.
 */
export const BedSheet = ({ title, column, names, beds, close, actions }: BedSheetProps) => (
  <Dialog
    title={title}
    lede="Darts that are tapped in, or seen by the camera, only show the bed they hit, not how far off they were. So these are your hits."
    close={close}
    actions={actions}
  >
    <Table columns={[column, 'HITS']} rows={beds.map(({ hits, darts }, row) => [names[row], `${hits} of ${darts}`])} />
  </Dialog>
);

/**
 * The names are derived from the beds themselves, which keeps the two lists in step. The first two
 * buttons do not close this sheet separately; they put another kind in sightSheet, which holds one
 * sheet at a time.
 */
export const SightByBeds = ({ beds }: { beds: readonly BedHits[] }) => (
  <BedSheet
    title="YOUR SIGHT"
    column="TARGET"
    names={beds.map(({ key }) => targetLabel(key))}
    beds={beds}
    close={() => (sightSheet.value = null)}
    actions={
      <>
        <Tool label="TRY A CHANGE" onClick={() => (sightSheet.value = { kind: 'changes' })} />
        <Tool label="FIND MY SETUP" onClick={() => (sightSheet.value = { kind: 'setups' })} />
        <Tool label="RUN AGAIN" onClick={startTest} />
      </>
    }
  />
);
