/*
 * Shows an uploaded picture, or a prompt while there is none, as one button. Taking or choosing
 * the picture is left to the owner through onTap, and a tap works the same way when a picture is
 * already there.
 */
import { CustomImageView } from "../../../global_widget/custom_image_view.tsx";
import { CameraIcon } from "../../../global_widget/icons.tsx";

interface PhotoTileProps {
  /** What is on the picture. */
  label: string;
  /** The address of an uploaded one. */
  picture: string | undefined;
  prompt?: string;
  /**
   * Also sets aria-invalid, which is how CardStepPage finds the tile and scrolls to it.
   */
  isMissing?: boolean;
  onTap: () => void;
}

/** Where a picture is taken or chosen, and then seen. */
export function PhotoTile({ label, picture, prompt = "Take photo or select from gallery", isMissing, onTap }: PhotoTileProps) {
  // The button is named by its label in both states, since the prompt goes away once there is a
  // picture.
  return (
    <button
      type="button"
      aria-label={label}
      aria-invalid={isMissing}
      className={`flex h-40 w-full flex-col items-center justify-center overflow-hidden rounded-xl border bg-surface px-4 text-center active:bg-surface-strong ${
        isMissing ? "border-danger" : "border-line-strong"
      } ${picture ? "" : "border-dashed"}`}
      onClick={onTap}
    >
      {picture ? (
        <CustomImageView image={picture} className="size-full" />
      ) : (
        <>
          <span className="text-primary">
            <CameraIcon size={28} />
          </span>
          <span className="mt-2 text-sm font-medium">{prompt}</span>
          <span className="mt-1 text-xs text-ink-muted">Clear JPG, PNG format required (Max 5MB)</span>
        </>
      )}
    </button>
  );
}
