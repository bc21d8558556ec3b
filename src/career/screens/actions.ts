// What each control does. Controls carry a code such as "buy:frame:gold", and one listener hears them all.
import { batch } from '@preact/signals';
import type { CareerMode, CareerOptions } from '../../contract/career';
import { setAssist } from '../engine/player';
import { popStory } from '../engine/story';
import type { Cosmetic, Song } from '../state';
import { career, change, resetCareer } from './career';
import { engine } from './engine';
import { resumeMatch } from './match';
import { choose, dropSetup, stepBack, stepOn } from './setup';
import { sheet } from './sheets';
import { preloadSong, sampleSong, stopSong } from './song';
import { forgetSongs, foundSong } from './song-sheet';
import { toast } from './toast';
import { show, type View } from './view';
import { endWalkOn, turnSoundOn, walkOn } from './walkon';

/**
 * Turns the code on a control into what it does. perform splits the code and picks one small
 * function from a table. Choices, purchases and closed cards alter the career on a draft inside
 * `change`, then show a screen or a toast; other codes steer the setup, the sheets, the songs or
 * the match.
 */
const REFUSALS = {
  coins: 'Not enough coins yet. Win matches to earn more.',
  unknown: 'Can’t buy that',
};

type Plain = Exclude<View['screen'], 'walkon' | 'tables' | 'stage'>;

function go(screen: string): void {
  if (screen === 'tables') show({ screen, tab: 'table' });
  else show({ screen: screen as Plain });
}

function takeTypedName(): void {
  const field = document.querySelector<HTMLInputElement>('#rir [name="name"]');
  if (field) choose({ name: field.value.trim() });
}

function setUp(what: string, value: string): void {
  // Comes before each step, so that a name still in its field is kept when the step is taken;
  // without the field the chosen name stays.
  takeTypedName();
  if (what === 'mode') choose({ mode: value as CareerMode });
  else if (what === 'tier') choose({ tier: Number(value) });
  else if (what === 'nick') choose({ nick: value });
  else if (what === 'back') stepBack();
  else stepOn();
}

function pick(kind: string, value: string): void {
  // Read before the change: an offer that pays 50 now takes 100 coins to 150, and the difference
  // picks the longer toast.
  const coins = career.value?.coins;
  change((draft) => {
    engine.choose(draft, kind as 'sponsor' | 'nickname' | 'walkon', value);
    popStory(draft);
  });
  if (kind === 'sponsor') toast(career.value?.coins === coins ? 'Signed!' : 'Signed! Coins added.');
  show({ screen: 'story' });
}

function closeCard(): void {
  change(popStory);
  show({ screen: 'story' });
}

function openStage(stage: number): void {
  // Once champion, the current stage opens like any other, not as the tables.
  const here = career.value?.stage === stage && !career.value.champion;
  show(here ? { screen: 'tables', tab: 'table' } : { screen: 'stage', stage });
}

function buy(kind: string, id: string): void {
  // When `change` brings nothing back, the toast falls back to `unknown`.
  const bought = change((draft) => engine.buy(draft, kind as Cosmetic, id));
  if (bought?.ok) toast(bought.equipped ? 'Now using it' : 'Bought and in use');
  else toast(REFUSALS[bought?.why ?? 'unknown']);
}

function setSong(song: Song | undefined): void {
  change(({ me }) => {
    if (song) me.song = song;
    else delete me.song;
  });
  stopSong();
  sheet.value = null;
  toast(song ? `♫ ${song.name} plays when you tap Walk on` : 'Walk-on song removed');
  if (song) preloadSong(song);
}

function openSheet(which: typeof sheet.value): void {
  stopSong();
  forgetSongs();
  sheet.value = which;
}

function reset(): void {
  // Subscribers hear of all three at once, so nothing is drawn between a career that is gone and
  // the start screen.
  batch(() => {
    resetCareer();
    dropSetup();
    show({ screen: 'start' });
  });
}

function sampled(which: string): void {
  // `me` is the song already chosen; anything else is a number in the list of found songs.
  const song = which === 'me' ? career.value?.me.song : foundSong(Number(which));
  if (song) sampleSong(song);
}

/** `act` is the way to a drill, and `close` leaves the career. */
export function perform(code: string, { act }: Partial<CareerOptions>, close: () => void): void {
  const [kind, first = '', ...rest] = code.split(':');
  // A value may hold colons itself: "st:nick:a:b" gives the kind st, the first part nick and the
  // value a:b.
  const value = rest.join(':');
  const leaveSheet = () => openSheet(null);
  const actions: Record<string, () => void> = {
    close,
    go: () => go(first),
    st: () => setUp(first, value),
    stage: () => openStage(Number(first)),
    tab: () => show({ screen: 'tables', tab: first === 'fx' ? 'fx' : 'table' }),
    resume: resumeMatch,
    walkon: walkOn,
    walkdone: endWalkOn,
    unmute: () => void turnSoundOn(),
    story: closeCard,
    pick: () => pick(first, value),
    buy: () => buy(first, value),
    assist: () => change((draft) => setAssist(draft, !draft.assist)),
    reset: () => openSheet('reset'),
    ptpmenu: () => openSheet('menu'),
    song: () => openSheet('song'),
    songuse: () => setSong(foundSong(Number(first))),
    songplay: () => sampled(first),
    songdel: () => setSong(undefined),
    modal: () => {
      // The sheet closes first, which also stops a sample, and what follows acts without it; a
      // word other than these three only closes it.
      leaveSheet();
      if (first === 'go') go(value);
      else if (first === 'exit') close();
      else if (first === 'reset') reset();
    },
    drill: () => act?.({ act: 'drill', v: first }),
  };
  // A code that the table doesn't know does nothing.
  actions[kind ?? '']?.();
}
