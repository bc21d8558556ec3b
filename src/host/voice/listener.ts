// Cuts the recogniser's running text into utterances, and judges each once its words have stopped changing.
import { Timer } from '../../common/time';
import type { Heard } from '../../native/voice';
import { endsInUndo, isUndo, parse, parseBare } from './reader';

const PAUSE_MS = 1100;
const SETTLE_MS = 800;
const UNDO_WITHIN_MS = 8000;
/** The flash of a score is left to be seen for this long. */
const SCORE_SHOWN_MS = 900;

interface VoicePort {
  announcerAudible(): boolean;
  /** Play has stopped, the computer or a remote player is throwing, or the darts are counted without a word. */
  mustWait(): boolean;
  hearing(): void;
  score(total: number, heard: string): void;
  undo(): void;
}

export class VoiceListener {
  /** All that was heard in this run, and where in it the current utterance begins. */
  #full = '';
  #cut = 0;
  /** Some of the utterance came while the announcer could be heard. */
  #overAnnouncer = false;
  #heardAt = 0;
  #scoredAt = 0;
  #mayUndo = false;
  readonly #settle = new Timer();

  constructor(private readonly port: VoicePort) {}

  newRun(): void {
    this.#settle.cancel();
    this.#full = '';
    this.#forget();
  }

  hear({ text, final }: Heard): void {
    const now = Date.now();
    const lastLength = this.#full.length;
    this.#cut = Math.min(this.#cut, text.length);
    if (now - this.#heardAt > PAUSE_MS && lastLength > this.#cut && lastLength <= text.length) this.#forget();
    this.#full = text;
    this.#heardAt = now;
    this.#overAnnouncer ||= this.port.announcerAudible();
    if (this.#utterance() && now - this.#scoredAt > SCORE_SHOWN_MS) this.port.hearing();
    this.#settle.cancel();
    if (final) this.#judge();
    else this.#settle.start(SETTLE_MS, () => this.#judge());
  }

  #utterance(): string {
    return this.#full.slice(this.#cut).trim();
  }

  #forget(): void {
    this.#cut = this.#full.length;
    this.#overAnnouncer = false;
  }

  #judge(): void {
    const heard = this.#utterance();
    const overAnnouncer = this.#overAnnouncer;
    this.#forget();
    const undoAsked = overAnnouncer ? endsInUndo(heard) : isUndo(heard);
    if (undoAsked && this.#mayUndo && Date.now() - this.#scoredAt < UNDO_WITHIN_MS) {
      this.#mayUndo = false;
      this.port.undo();
      return;
    }
    const total = overAnnouncer ? null : (parse(heard) ?? parseBare(heard));
    if (total === null || this.port.mustWait()) return;
    this.#scoredAt = Date.now();
    this.#mayUndo = true;
    this.port.score(total, heard);
  }
}
