import type { FunctionComponent } from "react";
import { NotBuiltYetView } from "toolkit/ui/not_built_yet_view.tsx";

/** A screen of the wallet that others open already. The table shrinks with each one built; the last one takes the file with it. */
function notBuilt<Props = object>(title: string): FunctionComponent<Props> {
  return () => <NotBuiltYetView title={title} />;
}

export const DebitCardHome = notBuilt("Zelvo Card");
