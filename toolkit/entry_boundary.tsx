import { Component, type ReactNode } from "react";
import { crashReporter } from "./crash_reporter.ts";
import { Button } from "./ui/button.tsx";
import { StatusPage } from "./ui/status_page.tsx";
import type { Entry, Navigator } from "./navigator.ts";

interface Props {
  navigator: Navigator;
  entry: Entry;
  children: ReactNode;
}

/** Keeps a fault in drawing to the page, sheet or dialog that has it: recorded, told, with a way on. */
export class EntryBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown): void {
    void crashReporter.record(error, { fatal: false });
  }

  override render(): ReactNode {
    if (!this.state.hasFailed) return this.props.children;
    const { navigator, entry } = this.props;
    const isFirst = navigator.entries[0] === entry;
    // The entry's own guards may be what failed: this way out doesn't ask them.
    const goOn = () => (isFirst ? this.setState({ hasFailed: false }) : void navigator.close(entry));
    return (
      <StatusPage title="This can’t be shown right now">
        <Button onTap={goOn}>{isFirst ? "Try Again" : "Go back"}</Button>
      </StatusPage>
    );
  }
}
