/** For a field's `onFocus`: what is typed replaces its text. */
export function selectAll({ currentTarget: field }: { currentTarget: HTMLInputElement }): void {
  const text = field.value;
  field.select();
  // WebKit drops the selection as the finger lifts. A press that begins later only places the cursor.
  const tap = new AbortController();
  const only = { once: true, signal: tap.signal };
  field.addEventListener('click', () => setTimeout(() => field.value === text && field.select()), only);
  field.addEventListener('mousedown', () => tap.abort(), only);
}
