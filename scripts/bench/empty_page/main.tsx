import { createRoot } from "react-dom/client";

// The yardstick: what React alone costs on the same machine, built the same way.
const root = createRoot(document.getElementById("app")!);
if (location.hash === "#list") void import("./plain_list.tsx").then(({ PlainList }) => root.render(<PlainList />));
else root.render(<p>Ready</p>);
