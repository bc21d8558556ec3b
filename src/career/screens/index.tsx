// The career as the menus and the host know it.

import { dayText } from '../../common/calendar';
import { urlParam } from '../../common/device';
import { attempt } from '../../common/guard';
import { storage } from '../../common/storage';
import type { CareerOptions, CareerSummary } from '../../contract/career';
import { gameLaunched, running } from '../../host/session';
import { refreshed } from '../../menus/refreshed';
import { mount } from '../../ui/mount';
import { suggestTier } from '../engine/create';
import { summary as summaryOf } from '../engine/player';
import { saveKeyOf } from '../save-key';
import type { CareerState } from '../state';
import { publishThrower } from '../thrower/scatter';
import { perform } from './actions';
import { career, isOutdated, last, type Profile, profile, profileOf, reload, saveKey, takeProfile } from './career';
import { engine } from './engine';
import { isOpen, Layer } from './layer';
import { withNick } from './names';
import { startResults, takeResults } from './result';
import { dropSetup, startOver } from './setup';
import { sheet } from './sheets';
import { show, view } from './view';
import { dropWalkOn, quieten } from './walkon';

/**
 * How often the timer looks for a finished match whose result has not been shown.
 */
const WATCH_MS = 600;

/**
 * Kept from the last `open` that brought options, so that a later one without them, the taps and
 * `close` still have them.
 */
let options: Partial<CareerOptions> = {};

/**
 * An empty text is the answer for whatever is neither a match, a wait nor a story.
 */
function nextText(state: CareerState): string {
  const next = engine.next(state, Date.now());
  if (next.kind === 'match') return `v ${withNick(next.opp)} · ${next.label}`;
  if (next.kind === 'wait') return `Next event opens ${dayText(next.opens)}`;
  return next.kind === 'story' ? 'Story waiting' : '';
}

/** What is in memory may be newer than the save. */
const careerOf = (player: Profile): CareerState | null =>
  saveKeyOf(player) === saveKeyOf(profile.value) && career.value ? career.value : engine.load(storage, player);

/**
 * Answers for the player it is given without making them the current one, so the menus can ask
 * while another career is in memory.
 */
function summary(given: CareerOptions): CareerSummary {
  const player = profileOf(given);
  const state = careerOf(player);
  if (!state) return { started: false, avg: player.avg, tier: suggestTier(player.avg) };
  const { stage, stageName, played, total, pos, assist } = summaryOf(state, Date.now());
  const { coins, mode, champion, trophies, me } = state;
  return {
    started: true,
    stage,
    stageName,
    played,
    total,
    pos,
    assist,
    coins,
    mode,
    champion,
    trophies: Object.keys(trophies).length,
    name: me.name,
    nick: me.nick,
    next: nextText(state),
  };
}

/**
 * The order counts. The profile comes first, because the save key and the loaded career follow
 * from it. A new career is started only when that player has none and a mode was given, so an
 * existing one is not overwritten here.
 */
function open(given?: CareerOptions): void {
  options = given ?? options;
  if (takeProfile(profileOf(options))) dropSetup();
  takeResults();
  if (!career.value && options.mode) startOver(options.mode);
  isOpen.value = true;
  document.documentElement.classList.add('rir-open');
  show({ screen: 'map' });
}

/**
 * The host is told last, when the sheet and the layer are already closed, so its callback sees
 * `isOpen` as false.
 */
function close(): void {
  quieten();
  sheet.value = null;
  isOpen.value = false;
  document.documentElement.classList.remove('rir-open');
  attempt(() => options.onClose?.());
}

/**
 * Returns false when the layer is closed and nothing was shown.
 */
function afterMatch(): boolean {
  if (!isOpen.value) return false;
  reload();
  // Has to be read before the next line marks the result as shown. That mark also stops the timer
  // from showing it again.
  const unseen = last.value && !last.value.shown;
  if (last.value) last.value = { ...last.value, shown: true };
  show({ screen: unseen ? 'result' : 'map' });
  return true;
}

/** However the game was left, its result shows. */
function watchForResult(): void {
  if (isOpen.value && last.value && !last.value.shown && !running.value) afterMatch();
}

/** Another window has played on: its save holds, and whatever was tapped here was meant for an older one. */
function showSaved(): void {
  // When the store differs from what this window last saw, this takes the stored career, and
  // changes here that could not be written are given up.
  reload();
  takeResults();
  refreshed.value++;
  if (!isOpen.value) return;
  dropWalkOn();
  // Showing the current view again keeps the player on the same screen, now with the newer career.
  show(view.value);
}

export function startCareer(): void {
  publishThrower();
  // Every tap is checked against the store first. If the save is outdated, the tap is swallowed
  // and the newer state appears instead.
  mount(<Layer act={(code) => (isOutdated() ? showSaved() : perform(code, options, close))} />);
  // Browsers send this event to the other windows, not to the one that wrote. The key check
  // ignores the rest of the storage.
  window.addEventListener('storage', ({ key }) => key === saveKey() && isOutdated() && showSaved());
  startResults();
  gameLaunched.on(dropWalkOn);
  setInterval(watchForResult, WATCH_MS);
  window.PlixCareer = {
    open,
    close,
    afterMatch,
    summary,
    // A function, since a plain value would stay as it was at startup.
    isOpen: () => isOpen.value,
    launchOn: () => urlParam('careerlaunch') !== null || storage.get('plix-career-launch') === '1',
  };
}
