import { ViewContext } from "toolkit/view_state.ts";
import { type AddressMapViewProps, AddressMapViewState } from "../screens/address/address_map_view.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";

/** The screen over a map that moves at once. */
export function openMap(props: AddressMapViewProps) {
  const navigator = NavigationUtil.navigatorKey;
  navigator.replaceAll("opener");
  const { entry, closed } = navigator.open("page", "map");
  const state = new AddressMapViewState(new ViewContext(navigator, entry), props);
  let centre = { lat: 0, lng: 0 };
  const visibleRegion = () => ({ northEast: centre, southWest: centre });
  const moveTo = (point: typeof centre) => {
    centre = point;
    state.onCameraIdle();
  };
  const starting = state.initState();
  state.onMapCreated({ visibleRegion, animateTo: moveTo });
  return { state, starting, closed, drag: moveTo };
}
