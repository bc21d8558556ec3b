import { useEffect, useReducer } from 'preact/hooks';
import { thrower } from '../router/router';

const LOOK_MS = 400;

/** The thrower's first name. A game passes the turn on without a message too (a new leg), so this keeps looking. */
export function useThrower(): string {
  const name = thrower();
  const [, redraw] = useReducer<number, void>((count) => count + 1, 0);
  useEffect(() => {
    const looking = setInterval(() => thrower() !== name && redraw(), LOOK_MS);
    return () => clearInterval(looking);
  }, [name]);
  return name;
}
