import { ViewContext } from "toolkit/view_state.ts";
import { type AddressMapViewProps, AddressMapViewState } from "../screens/address/address_map_view.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";

/** The screen over a map that moves at once, unless it glides: then it hasn't come to rest yet. */
export function openMap(props: AddressMapViewProps) {
  const navigator = NavigationUtil.navigatorKey;
  navigator.replaceAll("opener");
  const { entry, closed } = navigator.open("page", "map");
  const state = new AddressMapViewState(new ViewContext(navigator, entry), props);
  let centre = { lat: 0, lng: 0 };
  const glide = (point: typeof centre) => void (centre = point);
  const moveTo = (point: typeof centre) => {
    glide(point);
    state.onCameraIdle();
  };
  const starting = state.initState();
  state.onMapCreated({ centre: () => centre, animateTo: moveTo });
  return { state, starting, closed, glide, drag: moveTo };
}
