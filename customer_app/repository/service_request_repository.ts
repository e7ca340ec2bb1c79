import { CommonPostResponse } from "../models/common_post_response.ts";
import type { InfoCallLists } from "../models/request_response.ts";
import { type Locations, ServiceRequestLocationResponse } from "../models/service_request_location_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { signedIn } from "../utils/signed_in.ts";
import { answerIfMade, makeOnce } from "./make_once.ts";
import { OrderRepository } from "./order_repository.ts";
import { ask, listOf, type Reply } from "./reply.ts";

interface ServiceRequest {
  area: Locations | undefined;
  mobile: string;
  serviceName: string;
  /** What the customer had asked for before: `requestsSoFar`. */
  earlier?: readonly string[];
}

/** Asking to be called about a service. Guests may, too. */
export class ServiceRequestRepository {
  getLocations(): Promise<Reply<ServiceRequestLocationResponse>> {
    return ask(ServiceRequestLocationResponse, ApiClient.get(UrlUtils.serviceRequestLocations));
  }

  /** The ids. Nothing when they can't be read. */
  async requestsSoFar(): Promise<string[] | undefined> {
    const requests = await requestsNow();
    return requests.ok ? requests.data.map(({ id }) => String(id)) : undefined;
  }

  /**
   * For customers, known not to have arrived is a refusal; after any other failure the same call finds out. The
   * requests of guests can't be read.
   */
  async serviceRequestSubmit({ area, mobile, serviceName, earlier }: ServiceRequest): Promise<Reply<CommonPostResponse>> {
    const body = { location_id: area?.id, mobile, service_name: serviceName };
    const send = () => ask(CommonPostResponse, ApiClient.post(UrlUtils.infoCall, undefined, body));
    const customer = await signedIn();
    if (!customer) return send();
    const fits = ({ service_name = "", address = "" }: InfoCallLists) =>
      service_name.trim() === serviceName.trim() && address.includes(area?.name ?? "");
    return makeOnce({
      id: `service request of ${customer.id}`,
      wish: body,
      earlier,
      send,
      find: async (before) => {
        const requests = await requestsNow();
        if (!requests.ok) return requests;
        return answerIfMade(CommonPostResponse.fromJson({ code: 200 }), { items: requests.data, earlier: before, fits });
      },
      failure: "Your request wasn’t sent",
    });
  }
}

const requestsNow = async () => listOf(await new OrderRepository().getRequests(), (data) => data.info_call_lists);
