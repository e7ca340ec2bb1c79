import { type ComponentType, type FunctionComponent, lazy, Suspense } from "react";
import { Spinner } from "./spinner.tsx";

/** A screen whose code is fetched when it is first drawn, or earlier by `prepare`. */
export type Later<Props> = FunctionComponent<Props> & { prepare(): void };

export function later<Props extends object>(load: () => Promise<ComponentType<Props>>): Later<Props> {
  let loading: Promise<{ default: ComponentType<Props> }> | undefined;
  const once = () => {
    loading ??= load().then((component) => ({ default: component }));
    // A lost connection must not spoil the screen for good.
    loading.catch(() => (loading = undefined));
    return loading;
  };
  const Screen = lazy(once) as unknown as FunctionComponent<Props>;
  const Shown = (props: Props) => (
    <Suspense
      fallback={
        <div className="flex h-full items-center justify-center">
          <Spinner />
        </div>
      }
    >
      <Screen {...props} />
    </Suspense>
  );
  return Object.assign(Shown, { prepare: () => void once().catch(() => {}) });
}
