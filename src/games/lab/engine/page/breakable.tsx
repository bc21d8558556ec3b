import { type ComponentChildren, cloneElement, isValidElement } from 'preact';
import { hyphenated } from '../../../../common/names';

/** A label whose long words break between their syllables, and only where a line of their own is too short for them. */
export function breakable(label: ComponentChildren): ComponentChildren {
  if (typeof label === 'string') {
    const parts = label.split(/(\S*\p{L}{8,}\S*)/u);
    return parts.map((part, index) => (index % 2 ? <span class="lk-word">{hyphenated(part)}</span> : part));
  }
  if (Array.isArray(label)) return label.map(breakable);
  return isValidElement(label) ? cloneElement(label, null, breakable(label.props.children)) : label;
}
