/*
 * Draws the player's walk-on: camera flashes, sparks, the name call and the opponent. It keeps no
 * time itself; `walkon.ts` ends the show, and a tap anywhere or on Skip names the same `walkdone`
 * action. The random effects are computed once as inline styles with delays, and the stylesheet
 * plays them.
 */
import './walkon.css';
import type { CSSProperties } from 'preact';
import { useMemo } from 'preact/hooks';
import { range } from '../../common/numbers';
import { classes } from '../../ui/classes';
import type { MatchStep } from '../state';
import * as words from '../words';
import { career } from './career';
import { Crowd } from './crowd';
import { splitName, withNick } from './names';
import { picture } from './parts';
import { backdrop } from './pictures';
import { hasOwnSong, silence } from './walkon';

const SPARKS = 34;
const MORE_SPARKS = 60;
const FIRST_BURST = 26;
const FIERY = ['fireworks', 'disco'];
const COLOURS = ['#f2c14e', '#ff6a3d', '#5cb3ff', '#f5f2e9', '#ff4fd8'];

const between = (low: number, high: number): number => low + Math.random() * (high - low);

/**
 * Each pair is the low and high end of a random range: `x` and `y` in percent, `reach` in pixels,
 * `delay` in seconds.
 */
interface Burst {
  count: number;
  x: [number, number];
  y: [number, number];
  reach: [number, number];
  delay: [number, number];
}

function sparks({ count, x, y, reach, delay }: Burst): CSSProperties[] {
  return range(1, count).map((index) => {
    // A direction from the full circle and a distance become an offset: a quarter turn with 100
    // gives `--dx` 0 and `--dy` 100px, which is downwards on screen.
    const [way, far] = [between(0, 2 * Math.PI), between(...reach)];
    return {
      left: `${between(...x)}%`,
      top: `${between(...y)}%`,
      color: COLOURS[index % COLOURS.length],
      animationDelay: `${between(...delay)}s`,
      '--dx': `${Math.cos(way) * far}px`,
      '--dy': `${Math.sin(way) * far}px`,
    };
  });
}

/** All of it is laid out before it shows, so that only transforms and opacity move. */
function fireworks(style: string): CSSProperties[] {
  const fiery = FIERY.includes(style);
  const finale = sparks({
    count: fiery ? MORE_SPARKS : SPARKS,
    x: [15, 85],
    y: [20, 55],
    reach: [90, 350],
    delay: [2.9, 3.4],
  });
  if (!fiery) return finale;
  // Its last spark starts at 1.5 seconds, well before the finale at 2.9, so a fiery style shows
  // two separate bursts, 26 and then 60 sparks.
  const first: Burst = { count: FIRST_BURST, x: [20, 80], y: [25, 65], reach: [80, 300], delay: [0.3, 1.5] };
  return [...sparks(first), ...finale];
}

function flashes(seconds: number): CSSProperties[] {
  const all: CSSProperties[] = [];
  // Steps average 0.2 seconds, so a show of 5.6 seconds gets about 20 flashes and one of 9.2 about
  // 38.
  for (let at = 1.5; at < seconds; at += between(0.07, 0.33)) {
    all.push({
      left: `${between(0, 100)}%`,
      top: `${between(35, 95)}%`,
      scale: between(0.5, 1.7),
      animationDelay: `${at}s`,
    });
  }
  return all;
}

/** As wide as the screen allows, whatever the name's length. */
const fitted = (name: string): CSSProperties => ({ '--letters': Math.max(4, name.length) });

function SoundCheck() {
  // Reading the signal here, not in the screen, means a change of it redraws just this button.
  if (!silence.value) return null;
  return (
    <button type="button" class="rir-unmute" data-act="unmute">
      {silence.value === 'off' ? '🔇 Sound effects are off (Settings)' : '🔊 Tap for sound'}
    </button>
  );
}

export function WalkOnScreen({ step: { stage, stageName, label, opp } }: { step: MatchStep }) {
  const me = career.value?.me;
  // A song counts only with sound on and a preview to play; otherwise the short form shows and no
  // song is named.
  const song = hasOwnSong() ? me?.song : undefined;
  const style = me?.walkon ?? '';
  // Kept between redraws, or each one would scatter the effects anew. The seconds match the show
  // lengths in `walkon.ts` and must change with them. The hook has to stay above the early return,
  // so that it runs on every render.
  const [pops, fire] = useMemo(() => [flashes(song ? 9.2 : 5.6), fireworks(style)], [song, style]);
  if (!me) return null;
  const [first, rest] = splitName(me.name);
  // An id that isn't in the list gives undefined, and the nickname then stands alone.
  const flair = words.FLAIR.find(({ id }) => id === me.flair)?.t;
  return (
    <main class={classes('rir-walkon', song && 'long', style)} data-act="walkdone">
      <div class="stage">
        <div class="room" style={{ backgroundImage: picture(backdrop(stage)) }} />
        <i class="haze" />
        <i class="beam left" />
        <i class="beam right" />
        <i class="beam centre" />
        <Crowd />
        {pops.map((pop, index) => (
          <i key={index} class="pop" style={pop} />
        ))}
        {fire.map((spark, index) => (
          <i key={index} class="spark" style={spark} />
        ))}
        <div class="call">
          <p class="where">
            {stageName.toUpperCase()} · {label.toUpperCase()}
          </p>
          <p class="crier">Ladies and gentlemen… walking on…</p>
          <h1 style={fitted(first)}>{first}</h1>
          {me.nick && (
            <h2>
              <span>
                ‘{me.nick}’{flair && ` ${flair}`}
              </span>
            </h2>
          )}
          {rest && <h3 style={fitted(rest)}>{rest}</h3>}
          {song && (
            <p class="song">
              ♫ {song.name} · {song.artist}
            </p>
          )}
        </div>
      </div>
      <i class="flash" />
      <div class="versus">
        <b>VS</b>
        {withNick(opp)}
      </div>
      <SoundCheck />
      <button type="button" class="skip" data-act="walkdone" data-close>
        Skip
      </button>
    </main>
  );
}
