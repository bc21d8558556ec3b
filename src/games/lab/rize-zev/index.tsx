import { urlParam } from '../../../common/device';
import { LabKit } from '../engine';
import './page.css';
import game from './game';

/** The practice screens open the page like this where there is no app around it. */
const PRACTISES = urlParam('practice') === '1';

const practising = {
  ...game,
  defaultPlayers: 1,
  meta: { ...game.meta, opts: game.meta.opts.map((row) => (row[1] === 'mode' ? row.with(3, 'practice') : row)) },
};

LabKit.run(PRACTISES ? practising : game);
