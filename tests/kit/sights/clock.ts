// A game's page has its own time, so that each look at it comes at the same moment of a show on every machine.

const FRAME_MS = 50;
const OPENING_MS = 2000;
/** In December, when every game plays in 3D. */
const BEGAN_MS = Date.UTC(2026, 11, 12, 12);

interface Job {
  at: number;
  every: number | undefined;
  action: () => void;
}

const real = {
  timeout: window.setTimeout.bind(window),
  frame: window.requestAnimationFrame.bind(window),
  now: performance.now.bind(performance),
};
const jobs = new Map<number, Job>();
const frames = new Map<number, FrameRequestCallback>();
let now = 0;
let ids = 0;

const channel = new MessageChannel();
const waiting: (() => void)[] = [];
channel.port1.onmessage = () => waiting.shift()?.();

/** Until all that has been posted or promised so far has happened. */
export const breath = (): Promise<void> =>
  new Promise((resolve) => {
    waiting.push(resolve);
    channel.port2.postMessage(null);
  });

/** Until the browser has laid the page out again and told those who watch its sizes. */
export const layout = (): Promise<void> => new Promise((resolve) => real.frame(() => real.timeout(resolve, 0)));

function nextJob(): [number, Job] | undefined {
  let next: [number, Job] | undefined;
  for (const entry of jobs) if (entry[1].at <= now && (!next || entry[1].at < next[1].at)) next = entry;
  return next;
}

/** Errors stay the page's own. */
const attempt = (action: () => void): void => {
  try {
    action();
  } catch (error) {
    reportError(error);
  }
};

async function step(ms: number): Promise<void> {
  now += ms;
  for (let job = nextJob(); job; job = nextJob()) {
    const [id, { every, action }] = job;
    if (every === undefined) jobs.delete(id);
    else job[1].at += Math.max(every, 1);
    attempt(action);
    await breath();
  }
  const due = [...frames.values()];
  frames.clear();
  for (const frame of due) attempt(() => frame(now));
  await breath();
}

/**
 * Until the page is ready, its time goes by itself: as fast as real time while it loads, and then in even steps, so that
 * its scene has done the same on every machine.
 */
export async function flow(loaded: () => boolean, ready: () => boolean): Promise<void> {
  for (let last = real.now(); !loaded(); ) {
    await new Promise((resolve) => real.timeout(resolve, 8));
    const ms = real.now() - last;
    last += ms;
    await step(ms);
  }
  const from = now;
  while (now < from + OPENING_MS || !ready()) await pass(FRAME_MS);
}

export function installClock(): void {
  const add = (action: unknown, ms = 0, args: unknown[], every?: number): number => {
    const run = () => void (typeof action === 'function' && action(...args));
    // Never at once, or whoever asks again and again would stop time.
    jobs.set(++ids, { at: now + Math.max(1, Number(ms) || 0), every, action: run });
    return ids;
  };
  const drop = (id: number): void => void (jobs.delete(id) || frames.delete(id));
  Object.assign(window, {
    setTimeout: (action: unknown, ms?: number, ...args: unknown[]) => add(action, ms, args),
    setInterval: (action: unknown, ms?: number, ...args: unknown[]) => add(action, ms, args, ms ?? 0),
    clearTimeout: drop,
    clearInterval: drop,
    requestAnimationFrame: (frame: FrameRequestCallback) => {
      frames.set(++ids, frame);
      return ids;
    },
    cancelAnimationFrame: drop,
  });
  performance.now = () => now;
  // Scenes draw their luck from it as they load.
  Date.now = () => BEGAN_MS;
}

export async function pass(ms: number): Promise<void> {
  await breath();
  for (let left = ms; left > 0; left -= FRAME_MS) await step(Math.min(left, FRAME_MS));
}
