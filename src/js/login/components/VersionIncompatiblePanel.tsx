import type { ReactElement } from "react";
import { AppDownloadButtons } from "./AppDownloadButtons";
import { SignInPanel } from "./SignInPanel";

/** The server no longer answers this version of the phone application. */
export function VersionIncompatiblePanel(): ReactElement {
  return (
    <SignInPanel label="Outdated version">
      <p>You are using an outdated version of the Vornalix App. Please upgrade by following the links below.</p>
      <AppDownloadButtons />
    </SignInPanel>
  );
}
