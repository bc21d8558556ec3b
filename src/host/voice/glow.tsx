// The light round the edge of the screen that shows the app is listening.
import './glow.css';
import { signal } from '@preact/signals';
import { Timer } from '../../common/time';
import { classes } from '../../ui/classes';
import { mount } from '../../ui/mount';

/** How long each passing state holds the frame and, where it has one, the bubble. */
const PASSING = new Map<string, { frameMs: number; bubbleMs?: number }>([
  ['hear', { frameMs: 1400 }],
  ['ok', { frameMs: 850, bubbleMs: 1700 }],
  ['undo', { frameMs: 850, bubbleMs: 1300 }],
]);

const frame = signal('off');
const bubble = signal({ state: '', text: '', shown: false });
const frameReturn = new Timer();
const bubbleHide = new Timer();
let resting = 'off';

const hideBubble = (): void => void (bubble.value = { ...bubble.value, shown: false });

export function glow(state: string, text = ''): void {
  const passing = PASSING.get(state);
  frameReturn.cancel();
  if (passing) frameReturn.start(passing.frameMs, () => (frame.value = resting));
  else resting = state === 'off' ? 'off' : 'idle';
  frame.value = passing ? state : resting;

  if (state === 'off') hideBubble();
  if (!passing?.bubbleMs) return;
  bubble.value = { state, text, shown: true };
  bubbleHide.start(passing.bubbleMs, hideBubble);
}

function Glow() {
  const { state, text, shown } = bubble.value;
  return (
    <>
      <div id="qvglow" class={frame.value} />
      <div id="qvnum" role="status" class={classes(state, shown && 'on')}>
        {text}
      </div>
    </>
  );
}

mount(<Glow />);
