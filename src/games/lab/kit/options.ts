/** Whether an option is on, be it a word or a boolean; `usual` holds where it says neither. */
export const isOn = (option: unknown, usual = true): boolean =>
  usual ? option !== 'off' && option !== false : option === 'on' || option === true;
