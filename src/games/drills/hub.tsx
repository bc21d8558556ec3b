/*
 * Draws the practice hub: a header with the scoring choice and the week's totals, then one tile
 * for each drill key and two more for games opened through the host. Names, pictures and texts
 * come from the catalogue, while the best lines and the week are read from the practice store on
 * each render. Nothing here subscribes to that store, so a newly stored result shows at the next
 * render. The scoring choice is a signal, so changing it redraws the hub.
 */
import './hub.css';
import { ArrowLeft, Target } from 'lucide';
import type { ComponentChildren } from 'preact';
import { WEEK_MS } from '../../common/calendar';
import { sum } from '../../common/numbers';
import { readBests, readPracticeLog, readSkill } from '../../common/practice-store';
import { clock, counted, grouped } from '../../common/wording';
import { Chips } from '../../ui/chips';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { ACCENTS, CATALOGUE } from './catalogue';
import {
  closePage,
  hasFreeThrow,
  hasRivareVezariv,
  manual,
  openDrill,
  openFreeThrow,
  openRivareVezariv,
  setManual,
} from './host';
import { DRILL_KEYS, type DrillKey } from './rules';
import { CameraRound } from './screen/camera-round';

/**
 * Tile compares its `best` with this and NOT_TAKEN to mute the line, so bestLine has to return
 * these very constants and not similar wording.
 */
const NO_BEST = 'No best yet';
const NOT_TAKEN = 'Not taken yet';

/**
 * Each line supplies the unit for a bare stored number: darts, a clock time, a percentage. A drill
 * left out of the table gets the plain "Best:" line from bestLine.
 */
const BEST_LINES: Partial<Record<DrillKey | 'rizezev', (value: number) => string>> = {
  lockdown: (value) => `Best: ${value} darts`,
  climb: (value) => `Highest: ${value}`,
  pairs: (value) => `Best: ${clock(value)}`,
  highscore: (value) => `Best: ${grouped(value)} in 30`,
  trebles: (value) => `Best: ${value} / 33`,
  randomco: (value) => `Best: ${value} / 30`,
  target99: (value) => `Best: ${value} · 20s, 99 darts`,
  rizezev: (value) => `Best: ${value}% hit`,
};

/**
 * The level test is the exception: its tile shows the stored skill level, which record.ts writes
 * only for a go that counts, and not a best.
 */
function bestLine(key: DrillKey | 'rizezev'): string {
  if (key === 'leveltest') {
    const skill = readSkill();
    return skill ? `Skill level ${skill.level}` : NOT_TAKEN;
  }
  // Looks under the plain key only. Goes at other settings are compared under longer keys such as
  // `highscore-60`, so they don't appear here, and fixed wording like "in 30" stays true.
  const best = readBests().get(key);
  if (!best) return NO_BEST;
  return BEST_LINES[key]?.(best.value) ?? `Best: ${grouped(best.value)}`;
}

/**
 * Totals the recent practice log, whichever game an entry came from. With an empty log the sums
 * are simply zero.
 */
function ThisWeek() {
  // A sliding window back from this moment, not a calendar week: an entry drops out as soon as it
  // is WEEK_MS old.
  const week = readPracticeLog().filter(({ at }) => Date.now() - at < WEEK_MS);
  return (
    <section class="pl-panel hub-week">
      <h2 class="pl-kicker">THIS WEEK</h2>
      <strong>{grouped(sum(week.map(({ darts }) => darts)))}</strong>
      <p>
        practice darts · {counted(week.length, 'session')} ·{' '}
        {counted(week.filter(({ pb }) => pb).length, 'personal best')}
      </p>
    </section>
  );
}

/**
 * What one tile needs. The hub's own drills and the games launched through the host share it, and
 * differ only in `open` and in whether they have a best or can be missing from the build.
 */
interface TileProps {
  accent: keyof typeof ACCENTS;
  category: string;
  text: string;
  /**
   * Left out by Free throw, which keeps no best; its tile then has no bottom line at all.
   */
  best?: string;
  /** The game is not in this build. */
  coming?: boolean;
  open(): void;
  /** The picture, which carries the name. */
  children: ComponentChildren;
}

function Tile({ accent, category, text, best, coming, open, children }: TileProps) {
  // "Coming soon" wins over any best, so a best stored earlier is hidden while the game is not in
  // the build.
  const foot = coming ? 'Coming soon' : best;
  const muted = coming || best === NO_BEST || best === NOT_TAKEN;
  return (
    <button
      type="button"
      class={classes('hub-tile', coming && 'coming')}
      data-main={!coming || undefined}
      style={{ '--tile-rgb': ACCENTS[accent] }}
      onClick={open}
    >
      {children}
      <span class="pl-kicker">{category}</span>
      <span class="hub-text">{text}</span>
      {foot && <span class={classes('hub-best', muted && 'none')}>{foot}</span>}
    </button>
  );
}

/**
 * The `alt` text matters: for most tiles the picture is the only place where the game's name
 * appears, so it is what a screen reader has to go on.
 */
const Art = ({ file, name }: { file: string; name: string }) => (
  <img class="hub-art" src={`../assets/cards/${file}`} alt={name} />
);

/**
 * Drill tiles follow the order of DRILL_KEYS. Opening one replaces the current page, so the hub
 * leaves no entry in the browser history; the last two tiles go through the host's launcher, if
 * there is one.
 */
export function Hub() {
  return (
    <main class="hub">
      <header class="hub-top">
        <button type="button" class="pl-round drill-round" aria-label="Back" onClick={closePage}>
          <Icon of={ArrowLeft} />
        </button>
        <h1 class="pl-title">Practice</h1>
        <CameraRound />
        <p class="pl-lede">{DRILL_KEYS.length} drills. Just you and the board. Nothing here counts towards a league.</p>
        <Chips
          options={[
            [false, 'Board scores'],
            [true, 'By hand'],
          ]}
          current={manual.value}
          set={setManual}
        />
        <ThisWeek />
      </header>
      <div class="hub-tiles">
        {DRILL_KEYS.map((key) => {
          // Every key in DRILL_KEYS needs a catalogue entry, or this destructuring throws and the
          // hub doesn't render.
          const { name, art, accent, category, description } = CATALOGUE[key];
          return (
            <Tile
              key={key}
              accent={accent}
              category={category}
              text={description}
              best={bestLine(key)}
              open={() => openDrill(key)}
            >
              <Art file={art} name={name} />
            </Tile>
          );
        })}
        <Tile
          accent="blue"
          category="RIVARE VEZARIV"
          text="Rivare Vezariv: hit the double, treble or bull that’s called. Records your hit %."
          best={bestLine('rizezev')}
          coming={!hasRivareVezariv}
          open={openRivareVezariv}
        >
          <Art file="card-random-targets.svg" name="Rivare Vezariv" />
        </Tile>
        <Tile
          accent="gold"
          category="FREE THROW"
          text="Just throw. Every dart logged: your daily log and grouping."
          coming={!hasFreeThrow}
          open={openFreeThrow}
        >
          <span class="hub-art hub-free">
            <Icon of={Target} />
            Free throw
          </span>
        </Tile>
      </div>
    </main>
  );
}
