/*
 * Shows a notice about an update and carries out the answer. Updating opens the store, then closes
 * the notice and, unless it is critical, ends the app; declining only closes it.
 */
import { exitApp } from "toolkit/app_life.ts";
import { launch } from "toolkit/launcher.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import type { AppUpdateData } from "../models/app_version_check_response.ts";
import { Config } from "../utils/config.ts";
import { ImageViewerUtil } from "./image_viewer_util.tsx";

/**
 * A critical notice has no button to decline, which leaves the update as its only one.
 */
export function UpdateNotice({ data, isCritical }: { data: AppUpdateData; isCritical: boolean }) {
  const { navigator, entry } = useEntry();
  const close = () => navigator.close(entry);
  const update = async () => {
    // Closing first would end the app before the store has heard of it.
    await launch(Config.storeUrl).catch(() => {});
    // Reached even when the store can't be opened, because a failed launch is swallowed above.
    close();
    if (!isCritical) await exitApp();
  };
  // The picture is left out without a link, and a long body is cut after five lines.
  return (
    <section className="mx-6 w-[min(327px,calc(100vw-48px))] overflow-hidden rounded-2xl bg-white p-4">
      {data.imageLink && (
        <div className="mb-4 h-[200px] overflow-hidden rounded-xl">
          {ImageViewerUtil.showNetworkImage(data.imageLink, "100%", 200)}
        </div>
      )}
      <h2 className="text-base font-semibold text-ink">{data.title}</h2>
      <p className="mt-2 line-clamp-5 text-xs leading-[1.6] text-ink-soft">{data.body}</p>
      <div className="mt-6 flex justify-end gap-3 text-sm font-semibold">
        {!isCritical && (
          <Button kind="outlined" size="medium" onTap={close}>
            Not Now
          </Button>
        )}
        <Button size="medium" onTap={update}>
          {isCritical ? "Update Now" : "Update"}
        </Button>
      </div>
    </section>
  );
}
