import '../../../ui/plix-ui.css';
import './frame.css';
import { computed, type Signal, signal } from '@preact/signals';
import { urlParam } from '../../../common/device';
import { acceptDarts } from '../../bridge/host-link';
import type { Frame } from './frame';
import type { Properties } from './properties';
import { ScorerLink } from './scorer-link';
import type { PageState } from './types';

/** The volume that a page's sounds die away to. */
export const SILENT = 0.0001;

/** A running page, as its screens see it. */
export interface Page<State extends PageState = PageState, Event = unknown> {
  frame: Frame<State, Event>;
  properties: Properties;
  link: ScorerLink;
  boardOpen: Signal<boolean>;
}

/** Opens the roads by which darts reach a page, with the app or without it. */
export function connect<State extends PageState, Event>(
  frame: Frame<State, Event>,
  properties: Properties,
): Page<State, Event> {
  const handleDart = (raw: unknown) => frame.handleDart(raw);
  const link = new ScorerLink(handleDart);
  acceptDarts(handleDart);
  document.addEventListener('visibilitychange', () => frame.hold(document.hidden));
  computed(() => properties.value.wsUrl || urlParam('ws')).subscribe((address) => link.connect(address));
  return { frame, properties, link, boardOpen: signal(true) };
}
