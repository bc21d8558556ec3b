import { type ComponentChild, render } from 'preact';

/** Draws a screen in a root of its own at the end of the page. Answers a function that takes it away again. */
export function mount(screen: ComponentChild): () => void {
  const root = document.body.appendChild(document.createElement('div'));
  render(screen, root);
  return () => {
    render(null, root);
    root.remove();
  };
}
