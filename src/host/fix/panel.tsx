import './fix.css';
import { useState } from 'preact/hooks';
import { Panel } from '../panel';
import { fixBusy, fixOpen } from '../session';
import { hideToast } from '../toast';
import { editable, fullReplay, fxApply, progress } from './apply';
import { DartKeys, TotalKeys } from './change';
import type { Entry, FixInput } from './history';
import { history, playerName } from './keeper';
import { VisitList } from './list';
import { inputLabel } from './wording';

function BusyCover() {
  const at = progress.value;
  return (
    <div class="fx-busy" role="status">
      <p>{at ? `Fixing… ${at.place} / ${at.total}` : 'Fixing…'}</p>
      <i style={{ '--done': at ? at.place / at.total : 0 }} />
    </div>
  );
}

function listLine(): string {
  if (history.value.over) return 'This game has finished, so its scores can’t change now.';
  return fullReplay()
    ? 'Tap any dart to change it or remove it. This game only.'
    : 'Tap the last dart to change or remove it. Undo steps further back.';
}

function OpenPanel() {
  const [picked, pick] = useState<FixInput | null>(null);
  const change = (input: FixInput) => {
    // It would lie over the keys.
    hideToast();
    pick(input);
  };
  const frame = { id: 'gfix', close: () => (fixOpen.value = false) };
  // The history can move on under the panel: by voice, or by the game's own doing.
  const input = fixBusy.value ? picked : history.value.inputs.find((it) => it.id === picked?.id && editable(it));
  if (!input) {
    // An undo under way neither covers the list nor keeps it open: on a slow device that would swallow the next press.
    return (
      <Panel {...frame} title="Fix a score" line={listLine()}>
        <VisitList pick={change} />
      </Panel>
    );
  }

  const kind = input.entry.type;
  const keys = { change: (entry: Entry | null) => void fxApply(input, entry), back: () => pick(null) };
  const line = (
    <>
      It counted as <em>{inputLabel(input)}</em> — tap what it should be
    </>
  );
  return (
    <Panel
      {...frame}
      close={() => fixBusy.value || frame.close()}
      title={`Change ${playerName(input.acks[0].seat)}’s ${kind}`}
      line={line}
      cover={fixBusy.value && <BusyCover />}
    >
      {kind === 'visit' ? <TotalKeys {...keys} /> : <DartKeys {...keys} />}
    </Panel>
  );
}

export const FixPanel = () => (fixOpen.value ? <OpenPanel /> : null);
