/*
 * Mounts the service configuration against a small server held in memory and opens one of its
 * tabs. The variable `department` is that server's state: a save replaces it, `tell` changes it
 * and fetches again, and the built-in fetch answers with whatever it holds at that moment.
 */
import { vi } from "vitest";
import { page } from "vitest/browser";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { ADDRESS, CARDIOLOGY } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import { openPart } from "../fixture";
import { ServiceConfiguration } from "./ServiceConfiguration";

/** The service's settings, open at this tab. The server keeps what is saved; other answers are given by "method address". */
export async function openSettings(tab: string, fields: Partial<ServiceRecord>, answers: Record<string, unknown> = {}) {
  // `fields` is spread last, so a caller can take the management right away again.
  let department: ServiceRecord = { ...CARDIOLOGY, canManageConfiguration: true, ...fields };
  // The caller's answers come last in this object, so one under the same key replaces the built-in
  // answer.
  const { sent, ...store } = await openPart(ServiceConfiguration, {
    [`get ${ADDRESS}`]: () => ({ department }),
    [`postJson ${ADDRESS}/settings`](settings: ServiceRecord) {
      department = settings;
      return { success: true };
    },
    ...answers,
  });
  await page.getByRole("tab", { name: tab, exact: true }).click();
  const submitted = vi.fn();
  document.querySelector("form")?.addEventListener("submit", submitted);
  // Read from the store and not from `department`, so edits that are not yet saved show up too.
  const edited = () => store.getState().get("service").get("configuration").get("tree")?.toJS() as ServiceRecord;
  /** The server has it otherwise by now. */
  const tell = async (change: Partial<ServiceRecord>) => {
    department = { ...department, ...change };
    await store.dispatch(ServiceActions.Actions.FetchService());
  };
  return { ...store, sent, submitted, edited, tell };
}
