import { CommonPostResponse } from "../models/common_post_response.ts";
import type { InfoCallLists } from "../models/request_response.ts";
import { type Locations, ServiceRequestLocationResponse } from "../models/service_request_location_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { session } from "../utils/session.ts";
import { makeOnce } from "./make_once.ts";
import { OrderRepository } from "./order_repository.ts";
import { ask, picked, type Reply } from "./reply.ts";

interface ServiceRequest {
  area: Locations | undefined;
  mobile: string;
  serviceName: string;
}

/** Asking to be called about a service. Guests may, too. */
export class ServiceRequestRepository {
  getLocations(): Promise<Reply<ServiceRequestLocationResponse>> {
    return ask(ServiceRequestLocationResponse, ApiClient.get(UrlUtils.serviceRequestLocations));
  }

  /**
   * For customers, known not to have arrived is a refusal; after any other failure the same call finds out. The
   * requests of guests can't be read.
   */
  async serviceRequestSubmit({ area, mobile, serviceName }: ServiceRequest): Promise<Reply<CommonPostResponse>> {
    const body = { location_id: area?.id, mobile, service_name: serviceName };
    const send = () => ask(CommonPostResponse, ApiClient.post(UrlUtils.infoCall, undefined, body));
    const customer = await session();
    if (!customer) return send();
    const isSame = ({ status = "Open", service_name = "", address = "" }: InfoCallLists) =>
      status === "Open" && service_name.trim() === serviceName.trim() && address.includes(area?.name ?? "");
    return makeOnce({
      id: `service request of ${customer.id}`,
      send,
      find: async () =>
        picked(await new OrderRepository().getRequests(), ({ info_call_lists: requests }) =>
          requests?.some(isSame) ? CommonPostResponse.fromJson({ code: 200 }) : undefined,
        ),
      failure: "Your request wasn’t sent",
    });
  }
}
