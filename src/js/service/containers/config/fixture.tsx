import { vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { Dialogs } from "../../../common/components/Dialogs";
import { Theme } from "../../../common/components/Theme";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { ServiceRecord } from "../../../common/records/ServiceRecord";
import { ADDRESS, CARDIOLOGY, MANAGER } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import * as reducers from "../../reducers/reducers";
import type { ServicePageState } from "../../store";
import { ServiceConfiguration } from "./ServiceConfiguration";

/** The service's settings, open at this tab. The server keeps what is saved; other answers are given by "method address". */
export async function openSettings(tab: string, fields: Partial<ServiceRecord>, answers: Record<string, unknown> = {}) {
  vi.spyOn(console, "error").mockReturnValue();
  let department: ServiceRecord = { ...CARDIOLOGY, canManageConfiguration: true, ...fields };
  const { requests } = startWith({
    [`get ${ADDRESS}`]: () => ({ department }),
    [`postJson ${ADDRESS}/settings`](settings: ServiceRecord) {
      department = settings;
      return { success: true };
    },
    ...answers,
  });
  const store = createImmutableStore<ServicePageState>(reducers);
  store.dispatch({
    type: "UserFetched",
    args: { ...MANAGER, user: { ...MANAGER.user, canSmartCardAuthentication: true } },
  });
  store.dispatch({ type: "SetCurrentView", args: "configuration" });
  await store.dispatch(ServiceActions.Actions.FetchService());
  const Page = connectStore<ServicePageState>(
    (props) => (
      <Theme>
        <ServiceConfiguration {...props} />
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Page />);
  await page.getByRole("tab", { name: tab, exact: true }).click();
  const submitted = vi.fn();
  document.querySelector("form")?.addEventListener("submit", submitted);
  const sent = () => requests.filter(([name]) => !name.startsWith("get "));
  const edited = () => store.getState().get("service").get("configuration").get("tree")?.toJS() as ServiceRecord;
  /** The server has it otherwise by now. */
  const tell = async (change: Partial<ServiceRecord>) => {
    department = { ...department, ...change };
    await store.dispatch(ServiceActions.Actions.FetchService());
  };
  return { ...store, sent, submitted, edited, tell };
}
