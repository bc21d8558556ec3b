/*
 * Finds the board on the network, or takes a typed address, connects to it and moves the wizard on
 * to 'configure'. Mounting the step begins a run: a board already connected is used at once,
 * otherwise a scan supplies the address. The scan and its percentage live at module level and
 * outlast the step, while phase and message belong to one visit. Each attempt takes a number and
 * checks after waiting that it is still the newest.
 */
import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { isTv } from '../../common/device';
import { storeBoardMode } from '../../host/board-state';
import { plixLog } from '../../service/activity-log';
import { classes } from '../../ui/classes';
import { board, linkBoard, searchBoard, storedAddress } from '../link';
import { AddressRow, Button, CONNECT_PATIENCE_MS, NotFoundHelp } from './parts';
import { goTo } from './state';

const SEARCHING = 'Searching your Wi-Fi…';

const scanned = signal(0);
let scan: Promise<string | null> | undefined;

/** A scan cannot be called off, so coming back to the step joins the one that is still running. */
function sharedScan(): Promise<string | null> {
  // Only a new scan starts from zero; joining a running one keeps its percentage.
  if (!scan) scanned.value = 0;
  // Cleared on success and failure alike, so the next call scans afresh instead of getting the old
  // result.
  scan ??= searchBoard((percent) => (scanned.value = percent)).finally(() => (scan = undefined));
  return scan;
}

/** One visit to the step. Only its newest attempt, the scan or an address, may still act. */
function searchRun() {
  const phase = signal<'scanning' | 'connecting' | 'not-found' | 'no-answer'>('scanning');
  const message = signal('');
  let attempts = 0;

  async function connectTo(address: string, typed: boolean): Promise<void> {
    // An address typed during the scan takes number 2, so the scan, number 1, finds itself
    // outdated and its result is dropped.
    const attempt = ++attempts;
    phase.value = 'connecting';
    message.value = `${typed ? 'Connecting to' : 'Found the board at'} ${address} · connecting…`;
    plixLog('board', { connect: address, typed, ua: navigator.userAgent.slice(0, 80) });
    storeBoardMode('doza');
    linkBoard(address);
    const connected = await board.waitConnected(CONNECT_PATIENCE_MS);
    if (attempt !== attempts) return;
    if (connected) return goTo('configure');
    plixLog('board', { connect_failed: address, state: board.state });
    phase.value = 'no-answer';
    message.value = `${address} didn’t answer. Check it’s on and not connected to another app, then try again.`;
  }

  async function begin(): Promise<void> {
    const attempt = ++attempts;
    // Without a live connection and its address, this waits for the scan, which gives null when it
    // finds nothing.
    const found = (board.connected && board.ip) || (await sharedScan());
    if (attempt !== attempts) return;
    if (found) return connectTo(found, false);
    phase.value = 'not-found';
    message.value = 'Still stuck? Type its IP address below.';
  }

  // Leaving raises the count too, so a late answer can't pull the wizard to another step. The scan
  // itself runs on.
  return { phase, message, connectTo, begin, end: () => void attempts++ };
}

export function SearchStep() {
  // One run for each mount. "Search again" goes to the same step, but the wizard's new key mounts
  // it afresh and so brings a new run.
  const run = useMemo(searchRun, []);
  useEffect(() => {
    run.begin();
    return run.end;
  }, [run]);
  const phase = run.phase.value;
  const failed = phase === 'not-found' || phase === 'no-answer';
  // At 0 the plain text stands without a percentage.
  const progress = scanned.value ? `${SEARCHING} ${scanned.value}%` : SEARCHING;
  return (
    <>
      <div class={classes('bs-bar', failed && 'failed')}>
        <i style={{ width: `${phase === 'scanning' ? scanned.value : 100}%` }} />
      </div>
      {phase === 'not-found' && <NotFoundHelp />}
      <p class="bs-message" role="status">
        {run.message.value || progress}
      </p>
      <div hidden={!failed && !isTv()} class="bs-wide">
        <AddressRow
          example="192.168.1.236"
          withKeys={isTv() ? (storedAddress() ?? '192.168.1.') : undefined}
          connect={(address) => run.connectTo(address, true)}
          complain={(text) => (run.message.value = text)}
        />
      </div>
      <div class="bs-actions">
        <Button ghost label="Back" onClick={() => goTo('disconnect')} />
        {failed && <Button label="Search again" onClick={() => goTo('search')} />}
      </div>
    </>
  );
}
