/*
 * Opens the forms view of a service for the browser tests, with two sample forms and prepared
 * answers. The record is fetched by the ordinary action and goes through the real reducers, so the
 * view starts from a state the application itself builds. The dialogs are rendered beside the view
 * because several tests answer them.
 */
import { vi } from "vitest";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { Dialogs } from "../../../common/components/dialogs/Dialogs";
import { Theme } from "../../../common/components/frame/Theme";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { plain } from "../../../common/utils/store/persistent";
import { ADDRESS, CARDIOLOGY, MANAGER } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import * as reducers from "../../reducers/reducers";
import type { ServicePageState } from "../../store";
import { views } from "../views";

/**
 * The three tracks differ in size and each holds one field, with ids 71 to 73, so a test can tell
 * which track or field was moved or removed.
 */
export const LESION: ReferralForm = {
  id: 7,
  name: "Lesion",
  gridTemplateRows: "1fr 2fr 3fr",
  fields: [1, 2, 3].map((row) => ({ id: 70 + row, name: `Question ${row}`, componentType: "Text", row, col: 1 })),
};
export const RASH: ReferralForm = { id: 8, name: "Rash", fields: [] };

/** The designer of a service with these two forms, the first one open. */
export async function openForms(fields: Partial<ServiceRecord> = {}, answers: Record<string, unknown> = {}) {
  vi.spyOn(console, "error").mockReturnValue();
  // `fields` comes last and can override anything before it, including the forms. The same goes
  // for `answers` in the next line.
  const department = { ...CARDIOLOGY, canConfigureReferralForms: true, forms: [LESION, RASH], ...fields };
  const { requests } = startWith({ [`get ${ADDRESS}`]: { department }, ...answers });
  const store = createImmutableStore<ServicePageState>(reducers);
  store.dispatch({ type: "UserFetched", args: MANAGER });
  store.dispatch({ type: "SetCurrentView", args: "forms" });
  // The record has to be in the store before the first render, since the designer shows nothing
  // without it.
  await store.dispatch(ServiceActions.Actions.FetchService());
  const Forms = views.forms ?? (() => null);
  const Page = connectStore<ServicePageState>(
    (props) => (
      <Theme>
        <Forms {...props} />
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Page />);
  // Reads the store anew on each call, so a test can compare the form before and after a step, or
  // poll it.
  const form = () => plain<ReferralForm>(store.getState().get("referralForms").get("form"));
  return { ...store, requests, form };
}
