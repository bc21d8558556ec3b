/** A value that swings into its target, and can be pushed by its velocity. */
export class Spring {
  velocity = 0;

  constructor(
    public value: number,
    private readonly stiffness: number,
    private readonly damping: number,
    public target = value,
  ) {}

  /** There at once, and still. */
  rest(value = this.target): void {
    this.value = this.target = value;
    this.velocity = 0;
  }

  step(dt: number): void {
    this.velocity += (this.target - this.value) * this.stiffness * dt;
    this.velocity *= Math.exp(-this.damping * dt);
    this.value += this.velocity * dt;
  }
}
