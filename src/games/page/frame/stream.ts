import { draw, type Random } from '../../../common/random';

/** A page's random picks. Online they depend on nothing but the shared seed and how many came before. */
export class Stream {
  /** Null until the first shared pick. */
  position: number | null = null;

  /** `firstPosition` answers null while there is nobody to agree with. */
  constructor(private readonly firstPosition: () => number | null) {}

  readonly random: Random = () => {
    const from = this.position ?? this.firstPosition();
    if (from === null) return Math.random();
    const { value, seed } = draw(from);
    this.position = seed;
    return value;
  };
}
