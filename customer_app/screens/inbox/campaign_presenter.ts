import type { Campaign } from "../../models/campaign_response.ts";
import { InboxRepository } from "../../repository/inbox_repository.ts";
import { ProductRepository } from "../../repository/product_repository.ts";
import { picked, type Reply, success } from "../../repository/reply.ts";
import { LocationUtil } from "../../utils/location_util.ts";

export class CampaignPresenter {
  private readonly repository = new InboxRepository();

  /** Campaigns differ from place to place: without a chosen one the default place counts from now on. */
  async getCampaigns(): Promise<Reply<Campaign[]>> {
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const reply = await this.repository.getCampaigns({ latitude: latitude ?? 0, longitude: longitude ?? 0 });
    return reply.ok ? success(reply.data.campaigns ?? []) : reply;
  }

  /** A campaign names only the service, which opens in its category. */
  async getCategoryId(serviceId: number): Promise<Reply<number | undefined>> {
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const reply = await new ProductRepository().getServiceDetail({ serviceId, latitude: latitude!, longitude: longitude! });
    return picked(reply, ({ service }) => service?.category_id ?? service?.category?.id);
  }
}
