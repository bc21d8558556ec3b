import { classes } from './classes';

interface ToolProps {
  id?: string;
  label: string;
  look?: string | false;
  /** The remote's Back presses it. */
  closes?: boolean;
  /** The remote's ring begins on it. */
  main?: boolean;
  onClick(): void;
}

/** One of a game page's small buttons, such as UNDO. */
export function Tool({ id, label, look, closes, main, onClick }: ToolProps) {
  return (
    <button
      id={id}
      type="button"
      class={classes('pl-tool', look)}
      data-main={main}
      data-close={closes}
      onClick={onClick}
    >
      {label}
    </button>
  );
}
