/*
 * Keeps service requests in memory for one world and lists a customer's own in the shape of a
 * response. The constructor fills in three earlier ones; later ones are appended as "Open" with a
 * new id and the world's time. Reading reverses the order of insertion and does not sort by date,
 * so whatever is pushed has to be the newest so far.
 */
import { dateFormat } from "../dhaka.ts";
import type { World } from "../world.ts";
import { nusrat } from "./people.ts";

interface ServiceRequest {
  id: number;
  /** None when the number belongs to nobody. */
  customerId?: number;
  service: string;
  address: string;
  status: string;
  at: Date;
}

const shortDate = dateFormat({ day: "numeric", month: "short", year: "numeric" });

class ServiceRequests {
  private readonly all: ServiceRequest[] = [];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
    // The age counts back from the world's time at construction: 30 days are 2,592,000,000 ms. The
    // dates stay put afterwards.
    const earlier = (id: number, service: string, address: string, status: string, daysAgo: number) =>
      this.all.push({ id, customerId: nusrat.id, service, address, status, at: new Date(world.now().getTime() - daysAgo * 86_400_000) });
    earlier(60_118, "Aquarium cleaning", "Gulshan", "Rejected", 64);
    earlier(60_392, "Curtain washing", "Gulshan", "Converted", 30);
    earlier(60_771, "Piano tuning", "Dhanmondi", "Open", 1);
  }

  /** The latest first. */
  of(customerId: number) {
    const own = this.all.filter((request) => request.customerId === customerId).toReversed();
    return own.map(({ id, service, address, status, at }) => ({
      id,
      code: `R-${id}`,
      service_name: service,
      status,
      formatted_date: shortDate.format(at),
      address,
    }));
  }

  add(request: Pick<ServiceRequest, "customerId" | "service" | "address">): void {
    this.all.push({ ...request, id: this.world.newId(), status: "Open", at: this.world.now() });
  }
}

/** `world.part(serviceRequests)` */
export const serviceRequests = (world: World) => new ServiceRequests(world);
