/*
 * Runs the dashboard against a real store with prepared answers, first failing and then
 * succeeding. The service has to arrive before the tabs can appear, so the test passes through two
 * failures in turn: the service, then its cases. Each is repaired by changing the answers and
 * clicking the same retry button.
 */
import { type ReactElement, useSyncExternalStore } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../../common/actions/fixture";
import { createImmutableStore, type ImmutableStore } from "../../../common/immutable-store";
import type { IntermediateCaseEntry, IntermediateTabAnswer } from "../../../common/records/cases/IntermediateCases";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";
import { IntermediateServiceDashboard } from ".";

/**
 * Cast because only the fields that this test looks at are filled in.
 */
const CASE = {
  id: 12,
  doctor: { id: 3, name: "Amelia Hart", introduction: "General practitioner" },
  practice: "Riverside Surgery",
} as IntermediateCaseEntry;
const PAGE: IntermediateTabAnswer = { items: [CASE], count: 1, pathways: [], specialists: [] };
const SERVICE = { department: { id: 31, name: "Neurology", intermediateServices: [{ id: 2, name: "Elsewhere" }] } };

/**
 * Subscribes to the store, so that what a dispatch changes reaches the dashboard as a new `store`
 * prop.
 */
function Dashboard({ store }: { store: ImmutableStore<SpecialistState> }): ReactElement {
  const state = useSyncExternalStore(store.subscribe, store.getState);
  return <IntermediateServiceDashboard store={state} dispatch={store.dispatch} />;
}

test("what could not be loaded is no empty inbox, and is loaded when the user asks again", async () => {
  // This object is altered further down, after it was handed to `startWith`; the test relies on
  // later requests seeing the new answers.
  const answers: Record<string, unknown> = {
    "get /api/admin/hospitals/1/departments/31/dashboard": failure(),
    "get /api/specialist/intermediateServiceData": failure(500),
  };
  startWith(answers);
  const store = createImmutableStore<SpecialistState>(reducers);
  // The ids 1 and 31 are those in the address of the first answer, and 31 is also the id in
  // `SERVICE`.
  const args = { user: { id: 9 }, currentManagingHospitalId: 1, currentManagingServiceId: 31 };
  store.dispatch({ type: "UserFetched", args });
  await render(<Dashboard store={store} />);
  const inbox = page.getByRole("tab", { name: "Shared inbox" });
  const retry = page.getByRole("button", { name: "Try again" });

  // The dashboard component asks for the service only on a retry, so the first load is started
  // here.
  store.dispatch(SpecialistDashboardActions.Actions.FetchDashboardService());
  await expect.element(page.getByRole("alert")).toHaveTextContent("The service could not be loaded.");
  answers["get /api/admin/hospitals/1/departments/31/dashboard"] = SERVICE;
  await retry.click();

  await expect.element(page.getByRole("alert")).toHaveTextContent("The cases could not be loaded.");
  // Anchored at both ends, so that a count such as "(0)" would fail: after a failure the number is
  // unknown, not zero.
  await expect.element(inbox).toHaveTextContent(/^Shared inbox$/);
  const data = { inboxData: PAGE, myCasesData: PAGE, completedCasesData: PAGE };
  answers["get /api/specialist/intermediateServiceData"] = data;
  await retry.click();

  await expect.element(inbox).toHaveTextContent("Shared inbox (1)");
  // The job and the practice stand together only in the inbox, whose columns are built with
  // `showPractice`.
  await expect.element(page.getByRole("row").last()).toHaveTextContent("General practitioner at Riverside Surgery");
});
