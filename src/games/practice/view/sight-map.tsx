// The results of a Sight Test.

import { Tool } from '../../../ui/tool';
import { direction, mm, whichWay } from '../geometry';
import { sightSheet, startRun, startTest } from '../sight/controller';
import { ageText, type Group, isImproving, type SightMap } from '../sight/results';
import { targetLabel } from '../target';
import { BoardPicture, Stroke } from './board-picture';
import { Dialog, Table } from './parts';

/**
 * Maps a yes or no to the class that colours a change, shared by the score, the pull and the
 * table.
 */
const trend = (good: boolean) => (good ? 'good' : 'bad');

/**
 * The gain falls back to the full score when there is no previous run, but that number is not
 * shown, because the badge needs a previous run as well. Going from 65 to 72 gives ▲ 7, and an
 * unchanged score counts as good with ▲ 0.
 */
function Score({ run, previous }: SightMap) {
  const gained = run.score - (previous?.score ?? 0);
  return (
    <p class="pr-score">
      SIGHT SCORE <b>{run.score}</b> / 100{' '}
      {previous && <span class={trend(gained >= 0)}>{`${gained >= 0 ? '▲' : '▼'} ${Math.abs(gained)}`}</span>}
    </p>
  );
}

/**
 * The elapsed time comes from the two run stamps. The older pull is rounded by hand because it is
 * printed without a unit, while mm formats the newer one, so the unit appears once after the
 * arrow.
 */
function Comparison({ run, previous }: SightMap) {
  if (!previous) return <p class="pr-line">Run it again another time to see if you improve.</p>;
  const improving = isImproving(run, previous);
  return (
    <p class="pr-line">
      Vs last time ({ageText(run.at - previous.at)}): average pull{' '}
      <b>{`${Math.round(previous.pull)} → ${mm(run.pull)}`}</b>{' '}
      <span class={trend(improving)}>{improving ? 'improving ✓' : 'up a little'}</span>
    </p>
  );
}

/**
 * A steady pull and a height fault are separate findings, so both paragraphs can appear together.
 * The well-centred text needs both to be absent, which keeps it from contradicting either. The
 * closing hint appears in each case and must name the same target as the FIX button of the dialog.
 */
function Reading({ steadyPull, heightFault, weakest }: SightMap) {
  return (
    <>
      {steadyPull && (
        <p class="pr-line pr-try">
          Across the whole board you pull <b>{direction(steadyPull)}</b>. That steady miss usually comes from your
          sighting line or stance — line your throwing eye, the dart and the target up, or shuffle your feet a touch{' '}
          {steadyPull.dx > 0 ? 'left' : 'right'}.
        </p>
      )}
      {heightFault === 'bunched' && (
        <p class="pr-line pr-try">
          You land <b>low up top and high down low</b> — your darts bunch toward the middle. Keep the elbow up and
          follow through longer on the high targets.
        </p>
      )}
      {heightFault === 'dropped' && (
        <p class="pr-line pr-try">
          You drop <b>low on the high targets</b>. Keep the elbow up and finish with the arm pointing at the target.
        </p>
      )}
      {!steadyPull && !heightFault && (
        <p class="pr-line pr-try">
          Your aim sits well centred across the board — nothing major to correct. The next step is tightening the
          spread.
        </p>
      )}
      <p class="pr-line pr-try">
        Tap <b>FIX {targetLabel(weakest.key)}</b> below and I’ll give you an aim-off, then we re-measure to see if it
        worked.
      </p>
    </>
  );
}

/**
 * A smaller or equal distance counts as good, so 12 now against 15 before is good and 18 is bad.
 * The check is against undefined rather than falsy, so an earlier distance of 0 is still shown.
 */
function OffBy({ off, was }: { off: number; was: number | undefined }) {
  return (
    <>
      {mm(off)}
      {was !== undefined && <span class={trend(off <= was)}> (was {was})</span>}
    </>
  );
}

/**
 * The ring marks the aim point and the dot the centre of the group. The dot is drawn last so that
 * the line ends beneath it.
 */
function Miss({ group: { ap, c } }: { group: Group }) {
  return (
    <g class="pr-miss">
      <circle class="ring" cx={ap.x} cy={ap.y} r={7} />
      <Stroke from={ap} to={c} />
      <circle cx={c.x} cy={c.y} r={3.6} />
    </g>
  );
}

/**
 * The same map feeds the picture, the reading and the table, so they describe one run. Clearing
 * sightSheet closes the results and frees the page behind. Two of the actions instead write
 * another kind to that signal, which swaps this dialog for the next without a gap, while FIX and
 * RUN AGAIN start a new run.
 */
export function SightResults({ map }: { map: SightMap }) {
  const { rows, previous, weakest } = map;
  return (
    <Dialog
      title="YOUR SIGHT"
      lede="Where your darts landed when the coach called each target. Gold ring = where you aimed, orange dot = where your group sat, line = your miss."
      close={() => (sightSheet.value = null)}
      actions={
        <>
          <Tool
            label={`FIX ${targetLabel(weakest.key)}`}
            look="lit"
            onClick={() => startRun({ mode: 'fix', row: weakest })}
          />
          <Tool label="TRY A CHANGE" onClick={() => (sightSheet.value = { kind: 'changes' })} />
          <Tool label="FIND MY SETUP" onClick={() => (sightSheet.value = { kind: 'setups' })} />
          <Tool label="RUN AGAIN" onClick={startTest} />
        </>
      }
    >
      <div class="pr-sight">
        <BoardPicture>
          {rows.map((row) => (
            <Miss key={row.key} group={row} />
          ))}
        </BoardPicture>
        <div>
          <Score {...map} />
          <Comparison {...map} />
          <Reading {...map} />
        </div>
      </div>
      <Table
        columns={['TARGET', 'DARTS', 'OFF BY', 'WHICH WAY', 'SPREAD']}
        rows={rows.map((row) => [
          targetLabel(row.key),
          row.darts,
          <OffBy key={row.key} off={row.off} was={previous?.targets[row.key]} />,
          whichWay(row),
          mm(row.sd),
        ])}
      />
    </Dialog>
  );
}
