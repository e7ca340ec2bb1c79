// Runs on whatever Node the machine has, before anything is installed.
import { execFileSync, execSync } from "node:child_process";
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import process from "node:process";

const run = (command) => execSync(command, { stdio: "inherit" });
/**
 * Gives the command's path, or an empty string when the shell exits with an error, so the result
 * can be used as a condition.
 */
const has = (command) => {
  try {
    return execFileSync("sh", ["-c", `command -v ${command}`]).toString().trim();
  } catch {
    return "";
  }
};

if (Number(process.versions.node.split(".")[0]) < 20) {
  console.error(`Node 20 or newer is needed; this is ${process.versions.node}.`);
  process.exit(1);
}

// The lock file as it was last installed tells whether anything is missing.
const lock = readFileSync("package-lock.json", "utf8");
/**
 * Kept inside node_modules, so deleting that folder also leads to a new installation.
 */
const installed = "node_modules/.installed-lock.json";
if (!existsSync(installed) || readFileSync(installed, "utf8") !== lock) {
  run("npm ci --no-audit --no-fund --loglevel=error");
  // Reached only when npm ci succeeded, as run throws otherwise; a failed installation is tried
  // again next time.
  writeFileSync(installed, lock);
}

if (process.argv.includes("--with-browser") && !process.env.CHROMIUM && !has("chromium") && !has("google-chrome")) {
  // Windows has no getuid; the result is then undefined and counts as not root.
  const isRoot = process.getuid?.() === 0;
  if (has("apt-get") && (isRoot || has("sudo"))) {
    const asRoot = isRoot ? "" : "sudo ";
    run(`${asRoot}apt-get update -qq && ${asRoot}env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq chromium`);
  } else {
    run("npx playwright install chromium");
  }
}
