// `npm run board`: a test board on this machine, with a page to throw darts at it.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { BOARD_PORT } from '../../src/board/protocol';
import { angleOf, BOARD_ORDER, bedsOf, pointAt } from '../../src/common/board';
import { bedColour } from '../../src/ui/dartboard';
import { TestBoard } from './test-board';

const board = new TestBoard('0.0.0.0');
/**
 * Each key is both a button's caption and the `action` value that the button sends back, so
 * renaming one here changes both sides at once.
 */
const ACTIONS = new Map<string, () => void>([
  ['Pull the darts', () => board.takeout()],
  ['Bounce-out', () => board.bounceOut()],
  ['Lose a report', () => board.loseDart()],
  ['Another app takes it', () => board.steal()],
  ['Wi-Fi off', () => board.setReachable(false)],
  ['Wi-Fi on', () => board.setReachable(true)],
  ['Cover camera 2', () => (board.cameras = [true, false, true, true])],
  ['Uncover it', () => (board.cameras = [true, true, true, true])],
]);

const BEDS = bedsOf().map((bed) => `<path d="${bed.path}" fill="${bedColour(bed)}" />`);
const NUMBERS = BOARD_ORDER.map((number) => {
  const { x, y } = pointAt(188, angleOf(number));
  // `pointAt` has y pointing up and SVG has it pointing down, hence the minus. The page's script
  // flips y back in the same way before it sends a click.
  return `<text x="${x}" y="${-y}" dy="0.35em">${number}</text>`;
});

/**
 * The drawing's units are millimetres, so a click that is mapped through the inverse screen matrix
 * can go to `throwAt` as it is. The timer calls `ask` without a query, which reads the state and
 * throws nothing.
 */
const PAGE = `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Test board</title>
<style>
  body { margin: 0; background: #0d0f0e; color: #f5f2e9; font: 16px system-ui; text-align: center }
  svg { height: min(72vh, 96vw); cursor: crosshair; stroke: #888; stroke-width: 0.5 }
  text { fill: currentColor; stroke: none; font-weight: 700; text-anchor: middle; user-select: none }
  button { margin: 4px; padding: 12px; border: 0; border-radius: 10px; font: inherit }
</style>
<p id="state"></p>
<svg viewBox="-210 -210 420 420"><circle r="208" />${[...BEDS, ...NUMBERS].join('')}</svg>
<p>${[...ACTIONS.keys()].map((name) => `<button>${name}</button>`).join('')}</p>
<p>Click to throw. Pull the darts after each visit; for the next 2.5 seconds the app takes any dart for a hand.</p>
<script>
  const ask = async (query) => (state.textContent = await (await fetch('/do?' + new URLSearchParams(query))).text());
  const svg = document.querySelector('svg');
  svg.onpointerdown = ({ clientX, clientY }) => {
    const { x, y } = new DOMPoint(clientX, clientY).matrixTransform(svg.getScreenCTM().inverse());
    ask({ x, y: -y });
  };
  for (const button of document.querySelectorAll('button')) button.onclick = () => ask({ action: button.textContent });
  setInterval(ask, 1000);
</script>`;

// The page has a port of its own, so that it still answers while the board's Wi-Fi is off.
const controls = createServer((request, response) => {
  const { pathname, searchParams: query } = new URL(request.url ?? '/', 'http://localhost');
  if (pathname !== '/do') return void response.setHeader('Content-Type', 'text/html').end(PAGE);
  // Tests for the parameter and not its value, because x = 0 is a good throw down the middle line.
  if (query.has('x')) board.throwAt({ x: Number(query.get('x')), y: Number(query.get('y')) });
  ACTIONS.get(query.get('action') ?? '')?.();
  response.end(`${board.linked ? 'An app is connected' : 'No app is connected'}. Darts counted: ${board.count} of 3.`);
});

// The board must hold its fixed port before the page is offered, so a failure here ends the
// process with code 1.
await board.listen().catch(() => {
  console.error(`Port ${BOARD_PORT} is taken: is a test board running already?`);
  process.exit(1);
});
// Port 0 lets the system pick a free one, so the address can be read only once listening has
// begun.
controls.listen(0, '127.0.0.1', () => {
  console.log('\n  The test board is on. In the app choose Target Doza and let it search, or type 127.0.0.1.');
  console.log(`  Throw darts at it from http://localhost:${(controls.address() as AddressInfo).port}/\n`);
});
