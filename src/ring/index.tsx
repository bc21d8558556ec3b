// The makers' ring in 3D, in a document of its own for others to embed: it turns and comes apart, and shows itself when
// asked to.
import './ring.css';
import { signal } from '@preact/signals';
import { recordOf } from '../common/fields';
import { attempt } from '../common/guard';
import { Timer } from '../common/time';
import { classes } from '../ui/classes';
import { mount } from '../ui/mount';
import { readModel } from './model';
import { SHOTS } from './shots';
import { Stage } from './stage';

const CAPTION_MS = 350;

const trouble = signal('Loading the ring…');
const showing = signal(false);
/**
 * -1 stands for no shot: SHOTS has no such entry, so Caption draws nothing.
 */
const caption = signal(-1);
const fading = signal(false);
/**
 * Counts up instead of switching on, because it is the flash's key: a new number makes a new
 * element, and its animation starts afresh.
 */
const flashes = signal(0);
const over = signal(false);
/**
 * Lives outside the signals, so that progress can set its width in every frame without rendering
 * the page again.
 */
const line = document.createElement('i');
const changing = new Timer();

/**
 * Fades the old caption out for CAPTION_MS before the next replaces it. The first of a show has
 * nothing to fade out and appears at once.
 */
function changeCaption(index: number): void {
  const first = caption.peek() === -1;
  const show = () => {
    caption.value = index;
    fading.value = false;
  };
  fading.value = true;
  if (first) show();
  else changing.start(CAPTION_MS, show);
}

document.documentElement.classList.toggle('alone', parent === window);

const canvas = document.createElement('canvas');
canvas.setAttribute('role', 'img');
canvas.setAttribute('aria-label', 'Animated 3D model of the Plix Games ring');
document.body.append(canvas);

let stage: Stage | undefined;
/**
 * Kept here as well as in the stage, since a message may come before the model has loaded; load
 * then hands it over.
 */
let paused = false;

/**
 * Cancels a caption still waiting to change, or it would appear over the new show. Before the
 * stage exists this just sets the state, and load starts the show later.
 */
function show(): void {
  changing.cancel();
  caption.value = -1;
  over.value = false;
  showing.value = true;
  paused = false;
  stage?.startShow();
}

function end(): void {
  changing.cancel();
  showing.value = false;
  stage?.endShow();
}

/** The viewer has seen enough. */
function close(): void {
  // Without a show, Escape does nothing and the embedding page is not told that one is done.
  if (!showing.peek()) return;
  end();
  if (parent !== window) parent.postMessage({ ringShowDone: true }, '*');
}

window.addEventListener('message', ({ data }) => {
  const { ringPaused, ringShow } = recordOf(data);
  if (typeof ringPaused === 'boolean') {
    paused = ringPaused;
    if (stage) stage.paused = paused;
    if (paused) end();
  }
  // Read after the pause, so a message that carries both a pause and a show ends up showing: show
  // clears the pause again.
  if (ringShow === true) show();
  if (ringShow === false) end();
});
window.addEventListener('keydown', ({ key }) => key === 'Escape' && close());

function Caption() {
  const shown = SHOTS[caption.value]?.caption;
  if (!shown) return null;
  return (
    <section key={caption.value} class={classes('r-caption', fading.value && 'fades')} aria-live="polite">
      <p class="label">{shown.label}</p>
      <h1>
        {shown.heading[0]}
        <b>{shown.heading[1]}</b>
      </h1>
      {shown.sentence && <p>{shown.sentence}</p>}
      {shown.facts && (
        <dl>
          {shown.facts.map(([figure, what]) => (
            <div key={what}>
              <dt>{figure}</dt>
              <dd>{what}</dd>
            </div>
          ))}
        </dl>
      )}
    </section>
  );
}

function Page() {
  return (
    <div id="ring" class={classes(showing.value && 'on')}>
      {trouble.value && (
        <p class="r-trouble" role="status">
          {trouble.value}
        </p>
      )}
      <div class="r-shade" />
      {showing.value && flashes.value > 0 && <div key={flashes.value} class="r-flash" />}
      {showing.value && <Caption />}
      <div class="r-progress" ref={(place) => place?.append(line)} />
      <nav inert={!showing.value}>
        {over.value && (
          <button type="button" onClick={show}>
            Watch again
          </button>
        )}
        <button type="button" onClick={close}>
          Close
        </button>
      </nav>
    </div>
  );
}
mount(<Page />);

async function load(): Promise<void> {
  const { model, parts } = await readModel(document.getElementById('qgModel')?.textContent ?? '');
  stage = new Stage(canvas, {
    shot(index, flash) {
      changeCaption(index);
      if (flash) flashes.value++;
    },
    progress(share) {
      line.style.width = `${share * 100}%`;
      // The stage caps the share at 1, so the exact comparison holds from the show's end onwards.
      over.value = share === 1;
    },
  });
  stage.paused = paused;
  stage.start(model, parts);
  trouble.value = '';
  // Catches up on a show asked for during loading. It comes after the pause is handed over,
  // because startShow clears it.
  if (showing.peek()) stage.startShow();
}

// Also reached when the renderer cannot be made, for instance without WebGL.
load().catch(() => {
  trouble.value = 'The model could not load. Reload the page to try again.';
  attempt(() => canvas.remove());
});
