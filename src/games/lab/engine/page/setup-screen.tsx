/*
 * Draws the setup screen, on which people choose the number of players, their names and the game's
 * options before they start. The choices live in the setup's signal: each chip or input calls a
 * method of the setup, and the changed signal draws the rows again. Starting goes through
 * runner.start, from the button or the Enter key, and does nothing while a match is online.
 */
import { useEffect } from 'preact/hooks';
import { defaultName } from '../../../../common/names';
import { range } from '../../../../common/numbers';
import { rowShows, sameOption } from '../../../../common/option-rows';
import type { OptionValue } from '../../../../contract/lab';
import { classes, tint } from '../../../../ui/classes';
import { selectAll } from '../../../../ui/select-all';
import { Field, SheetButton } from '../../../../ui/sheet';
import { playerColor } from '../../kit/players';
import type { KitScene, LabState } from '../../kit/types';
import type { Setup } from '../setup';
import { offline, type PageProps } from './props';

const NAME_LENGTH = 14;

/**
 * What one row of chips needs: the choices in order, the value now chosen and what to do with a
 * new one.
 */
interface ChipRowProps<Value> {
  label: string;
  field: string;
  choices: readonly (readonly [value: Value, text: string])[];
  /**
   * Left as unknown because an option can hold a value that is none of the choices; then no chip
   * is marked.
   */
  current: unknown;
  choose(value: Value): void;
}

/**
 * The comparison goes through sameOption for both the look and aria-pressed, so what is seen and
 * what is read aloud agree.
 */
function ChipRow<Value extends OptionValue>({ label, field, choices, current, choose }: ChipRowProps<Value>) {
  return (
    <Field label={label.toUpperCase()}>
      <div class="lk-seg pl-chips" data-f={field}>
        {choices.map(([value, text]) => (
          <button
            key={value}
            type="button"
            class={classes('lk-chip pl-chip', sameOption(value, current) && 'on')}
            data-v={value}
            aria-pressed={sameOption(value, current)}
            onClick={() => choose(value)}
          >
            {text}
          </button>
        ))}
      </div>
    </Field>
  );
}

/**
 * Colours are asked for by seat, so a game can paint its seats in its own way.
 */
function Names({ setup, colorOf }: { setup: Setup; colorOf(seat: number): string }) {
  // range includes both ends, so three players give the seats 0, 1 and 2. A seat without a name
  // shows an empty input with the default name as its placeholder.
  const { n, names } = setup.choices.value;
  return (
    <Field label="NAMES">
      <div class="lk-names pl-names">
        {range(0, n - 1).map((seat) => (
          <label key={seat} class="lk-name pl-name" style={tint(colorOf(seat))}>
            <i />
            <input
              value={names[seat] ?? ''}
              maxLength={NAME_LENGTH}
              placeholder={defaultName(seat)}
              autocomplete="off"
              onFocus={selectAll}
              onInput={(event) => setup.rename(seat, event.currentTarget.value)}
            />
          </label>
        ))}
      </div>
    </Field>
  );
}

function Rows<State extends LabState, Scene extends KitScene, View>({ runner }: PageProps<State, Scene, View>) {
  const { game, setup, ctx } = runner;
  const choices = setup.choices.value;
  // With limits of 2 and 3 this gives the pairs [2, "2"] and [3, "3"].
  const counts = range(setup.min, setup.max).map((n) => [n, String(n)] as const);
  // The click sounds first, then the signal changes, and with it the number of name inputs below.
  const setCount = (n: number) => {
    ctx.sfx('click');
    setup.setCount(n);
  };
  return (
    <div id="lk-rows">
      {setup.max > 1 && (
        <div class="lk-players">
          <ChipRow label="Players" field="__n" choices={counts} current={choices.n} choose={setCount} />
          <Names setup={setup} colorOf={(seat) => game.seatColor?.(seat, choices) ?? playerColor(seat)} />
        </div>
      )}
      {setup.rows.map((row) => {
        // A row is a tuple. When its third part is a string there is no list of values to choose
        // from, and no chips are drawn.
        const [label, key, values] = row;
        if (typeof values === 'string' || !rowShows(row, choices.opts, choices.n)) return null;
        // Passes just this one key; the other options are not mentioned.
        const choose = (value: OptionValue) => {
          ctx.sfx('click');
          setup.setOptions({ [key]: value });
        };
        // Read from the choices on each render, so a value set by a launch is marked like one that
        // was tapped.
        const current = choices.opts[key];
        return <ChipRow key={key} label={label} field={key} choices={values} current={current} choose={choose} />;
      })}
      {runner.guard('setupNote', () => game.setupNote?.(choices))}
    </div>
  );
}

/**
 * The section stays mounted while other screens are up, so the key listener below has to check the
 * screen for itself.
 */
export function SetupScreen<State extends LabState, Scene extends KitScene, View>(
  props: PageProps<State, Scene, View>,
) {
  const { runner } = props;
  const { screen, helpOpen } = runner.display;
  // A game's own logo goes before that of its meta data, and the shared picture comes last. If the
  // result is still falsy, the title is drawn as a heading.
  const { meta, hero = './art/hero.jpg', logo = meta.logo ?? './art/logo.png' } = runner.game;
  const { badge } = runner.game;
  // The button and the Enter key share this function, so both are held back in an online match,
  // where one app starting alone would part the two.
  const play = offline(runner, () => runner.start());

  useEffect(() => {
    // On a button, Enter is a TV remote's OK and presses that button.
    const onKey = ({ key, target }: KeyboardEvent) => {
      // Typing a name or having a button in focus takes the key. Without this check Enter on HOW
      // TO PLAY would open the help and start the game as well.
      const taken = helpOpen.value || (target instanceof Element && target.closest('input, button'));
      // The signals are read when the key is pressed, so one listener for the life of the runner
      // sees the current screen.
      if (key === 'Enter' && screen.value === 'setup' && !taken) play();
    };
    // Listens on the window because with nothing in focus the key goes to no element of this
    // screen.
    window.addEventListener('keydown', onKey);
    return () => window.removeEventListener('keydown', onKey);
  }, [runner]);

  return (
    <section id="lk-setup" hidden={screen.value !== 'setup'}>
      <div class="lk-hero">
        <div style={{ backgroundImage: `url("${hero}")` }} />
        {badge && <aside>{runner.guard('badge', badge)}</aside>}
        {logo ? <img src={logo} alt={meta.title} /> : <h1>{meta.title}</h1>}
      </div>
      <div class="lk-panel">
        <div id="lk-tags">
          {[meta.cat, ...meta.tags, meta.players, meta.time].filter(Boolean).map((tag) => (
            <span key={tag}>{tag.toUpperCase()}</span>
          ))}
        </div>
        <p class="lk-line">{meta.line}</p>
        <Rows runner={runner} />
        <div class="pl-actions">
          <SheetButton ghost id="lk-help-s" label="HOW TO PLAY" onClick={() => (helpOpen.value = true)} />
          <SheetButton id="lk-start" label="PLAY" note="or throw the bull" onClick={play} />
        </div>
      </div>
    </section>
  );
}
