// The career's section. Where the career is not in the build, it is a preview of it.
import './panels.css';
import { Check, ChevronRight } from 'lucide';
import { RIVAL_NAMES } from '../../../career/rival-names';
import { withNick } from '../../../career/screens/names';
import type { CareerMode, CareerSummary } from '../../../contract/career';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { careerCard, STAGES, stageReached } from '../data/career';
import { ProgressBar, pictureStyle } from '../parts';
import type { ZiroR3 } from '../ziro';
import { RailHeading } from './rail';

/**
 * The first three names are taken by position, so a new order in RIVAL_NAMES would put the wrong
 * line beside a rival in RIVALS.
 */
const [kai, dave, roxy] = RIVAL_NAMES;
const RIVALS = [
  [withNick(kai), 'Pub League · cocky'],
  [withNick(dave), 'Pub League · steady'],
  [withNick(roxy), 'County · nervy'],
];
/**
 * These stand in while there is no career summary. Pictures go by position in either list, so the
 * second entry here and the second in RIVALS both get opp-02.jpg.
 */
const PREVIEW_RIVALS = [
  ['Dave ‘The Dart’ Hollis', 'Pub League · 41 avg · cocky'],
  ['Norris ‘Tweed’ Appleby', 'County · 64 avg · steady'],
  ['Maxine ‘Red Mist’ Corr', 'Dart School · 76 avg'],
];

/**
 * Stages before the reached one get a tick, the rest their number counted from 1. With 2 reached,
 * the first two are ticked and the third reads 3.
 */
function StageMap({ career }: { career: CareerSummary | null }) {
  const reached = stageReached(career);
  // A career that exists but has not started is marked at its own tier, where it would begin, and
  // that need not be the reached stage. With a running career, or none, the mark sits on the
  // reached stage.
  const marked = career && !career.started ? career.tier : reached;
  return (
    <ol class="z-stages">
      {STAGES.map(({ name, avg }, stage) => (
        <li key={name} class={classes(stage < reached && 'done', stage === marked && 'now')}>
          {stage === marked && <span class="z-chip">{career?.started ? 'You' : 'Start'}</span>}
          <i>{stage < reached ? <Icon of={Check} /> : stage + 1}</i>
          <b>{name}</b>~{avg} avg
        </li>
      ))}
    </ol>
  );
}

/**
 * Draws from the summary in `ziro.data`, and reading that signal here redraws the section when the
 * data changes. A null career switches to the preview: the notice, the preview rivals and the
 * other wording for Real Career.
 */
export function CareerSection({ ziro }: { ziro: ZiroR3 }) {
  const { career } = ziro.data.value;
  const card = careerCard(career);
  // Each entry is the mode handed to `openCareer`, then the name and the line on its button. The
  // mode is also the list key and what the filter below compares with the running career.
  const modes: [CareerMode, string, string][] = [
    ['quick', 'Quick Career', 'About 36 matches · play any time'],
    ['real', 'Real Career', `12 months · ${career ? 'a new event every Monday' : 'events open on real dates'}`],
  ];
  // There is one career at a time: once it runs, the other kind can't be opened from here.
  const offered = career?.started ? modes.filter(([mode]) => mode === career.mode) : modes;
  // The main button opens the career without naming a mode, while the rows below pass theirs.
  // Without a career the buttons still work: `openCareer` answers with a notice.
  return (
    <>
      {!career && <p class="z-empty z-preview">Career matches arrive in a coming update.</p>}
      <StageMap career={career} />
      <div class="z-career">
        <div class="z-panel">
          <p>
            <small>{card.label}</small>
            <strong>{card.headline}</strong>
            {card.detail}
          </p>
          <ProgressBar percent={card.progress} />
          <div class="z-offer">
            <p>{card.next}</p>
            <button type="button" class="pl-btn" data-main onClick={() => ziro.openCareer()}>
              {card.button}
            </button>
          </div>
        </div>
        {offered.map(([mode, name, line]) => (
          <button key={mode} type="button" class="z-panel z-offer" onClick={() => ziro.openCareer(mode)}>
            <span>
              <b>{name}</b>
              {line}
            </span>
            <Icon of={ChevronRight} />
          </button>
        ))}
      </div>
      <section>
        <RailHeading h="Your rivals" d="Made-up players, real nerves" />
        <ul class="z-rivals">
          {(career ? RIVALS : PREVIEW_RIVALS).map(([name, line], index) => (
            <li key={name} class="z-panel z-offer">
              <i style={pictureStyle(`assets/rud-ir-izi/opp-0${index + 1}.jpg`)} />
              <p>
                <b>{name}</b>
                {line}
              </p>
            </li>
          ))}
        </ul>
      </section>
    </>
  );
}
