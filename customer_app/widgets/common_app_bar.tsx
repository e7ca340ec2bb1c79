/*
 * Wraps the toolkit's two bars in static methods that return elements, with the title as a
 * required argument that the type of `options` therefore leaves out.
 */
import type { ComponentProps, ReactNode } from "react";
import { AppBar, WideAppBar } from "toolkit/ui/app_bar.tsx";

/** The app's bars over its pages. */
export class CommonAppBar {
  static getAppBar(title: string, options: Omit<ComponentProps<typeof AppBar>, "title"> = {}): ReactNode {
    return <AppBar title={title} {...options} />;
  }

  static getAppBarWithExtraView(title: string, options: Omit<ComponentProps<typeof WideAppBar>, "title"> = {}): ReactNode {
    return <WideAppBar title={title} {...options} />;
  }
}
