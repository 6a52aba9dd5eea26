import { expect, test, vi } from "vitest";
import { ADDRESS, NORTHMOOR, startCcg } from "../fixture";
import { CcgActions } from ".";

const { FetchCcg, FetchCcgManagerAudit, ShowDashboard } = CcgActions.Actions;

test("the address without a view leads to the group's dashboard", async () => {
  const { dispatch, ccg, getState, location } = startCcg();
  await dispatch(FetchCcg());
  // followCcg dispatches ShowDashboard without awaiting it, so the view is waited for here.
  await vi.waitFor(() => expect(getState().get("ui").get("view")).toBe("dashboard"));
  expect(location.hash).toContain("/dashboard");
  expect(ccg().get("selected")?.get("name")).toBe("Northmoor ICB");
});

test.each([
  ["nobody has chosen a view", FetchCcg, "You do not have any CCG permission."],
  ["the dashboard is asked for", ShowDashboard, "Your CCG permissions do not allow you to view this page."],
])("who may not read the group chooses another one when %s", async (_when, open, reason) => {
  const { dispatch, alert, getState, requests } = startCcg({
    [`get ${ADDRESS}`]: { ...NORTHMOOR, canRead: false },
    "get /user/organisations": { managingPractices: [], managingServices: [], managingCcgs: [] },
  });
  await dispatch(open());
  expect(alert()).toContain(`${reason}<br>Please select another CCG.`);
  // The choice hangs on the alert's callback, so the test calls it by hand.
  getState().get("ui").get("showErrorCallback")?.();
  await vi.waitFor(() => expect(getState().getIn(["user", "promptForOrganisation", "defaultType"])).toBe("ccg"));
  expect(requests.at(-1)?.[0]).toBe("get /user/organisations");
});

test("without a group there is nothing to ask for", async () => {
  // With null as the group both handlers return before dispatchMe, so not even the actions
  // themselves are recorded.
  const { dispatch, requests, told } = startCcg({}, null);
  await dispatch(FetchCcg());
  await dispatch(FetchCcgManagerAudit({ offset: 0, max: 10, from: "", to: "" }));
  expect(requests).toEqual([]);
  expect([...told("FetchCcg"), ...told("FetchCcgManagerAudit")]).toEqual([]);
});
