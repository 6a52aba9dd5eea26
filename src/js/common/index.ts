/** What every page does first, whatever its application: loading this module is enough. */
import { message } from "antd";
import "../platform/phoneShell";
import "./styles/global";

const TOAST_OFFSET = 100;

message.config({ top: TOAST_OFFSET });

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
