// Online play at the service: usernames, online friends and results.
import { textOf } from '../../src/common/fields';
import type { OnlineResult } from '../../src/service/online-profile';

interface Player {
  id: string;
  name: string;
}

interface Row extends Player {
  username: string;
  avg: number;
}

/**
 * Small letters only, so `post` lowers a name before it is tested and stored.
 */
const VALID = /^[a-z0-9_.]{3,20}$/;

export class OnlineDesk {
  /** By player id. */
  readonly usernames = new Map<string, string>();
  readonly results: (OnlineResult & { player: string })[] = [];
  readonly #friends = new Map<string, Set<string>>();

  /**
   * Both come from the owner of the desk, which spares this module an import back from the one
   * that creates it. `refuse` has to throw, as `post` relies on going no further.
   */
  constructor(
    private readonly row: (id: string) => Omit<Row, 'username'>,
    private readonly refuse: (status: number, text: string) => never,
  ) {}

  befriend(id: string, friend: string): void {
    // One way, as with the friends of the account: the other player's set is left alone.
    this.#friendsOf(id).add(friend);
  }

  unfriend(id: string, friend: string): void {
    this.#friendsOf(id).delete(friend);
  }

  get(me: Player, { check, q }: Record<string, unknown>): object {
    // A request is a check, a search or, with neither field, the player's own profile, looked for
    // in that order.
    if (check !== undefined) {
      const reason = this.#whyNot(me.id, textOf(check));
      return reason ? { available: false, reason } : { available: true };
    }
    if (q !== undefined) {
      const wanted = textOf(q).toLowerCase();
      // Finds whole usernames only, not beginnings or parts of them.
      const found = [...this.usernames].filter(([, username]) => username === wanted).map(([id]) => id);
      return { players: found.map((id) => ({ ...this.#person(id), friend: this.#friendsOf(me.id).has(id) })) };
    }
    // A result belongs to the player who sent it, so a match reported by both sides counts once
    // for each.
    const mine = this.results.filter(({ player }) => player === me.id);
    const online = {
      games: mine.length,
      wins: mine.filter(({ won }) => won).length,
      darts: mine.reduce((total, { darts }) => total + darts, 0),
    };
    return {
      me: { ...me, username: this.usernames.get(me.id) ?? null, online },
      friends: [...this.#friendsOf(me.id)].map((id) => this.#person(id)),
    };
  }

  post(me: Player, fields: Record<string, unknown>): object {
    if (fields.action === 'username') {
      const username = textOf(fields.username).toLowerCase();
      const reason = this.#whyNot(me.id, username);
      if (reason) this.refuse(400, reason);
      // Replaces the player's earlier username, which is then free for others.
      this.usernames.set(me.id, username);
      return { username };
    }
    if (fields.action === 'friend') this.befriend(me.id, textOf(fields.friend_id));
    else if (fields.action === 'result') this.results.push({ ...(fields as unknown as OnlineResult), player: me.id });
    else this.refuse(400, 'No such action.');
    return {};
  }

  #friendsOf(id: string): Set<string> {
    // The new set is stored at once, or what `befriend` adds to it would be lost.
    const friends = this.#friends.get(id) ?? new Set();
    this.#friends.set(id, friends);
    return friends;
  }

  #person(id: string): Row {
    return { ...this.row(id), username: this.usernames.get(id) ?? '' };
  }

  #whyNot(id: string, username: string): string | null {
    if (!VALID.test(username)) return 'Use 3 to 20 letters, numbers, _ or .';
    // A player's own name does not count as taken, so saving it again succeeds.
    const taken = [...this.usernames].some(([owner, name]) => name === username && owner !== id);
    return taken ? `@${username} is taken` : null;
  }
}
