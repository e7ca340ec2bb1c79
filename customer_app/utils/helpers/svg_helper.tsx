import type { ComponentProps, ReactNode } from "react";
import { Picture } from "toolkit/ui/picture.tsx";

export class SvgHelper {
  /** A vector picture of the app: hand over the imported file. */
  static fromAssets(file: string, options: Omit<ComponentProps<typeof Picture>, "file"> = {}): ReactNode {
    return <Picture file={file} {...options} />;
  }
}
