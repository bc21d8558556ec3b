// A stand-in for the makers' service. It keeps everything in memory.
import { randomInt, randomUUID } from 'node:crypto';
import { recordOf, textOf } from '../../src/common/fields';
import type { CompletedRecord } from '../../src/service/complete-record';
import { Coach } from './coach';
import { OnlineDesk } from './online';
import { figures } from './profile';

/**
 * How long an access token lasts. Refresh tokens have no end, but each works only once.
 */
const TOKEN_SECONDS = 3600;
/**
 * Without I, L, O, 0 and 1, which are easily mistaken for one another when a code is typed from a
 * screen.
 */
const CODE_LETTERS = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789';

/**
 * An answer other than success. Whoever calls `answer` turns it into a response with this status;
 * any other error is a bug and should pass through.
 */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    text: string,
  ) {
    super(text);
  }
}

export interface Call {
  method: string;
  path: string;
  /** The JSON body of a POST, the query of a GET. */
  fields: Record<string, unknown>;
  /**
   * Empty when the request carries none. Posting a game then counts as a guest's, while calls that
   * need a player are refused.
   */
  token: string;
}

interface Member {
  id: string;
  name: string;
  email: string;
  friends: Set<Member>;
  coach: Coach;
}

/**
 * Returns `never`, so it can stand to the right of `??` and leave the value on the left free of
 * undefined.
 */
function refuse(status: number, text: string): never {
  throw new Refusal(status, text);
}

/**
 * `randomInt` leaves out its upper bound, so the index stays within the letters.
 */
const randomText = (letters: string, length: number): string =>
  Array.from({ length }, () => letters[randomInt(letters.length)]).join('');

const identityOf = ({ id, name }: Member) => ({ id, name });
const playerOf = ({ id, name }: Member) => ({ id, name, handle: id.slice(0, 5).toUpperCase() });

export class Endpoints {
  /** Every accepted game, once each. */
  readonly records: CompletedRecord[] = [];
  /** With whose token each of them came, by the game's id. A guest's comes with none. */
  readonly senders = new Map<string, string | null>();
  /** Devices may have another time. */
  now = (): number => Date.now();
  /** The code last mailed to each address. */
  readonly mail = new Map<string, string>();
  /** By short code: the game it is for (none for a sign-in) and who has confirmed it. */
  readonly phoneCodes = new Map<string, { game: string | null; members: Set<Member> }>();
  /** What venue tablets are told to do with their next report. */
  readonly kioskCommands: object[] = [];
  /** Who may score by camera. */
  cameraFor: 'everyone' | 'team' | 'off' = 'everyone';
  /** The camera team's members, by their ids, and the photos they have sent. */
  readonly cameraTeam = new Map<string, 'capture' | 'both' | 'watch'>();
  readonly photos: { by: string; image: unknown; meta: Record<string, unknown> }[] = [];
  /**
   * The callback runs only when the desk needs a row, long after `#members` below has been set up,
   * and works the average out afresh from the games accepted so far.
   */
  readonly online = new OnlineDesk((id) => {
    const { name } = this.#byId(id);
    return { id, name, avg: figures(this.records, id).stats.three_dart_avg };
  }, refuse);
  readonly #members: Member[] = [];
  readonly #accessTokens = new Map<string, { member: Member; until: number }>();
  readonly #refreshTokens = new Map<string, Member>();

  constructor(private readonly onMail?: (email: string, code: string) => void) {}

  /** Signs in, and up where the address is new. Answers what the app stores as the account. */
  signIn(email: string, name: string) {
    // The name matters only for a new address; a known member keeps the old one. Each sign-in
    // opens a further session and leaves the earlier ones valid.
    const known = this.#byEmail(email);
    const member = known ?? { id: randomUUID(), name, email, friends: new Set(), coach: new Coach() };
    if (!known) this.#members.push(member);
    return { email, player: playerOf(member), session: this.#session(member) };
  }

  /** What the join page does once its player has signed in. */
  confirm(typedCode: string, token: string): { game: string | null } {
    // Forgives small letters and a blank for the hyphen: " ab2 cd3" becomes "AB2-CD3".
    const code = typedCode.trim().toUpperCase().replace(' ', '-');
    const opened = this.phoneCodes.get(code) ?? refuse(404, 'That code has run out. Check the tablet for a new one.');
    // Several players can confirm one code, and the same player twice still counts once. A token
    // that is refused throws before anything is added.
    opened.members.add(this.#bearer(token));
    return { game: opened.game };
  }

  /** `origin` is where the join page lives. */
  answer({ method, path, fields, token }: Call, origin: string): object {
    const text = (name: string) => textOf(fields[name]);
    // Undefined means that there is no such code, an empty set that nobody has confirmed it yet.
    // The cases below depend on the difference.
    const confirmed = () => this.phoneCodes.get(text('code'))?.members;
    switch (`${method} ${path}`) {
      case 'POST /auth':
        return this.#auth(text);
      case 'GET /player': {
        const member = this.#byId(text('id'));
        return { player: playerOf(member), ...figures(this.records, member.id) };
      }
      case 'GET /friends':
        return { friends: [...this.#bearer(token).friends].map((friend) => this.#person(friend, 'id')) };
      case 'POST /friends':
        // One way only: the friend's own list does not change.
        this.#bearer(token).friends.add(this.#byId(text('friend_id')));
        return {};
      case 'POST /session':
        // A token that has run out is refused with 401 and not taken for a guest's, or the game
        // would be accepted under nobody's name.
        return this.#record(fields, token ? this.#bearer(token) : null);
      case 'POST /join':
        return this.#open(origin, text('game_title'));
      case 'GET /join':
        return {
          players: [...(confirmed() ?? refuse(404, 'No such code.'))].map((member) =>
            this.#person(member, 'player_id'),
          ),
        };
      case 'POST /link':
        return this.#open(origin, null);
      case 'GET /link': {
        // Only the first to confirm is signed in, since a link is for one player.
        const [member] = confirmed() ?? [];
        if (!member) return { status: confirmed() ? 'waiting' : 'expired' };
        // The code is spent with this answer; asking again gives `expired`. The tablet gets a
        // session of its own, apart from the one that confirmed.
        this.phoneCodes.delete(text('code'));
        return { status: 'approved', ...this.signIn(member.email, member.name) };
      }
      case 'GET /coach':
        return this.#bearer(token).coach.days();
      case 'POST /coach':
        return this.#bearer(token).coach.answer(fields) ?? refuse(400, 'No such action.');
      case 'GET /online':
        return this.online.get(identityOf(this.#bearer(token)), fields);
      case 'POST /online':
        return this.online.post(identityOf(this.#bearer(token)), fields);
      case 'POST /kiosk':
        if (text('action') === 'register') return { venue: { name: 'The Test Arms' } };
        // `splice(0)` hands over the whole list and empties it in place, so each command is
        // delivered once.
        return { commands: this.kioskCommands.splice(0) };
      case 'POST /web':
        return text('action') === 'register' ? { code: randomText(CODE_LETTERS, 4) } : {};
      case 'GET /training': {
        // Answered before any token is looked at, so a guest's device can ask this too.
        if (text('view') === 'config') return { camera: this.cameraFor };
        const role = this.cameraTeam.get(this.#bearer(token).id);
        return { member: !!role, role };
      }
      case 'POST /training':
        this.photos.push({ by: this.#bearer(token).name, image: fields.image, meta: recordOf(fields.meta) });
        return {};
      case 'POST /confirm':
        return this.confirm(text('code'), token);
      default:
        return refuse(404, 'No such endpoint.');
    }
  }

  #auth(text: (field: string) => string): object {
    const email = text('email');
    switch (text('action')) {
      case 'check':
        return { exists: !!this.#byEmail(email) };
      case 'start': {
        // The name is only demanded here, not kept: a new member gets the one sent with `verify`.
        if (!this.#byEmail(email) && !text('name')) refuse(400, 'Add your name to create an account.');
        const code = randomText('0123456789', 6);
        // A new code takes the place of the last one, which stops working.
        this.mail.set(email, code);
        this.onMail?.(email, code);
        return {};
      }
      case 'verify':
        // An address without a code gives undefined, which never equals the text sent, so leaving
        // the code out does not get in.
        if (this.mail.get(email) !== text('code')) refuse(400, 'That code is not right.');
        this.mail.delete(email);
        return this.signIn(email, text('name'));
      case 'venue':
        // The key is made into an address, so the same venue comes back as the same member.
        return this.signIn(`${text('venue_key')}@example.com`, text('name'));
      case 'refresh': {
        const member = this.#refreshTokens.get(text('refresh_token')) ?? refuse(401, 'Signed out.');
        // Each is good for once.
        this.#refreshTokens.delete(text('refresh_token'));
        return { session: this.#session(member) };
      }
      default:
        return refuse(400, 'No such action.');
    }
  }

  #record(fields: object, sender: Member | null): object {
    const record = fields as CompletedRecord;
    if (!record.client_id || !Array.isArray(record.players) || !Array.isArray(record.darts)) refuse(400, 'Not a game.');
    // A game sent again, say because the first answer got lost, is answered like a new one but not
    // stored twice. Its first sender stands.
    if (this.senders.has(record.client_id)) return {};
    this.senders.set(record.client_id, sender?.name ?? null);
    this.records.push(record);
    return {};
  }

  #open(origin: string, game: string | null): object {
    const code = `${randomText(CODE_LETTERS, 3)}-${randomText(CODE_LETTERS, 3)}`;
    this.phoneCodes.set(code, { game, members: new Set() });
    // `&link` tells the join page that the code is for a sign-in and not for a game.
    return { code, url: `${origin}/join?code=${code}${game === null ? '&link' : ''}` };
  }

  #session(member: Member) {
    const [access_token, refresh_token] = [randomUUID(), randomUUID()];
    // Seconds for the app, milliseconds in the map, and both by the service's clock. At 1,000,500
    // ms the token ends at 1000 + 3600 = 4600 s, kept as 4,600,000 ms.
    const expires_at = Math.floor(this.now() / 1000) + TOKEN_SECONDS;
    this.#accessTokens.set(access_token, { member, until: expires_at * 1000 });
    this.#refreshTokens.set(refresh_token, member);
    return { access_token, refresh_token, expires_at };
  }

  /**
   * The lists differ in what they call the id: friends have `id`, players who joined a game
   * `player_id`.
   */
  #person({ id, name }: Member, idField: string): object {
    return { [idField]: id, name, avg: figures(this.records, id).stats.three_dart_avg };
  }

  #byEmail(email: string): Member | undefined {
    return this.#members.find((member) => member.email === email);
  }

  #byId(id: string): Member {
    return this.#members.find((member) => member.id === id) ?? refuse(404, 'No such player.');
  }

  #bearer(token: string): Member {
    // An unknown token falls back to an empty object, so it and one that has run out end in the
    // same 401.
    const { member, until = 0 } = this.#accessTokens.get(token) ?? {};
    return member && until > this.now() ? member : refuse(401, 'Sign in first.');
  }
}
