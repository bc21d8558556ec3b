// Keeps two copies of one game in step: every input arrives once and in order, and an undo is agreed before it is made.
import { appended } from '../common/lists';
import type { GameInput } from '../contract/messages';

const KEPT = 400;

/** One input of its sender's, `n` counting from 1. `u` is how many undos came before it. */
export interface InMessage {
  t: 'in';
  n: number;
  /** Null when it arrived malformed. */
  msg: GameInput | null;
  tape: number[] | null;
  u?: number;
}

/** The `no`th undo of this game, asked for when the asker had sent and got that many inputs. */
export interface UndoQuestion {
  no: number;
  sent: number;
  got: number;
}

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
  /** Takes back the game's last step; false when the game can't. */
  stepBack(): boolean;
}

export interface Around extends Page {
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

  /** `agrees`: the peer's app answers questions. An older one just undoes. */
  constructor(
    private readonly around: Around,
    private readonly agrees: boolean,
  ) {}

  /** The page has started: what came meanwhile is played. */
  start(): void {
    this.#ready = true;
    this.#drain();
  }

  get ready(): boolean {
    return this.#ready;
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
    this.around.send(message);
  }

  undo(): void {
    if (!this.agrees) {
      this.around.send({ t: 'undo' });
      this.around.answered(this.around.stepBack() ? 'undone' : 'impossible');
    } else if (!this.#question) {
      this.#question = { no: this.#undone + 1, sent: this.#sent, got: this.#next - 1 };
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
      if (this.around.stepBack()) this.around.tookBack();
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
    if (!this.around.stepBack()) return false;
    this.#undone++;
    // Both may have asked for the same one.
    if (this.#question) this.#settle('undone');
    else this.around.tookBack();
    return true;
  }

  #hearAnswer({ ok, late, no, sent, got }: { ok: boolean; late: boolean } & UndoQuestion): void {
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
      this.#settle('undone');
    }
  }

  #settle(outcome: UndoOutcome): void {
    if (!this.#question) return;
    this.#question = null;
    this.around.answered(outcome);
  }
}
