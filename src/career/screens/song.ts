// The player's own walk-on song: finding it, and playing its clip.
import { signal } from '@preact/signals';
import { recordOf, recordsOf, textOf } from '../../common/fields';
import { attempt } from '../../common/guard';
import { request } from '../../common/request';
import { setting } from '../../common/settings';
import { clipCache } from '../../host/announcer/clip-cache';
import { audioOutput } from '../../host/audio-output';
import type { Song } from '../state';
import { toast } from './toast';

/**
 * Stands in for zero, which an exponential ramp can neither start from nor reach.
 */
const SILENT = 0.0001;
/**
 * Lets the fade finish before the source is cut off.
 */
const STOP_AFTER_FADE_SECONDS = 0.05;
const MOST_FOUND = '10';

export interface Found {
  songs: Song[];
  note?: string;
}

/**
 * Any failure is thrown: no address set, a bad status or a text that isn't JSON. The callers here
 * don't catch it, so it reaches whoever called findSongs.
 */
async function getJson(service: 'PLIX_MUSIC_URL' | 'PLIX_OEMBED_URL', path: string, query: Record<string, string>) {
  const address = setting(service);
  if (!address) throw new Error(`No ${service}`);
  // URLSearchParams does the escaping, so a search for 'abba & co' stays one term.
  const { ok, status, text } = await request(`${address}/${path}?${new URLSearchParams(query)}`);
  if (!ok) throw new Error(`${path}: ${status}`);
  return recordOf(JSON.parse(text));
}

async function catalogue(path: 'search' | 'lookup', query: Record<string, string>): Promise<Song[]> {
  // The query is spread last, so a caller could replace the country.
  const { results } = await getJson('PLIX_MUSIC_URL', path, { country: 'GB', ...query });
  // Either mark is enough to count as a song. Tracks without a clip are dropped at the end, as
  // there would be nothing to play.
  return recordsOf(results)
    .filter(({ kind, wrapperType }) => kind === 'song' || wrapperType === 'track')
    .map((track) => ({
      name: textOf(track.trackName),
      artist: textOf(track.artistName),
      art: textOf(track.artworkUrl100),
      preview: textOf(track.previewUrl),
      url: textOf(track.trackViewUrl),
    }))
    .filter(({ preview }) => preview);
}

const search = (term: string) => catalogue('search', { entity: 'song', limit: MOST_FOUND, term });

/**
 * Takes links with or without a language part such as intl-de/, and captures the track's id.
 */
const SPOTIFY_TRACK = /open\.spotify\.com\/(?:intl-[a-z-]+\/)?track\/([a-z\d]+)/i;
/**
 * The number comes from i= or from the end of a song's path: album/waterloo/1440?i=1443 and
 * song/waterloo/1443 both give 1443. An album link without i= doesn't match.
 */
const APPLE_TRACK = /music\.apple\.com\/.*(?:[?&]i=|\/song\/[^/?]+\/)(\d+)/i;

/** Takes a song's name, its artist's, or a link to it. */
export async function findSongs(text: string): Promise<Found> {
  // Links are tried before plain text, the known kinds first, so that no address is ever sent to
  // the catalogue as a search term.
  const spotifyId = SPOTIFY_TRACK.exec(text)?.[1];
  if (spotifyId) {
    // The id leads only to a title, which is then searched for by name; the result can hold
    // several songs, and the note asks the player to choose.
    const answer = await getJson('PLIX_OEMBED_URL', 'oembed', { url: `https://open.spotify.com/track/${spotifyId}` });
    const title = textOf(answer.title).replace(/^Spotify Embed:\s*/, '');
    if (!title) return { songs: [], note: 'Couldn’t read that Spotify link.' };
    const songs = await search(title);
    // When nothing is found the note is left out, which lets the song sheet show its own 'Nothing
    // found' text.
    return songs.length > 0 ? { songs, note: `From your Spotify link: “${title}”. Pick the right one:` } : { songs };
  }
  const appleId = APPLE_TRACK.exec(text)?.[1];
  if (appleId) return { songs: await catalogue('lookup', { id: appleId }) };
  if (/^https?:/i.test(text)) {
    return { songs: [], note: 'That link isn’t a song from Apple Music or Spotify. Search by name instead.' };
  }
  return { songs: await search(text) };
}

/** Decoded here rather than played by a media element, as phones refuse the type under which the clips are sent. */
const loadClip = clipCache(async (address) => {
  // Checked before the download, since without an audio output the clip couldn't be decoded.
  const output = audioOutput();
  if (!output) throw new Error('No audio');
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`${answer.status}`);
  return output.decodeAudioData(await answer.arrayBuffer());
});

/**
 * A failure is swallowed because nobody has asked to hear the clip yet; playSong reports its own.
 */
export const preloadSong = ({ preview }: Song): void => void loadClip(preview).catch(() => {});

/**
 * Source and gain are missing while the clip is still loading.
 */
interface Playing {
  preview: string;
  source?: AudioBufferSourceNode;
  gain?: GainNode;
}

/**
 * Also serves as a token: playSong compares it with its own object to learn whether it has been
 * stopped or overtaken.
 */
let playing: Playing | null = null;
/** The clip that a play button has started. */
export const sampled = signal<string | null>(null);

export function stopSong(fadeSeconds = 0): void {
  // The state is cleared first, whatever the fade. A song that is still loading thus counts as
  // stopped, and one that is fading no longer counts as playing, so a later stop doesn't cut its
  // fade short.
  const { source, gain } = playing ?? {};
  playing = null;
  sampled.value = null;
  attempt(() => {
    if (!source || !gain || fadeSeconds === 0) return source?.stop();
    const now = source.context.currentTime;
    // A stop may come in the middle of a fade-in, so the ramp starts from the present level,
    // raised above zero if need be.
    const level = Math.max(SILENT, gain.gain.value);
    // The planned fade-in is removed and the level pinned, or the old ramp would go on or the new
    // one would start from the wrong point. With a fade of 2 seconds the source stops at 2.05.
    gain.gain.cancelScheduledValues(now);
    gain.gain.setValueAtTime(level, now);
    gain.gain.exponentialRampToValueAtTime(SILENT, now + fadeSeconds);
    source.stop(now + fadeSeconds + STOP_AFTER_FADE_SECONDS);
  });
}

export async function playSong({ preview }: Song, fadeSeconds = 0): Promise<void> {
  stopSong();
  const mine: Playing = { preview };
  playing = mine;
  try {
    const buffer = await loadClip(preview);
    const output = audioOutput();
    // Another song or a stop may have come during the load; this one then ends without a sound or
    // a message.
    if (playing !== mine || !output) return;
    const now = output.currentTime;
    const gain = new GainNode(output, { gain: fadeSeconds ? SILENT : 1 });
    if (fadeSeconds) {
      gain.gain.setValueAtTime(SILENT, now);
      gain.gain.exponentialRampToValueAtTime(1, now + fadeSeconds);
    }
    const source = new AudioBufferSourceNode(output, { buffer });
    // From here on stopSong can reach the nodes.
    Object.assign(mine, { source, gain });
    source.connect(gain).connect(output.destination);
    // The event also comes after a stop, when another song may be playing; the comparison keeps it
    // from ending that one.
    source.addEventListener('ended', () => playing === mine && stopSong());
    source.start();
  } catch {
    // A song that was replaced or stopped fails silently.
    if (playing !== mine) return;
    stopSong();
    toast('Couldn’t play the song (no internet?)');
  }
}

/** A second tap on a lit button stops its clip. */
export function sampleSong(song: Song): void {
  // Read before stopSong, which clears it.
  const lit = sampled.value === song.preview;
  stopSong();
  if (lit) return;
  void playSong(song);
  // Must follow the call: playSong runs stopSong before its first wait, and that would clear the
  // mark again.
  sampled.value = song.preview;
}
