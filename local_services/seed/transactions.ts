import { randomBytes } from "node:crypto";
import type { World } from "../world.ts";
import type { Customer } from "./people.ts";

export interface Transaction {
  id: string;
  customer: Customer;
  method: string;
  /** As a bill names the method: "bKash". */
  methodName: string;
  amount: number;
  state: "open" | "charged" | "refused" | "paid";
  paidAt?: Date;
  /** The marketplace doesn't know of the money before. */
  heardAt?: Date;
  /** Hands over what was paid for. */
  settle: (transaction: Transaction) => void;
}

/** Payments on their way, and the money that was taken for them. */
export class Transactions {
  private readonly all = new Map<string, Transaction>();
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
  }

  open(payment: Pick<Transaction, "customer" | "method" | "methodName" | "amount" | "settle">): Transaction {
    const transaction: Transaction = { ...payment, id: `T${randomBytes(9).toString("hex").toUpperCase()}`, state: "open" };
    this.all.set(transaction.id, transaction);
    return transaction;
  }

  /** Delivers the notices that are late. */
  hear(): void {
    for (const transaction of this.all.values()) {
      transaction.heardAt = undefined;
      this.settle(transaction);
    }
  }

  byId(id: string | undefined): Transaction | undefined {
    return this.all.get(id ?? "");
  }

  /** Takes the money, once. False when this transaction can't be paid any more. */
  charge(transaction: Transaction): boolean {
    if (transaction.state !== "open") return false;
    transaction.state = "charged";
    return true;
  }

  /** Gives what was paid for, once, however often it is asked. True when the transaction is paid. */
  settle(transaction: Transaction): boolean {
    if (transaction.state === "charged" && !(transaction.heardAt && transaction.heardAt > this.world.now())) {
      transaction.state = "paid";
      transaction.paidAt = this.world.now();
      transaction.settle(transaction);
    }
    return transaction.state === "paid";
  }
}

/** `world.part(transactions)` */
export const transactions = (world: World) => new Transactions(world);
