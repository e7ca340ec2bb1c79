import type { LocationModel } from "../../models/location_model.ts";
import { InboxRepository } from "../../repository/inbox_repository.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";
import type { CampaignInterface } from "./campaign_interface.ts";

export class CampaignPresenter {
  private readonly view: CampaignInterface;
  private readonly repository = new InboxRepository();

  constructor(view: CampaignInterface) {
    this.view = view;
  }

  async getCampaigns(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    const { latitude, longitude } = await this.checkLocation();
    const { data } = await this.repository.getCampaigns({ latitude: latitude ?? 0, longitude: longitude ?? 0 });
    if (data?.campaigns?.length) this.view.onCampaignSuccess(data.campaigns);
    else this.view.onCampaignError();
  }

  /** Campaigns differ from place to place: without a chosen one the default place counts from now on. */
  checkLocation(): Promise<LocationModel> {
    return LocationUtil.checkLocation();
  }
}
