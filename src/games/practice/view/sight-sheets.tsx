// The follow-ups to a Sight Test: choosing one, and how it went.

import { Tool } from '../../../ui/tool';
import { mm } from '../geometry';
import { askAboutSetup, type SightSheet, sight, sightSheet, startRun } from '../sight/controller';
import { changeDetail, changeVerdict, fixVerdict } from '../sight/results';
import { CHANGES, SETUPS } from '../sight/run';
import { targetLabel } from '../target';
import { BedSheet, SightByBeds } from './bed-sheets';
import { Dialog, Table } from './parts';
import { SightResults } from './sight-map';

/**
 * Picks the member of the SightSheet union with the given kind, so each result component gets
 * exactly the fields its sheet carries.
 */
type SheetOf<Kind> = Extract<SightSheet, { kind: Kind }>;

/**
 * The keys here and in the two title tables are the verdicts, so a new verdict needs an entry in
 * each. An undefined look leaves the title plain.
 */
const LOOKS = { better: 'good', worse: 'bad', same: undefined } as const;
const FIX_TITLES = { better: 'Better ✓', worse: 'Overdid it', same: 'About the same' };
const CHANGE_TITLES = { better: 'Keep the change ✓', worse: 'Stick with normal', same: 'No real difference' };

/**
 * Returns a click handler instead of acting at once; writing the signal while rendering would
 * change the sheet immediately. The kinds accepted are those that need no data besides their name.
 */
const opens = (kind: 'map' | 'changes' | 'setups') => () => (sightSheet.value = { kind });

/** A test whose darts only showed the beds they hit has a list in the map's place. */
const BackToMap = ({ look }: { look?: 'lit' }) => (
  <Tool
    label={sight.value && 'map' in sight.value ? 'BACK TO MAP' : 'BACK'}
    look={look}
    closes
    onClick={opens('map')}
  />
);

/**
 * Compares the group before the aim-off with the one after it. The texts follow directly on the
 * target's name in the same paragraph, which is why they start with a space or a colon.
 */
function FixResult({ was, now }: SheetOf<'fix'>) {
  const verdict = fixVerdict(was, now);
  // The unit is printed once, after the second number. A first distance of 18.4 is shown as 18
  // before the arrow.
  const shift = `${Math.round(was.off)} → ${mm(now.off)}`;
  const texts = {
    better: (
      <>
        {` was ${mm(was.off)} off, now `}
        <b>{mm(now.off)}</b>. That aim-off works — groove it in and it becomes automatic.
      </>
    ),
    worse: ` went ${shift}. Try a smaller aim-off, or the opposite way.`,
    same: `: ${shift}. Keep the aim-off for a few more visits and let it settle.`,
  };
  return (
    <Dialog
      title={FIX_TITLES[verdict]}
      look={LOOKS[verdict]}
      actions={
        <>
          <Tool label="FIX AGAIN" onClick={() => startRun({ mode: 'fix', row: was })} />
          <BackToMap look="lit" />
        </>
      }
    >
      <p class="pr-line">
        <b>{targetLabel(was.key)}</b>
        {texts[verdict]}
      </p>
    </Dialog>
  );
}

interface ChoiceProps {
  target: string;
  /** The test's darts only showed the beds they hit. */
  byBeds: boolean;
}

/**
 * Each button starts an ab run at the same target, differing just in the change to try. byBeds
 * affects the wording alone: without positions there is no spread to measure, so the promise is
 * about hits.
 */
function ChangeChoice({ target, byBeds }: ChoiceProps) {
  return (
    <Dialog title="Try a change" actions={<BackToMap />}>
      <p class="pr-line">
        Throw 3 at <b>{targetLabel(target)}</b> your normal way, then 3 with one change — we’ll see which{' '}
        {byBeds ? 'hits more' : 'is tighter'}. Pick what to try:
      </p>
      <div class="pr-choices">
        {CHANGES.map((change) => (
          <Tool key={change} label={change} onClick={() => startRun({ mode: 'ab', target, change })} />
        ))}
      </div>
    </Dialog>
  );
}

/**
 * The verdict and its detail are worked out from the same pair, normal first; swapping the
 * arguments would turn the comparison round. The name of the change is lower-cased where it falls
 * inside a sentence and left as it is at the start of one.
 */
function ChangeResult({ change, normal, changed }: SheetOf<'ab'>) {
  const verdict = changeVerdict(normal, changed);
  const detail = changeDetail(normal, changed);
  const texts = {
    better: (
      <>
        With <b>{change.toLowerCase()}</b> your darts were better. {detail}
      </>
    ),
    worse: (
      <>
        <b>{change}</b> made it worse. {detail}
      </>
    ),
    same: `${change} threw about the same. ${detail} Your call.`,
  };
  return (
    <Dialog
      title={CHANGE_TITLES[verdict]}
      look={LOOKS[verdict]}
      actions={
        <>
          <Tool label="TRY ANOTHER" onClick={opens('changes')} />
          <BackToMap look="lit" />
        </>
      }
    >
      <p class="pr-line">{texts[verdict]}</p>
    </Dialog>
  );
}

/**
 * Works like ChangeChoice, but each button passes a whole SETUPS entry into the run, so the
 * category on the label and the options thrown belong together.
 */
function SetupChoice({ target, byBeds }: ChoiceProps) {
  return (
    <Dialog title="Find my setup" actions={<BackToMap />}>
      <p class="pr-line">
        {byBeds
          ? 'Throw 3 with each option and I’ll count the hits. '
          : 'Throw 3 with each option and I’ll measure which gives the tightest, most accurate throw — then recommend your best. '}
        What do you want to dial in?
      </p>
      <div class="pr-choices">
        {SETUPS.map((setup) => (
          <Tool
            key={setup.category}
            label={setup.category.toUpperCase()}
            onClick={() => startRun({ mode: 'setup', target, ...setup })}
          />
        ))}
      </div>
    </Dialog>
  );
}

/**
 * A gain of null means the best option is already the player's normal one, so there is nothing to
 * switch to. Otherwise gain is the improvement over normal, in the same unit as the group and the
 * distance.
 */
function BestSetup({ result, coachLine }: SheetOf<'setup'>) {
  const { category, best, ranked, gain } = result;
  return (
    <Dialog
      kicker={`FIND MY SETUP · ${category}`}
      title={best.option}
      look="gold"
      actions={
        <>
          <Tool label="ASK THE COACH" onClick={() => askAboutSetup(result)} />
          <Tool label="TRY ANOTHER" onClick={opens('setups')} />
          <Tool label="DONE" look="lit" closes main onClick={() => (sightSheet.value = null)} />
        </>
      }
    >
      <p class="pr-line">
        Your tightest, most accurate {category.toLowerCase()} on {targetLabel(best.key)}: group <b>{mm(best.sd)}</b>,{' '}
        <b>{mm(best.off)}</b> off.{' '}
        {gain === null ? (
          'That’s already your normal, so stick with it.'
        ) : (
          <>
            That’s <b>{mm(gain)} better</b> than your normal — worth switching to.
          </>
        )}
      </p>
      <Table
        ranked
        columns={[category.toUpperCase(), 'GROUP', 'OFF']}
        rows={ranked.map((trial) => [(trial === best ? '★ ' : '') + trial.option, mm(trial.sd), mm(trial.off)])}
      />
      <div class="pr-ai" aria-live="polite">
        {coachLine && <p class="pr-line">{coachLine}</p>}
      </div>
    </Dialog>
  );
}

/**
 * The title takes its target from the first entry, so the beds of one sheet should share a target.
 * again names the choice this run came from; when it is absent there is no button to try another.
 */
const BedResult = ({ names, beds, again }: SheetOf<'beds'>) => (
  <BedSheet
    title={`AIMING AT ${targetLabel(beds[0]?.key ?? '')}`}
    column="THROWN"
    names={names}
    beds={beds}
    actions={
      <>
        {again && <Tool label="TRY ANOTHER" onClick={opens(again)} />}
        <BackToMap look="lit" />
      </>
    }
  />
);

/**
 * Chooses the dialog from two signals: which sheet is open and what the last test found. Since the
 * choices need the test's weakest target, no sheet appears before there is a test. Switching on
 * kind narrows the union, which lets the result sheets be spread straight into their components.
 */
export function SightSheets() {
  const [sheet, last] = [sightSheet.value, sight.value];
  if (!sheet || !last) return null;
  // weakest is a target key here, whereas the weakest inside a map is a whole group.
  const next = { target: last.weakest, byBeds: 'beds' in last };
  switch (sheet.kind) {
    case 'map':
      // A test holds either a map of positions or a list of beds, and the field that is present
      // decides which results are drawn.
      return 'map' in last ? <SightResults map={last.map} /> : <SightByBeds beds={last.beds} />;
    case 'fix':
      return <FixResult {...sheet} />;
    case 'changes':
      return <ChangeChoice {...next} />;
    case 'ab':
      return <ChangeResult {...sheet} />;
    case 'setups':
      return <SetupChoice {...next} />;
    case 'setup':
      return <BestSetup {...sheet} />;
    case 'beds':
      return <BedResult {...sheet} />;
  }
}
