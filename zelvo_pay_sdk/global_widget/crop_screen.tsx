/*
 * Lays a frame over a picked photo and closes its navigator entry with the part inside as a new
 * JPEG file. Loading the image sets the first frame, and until then Done is inactive. The frame is
 * kept in percent, so it doesn't depend on how large the picture appears on the screen; `cutOut`
 * turns it into pixels of the full picture. A picture that fails to load closes the screen without
 * a result.
 */
import "react-image-crop/dist/ReactCrop.css";
import { useEffect, useRef, useState } from "react";
import { centerCrop, makeAspectCrop, type PercentCrop, ReactCrop } from "react-image-crop";
import { useEntry } from "toolkit/navigator_view.tsx";
import type { PickedFile } from "toolkit/pictures.ts";
import { Page } from "toolkit/ui/page.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { NewAppbar } from "./new_appbar.tsx";
import { PrimaryButton } from "./primary_button.tsx";

/**
 * `undefined` stands for the picture's own proportions, which are known only once it has loaded.
 */
const ratios: [name: string, ratio: number | undefined][] = [
  ["Square", 1],
  ["3:2", 3 / 2],
  ["Original", undefined],
  ["4:3", 4 / 3],
  ["16:9", 16 / 9],
];

/** Closes with the part of the picture inside the frame, which holds all of it at first and can be drawn to any shape. */
export function CropScreen({ picture }: { picture: PickedFile }) {
  const { navigator, entry } = useEntry();
  const image = useRef<HTMLImageElement>(null);
  // Made once per mount by the initialiser: an address made on each render would load the image
  // anew every time. The effect below gives it back when the screen goes, as the browser keeps the
  // data until then.
  const [address] = useState(() => URL.createObjectURL(picture.data));
  const [crop, setCrop] = useState<PercentCrop>();
  useEffect(() => () => URL.revokeObjectURL(address), [address]);

  // Sets the largest centred frame of this shape. For 4000 x 3000 pixels and ratio 1, a full width
  // would need a height of 4000, so it shrinks to 75% by 100%, starting at x = 12.5%. The ratio
  // isn't passed to `ReactCrop`, so the frame can be dragged out of it afterwards.
  const frame = (ratio: number | undefined) => {
    const { naturalWidth: width, naturalHeight: height } = image.current!;
    setCrop(centerCrop(makeAspectCrop({ unit: "%", width: 100 }, ratio ?? width / height, width, height), width, height));
  };
  const finish = async () => {
    // Both are set by now, because Done needs a frame with a width and the first frame comes from
    // the loaded image.
    const cut = await cutOut(image.current!, crop!);
    navigator.close(entry, cut && new File([cut], picture.name, { type: cut.type }));
  };
  const refuse = () => {
    navigator.close(entry);
    ZPayToastHelper.showError("This picture can't be opened. Please choose another one.");
  };
  return (
    <Page
      appBar={<NewAppbar title="Crop Image" />}
      bottom={
        <div className="space-y-3 p-4">
          <div className="flex gap-2">
            {ratios.map(([name, ratio]) => (
              <button key={name} type="button" className="reach relative h-9 flex-1 rounded-lg bg-surface-strong text-xs" onClick={() => frame(ratio)}>
                {name}
              </button>
            ))}
          </div>
          <PrimaryButton text="Done" inactive={!crop?.width} onTap={() => void finish()} />
        </div>
      }
    >
      <div className="flex min-h-full items-center justify-center bg-ink p-4">
        <ReactCrop crop={crop} keepSelection onChange={(_, percent) => setCrop(percent)}>
          <img ref={image} src={address} alt="" className="max-h-[60dvh]" onLoad={() => frame(undefined)} onError={refuse} />
        </ReactCrop>
      </div>
    </Page>
  );
}

/** Pixels along the longer side. Phones take photos of more megabytes than the services accept. */
const enough = 3000;

function cutOut(image: HTMLImageElement, { x, y, width, height }: PercentCrop): Promise<Blob | null> {
  const [scaleX, scaleY] = [image.naturalWidth / 100, image.naturalHeight / 100];
  // Only ever shrinks. All of a 4000 x 3000 picture gives 3000 / 4000 = 0.75, so a canvas of 3000
  // x 2250; a part of 1200 x 900 keeps its size.
  const shrinking = Math.min(1, enough / Math.max(width * scaleX, height * scaleY));
  const canvas = document.createElement("canvas");
  canvas.width = Math.round(width * scaleX * shrinking);
  canvas.height = Math.round(height * scaleY * shrinking);
  canvas.getContext("2d")!.drawImage(image, x * scaleX, y * scaleY, width * scaleX, height * scaleY, 0, 0, canvas.width, canvas.height);
  return new Promise((resolve) => canvas.toBlob(resolve, "image/jpeg", 0.92));
}
