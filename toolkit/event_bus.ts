type EventClass<E> = abstract new (...values: any[]) => E;

/**
 * A broadcast of event objects by class. Listeners hear of an event in a later microtask, in the order
 * of firing; what the sender changes after firing, in the same turn, they already see.
 */
export class EventBus {
  private listeners = new Set<{ type: EventClass<unknown>; hear: (event: never) => void }>();
  private closed = false;

  fire(event: object): void {
    if (this.closed) return;
    queueMicrotask(() => {
      for (const listener of [...this.listeners]) {
        if (event instanceof listener.type && this.listeners.has(listener)) {
          try {
            listener.hear(event as never);
          } catch (error) {
            // One listener's fault must not keep the event from the others.
            reportError(error);
          }
        }
      }
    });
  }

  /** Gives the way to unsubscribe. */
  on<E>(type: EventClass<E>, hear: (event: E) => void): () => void {
    const listener = { type, hear: hear as (event: never) => void };
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  close(): void {
    this.closed = true;
    this.listeners.clear();
  }
}
