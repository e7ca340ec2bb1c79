import type { World } from "../world.ts";

/** Money that went, or is going, from one account to another. */
export interface Move {
  id: string;
  at: Date;
  /** A wallet's number, or a name for the world outside: "City Bank", "DPDC". */
  from: string;
  to: string;
  /** Taka. */
  amount: number;
  /** What the payer paid on top. */
  charge: number;
  /** The kind, as the wallet's history knows it: "SEND", "BILL" … */
  keyword: string;
  reference: string;
  /** Money that is pending has left the payer and not arrived. Money of a failed move is back. */
  status: "done" | "pending" | "failed";
}

/** Why money doesn't move. */
export class Refused extends Error {
  readonly code: number;

  constructor(code: number, message: string) {
    super(message);
    this.code = code;
  }
}

const paisa = (taka: number) => Math.round(taka * 100);

/**
 * Where all of the wallet's money is. A balance is what the moves say, so it can't disagree with the history.
 * Both services, the middleware and the older gateway, write here.
 */
export class Ledger {
  readonly moves: Move[] = [];
  /** What becomes of the next moves, for trying out slow and failing banks. Any other is done at once. */
  readonly planned: Move["status"][] = [];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
  }

  /** Moves money, or throws `Refused`. Wallets can't be overdrawn; the world outside has enough. */
  move(order: Pick<Move, "from" | "to" | "amount" | "keyword"> & Partial<Move>): Move {
    const { from, amount, charge = 0 } = order;
    if (!(amount > 0) || paisa(amount) / 100 !== amount) throw new Refused(103, "Please enter a valid amount.");
    if (from === order.to) throw new Refused(104, "You can’t send money to your own wallet.");
    if (isWallet(from) && paisa(this.balanceOf(from)) < paisa(amount) + paisa(charge)) throw new Refused(105, "You don’t have sufficient balance.");
    const id = `TX${this.world.newId()}`;
    const status = order.status ?? this.planned.shift() ?? "done";
    const move: Move = { id, at: this.world.now(), charge, reference: "", ...order, status };
    this.moves.push(move);
    return move;
  }

  byId(id: string): Move | undefined {
    return this.moves.find((move) => move.id === id);
  }

  /** Ends a pending move: the money arrives, or goes back. Others stay as they are. */
  settle(id: string, status: "done" | "failed"): void {
    const move = this.byId(id);
    if (move?.status === "pending") move.status = status;
  }

  balanceOf(account: string): number {
    let sum = 0;
    for (const { from, to, amount, charge, status } of this.moves) {
      if (status !== "failed" && from === account) sum -= paisa(amount) + paisa(charge);
      if (status === "done" && to === account) sum += paisa(amount);
    }
    return sum / 100;
  }

  /** The newest first. */
  movesOf(account: string): Move[] {
    return this.moves.filter(({ from, to }) => from === account || to === account).reverse();
  }
}

export const isWallet = (account: string) => /^8801\d{9}$/.test(account);
