// Keeps two copies of one game in step: every input arrives once and in order, and an undo is agreed before it is made.
import { appended } from '../common/lists';
import type { GameInput } from '../contract/messages';

const KEPT = 400;

/** One input of its sender's, `n` counting from 1. `u` is how many undos came before it. */
interface InMessage {
  t: 'in';
  n: number;
  /** Null when it arrived malformed. */
  msg: GameInput | null;
  tape: number[] | null;
  u?: number;
}

/** The `no`th undo of this game, asked for when the asker had sent and got that many inputs. */
interface UndoQuestion {
  no: number;
  sent: number;
  got: number;
}

/** What has happened to the game on this device, in order: inputs, steps taken back, and its questions about them. */
export type Step =
  (InMessage & { mine: boolean }) | { t: 'back' } | ({ t: 'asked' } & UndoQuestion) | { t: 'answered' };

export type StepMessage =
  | InMessage
  /** The last input that came in order, and how many the sender has sent itself. */
  | { t: 'have'; n: number; u?: number; sent?: number }
  | { t: 'need'; from: number }
  | ({ t: 'undo' } & Partial<UndoQuestion>)
  | ({ t: 'undone'; ok: boolean; late: boolean } & UndoQuestion);

/** The peer had thrown meanwhile, or the game has nothing to take back. */
export type UndoOutcome = 'undone' | 'too late' | 'impossible';

export interface Page {
  /** Plays the peer's input into the game. */
  play(input: GameInput, tape: number[] | null): void;
  /** Plays an input of either player again. */
  replay(input: GameInput, tape: number[] | null, mine: boolean): void;
  /** Takes back the game's last step; false when the game can't. */
  stepBack(): boolean;
}

export interface Around extends Page {
  /** Keeps a step before anybody hears of it, for a game that goes on after a restart. */
  keep(step: Step): void;
  send(message: StepMessage): void;
  /** To an undo that this device asked for. */
  answered(outcome: UndoOutcome): void;
  /** The peer took back the last step. */
  tookBack(): void;
}

export class SharedGame {
  #ready = false;
  #sent = 0;
  #kept: InMessage[] = [];
  #next = 1;
  readonly #buffer = new Map<number, InMessage>();
  #undone = 0;
  #question: UndoQuestion | null = null;
  /** The peer's question, while inputs that it counts are still on their way. */
  #asked: UndoQuestion | null = null;
  /** How many inputs the peer is known to have. */
  #confirmed = 0;

  /** `agrees`: the peer's app answers questions. An older one just undoes. `past`: the steps before a restart. */
  constructor(
    private readonly around: Around,
    private readonly agrees: boolean,
    private readonly past: readonly Step[] = [],
  ) {
    for (const step of past) {
      if (step.t === 'back') this.#undone++;
      else if (step.t === 'asked') this.#question = { no: step.no, sent: step.sent, got: step.got };
      else if (step.t === 'answered') this.#question = null;
      else if (!step.mine) this.#next = step.n + 1;
      else {
        const { mine: _, ...message } = step;
        this.#sent = step.n;
        this.#kept = appended(this.#kept, message, KEPT);
      }
    }
  }

  /** The page has started: it is brought to where the game stood, and what came meanwhile is played. */
  start(): void {
    for (const step of this.past) {
      if (step.t === 'back') this.around.stepBack();
      else if (step.t === 'in' && step.msg) this.around.replay(step.msg, step.tape, step.mine);
    }
    this.#ready = true;
    this.#drain();
  }

  get ready(): boolean {
    return this.#ready;
  }

  /** How many inputs this device has sent. */
  get sent(): number {
    return this.#sent;
  }

  /** The page has played all of the peer's first `inputs`. */
  has(inputs: number): boolean {
    return this.#ready && inputs < this.#next;
  }

  /** An undo is being agreed on: no input counts until then. */
  get undoing(): boolean {
    return this.#question !== null;
  }

  /** The peer may not have heard all that this device said. */
  get unanswered(): boolean {
    return this.undoing || this.#confirmed < this.#sent;
  }

  input(msg: GameInput, tape: number[] | null): void {
    const message: InMessage = { t: 'in', n: ++this.#sent, msg, tape, u: this.#undone };
    this.#kept = appended(this.#kept, message, KEPT);
    this.around.keep({ ...message, mine: true });
    this.around.send(message);
  }

  undo(): void {
    if (!this.agrees) {
      this.around.send({ t: 'undo' });
      this.around.answered(this.#stepBack() ? 'undone' : 'impossible');
    } else if (!this.#question) {
      this.#question = { no: this.#undone + 1, sent: this.#sent, got: this.#next - 1 };
      this.around.keep({ t: 'asked', ...this.#question });
      this.repeatQuestion();
    }
  }

  repeatQuestion(): void {
    if (this.#question) this.around.send({ t: 'undo', ...this.#question });
  }

  tellWhatIHave(): void {
    this.around.send({ t: 'have', n: this.#next - 1, u: this.#undone, sent: this.#sent });
  }

  /** After a break of the line, whose last moments swallow messages. */
  repeatUnconfirmed(): void {
    this.#resend(this.#confirmed + 1);
  }

  receive(message: StepMessage): void {
    if (message.t === 'in') {
      if (message.n >= this.#next) this.#buffer.set(message.n, message);
      this.#drain();
    } else if (message.t === 'have') {
      this.#confirmed = Math.max(this.#confirmed, Math.min(message.n, this.#sent));
      if (this.#ready) this.#catchUp(message.u);
      this.#resend(message.n + 1);
      if ((message.sent ?? 0) >= this.#next) this.around.send({ t: 'need', from: this.#next });
    } else if (message.t === 'need') this.#resend(message.from);
    else if (message.t === 'undo') this.#hearQuestion(message);
    else this.#hearAnswer(message);
  }

  #resend(from: number): void {
    for (const message of this.#kept) if (message.n >= from) this.around.send(message);
  }

  #drain(): void {
    if (!this.#ready) return;
    for (let message = this.#take(); message; message = this.#take()) {
      this.#catchUp(message.u);
      // The peer has thrown without my undo: its refusal is on its way.
      this.#settle('too late');
      this.around.keep({ ...message, mine: false });
      if (message.msg) this.around.play(message.msg, message.tape);
    }
    if (this.#buffer.size > 0) this.around.send({ t: 'need', from: this.#next });
    this.#answer();
  }

  #take(): InMessage | undefined {
    const message = this.#buffer.get(this.#next);
    if (message) this.#buffer.delete(this.#next++);
    return message;
  }

  #hearQuestion({ no, sent, got }: Partial<UndoQuestion>): void {
    if (no === undefined || sent === undefined || got === undefined) {
      if (this.#stepBack()) this.around.tookBack();
      return;
    }
    this.#asked = { no, sent, got };
    this.#answer();
  }

  /** The same question always gets the same answer, however late or often it arrives. */
  #answer(): void {
    const asked = this.#asked;
    if (!asked || !this.#ready) return;
    this.#catchUp(asked.no - 1);
    const alreadyMade = asked.no <= this.#undone;
    const thrownSince = asked.got < this.#sent || asked.sent < this.#next - 1;
    if (!alreadyMade && !thrownSince && asked.sent >= this.#next) return;
    this.#asked = null;
    const ok = alreadyMade || (!thrownSince && this.#grant());
    this.around.send({ t: 'undone', ok, late: thrownSince, ...asked });
  }

  #grant(): boolean {
    if (!this.#stepBack()) return false;
    this.#undone++;
    // Both may have asked for the same one.
    if (this.#question) this.#settle('undone');
    else this.around.tookBack();
    return true;
  }

  #hearAnswer({ ok, late, no, sent, got }: { ok: boolean; late: boolean } & UndoQuestion): void {
    // The question is repeated until the page is there to act on the answer.
    if (!this.#ready) return;
    if (ok) this.#catchUp(no);
    else if (this.#question?.no === no && this.#question.sent === sent && this.#question.got === got) {
      this.#settle(late ? 'too late' : 'impossible');
    }
  }

  /** The peer makes an undo only with this device or at its request, so a higher count is an answer. */
  #catchUp(undone = 0): void {
    while (this.#undone < undone) {
      this.#undone++;
      this.around.stepBack();
      this.around.keep({ t: 'back' });
      this.#settle('undone');
    }
  }

  #stepBack(): boolean {
    const done = this.around.stepBack();
    if (done) this.around.keep({ t: 'back' });
    return done;
  }

  #settle(outcome: UndoOutcome): void {
    if (!this.#question) return;
    this.#question = null;
    this.around.keep({ t: 'answered' });
    this.around.answered(outcome);
  }
}
