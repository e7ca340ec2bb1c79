import { useEffect } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import picture from "../assets/images/location_unavailable.png";
import { LandingView } from "../screens/screens.tsx";
import { EventsTracker } from "../utils/events/events_tracker.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { OutlinedButton } from "./outlined_button.tsx";

interface UnAvailableServiceProps {
  /** The screen that shows it, such as "ServiceListView". */
  source: string;
  categoryName?: string;
  categoryId?: number;
}

async function report(categoryId: number, categoryName: string): Promise<void> {
  if (!(await SharedPreference.getValue("user_id"))) return;
  EventsTracker.setLogForServiceUnavailablePopUpShow({
    secondary_category_id: categoryId,
    secondary_category_name: categoryName,
  });
}

export function UnAvailableService({ source, categoryName = "", categoryId = -999 }: UnAvailableServiceProps) {
  const { navigator } = useEntry();
  useEffect(() => {
    void report(categoryId, categoryName);
  }, [categoryId, categoryName]);
  return (
    <div className="flex h-full flex-col items-center justify-center bg-white px-8 text-center">
      <img src={picture} alt="" width={250} height={250} />
      <h2 className="mt-4 font-semibold text-black">Unavailable Service</h2>
      <p className="mt-2 mb-6 text-sm/[1.8] text-[#606268]">
        This service is currently unavailable at your location. Check the other available services at your location
      </p>
      <OutlinedButton
        text="Browse All Services"
        onTap={() => void navigator.replaceAll(<LandingView fromScreen={source} />, { transition: "slide" })}
      />
    </div>
  );
}
