/*
 * Asks the marketplace for what a trip in a car with a driver needs, from the settings, area and
 * times to the cars, and places the order. The reads go out without a customer; only the order
 * runs through `asCustomer`. Settings, area and times that are missing from an otherwise good
 * reply make it a refusal, so callers needn't check for them again.
 */
import { CarHomeSettingsResponse } from "../models/car_rental_responses/car_home_settings_response.ts";
import { CarRentalOrder, CarRentalOrderResponse } from "../models/car_rental_responses/car_rental_order.ts";
import { CarRentalTimeResponse } from "../models/car_rental_responses/car_rental_time_response.ts";
import { CarSelectResponse } from "../models/car_rental_responses/car_select_response.ts";
import { ThanaResponse } from "../models/car_rental_responses/thana_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { type Place, placeTexts } from "../utils/networking/place.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { asCustomer, ask, read, refusal, type Reply } from "./reply.ts";

/** The marketplace calls for cars with a driver. */
export class CarRentalRepository {
  async getCarRentalHomeSettings(): Promise<Reply<CarHomeSettingsResponse>> {
    const reply = await ask(CarHomeSettingsResponse, ApiClient.get(UrlUtils.carRentalHomeSettings()));
    return reply.ok && !reply.data.settings ? refusal("No Data Found!") : reply;
  }

  /** The area that a point lies in. */
  async getThana(place: Place): Promise<Reply<ThanaResponse>> {
    const reply = await ask(ThanaResponse, ApiClient.get(UrlUtils.getThana, placeTexts(place)));
    return reply.ok && !reply.data.thana ? refusal(reply.data.message) : reply;
  }

  /** At least one, or it is a refusal. */
  async getCarRentalTimes({ categoryId }: { categoryId: number }): Promise<Reply<CarRentalTimeResponse>> {
    const reply = await ask(CarRentalTimeResponse, ApiClient.get(UrlUtils.getCarRentalTimes, { for: "app", category: categoryId }));
    // A missing list and an empty one are treated alike.
    return reply.ok && !reply.data.times?.length ? refusal(reply.data.message) : reply;
  }

  /** Code 200 comes with the cars. Those from 700 on are answers, too: they say which other route fits the trip, or none. */
  async getSelectedCars(trip: Place & { services: string }): Promise<Reply<CarSelectResponse>> {
    const query = { ...placeTexts(trip), services: trip.services };
    // `read` in place of `ask` leaves the code to be judged here, where more than 200 counts as an
    // answer.
    const reply = await read(CarSelectResponse, ApiClient.get(UrlUtils.carSelect, query));
    if (!reply.ok) return reply;
    // A reply without a code counts as 500 and is refused. With a message, 200 and 700 pass and
    // 404 doesn't; without one, even 200 is refused.
    const { code = 500, message } = reply.data;
    return message !== undefined && (code === 200 || code >= 700) ? reply : refusal(message, code);
  }

  placeOrder(order: Omit<CarRentalOrder, "rememberToken">): Promise<Reply<CarRentalOrderResponse>> {
    return asCustomer(({ id, token }) => {
      // The token is added here because the caller's order type leaves it out.
      const body = CarRentalOrder.toJson({ ...order, rememberToken: token });
      return ask(CarRentalOrderResponse, ApiClient.post(UrlUtils.placeCarRentalOrder(id), undefined, body));
    });
  }
}
