/*
 * Mounts Shanghai with the painted scroll as its one board. The same scroll goes to the staging as
 * scroll, as board and as the stage of `FlatShow`, and the page opens on the game that comes back.
 * From then on the frame drives everything: its pace sets the scroll's speed, each state goes to
 * `call`, and rendering picks the title, the panel or the end sheet.
 */
import { openAlone } from '../../frame/alone';
import '../shanghai.css';
import './flat.css';
import { effect } from '@preact/signals';
import { render } from 'preact';
import { Trailing } from '../../../../ui/trailing';
import { TestBoard } from '../../frame/controls';
import { Main } from '../../frame/main';
import { declareProperties } from '../../frame/properties';
import { stageGame } from '../game';
import { ALONE } from '../page';
import { Board } from '../view/board';
import { targetLook } from '../view/hud';
import { Scroll } from '../view/scroll';
import { End } from '../view/sheets';
import { FlatShow } from './show';
import { Panel, Title } from './view';

const properties = declareProperties({
  sponsorText: { section: 'Venue', editor: 'text', default: 'Your pub promo here' },
});
const scroll = new Scroll();
const game = stageGame({ scroll, board: () => scroll, show: (news) => new FlatShow(scroll, news) });
const page = openAlone(ALONE, game.game, properties);
const { frame } = page;

effect(() => {
  scroll.speed = frame.pace.value;
});
// At the setup the restore comes first, since `call` leaves the board alone outside play.
frame.screen.subscribe((state) => {
  if (state.phase === 'setup') game.restore(state);
  game.call(state);
});

function World() {
  const { phase, players, round } = frame.screen.value;
  const names = players.map(({ name }) => name);
  return (
    <>
      <div class="sf-scroll">
        <Board scroll={scroll} names={names} fills={phase !== 'play'} cut="0 62 1480 1057" />
        <i class="sg-seal">上海</i>
        <b>PLIX GAMES</b>
      </div>
      <Trailing>
        <TestBoard page={page} {...targetLook(phase === 'setup' ? 0 : round)} />
      </Trailing>
    </>
  );
}

/**
 * The panel gets its state through `seen`, so its stones follow the lanterns hop by hop.
 */
const Screen = () => (
  <Main
    frame={frame}
    look="sg sf"
    world={<World />}
    setup={() => <Title page={page} />}
    play={(state) => <Panel page={page} game={game} state={game.seen(state)} sponsor={properties.value.sponsorText} />}
    over={(state) => <End page={page} state={state} back="BACK TO GAMES" />}
  />
);

render(<Screen />, document.body);
