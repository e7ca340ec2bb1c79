import { CommonPostResponse } from "../models/common_post_response.ts";
import { ServiceRequestLocationResponse } from "../models/service_request_location_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { ask, type Reply } from "./reply.ts";

interface ServiceRequest {
  locationId: number | undefined;
  mobile: string;
  serviceName: string;
}

/** Asking to be called about a service. Guests may, too. */
export class ServiceRequestRepository {
  getLocations(): Promise<Reply<ServiceRequestLocationResponse>> {
    return ask(ServiceRequestLocationResponse, ApiClient.get(UrlUtils.serviceRequestLocations));
  }

  serviceRequestSubmit({ locationId, mobile, serviceName }: ServiceRequest): Promise<Reply<CommonPostResponse>> {
    const body = { location_id: locationId, mobile, service_name: serviceName };
    return ask(CommonPostResponse, ApiClient.post(UrlUtils.infoCall, undefined, body));
  }
}
