import tailwindcss from "@tailwindcss/vite";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";

export default defineConfig({
  root: import.meta.dirname,
  plugins: [react(), tailwindcss()],
  // Small pictures travel with the code that shows them.
  build: { target: "es2023", assetsInlineLimit: 2048, chunkSizeWarningLimit: 700 },
});
