/*
 * Shows the end of a game: the winner's title, the result rows, the evening's and the venue's
 * tables, and the buttons that go on from here. Everything comes from the display's outcome
 * signal, and the sheet stays mounted but hidden until the screen is "over". The buttons hand over
 * to the runner, which starts the rematch or returns to the setup.
 */
import { counted, longestWord } from '../../../../common/wording';
import { classes, tint } from '../../../../ui/classes';
import { SheetButton } from '../../../../ui/sheet';
import { GoOnButton } from '../../../bridge/go-on';
import type { Standing } from '../../kit/leaderboard';
import type { SoloStandings } from '../../kit/solo-board';
import type { GameResults, KitScene, LabState } from '../../kit/types';
import type { PageProps } from './props';

/** Lines break between facts, not between a figure and its word. */
const whole = (facts: string): string => facts.replace(/(\d) (?=\w)|([\w%]) (?=[+\d·])/g, '$1$2\u00a0');

/** More rows than this stand in columns, so that everybody is in view. */
const ONE_COLUMN = 6;

/**
 * A missing rank is filled in from the position, so the third row gets 3, while an empty one
 * leaves the badge out. The first row is marked as the winner's unless noFirst is set; a row's own
 * first flag works in any position and even then.
 */
function Rows({ rows = [], noFirst }: GameResults) {
  // The row counts for two and for three columns, rounded up so that no row is left over: seven
  // rows give 4 and 3.
  const columns = { '--half': Math.ceil(rows.length / 2), '--third': Math.ceil(rows.length / 3) };
  return (
    <ol id="lk-v-r" class={classes('pl-results', rows.length > ONE_COLUMN && 'many')} style={columns}>
      {rows.map(({ rank, first, name, color, value, sub }, index) => (
        <li
          key={index}
          class={classes('pl-result', (first || (index === 0 && !noFirst)) && 'first')}
          style={{ ...tint(color), '--row': index }}
        >
          {rank !== '' && <span class="pl-badge">{rank ?? index + 1}</span>}
          <div>
            <b>{name}</b>
            {sub && <small>{whole(sub)}</small>}
          </div>
          <strong>{value}</strong>
        </li>
      ))}
    </ol>
  );
}

/**
 * Hidden with fewer than two names, where there is nobody to compare with. Names serve as keys, so
 * each may appear once; the order is taken as it comes, and the numbers are counted from it.
 */
function Leaders({ leaders }: { leaders: Standing[] }) {
  return (
    <div class="lk-leaders" hidden={leaders.length < 2}>
      <h2 id="lk-v-bk" class="pl-label">
        TONIGHT’S LEADERBOARD
      </h2>
      <ol id="lk-v-b" class="lk-board-rows">
        {leaders.map(({ name, games, wins }, index) => (
          <li key={name}>
            <i>{index + 1}</i>
            <b>{name}</b>
            <small>{counted(games, 'game')}</small>
            <strong>{counted(wins, 'win')}</strong>
          </li>
        ))}
      </ol>
    </div>
  );
}

/**
 * Unlike the evening's table, this one brings its own place numbers, so the rows shown need not
 * begin at 1 or follow one another. They are also the keys and must not repeat. The row marked now
 * gets its own class.
 */
function SoloGames({ league, rows }: SoloStandings) {
  return (
    <div class="lk-leaders lk-solo">
      <h2 class="pl-label">{`VENUE LEADERBOARD · ${league}`}</h2>
      <ol class="lk-board-rows">
        {rows.map(({ place, name, note, value, now }) => (
          <li key={place} class={classes(now && 'now')}>
            <i>{place}</i>
            <b>{name}</b>
            <small>{note}</small>
            <strong>{value}</strong>
          </li>
        ))}
      </ol>
    </div>
  );
}

export function ResultsSheet<State extends LabState, Scene extends KitScene, View>(
  props: PageProps<State, Scene, View>,
) {
  // Before the first result the outcome is empty, and the defaults let the hidden sheet draw with
  // an empty title and no rows.
  const { runner } = props;
  const { results = { title: '' }, leaders = [], solo } = runner.display.outcome.value ?? {};
  // Taken from the first row, so it fits only where that row is the winner's; with noFirst the
  // sheet has no glow.
  const winnersColor = results.noFirst ? undefined : results.rows?.[0]?.color;
  const shown = runner.display.screen.value === 'over';
  return (
    <section id="lk-over" class="pl-sheet center" hidden={!shown} style={{ '--glow': winnersColor }}>
      <div class="lk-podium scene-room" />
      <div class="pl-stack">
        <p id="lk-v-k" class="pl-kicker">
          {`${runner.game.meta.title} · ${results.kicker ?? 'WINNER'}`.toUpperCase()}
        </p>
        <h1
          id="lk-v-t"
          class="pl-title"
          style={{ '--letters': longestWord(results.title), '--all-letters': results.title.length }}
        >
          {results.title}
        </h1>
        <p id="lk-v-s" class="pl-lede">
          {results.sub}
        </p>
        <div class="lk-tables">
          <div>
            <Rows {...results} />
            <div id="lk-v-x">{results.extra}</div>
          </div>
          {solo && <SoloGames {...solo} />}
          <Leaders leaders={leaders} />
        </div>
        <div class="pl-actions">
          <GoOnButton id="lk-again" label="PLAY AGAIN" note="Throw the bull" onClick={() => runner.rematch()} />
          {!runner.around.online() && (
            <SheetButton ghost id="lk-new" label="NEW GAME" note="Back to setup" onClick={() => runner.backToSetup()} />
          )}
        </div>
      </div>
    </section>
  );
}
