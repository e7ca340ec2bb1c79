import { type ComponentType, type FunctionComponent, useEffect, useState } from "react";
import { ErrorView } from "./error_view.tsx";
import { Spinner } from "./spinner.tsx";

/** A screen whose code is fetched when it is first drawn, or earlier by `prepare`. */
export type Later<Props> = FunctionComponent<Props> & { prepare(): Promise<void> };

// React's own `lazy` holds a finished screen back for 300 ms once a spinner has been shown.
export function later<Props extends object>(load: () => Promise<ComponentType<Props>>): Later<Props> {
  let Screen: ComponentType<Props> | undefined;
  const prepare = async () => void (Screen ??= await load());

  function Shown(props: Props) {
    const [state, setState] = useState<"loading" | "ready" | "failed">(Screen ? "ready" : "loading");
    useEffect(() => {
      if (state === "loading") prepare().then(() => setState("ready"), () => setState("failed"));
    }, [state]);
    if (Screen) return <Screen {...props} />;
    if (state === "failed") return <ErrorView screen={<Shown {...props} />} />;
    return (
      <div className="flex h-full items-center justify-center">
        <Spinner />
      </div>
    );
  }
  return Object.assign(Shown, { prepare });
}
