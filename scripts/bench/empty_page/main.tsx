import { createRoot } from "react-dom/client";

// The yardstick: what React alone costs on the same machine, built the same way.
createRoot(document.getElementById("app")!).render(<p>Ready</p>);
