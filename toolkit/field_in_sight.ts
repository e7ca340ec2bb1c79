import { useEffect } from "react";

/** The keyboard takes its part of the screen: the field that it has come for stays in sight, with what is said about it. */
export function useFieldInSight(): void {
  useEffect(() => {
    const show = () => {
      const { activeElement: field } = document;
      if (field?.matches("input, textarea")) field.scrollIntoView({ block: "nearest" });
    };
    addEventListener("resize", show);
    return () => removeEventListener("resize", show);
  }, []);
}
