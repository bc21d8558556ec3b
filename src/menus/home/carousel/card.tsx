/*
 * Draws the face of one carousel card from the shared `ziro.data` signal, so a change of that
 * signal redraws it. The caller decides whether the card is locked, and that one flag picks the
 * panel, the wording and the icon. The track finds `z-picture` and `z-dim` by class and writes
 * their styles itself, so those names must stay in step with it.
 */
import { ChevronRight, Lock } from 'lucide';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { STAGES, stageReached, stageText } from '../data/career';
import type { HomeSection } from '../data/sections';
import { CAREER_UNLOCK_LEVEL } from '../data/stats';
import { ProgressBar, pictureStyle } from '../parts';
import type { ZiroR3 } from '../ziro';

/**
 * Stages before the one reached are done and that one is current. At stage 2 the first two pips
 * are done and the third is current; a champion counts as 5, past the last index 4, so all are
 * done and none is current.
 */
function Pips({ ziro }: { ziro: ZiroR3 }) {
  const { career } = ziro.data.value;
  const reached = stageReached(career);
  return (
    <span class="z-pips">
      {STAGES.map(({ name }, stage) => (
        <i key={name} class={classes(stage < reached && 'done', stage === reached && 'now')} />
      ))}
      {stageText(career)}
    </span>
  );
}

/**
 * Keyed by place, so the same picture may stand here twice.
 */
const Thumbs = ({ pictures }: { pictures: string[] }) => (
  <span class="z-thumbs">
    {pictures.map((picture, index) => (
      <i key={index} style={pictureStyle(picture)} />
    ))}
    + more
  </span>
);

/**
 * `percent` is printed as it comes, so any rounding has to happen before it gets here.
 */
const LockPanel = ({ percent }: { percent: number }) => (
  <span class="z-lock">
    <Icon of={Lock} />
    <b>Unlocks at Level {CAREER_UNLOCK_LEVEL}</b>
    <ProgressBar percent={percent} />
    You’re {percent}% there · keep practising
  </span>
);

/** What a card shows, whichever copy it is and wherever it stands. */
export function CardFace({ ziro, section, locked }: { ziro: ZiroR3; section: HomeSection; locked: boolean }) {
  const { content, stats, career } = ziro.data.value;
  const { chip, thumbs } = content[section.id];
  // The career has pips where the others have thumbs, and the lock panel takes the place of the
  // pips. Its second chip says "Coming soon" just when it is unlocked but has no summary.
  const isCareer = section.id === 'career';
  return (
    <span
      class={classes('z-face', locked && 'locked', locked && ziro.shaking.value && 'shaking')}
      onAnimationEnd={() => (ziro.shaking.value = false)}
    >
      <i class="z-picture" style={pictureStyle(section.picture)} />
      <span class="z-upright">
        <span class="z-labels">
          <span class="z-chip">{chip}</span>
          {isCareer && <span class="z-chip plain">{career || locked ? 'NEW' : 'Coming soon'}</span>}
        </span>
        {locked && <LockPanel percent={stats.careerPct} />}
        {isCareer ? !locked && <Pips ziro={ziro} /> : <Thumbs pictures={thumbs} />}
        <strong>{section.lines.join('\n')}</strong>
        <span class="z-blurb">{section.blurb}</span>
        <span class="z-open">
          {locked ? 'Locked' : 'Open'}
          <Icon of={locked ? Lock : ChevronRight} />
        </span>
      </span>
      <i class="z-dim" />
    </span>
  );
}
