/*
 * Lets the player search for a walk-on song, hear clips of what was found and pick or remove one.
 * A submitted form runs search, which puts a waiting text, then the result or an error text, into
 * the answer signal; Answer draws whatever is there. Rows name a song by its index in that result,
 * and foundSong turns the index back into a song, so it has to be called while the same result is
 * still held. The counter newest keeps late replies from replacing newer ones.
 */
import { signal } from '@preact/signals';
import { Play, Square } from 'lucide';
import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { Icon } from '../../ui/icon';
import type { Song } from '../state';
import { career } from './career';
import { Act } from './parts';
import { type Found, findSongs, sampled } from './song';

const FOCUS_AFTER_MS = 150;
const LEAST_TEXT = 2;
/**
 * Ties the field's data-go to the id of the search button.
 */
const SEARCH_ID = 'rir-search';

/** The answer to the newest search, or what is to be said in its place. */
const answer = signal<Found | string | null>(null);
/**
 * The number of the latest search, raised by each new one and by closing the sheet.
 */
let newest = 0;

/**
 * Gives undefined for an index out of range and while a text is held. An answer of null also has
 * the type 'object', hence the question mark after value.
 */
export const foundSong = (index: number): Song | undefined =>
  typeof answer.value === 'object' ? answer.value?.songs[index] : undefined;

/** An answer that is still to come was meant for the sheet that closes. */
export function forgetSongs(): void {
  newest++;
  answer.value = null;
}

async function search(typed: string): Promise<void> {
  const text = typed.trim();
  // Too short a text leaves the previous answer standing and doesn't cancel a search under way.
  if (text.length < LEAST_TEXT) return;
  // Taken before the wait: if this search is number 3 and another starts meanwhile, newest is 4
  // and the reply to number 3 is dropped.
  const mine = ++newest;
  answer.value = 'Looking…';
  // A failure becomes a text here, so it passes through the same check as a result, and an
  // outdated error can't cover a newer answer.
  const found = await findSongs(text).catch(() => 'Couldn’t search just now. Check your internet and try again.');
  if (mine === newest) answer.value = found;
}

function Row({ song, line, act, children }: { song: Song; line: string; act: string; children: ComponentChildren }) {
  // Compared by the clip's address, so the same song lights up both as the current one and among
  // the results.
  const plays = sampled.value === song.preview;
  return (
    <li>
      {song.art ? <img src={song.art} alt="" /> : <i />}
      <p>
        <b>{song.name}</b>
        {line}
      </p>
      <button type="button" class="pl-round" aria-label="Play a clip" aria-pressed={plays} data-act={act}>
        <Icon of={plays ? Square : Play} />
      </button>
      {children}
    </li>
  );
}

function Answer() {
  const found = answer.value;
  // Past this line the answer is a Found. Null draws nothing, and a text is shown as it is.
  if (found === null || typeof found === 'string') return found && <p>{found}</p>;
  return (
    <>
      {found.note && <p>{found.note}</p>}
      {found.songs.length === 0 && !found.note && <p>Nothing found. Try the song and the artist.</p>}
      <ul class="rir-songs">
        {found.songs.map((song, index) => (
          <Row key={index} song={song} line={song.artist} act={`songplay:${index}`}>
            <Act act={`songuse:${index}`}>Use</Act>
          </Row>
        ))}
      </ul>
    </>
  );
}

export function SongSheet() {
  const field = useRef<HTMLInputElement>(null);
  const song = career.value?.me.song;
  useEffect(() => {
    // The timer is cleared when the sheet goes, so it can't fire for a field that is no longer
    // there.
    const timer = setTimeout(() => field.current?.focus(), FOCUS_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <>
      <p>A 30-second clip plays as you walk on. Search for it, or paste a link from Apple Music or Spotify.</p>
      {song && (
        <ul class="rir-songs">
          <Row song={song} line={`${song.artist} · your song now`} act="songplay:me">
            <Act act="songdel" kind="ghost">
              Remove
            </Act>
          </Row>
        </ul>
      )}
      <form
        onSubmit={(event) => {
          // Without this the browser would send the form itself and load the page anew.
          event.preventDefault();
          // The field keeps its own text and is read at this moment only, so typing causes no
          // redraw.
          void search(field.current?.value ?? '');
        }}
      >
        <input
          ref={field}
          class="rir-field"
          type="search"
          aria-label="Song"
          placeholder="Song, artist or a link"
          autocomplete="off"
          autocorrect="off"
          spellcheck={false}
          data-go={SEARCH_ID}
        />
        <button type="submit" id={SEARCH_ID} class="pl-btn">
          Search
        </button>
      </form>
      <div class="rir-found" aria-live="polite">
        <Answer />
      </div>
    </>
  );
}
