// Who's playing: a party game's rules, players and settings.
import { Play } from 'lucide';
import { useState } from 'preact/hooks';
import { range } from '../../../common/numbers';
import { sameOption } from '../../../common/option-rows';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { chosen, game, startGame } from '../actions';
import type { GamePage } from '../games';
import { BackButton, Segments } from '../parts';
import { flight } from './flight';
import { seats } from './lineup';
import { SeatList } from './seat-list';

/**
 * Each number is both the key of a spark and its `--spark` value, by which the stylesheet can tell
 * them apart.
 */
const SPARKS = range(1, 14);
const STEPS_AT_FIRST = 3;

/**
 * While `hidden`, the header is already laid out in its place but has the class "waiting", as the
 * flying copy of the tile still stands in for it. Without a logo the title is written out.
 */
const Header = ({ page, hidden }: { page: GamePage; hidden: boolean }) => (
  <header class={classes('p-hero', hidden && 'waiting', !page.logo && 'plain')}>
    <i class="p-hero-art" style={{ backgroundImage: `url("${page.picture}")` }} />
    {SPARKS.map((spark) => (
      <i key={spark} class="p-spark" style={{ '--spark': spark }} />
    ))}
    <BackButton />
    {page.logo ? <img src={page.logo} alt={page.title} /> : <h1>{page.title}</h1>}
    <p class="p-tags">
      {page.chips.map((chip) => (
        <span key={chip}>{chip}</span>
      ))}
    </p>
  </header>
);

function Rules({ line, how }: GamePage) {
  const [all, showAll] = useState(false);
  // Of five rules three show, with a button "All 5 rules"; with three or fewer nothing is cut and
  // the button stays away. Once opened, the list stays open until the screen is mounted anew.
  const steps = all ? how : how.slice(0, STEPS_AT_FIRST);
  return (
    <section class="p-rules">
      <p>{line}</p>
      <ol>
        {steps.map((step) => (
          <li key={step}>{step}</li>
        ))}
      </ol>
      {steps.length < how.length && (
        <button type="button" class="p-quiet" onClick={() => showAll(true)}>
          All {how.length} rules
        </button>
      )}
    </section>
  );
}

/**
 * One switch for each row. The current choice is looked up among the row's own values with
 * `sameOption`, because `Segments` lights a part by strict equality and an equal option in another
 * form would light none. A tap replaces the whole `chosen` object, so that the signal notices it.
 */
const Settings = ({ rows }: GamePage) => (
  <section class="p-options">
    <h2>Settings</h2>
    {rows.map(([label, field, choices, fallback]) => {
      // `??` falls back only when nothing has been chosen, so a chosen 0 or empty string is kept.
      const current = chosen.value[field] ?? fallback;
      // Choices given as a string name the seats. `ownRows` leaves such rows out, but a game's own
      // `phoneOpts` don't pass through it.
      if (typeof choices === 'string') return null;
      return (
        <div key={field}>
          <p>{label}</p>
          <Segments
            label={label}
            options={choices}
            current={choices.find(([value]) => sameOption(value, current))?.[0] ?? fallback}
            set={(value) => (chosen.value = { ...chosen.value, [field]: value })}
          />
        </div>
      );
    })}
  </section>
);

/**
 * Brings together the selected game, the flight of its tile and the seats. The header waits only
 * while a copy is in the air: without a flight `landed` is undefined, not false, and it shows at
 * once. More seats than the game takes are not counted: six seats in a game for four read "4 of
 * 4".
 */
export function PlayersScreen() {
  const page = game.value;
  const copy = flight.value;
  // There is nothing to draw until a game has been selected.
  if (!page) return null;
  return (
    <>
      <div class="p-scroll p-players">
        <Header page={page} hidden={copy?.landed === false} />
        {copy && <i class={classes('p-flight', copy.landed && 'landed')} style={copy.style} />}
        <div class="p-page">
          <Rules {...page} />
          <section>
            <h2>
              Who’s playing?
              <small>
                {Math.min(seats.value.length, page.max)} of {page.max}
              </small>
            </h2>
            <SeatList game={page} />
          </section>
          {page.rows.length > 0 && <Settings {...page} />}
        </div>
      </div>
      <footer class="p-start">
        <button type="button" class="pl-btn" onClick={() => startGame(page)}>
          <Icon of={Play} />
          Start {page.title}
        </button>
      </footer>
    </>
  );
}
