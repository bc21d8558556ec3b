import { openPage } from '../frame';
import './cricket.css';
import { render } from 'preact';
import { Main } from '../frame/main';
import { PAGES } from '../frame/pages';
import { declareProperties } from '../frame/properties';
import { Coverage } from './coverage';
import { cricket } from './game';
import { FlatGround } from './view/flat-ground';
import { Hud } from './view/hud';
import { End, LegResult, Setup } from './view/sheets';

const coverage = new Coverage();
const page = openPage(PAGES.cricket, cricket(coverage), declareProperties({}));
const { frame } = page;

const Screen = () => (
  <Main
    frame={frame}
    look="ck"
    world={<FlatGround state={frame.screen.value} />}
    setup={() => <Setup page={page} />}
    play={(state) => <Hud page={page} state={state} />}
    between={(state) =>
      coverage.seenOut.value ? <LegResult page={page} state={state} /> : <Hud page={page} state={state} />
    }
    over={(state) => (coverage.seenOut.value ? <End page={page} state={state} /> : <Hud page={page} state={state} />)}
  />
);

render(<Screen />, document.body);
