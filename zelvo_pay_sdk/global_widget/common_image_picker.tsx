import { useEntry } from "toolkit/navigator_view.tsx";
import { chooseFromGallery, type PickedFile, takePhoto } from "toolkit/pictures.ts";
import { Button } from "toolkit/ui/button.tsx";
import { later } from "toolkit/ui/later.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { ZPayGlobalController } from "../global/global_controller.tsx";
import { find } from "../global_binding/shared.ts";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { CameraIcon, GalleryIcon } from "./icons.tsx";

const CropScreen = later(() => import("./crop_screen.tsx").then((file) => file.CropScreen));

/** Photos of papers and people: taken or chosen, then cut to what matters. */
export class CommonImagePicker {
  /**
   * Nothing when the customer turns back on the way. `use` is what the picture shows, such as "ID card front": a photo that
   * outlives the app is for the same wallet and use alone.
   */
  static async showImagePicker(use: string): Promise<File | undefined> {
    const photograph = () => takePhoto(`${find(ZPayGlobalController).sourceWallet} ${use}`);
    const chosen = await ZPayNavigationUtil.navigatorKey.show("sheet", <SourceSheet photograph={photograph} />);
    const pick = chosen as typeof chooseFromGallery | undefined;
    if (!pick) return undefined;
    const picked = await pick().catch((): PickedFile | undefined => void ZPayToastHelper.showError("The camera can't be used"));
    return picked && CommonImagePicker.cropTheChosenImage(picked);
  }

  static async cropTheChosenImage(picture: PickedFile): Promise<File | undefined> {
    return (await ZPayNavigationUtil.navigatorKey.push(<CropScreen picture={picture} />)) as File | undefined;
  }
}

function SourceSheet({ photograph }: { photograph: typeof chooseFromGallery }) {
  const { navigator, entry } = useEntry();
  return (
    <SheetFrame title="Add a picture">
      <div className="grid grid-cols-2 gap-3 p-4">
        <Button kind="outlined" icon={<CameraIcon />} onTap={() => navigator.close(entry, photograph)}>
          Camera
        </Button>
        <Button kind="outlined" icon={<GalleryIcon />} onTap={() => navigator.close(entry, chooseFromGallery)}>
          Gallery
        </Button>
      </div>
    </SheetFrame>
  );
}
