/*
 * Draws a running game: the bars, the room for the scene between them, the tools and the game's
 * own markup. PlayScreen asks runner.hud for one model of the called state and hands its parts to
 * the bars, while FlatView and Layer ask the game's hooks directly. Pieces under Trailing or
 * useTrailing may lag behind those drawn directly, so one render can combine both. Markup that
 * comes from a game is guarded, so that its failure is reported and the bars stay.
 */
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { isMiss, shotLabel, VISIT_DARTS } from '../../../../common/dart';
import { classes, tint } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { Tool } from '../../../../ui/tool';
import { Instant, Trailing, useTrailing } from '../../../../ui/trailing';
import { VisitSlots } from '../../../../ui/visit-slots';
import { missByHand, undoByHand } from '../../../bridge/host-link';
import type { HudFigure, HudModel, KitScene, LabState } from '../../kit/types';
import type { Display } from '../display';
import type { Runner } from '../runner';
import { ActionButton } from './action-button';
import { breakable } from './breakable';
import { Guarded } from './guarded';
import type { PageProps } from './props';

/**
 * With four pills the row keeps its normal look; a fifth turns on the "many" class.
 */
const ROOMY_PILLS = 4;

/** What the game's drawing hooks are given. A component that asks for it is drawn again at every redraw. */
function useGame<State extends LabState, Scene extends KitScene, View>(runner: Runner<State, Scene, View>) {
  // Reading the signal subscribes the component, although the number itself is not used. Without
  // this line a redraw that changes none of the signals below would pass it by.
  void runner.display.revision.value;
  return { state: runner.called.value, view: runner.view.value as View, screen: runner.display.screen.value };
}

/** Tells the styles how much of the screen's upper and lower edge the bars take, however many players there are. */
function useRoom() {
  const room = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const element = room.current;
    if (!element) return;
    // The observer also reports once when it starts to observe, so the first values need no call
    // of their own.
    const watch = new ResizeObserver(() => {
      const { top, bottom, height } = element.getBoundingClientRect();
      // A hidden play screen has no height. Leaving here keeps the last good values instead of
      // writing measurements of nothing.
      if (!height) return;
      const { style } = document.documentElement;
      // Both are distances from the window's own edges: in a window 1080 high, a room from 120 to
      // 900 gives 120px and 180px.
      style.setProperty('--room-top', `${Math.round(top)}px`);
      style.setProperty('--room-bottom', `${Math.round(window.innerHeight - bottom)}px`);
    });
    watch.observe(element);
    return () => watch.disconnect();
  }, []);
  return room;
}

/**
 * The caption is drawn through Trailing and the value through Instant, so the two are updated by
 * different rules within one figure.
 */
function Figure({ k, v, color, look }: HudFigure & { look: string }) {
  return (
    <div class={look} style={tint(color)}>
      <small>
        <Trailing>{k}</Trailing>
      </small>
      <Fit>
        <Instant>{v}</Instant>
      </Fit>
    </div>
  );
}

function Slots({ display, places, notes }: { display: Display; places: number; notes: HudModel['slots'] }) {
  const { id, darts: thrown } = display.visit.value;
  // Notes belong to the visit whose id was noted. Once a new visit begins the ids differ, and its
  // first darts are shown without the notes of the last one.
  const noted = id === display.noted.value;
  // A note for the same place overrides the label or look worked out from the dart. Spreading
  // false or undefined adds nothing.
  const darts = thrown.map((dart, place) => ({
    label: shotLabel(dart),
    look: isMiss(dart) ? ('miss' as const) : ('hit' as const),
    ...(noted && notes?.[place]),
  }));
  return (
    <div id="lk-slots">
      <VisitSlots darts={darts} places={places} />
    </div>
  );
}

function TopBar(hud: HudModel) {
  const { top, pills = [] } = hud;
  // The player and the lit pill are taken from the trailing model, the pills' figures from the
  // current one. The two may have different numbers of pills, hence the optional look-up by index.
  const { who, pills: painted } = useTrailing(hud);
  return (
    <div class={classes('lk-top', !!top && 'has-mid')}>
      <div class="lk-left">
        <div
          class={classes('lk-who', !who?.color && 'title')}
          hidden={!who}
          style={{ ...tint(who?.color), '--letters': who?.name.length }}
        >
          <i id="lk-who-c" />
          <Fit id="lk-who-n">{who?.name}</Fit>
          {/* No line begins with a dot. */}
          <small id="lk-who-s">{who?.sub?.replaceAll(' · ', '\u00a0· ')}</small>
        </div>
      </div>
      <div class="lk-mid">{top}</div>
      <div id="lk-pills" class={classes(pills.length > ROOMY_PILLS && 'many')}>
        {pills.map((pill, index) => (
          <Figure key={index} {...pill} k={breakable(pill.k)} look={classes('lk-pill', painted?.[index]?.on && 'on')} />
        ))}
      </div>
    </div>
  );
}

type BottomProps = HudModel & { display: Display; places: number; act: ComponentChildren };

function BottomBar({ visit, aim, tiles, readout, slots, act, display, places }: BottomProps) {
  // Needed for an aim that belongs to the button: it disappears with the closed visit but keeps
  // its place in the bar.
  const { closed } = useTrailing(display.visit.value);
  // After a game that a vote has ended there are no darts in it.
  const empty = !visit && !places && !aim;
  return (
    <div class="lk-bot">
      <div class="lk-visit" style={{ visibility: empty ? 'hidden' : undefined }}>
        {visit}
        <Slots display={display} places={places} notes={slots} />
        <Trailing>
          <div id="lk-aim" hidden={!aim} style={{ visibility: aim?.ofButton && closed ? 'hidden' : undefined }}>
            <small>{aim?.k ?? 'AIM'}</small>
            <span>{aim?.text}</span>
          </div>
        </Trailing>
      </div>
      {act}
      <div id="lk-tiles">
        <Trailing>
          {tiles?.map((tile, index) => (
            <Figure key={index} {...tile} look="lk-tile" />
          ))}
        </Trailing>
        {readout && <Figure {...readout} look="lk-readout" />}
      </div>
    </div>
  );
}

function Tools<State extends LabState, Scene extends KitScene, View>({ runner }: PageProps<State, Scene, View>) {
  const { canUndo } = runner;
  // Posted on the first render and whenever the value changes, so that an undo control outside the
  // page can follow this one.
  useLayoutEffect(() => runner.around.post({ type: 'plix:undoable', on: canUndo }), [canUndo]);
  return (
    <div class="pl-tools">
      <Tool id="lk-undo" label="UNDO" look={!canUndo && 'pl-idle'} onClick={undoByHand} />
      <Tool id="lk-miss" label="MISS" onClick={() => missByHand(() => runner.intake.take('MISS'))} />
      <Tool id="lk-help-b" label="HOW TO PLAY" onClick={() => (runner.display.helpOpen.value = true)} />
    </div>
  );
}

/**
 * The state comes from runner.running, not from the called one that the bars use, and goes through
 * useTrailing before the game draws with it.
 */
function Layer<State extends LabState, Scene extends KitScene, View>({ runner }: PageProps<State, Scene, View>) {
  const { view } = useGame(runner);
  const state = useTrailing(runner.running);
  // Without a state the game's hook is not called at all, so the hook can count on having one.
  const draw = () => state && runner.game.layer?.(state, view, runner.ctx);
  const layer = runner.guard('layer', draw);
  return layer ? <div class="lk-layer">{layer}</div> : null;
}

/** A finished game asks for no more darts. */
function placesOf<State extends LabState, Scene extends KitScene, View>(
  runner: PageProps<State, Scene, View>['runner'],
  state: State | null,
): number {
  // With two darts thrown this gives two places, so no empty one is left to ask for a third.
  if (state && runner.isOver(state)) return runner.display.visit.value.darts.length;
  return state ? runner.dartsPerVisit(state) : VISIT_DARTS;
}

export function PlayScreen<State extends LabState, Scene extends KitScene, View>(props: PageProps<State, Scene, View>) {
  const { runner } = props;
  const { display } = runner;
  const { state, view, screen } = useGame(runner);
  // Asked for once in each render, so that both bars and the button speak of the same state.
  const hud = runner.hud(state, view);
  const room = useRoom();
  // Each piece gets a guard of its own, and a failing one takes down no other. The arrow function
  // is new in each render; Guarded remembers a failure by the function that failed, so the next
  // redraw tries the piece again.
  const own = (piece: ComponentChildren) =>
    piece && (
      <Trailing>
        <Guarded draw={() => piece} onError={(error) => runner.warn('hud', error)} />
      </Trailing>
    );
  return (
    <div id="lk-play" class={hud.look} hidden={screen !== 'play'}>
      <TopBar {...hud} top={own(hud.top)} />
      <div class="lk-room scene-room" ref={room}>
        {hud.side && <div class="lk-side">{own(hud.side)}</div>}
        {hud.corner && <div class="lk-corner">{own(hud.corner)}</div>}
        <Tools runner={runner} />
      </div>
      <div class="lk-lower">{own(hud.lower)}</div>
      <BottomBar
        {...hud}
        visit={own(hud.visit)}
        display={display}
        places={placesOf(runner, state)}
        act={<ActionButton runner={runner} button={hud.button} />}
      />
      {hud.over && <div class="lk-above">{own(hud.over)}</div>}
      <Layer runner={runner} />
    </div>
  );
}

export function FlatView<State extends LabState, Scene extends KitScene, View>(props: PageProps<State, Scene, View>) {
  const { runner } = props;
  const { state, view } = useGame(runner);
  // Either the state itself or something falsy, which lets it serve as the condition and as the
  // game's argument.
  const shown = runner.stage.flat.value && state;
  return (
    <div id="lk-flat" hidden={!shown}>
      <Trailing>
        {shown && (
          <Guarded draw={() => runner.game.flat?.(shown, view, runner.ctx)} onError={(e) => runner.warn('flat', e)} />
        )}
      </Trailing>
    </div>
  );
}
