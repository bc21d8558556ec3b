export type CareerMode = 'quick' | 'real';

/** What Ziro r3 hands the career: whose career it is, and the ways back. */
export interface CareerOptions {
  device: 'phone' | 'pad';
  me(): unknown;
  name(): string;
  act(action: { act: 'drill'; v: string }): void;
  onClose(): void;
  mode?: CareerMode;
}

export interface NewCareer {
  started: false;
  avg: number | null;
  /** The suggested first stage, 0 to 3. */
  tier: number;
}

export interface StartedCareer {
  started: true;
  /** 0 to 4. */
  stage: number;
  stageName: string;
  /** Rounds of this stage. */
  played: number;
  total: number;
  /** The league position; a knockout stage has none. */
  pos: number | null;
  coins: number;
  assist: boolean;
  mode: CareerMode;
  champion: boolean;
  /** What comes next, in words. */
  next: string;
  trophies: number;
  name: string;
  nick: string;
}

export type CareerSummary = NewCareer | StartedCareer;
