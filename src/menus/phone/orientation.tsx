// Most games are played sideways: the phone turns for them, and back when they are over.
import './orientation.css';
import { computed, effect, signal } from '@preact/signals';
import { Lock } from 'lucide';
import { Timer } from '../../common/time';
import { leaveByTap } from '../../host/chrome/questions';
import { coversGame } from '../../host/covers';
import { playsUpright, windowIsTall } from '../../host/layout';
import { running } from '../../host/session';
import { lockOrientation } from '../../native/orientation';
import { isNative } from '../../native/platform';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { gamePage } from './games';

/** The system's own turn is over by then, unless the phone is locked upright. */
const ASK_AFTER_MS = 1500;
/** The first layout of the new size is not yet the last. */
const SETTLE_MS = 150;
const TURN_BACK_MS = 900;

const isSideways = computed(() => running.value !== null && !playsUpright(running.value.key));
const isWrongWay = computed(() => isSideways.value && windowIsTall.value);

/** Covers the app while it is turning; asks for help where the phone does not turn by itself. */
const cover = signal<'none' | 'turning' | 'asking'>('none');
coversGame(computed(() => cover.value !== 'none'));
const next = new Timer();

function showCover(): void {
  cover.value = 'turning';
  next.start(ASK_AFTER_MS, () => (cover.value = 'asking'));
}

export function startOrientation(): void {
  let wasSideways = false;
  effect(() => {
    lockOrientation(isSideways.value ? 'landscape' : 'portrait');
    if (wasSideways && !isSideways.value && isNative() && !windowIsTall.peek()) {
      cover.value = 'turning';
      next.start(TURN_BACK_MS, () => (cover.value = 'none'));
    }
    wasSideways = isSideways.value;
  });
  effect(() => {
    if (isWrongWay.value) showCover();
    else if (cover.peek() !== 'none') {
      cover.value = 'turning';
      next.start(SETTLE_MS, () => (cover.value = 'none'));
    }
  });
}

function Ask() {
  const { key = '', title = 'This game' } = running.value ?? {};
  const logo = gamePage(key)?.logo;
  return (
    <section role="alertdialog" aria-label="Turn your phone">
      {logo ? <img src={logo} alt={title} /> : <h1>{title}</h1>}
      <i class="p-turning-phone" />
      <h2>Turn your phone</h2>
      <p>{title} plays sideways. The game starts as soon as you turn it.</p>
      <p class="p-tip">
        <Icon of={Lock} />
        <span>
          <b>Nothing happening?</b> Rotation Lock is on. Swipe down from the top right corner and tap the lock.
        </span>
      </p>
      <button type="button" class="pl-btn ghost" data-close onClick={leaveByTap}>
        Back to games
      </button>
    </section>
  );
}

export function TurnCover() {
  if (cover.value === 'none') return null;
  return (
    <div id="qp-rot" class={classes(cover.value === 'asking' && 'asking')}>
      {cover.value === 'asking' && <Ask />}
    </div>
  );
}
