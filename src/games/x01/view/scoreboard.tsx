/*
 * Shows the leg in play: title, a row per side, the darts of the visit and the tools. After a
 * visit ends, its darts can linger in the slots before the new visit takes over. Tapping a slot
 * stores its index in fixing, which opens FixDart for that dart and makes the board behind it
 * inert.
 */
import './scoreboard.css';
import { MISS, shotLabel } from '../../../common/dart';
import { sum } from '../../../common/numbers';
import { counted, dotted } from '../../../common/wording';
import { Instant, Trailing } from '../../../ui/trailing';
import { type Slot, useLingering, VisitSlots } from '../../../ui/visit-slots';
import { offline, Tools } from '../../classic/controls';
import { fixing, takeDart } from '../controller';
import { legName } from '../rules/calls';
import type { Match } from '../rules/match';
import { type Settings, target } from '../rules/settings';
import { FixDart } from './fix-dart';
import { ScoreRow } from './score-row';

function titleOf(settings: Settings): string {
  const { career, x01, teams, mode, count, unit, setLegs } = settings;
  // Here "best of" is put as the number needed to win: best of 5 becomes FIRST TO 3.
  if (career) return `${career.label} · FIRST TO ${target(settings)}`;
  const sets = unit === 'sets';
  // setLegs is the number that wins a set, so 3 is shown as best of 2 * 3 - 1 = 5.
  return dotted(
    `${x01}${teams ? ' TEAMS' : ''}`,
    `${mode === 'best' ? 'BEST OF' : 'FIRST TO'} ${counted(count, sets ? 'set' : 'leg').toUpperCase()}`,
    sets && `SETS BEST OF ${2 * setLegs - 1} LEGS`,
  );
}

const whereOf = (settings: Settings, match: Match): string =>
  dotted(legName(settings, match), settings.inn === 'Double' && 'DOUBLE IN', `${settings.out.toUpperCase()} OUT`);

/**
 * Up to four sides stack in one column, five to nine take three columns, and ten or more take
 * four.
 */
function columnsFor(sides: number): number {
  if (sides <= 4) return 1;
  return sides <= 9 ? 3 : 4;
}

export function Scoreboard({ settings, match }: { settings: Settings; match: Match }) {
  const lingers = useLingering(sum(match.players.map(({ darts }) => darts)), match.visit);
  // Falls back to the current visit if there is no last one.
  const shown = (lingers && match.lastVisit) || match.visit;
  // Lingering darts can't be tapped, since the index is looked up in match.visit and would miss
  // them or hit a dart of the new visit.
  const slots = shown.map(
    ({ d, v }, index): Slot => ({
      label: shotLabel(d),
      look: v ? undefined : 'miss',
      tap: lingers ? undefined : { tip: 'Tap to fix this dart', action: offline(() => (fixing.value = index)) },
    }),
  );
  const title = titleOf(settings);
  const fixed = fixing.value;
  // Undefined when the visit has no dart at that index; the dialog then stays shut and the board
  // usable. Index 0 is valid, hence the test against null.
  const misread = fixed === null ? undefined : match.visit[fixed];
  return (
    <>
      <main class="pl-hud x01-board" inert={!!misread}>
        <header class="x01-top">
          <h1 style={{ '--letters': title.length }}>{title}</h1>
          <p class="pl-kicker">{whereOf(settings, match)}</p>
        </header>
        <div class="x01-sides" style={{ '--columns': columnsFor(match.sides.length) }}>
          <Trailing>
            {match.sides.map((_, index) => (
              <ScoreRow key={index} settings={settings} match={match} index={index} />
            ))}
          </Trailing>
        </div>
        <footer class="x01-foot">
          <VisitSlots darts={slots} />
          <p class="x01-visit">
            <span class="pl-label">Visit</span>
            <b>
              <Instant>{sum(shown.map(({ v }) => v))}</Instant>
            </b>
          </p>
          <Tools miss={() => takeDart(MISS)} />
        </footer>
      </main>
      {fixed !== null && misread && <FixDart index={fixed} was={misread.d} />}
    </>
  );
}
