/*
 * Shows one of two sheets over the stored log, as logSheet says: the days practised, or the raw
 * fields the board has sent. Both read the log signal while drawing, so they follow new darts
 * while open, and both close by setting logSheet to null. Copying and sharing take the darts as
 * CSV from the same log and cover every dart in it, not just one day.
 */
import { NO_FIGURE } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Tool } from '../../../ui/tool';
import { accountDays } from '../coach/account';
import { csvOf, DAY_COLUMNS, dayRows } from '../log/tables';
import { log, logSheet } from '../state';
import { toast } from '../toast';
import { Dialog, Panel, Table } from './parts';

/**
 * Matches anywhere in a field name and in either case, so "dartAngle" and "TILT_X" both count.
 * Without a global flag, test() keeps no position between calls, so the one pattern can be reused
 * for each name.
 */
const ANGLE_FIELD = /ang|tilt|pitch|yaw|roll|incl|depth/i;

const close = () => (logSheet.value = null);

/**
 * The darts are taken before the wait, so the number in the message is the number copied even if
 * another lands meanwhile.
 */
async function copyDarts(): Promise<void> {
  const { darts } = log.value;
  try {
    await navigator.clipboard.writeText(csvOf(darts));
    toast(`Copied ${darts.length} darts`);
  } catch {
    // Reached when the browser refuses the write, and also when it has no clipboard object, since
    // reading writeText from undefined throws inside the try.
    toast('Copy not available here, try SHARE');
  }
}

function shareDarts(): void {
  // Browsers without a share sheet get the copy instead. Where there is one, closing it without
  // sharing rejects the promise, which is no error to report and is dropped.
  if (!navigator.share) void copyDarts();
  else navigator.share({ title: 'PLIX practice log', text: csvOf(log.value.darts) }).catch(() => {});
}

function DailyLog() {
  return (
    <Dialog
      title="DAILY LOG"
      lede="Every day you practised on this device, plus (☁) days saved to your account from your other devices. Time throwing only counts while you're throwing: a gap of more than 2 minutes isn't counted."
      close={close}
      actions={
        <>
          <Tool label="COPY ALL DARTS (CSV)" look="lit" onClick={copyDarts} />
          <Tool label="SHARE" onClick={shareDarts} />
        </>
      }
    >
      <Table columns={DAY_COLUMNS} rows={dayRows(log.value, accountDays.value)} empty="Nothing logged yet." />
    </Dialog>
  );
}

/**
 * Each name is tested on its own for its highlight, and one match anywhere is enough to change the
 * sentence below the list.
 */
function FieldsSeen({ names }: { names: readonly string[] }) {
  if (names.length === 0) return <p class="pr-line">No board darts yet.</p>;
  return (
    <>
      <ul class="pr-tags">
        {names.map((name) => (
          <li key={name} class={classes(ANGLE_FIELD.test(name) && 'hit')}>
            {name}
          </li>
        ))}
      </ul>
      <p class="pr-line">
        {names.some((name) => ANGLE_FIELD.test(name))
          ? 'Gold fields look like angle or depth data.'
          : "Nothing about the dart's angle so far: the board sends where the dart landed, not how it sits."}
      </p>
    </>
  );
}

function BoardData() {
  // The field names are the keys of rawKeys. Object.keys returns a new array, so sorting it below
  // leaves the log as it was.
  const { rawKeys, lastRaw } = log.value;
  return (
    <Dialog
      title="BOARD DATA"
      lede="Everything the board sent with your last dart, and every field it has sent so far. If the board ever reports anything about the dart's angle, it shows up here."
      close={close}
    >
      <Panel title="Fields seen">
        <FieldsSeen names={Object.keys(rawKeys).sort()} />
      </Panel>
      <Panel title="Last board dart">
        <pre>{lastRaw ? JSON.stringify(lastRaw, null, 1) : NO_FIGURE}</pre>
      </Panel>
    </Dialog>
  );
}

/**
 * Null means closed and must be ruled out first, as any value other than "days" falls through to
 * the board data.
 */
export function LogSheets() {
  if (!logSheet.value) return null;
  return logSheet.value === 'days' ? <DailyLog /> : <BoardData />;
}
