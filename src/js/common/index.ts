/** What every page does first, whatever its application: loading this module is enough. */
// The first of all: other modules look for what is stored as soon as they are loaded.
import "../platform/storage";
import "../platform/phoneShell";
import "./styles/global";
import { countTaps } from "./utils/screen/countTaps";
import { isApp, isIOS } from "./utils/screen/device";

document.body.classList.toggle("phone-app", isApp());
if (isIOS()) countTaps();

const reportError = console.error;
console.error = (...parts: unknown[]) => {
  // The screen toolkit's development warnings would bury real errors.
  if (typeof parts[0] === "string" && parts[0].includes("Warning")) return;
  reportError(...parts);
};

document.addEventListener("deviceready", () => {
  console.log("disable back button");
  document.addEventListener("backbutton", (event) => event.preventDefault());
});
