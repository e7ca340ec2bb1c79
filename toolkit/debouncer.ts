/** Of a burst of actions only the last one runs, half a second after it was given. */
export class Debouncer {
  private timer: ReturnType<typeof setTimeout> | undefined;

  run(action: () => void): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(action, 500);
  }

  cancel(): void {
    clearTimeout(this.timer);
  }
}
