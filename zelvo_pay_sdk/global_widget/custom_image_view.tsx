import { type ReactElement, useState } from "react";

interface CustomImageViewProps {
  /** An imported file, or an address of the services. */
  image: string | undefined;
  /** Takes its place when it is missing or can't be loaded. */
  fallback?: string | ReactElement;
  className?: string;
}

/** A picture that a service names. It may be missing, and the place still looks right. */
export function CustomImageView({ image, fallback, className = "" }: CustomImageViewProps) {
  const [failed, setFailed] = useState("");
  const shown = image && image !== failed ? image : fallback;
  if (!shown) return <span className={`block shrink-0 bg-surface-strong ${className}`} />;
  if (typeof shown !== "string") return shown;
  return <img src={shown} alt="" className={`shrink-0 object-contain ${className}`} onError={() => image && setFailed(image)} />;
}
