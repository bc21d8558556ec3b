/*
 * Lists a chest's answered guesses as numbered rows, with a disc per dart and a line of gems that
 * sums up the answer.
 */
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { GemMark, Glyph } from './flat/signs';
import { runeColor, runeOf } from './runes';
import type { Answered, RuneState } from './state';
import { givesSecond } from './view';

/**
 * At the sorcerer level the disc shows the number itself, since the right rune alone does not make
 * a position glow there.
 */
function Disc({ num, glows, exact }: { num: number | null; glows: boolean; exact: boolean }) {
  const rune = runeOf(num);
  return (
    <i class={classes('ru-disc', !rune && 'none', glows && 'glow')} style={{ '--rune': runeColor(rune) }}>
      {rune && (exact ? num : <Glyph of={rune} />)}
    </i>
  );
}

/** The answered guesses, the newest at the foot. */
export function Guesses({ state, rows }: { state: RuneState; rows: readonly Answered[] }) {
  const second = givesSecond(state);
  return (
    <section class="ru-guesses">
      <h2>GUESSES</h2>
      {!rows.length && <p>No guesses yet</p>}
      <ol style={{ '--rows': rows.length }}>
        {rows.map(({ nums, glows, flickers, marks }, index) => (
          <li key={index}>
            <b>{index + 1}</b>
            <span>
              {nums.map((num, pos) => (
                <Disc key={pos} num={num} glows={marks?.[pos] === 'glow'} exact={state.level === 'sorcerer'} />
              ))}
            </span>
            <span>
              {range(1, nums.length).map((gem) => {
                // Gems count and do not point at positions: glows come first, then flickers. With
                // one glow and one flicker, gem 1 glows, gem 2 flickers and gem 3 gets 'none'.
                const flicker = second && gem > glows && gem <= glows + flickers;
                return <GemMark key={gem} kind={gem <= glows ? 'glow' : flicker ? 'flicker' : 'none'} />;
              })}
            </span>
          </li>
        ))}
      </ol>
    </section>
  );
}
