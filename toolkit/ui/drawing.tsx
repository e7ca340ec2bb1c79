import { type FunctionComponent, type SVGProps, useId, useState } from "react";

export interface DrawingProps extends Omit<SVGProps<SVGSVGElement>, "children"> {
  /** What it says; none for a mere ornament. */
  label?: string;
}

/**
 * A small drawing as a part of the page: `import Bell from "./bell.svg?react"`, then `<Bell width={22} />`. For each
 * `<img>` of an SVG the browser makes a whole document, which takes a slow phone ten milliseconds.
 *
 * The markup comes in parts that end where an id goes on.
 */
export function drawing(viewBox: string, parts: readonly string[]): FunctionComponent<DrawingProps> {
  return function Drawing({ label, ...props }) {
    const id = useId();
    // The same object every time: given another one, React would draw it anew.
    const [markup] = useState({ __html: parts.join(id) });
    return (
      <svg
        viewBox={viewBox}
        role={label ? "img" : undefined}
        aria-label={label}
        aria-hidden={!label}
        dangerouslySetInnerHTML={markup}
        {...props}
      />
    );
  };
}
