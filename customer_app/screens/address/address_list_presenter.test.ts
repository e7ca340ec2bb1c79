import { afterAll, expect, test, vi } from "vitest";
import { type FailureKind, type HttpReply, TransportFailure, wrapTransport } from "toolkit/http.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { AddressListPresenter } from "./address_list_presenter.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const refusal = { status: 412, statusMessage: "Precondition Failed", body: { message: "An order is on its way there." } };

test.each<[FailureKind, string, HttpReply?]>([
  ["offline", "Check your internet connection"],
  ["socket", "An Error Has Occurred!"],
  ["reply", refusal.body.message, refusal],
])("an address that isn't deleted stays, and the customer hears why if it can be mended: %s", async (kind, message, answer) => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
  const view = { onAddressDeleted: vi.fn(), onAddressDeleteError: vi.fn() };
  const navigator = NavigationUtil.navigatorKey;
  const presenter = new AddressListPresenter(view, new ViewContext(navigator, navigator.open("page", null).entry));
  const { addresses = [] } = await marketplace.get(`/marketplace/v2/customers/${nusrat.id}/delivery-addresses?remember_token=${nusrat.rememberToken}`);
  const undo = wrapTransport((inner) => (request) => {
    return request.method === "DELETE" ? Promise.reject(new TransportFailure(kind, request, answer)) : inner(request);
  });
  await presenter.deleteAddresses(addresses[0].id);
  undo();
  expect(view.onAddressDeleteError).toHaveBeenCalledWith(message);
  expect(view.onAddressDeleted).not.toHaveBeenCalled();
});
