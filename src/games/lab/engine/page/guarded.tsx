import { Component, type ComponentChildren } from 'preact';

interface GuardedProps {
  draw(): ComponentChildren;
  onError(error: unknown): void;
}

const Drawing = ({ draw }: Pick<GuardedProps, 'draw'>) => draw();

/** Draws a game's own markup. When that fails, the rest of the page stays, and the next redraw tries again. */
export class Guarded extends Component<GuardedProps, { failed?: GuardedProps['draw'] }> {
  override componentDidCatch(error: unknown): void {
    this.props.onError(error);
    this.setState({ failed: this.props.draw });
  }

  override render() {
    return this.state.failed === this.props.draw ? null : <Drawing draw={this.props.draw} />;
  }
}
