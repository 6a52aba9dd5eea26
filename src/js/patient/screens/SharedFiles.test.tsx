/*
 * Measures the dialog of shared files in a real browser at two screen sizes, since only a real
 * layout shows whether something has to be scrolled to.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { PatientFileRecord } from "../../common/records/files/PatientFolderRecord";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { PatientActions } from "../actions/PatientActions";
import * as reducers from "../reducers/PatientReducers";
import type { PatientPageState } from "../reducers/PatientState";
import { SharedFiles } from "./SharedFiles";

test("four files are seen at once on a phone, and on a small one still the way back to the call", async () => {
  const files = ["Face", "Neck", "Back", "Shin"].map(
    (name, id) => ({ id, name, uploadFromPatient: true }) as PatientFileRecord,
  );
  const store = createImmutableStore<PatientPageState>(reducers);
  const folder = { id: 1, files };
  store.dispatch(PatientActions.Actions.VerifiedInteraction({ id: 1, code: "x", folder } as PatientInteraction));
  // The connected component gets the store and dispatch only, so onClose has to be added by a
  // wrapper.
  const Root = connectStore((props) => <SharedFiles {...props} onClose={() => {}} />, store);
  await page.viewport(390, 844);
  await render(<Root />);
  // Shin is the last of the four, and a ratio of 1 asks for the whole of its label, not just an
  // edge.
  await expect.element(page.getByText("Shin", { exact: true })).toBeInViewport({ ratio: 1 });
  // The same dialog is shrunk rather than rendered anew. Here the files may need scrolling, but
  // the button in the footer may not.
  await page.viewport(320, 460);
  await expect.element(page.getByRole("button", { name: "Back to the call" })).toBeInViewport({ ratio: 1 });
});
