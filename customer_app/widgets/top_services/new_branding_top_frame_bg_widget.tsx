import type { ReactNode } from "react";
import background from "../../assets/pngs/new_branding_top_frame_bg.svg";

/** The picture behind the top of the home. */
export function NewBrandingTopFrameBgWidget({ children }: { children: ReactNode }) {
  return (
    <div className="relative z-10 shrink-0 bg-cover bg-center pb-1" style={{ backgroundImage: `url("${background}")` }}>
      {children}
    </div>
  );
}
