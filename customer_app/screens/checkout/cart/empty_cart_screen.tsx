import { Button } from "toolkit/ui/button.tsx";
import picture from "../../../assets/images/empty_cart.svg";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { CategoryGroupView } from "../../screens.tsx";

export function EmptyCartScreen() {
  const goToAllServices = () =>
    void NavigationUtil.goToNextScreen(<CategoryGroupView isCategoryGroup={false} source="checkout" masterCatId={-999} />, {
      routeName: "category-group",
    });
  return (
    <div className="flex h-full flex-col items-center justify-center px-8 pb-14 text-center">
      <img src={picture} alt="" width={160} height={160} />
      <h2 className="mt-6 text-lg font-semibold text-ink">Your cart is empty</h2>
      <p className="mt-2 mb-6 text-sm/[1.5] text-ink-muted">Amongst all the services we have, why leave empty handed?</p>
      <Button kind="outlined" size="medium" onTap={goToAllServices}>
        Browse All Services
      </Button>
    </div>
  );
}
