/*
 * Opens, fills and saves the dialog for a group's configuration. The store holds two copies
 * meanwhile: config with the user's edits, and openedConfig with the values they started from.
 * Saving fetches the group once more and lets overLatest combine those three, then posts the
 * result through changeCcg, which stores the group that the server returns. The dialog closes
 * after a successful save and otherwise stays open with its edits.
 */
import { loader } from "../../../common/actions/loader";
import { overLatest } from "../../../common/actions/overLatest";
import { behind } from "../../../common/actions/whileBusy";
import type { CcgConfiguration, CcgRecord } from "../../../common/records/administration/CcgRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { type Persistent, persist, plain } from "../../../common/utils/store/persistent";
import { configurationOf, type ExternalHospital } from "../../reducers/ccg";
import { ccgState, ownCcgAddress } from "../../utils/managedCcg";
import { CcgActions } from ".";
import { changeCcg } from "./changeCcg";

const loadHospitals = loader("externalHospitals");

/** How patients get to their clinics, and which hospitals outside the system may be sent cases. */
export const configurationHandlers = {
  /** Opens the dialog, which tells the page itself that it is up. */
  async ConfigureCcg(context: HandlerContext): Promise<void> {
    // The dialog is announced before the hospitals are requested, so it does not wait for their
    // list.
    context.dispatchMe();
    await context.dispatch(CcgActions.Actions.FetchAllExternalHospitals());
  },

  async FetchAllExternalHospitals(context: HandlerContext): Promise<void> {
    await loadHospitals(
      behind(context),
      {},
      {
        // The bare array is wrapped in an object, from which show takes it by name; a missing list
        // becomes an empty one.
        request: async () => ({ hospitals: await http.get<ExternalHospital[]>("/api/admin/getAllExternalHospitals") }),
        show: ({ hospitals = [] }) => context.dispatch(CcgActions.Actions.FetchedAllExternalHospitals(hospitals)),
      },
    );
  },

  FetchedAllExternalHospitals: SimpleAction<ExternalHospital[]>(),

  UpdateCcgConfiguration: SimpleAction<Persistent<CcgConfiguration>>(),

  CancelConfigureCcg: SimpleAction(),

  /** What others have changed since the dialog was opened stays, unless the user decides otherwise. */
  async SaveCcgConfiguration(context: HandlerContext<CcgConfiguration["transportOptions"]>): Promise<void> {
    const [edited, stored] = [ccgState(context).get("config"), ccgState(context).get("openedConfig")];
    // No draft means that nothing was opened for editing, so there is nothing to send.
    if (!edited) return;
    context.dispatchMe(plain<CcgConfiguration>(edited).transportOptions);
    // Worked out once, so that the fetch and the post go to the same group even if the managed one
    // changes while they run.
    const address = ownCcgAddress(context);
    const config = await overLatest(context, {
      // The fetched record is cut down by configurationOf, which gives it the same shape as the
      // draft it is compared with.
      fetch: async () => configurationOf(persist(await http.get<CcgRecord>(address))),
      stored: stored ?? undefined,
      edited,
      labels: LABELS,
    });
    // Without a merged configuration nothing is posted, and isSaved stays falsy just as after a
    // failed post.
    const isSaved =
      config &&
      (await changeCcg(context, () => http.postJson<CcgRecord>(`${address}/config`, plain<CcgConfiguration>(config))));
    // Closing comes last because it gives up the draft, which the user needs for another try if
    // the save fails.
    if (isSaved) await context.dispatch(CcgActions.Actions.CancelConfigureCcg());
  },
};

/**
 * Wording for the fields that overLatest compares, including those inside a transport option. It
 * may stand below the handlers because it is read when a save runs, after the module has been
 * evaluated.
 */
const LABELS = {
  transportOptions: "Transport options",
  name: "Title",
  color: "Background colour",
  textColor: "Text colour",
  enableOtherNhsProvider: "Enable other NHS provider",
  selectedExternalHospitalIds: "Other NHS providers",
};
