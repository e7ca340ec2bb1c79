import { EventBus } from "toolkit/event_bus.ts";

/** The app's one broadcast bus: screens that don't know each other keep in step through it. */
export class EventBusUtils {
  private static bus: EventBus | undefined;

  static getInstance(): EventBus {
    return (EventBusUtils.bus ??= new EventBus());
  }
}

/** An event that asks for something. Listeners act only when it is true. */
export abstract class RequestEvent {
  readonly isTrue: boolean;

  constructor(isTrue = true) {
    this.isTrue = isTrue;
  }
}

/** The home screen must reload everything. */
export class HomeRefresh extends RequestEvent {}
/** The checkout screen must read its data again. */
export class CheckoutRefresh extends RequestEvent {}
/** The promotions offered for the cart must be checked again. */
export class PromoListRefresh extends RequestEvent {}
/** A guest has signed in. */
export class GuestLoginInfo extends RequestEvent {}
/** Whether the home screen's sliders may slide by themselves. */
export class SliderOffManage extends RequestEvent {}

/** The credit has changed: its page must load again. */
export class ZelvoCreditHomeRefresh extends RequestEvent {}

/** The cart totals were computed anew. */
export class TotalPriceUpdate {}

export type CartChangeType = "add" | "remove";

/** The selected cart lines changed. */
export class OnCartChange {
  readonly type: CartChangeType;

  constructor(type: CartChangeType) {
    this.type = type;
  }
}

/** The order's screen must load it again; or another one, when it names one. */
export class OrderDetailsRefresh extends RequestEvent {
  readonly jobId: number | undefined;

  constructor(isTrue = true, jobId?: number) {
    super(isTrue);
    this.jobId = jobId;
  }
}
