import { loader } from "../../../common/actions/loader";
import { behind } from "../../../common/actions/whileBusy";
import type { CcgConfiguration, CcgRecord } from "../../../common/records/administration/CcgRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { ExternalHospital } from "../../reducers/ccg";
import { ccgState, ownCcgAddress } from "../../utils/managedCcg";
import { CcgActions } from ".";
import { changeCcg } from "./changeCcg";

const loadHospitals = loader("externalHospitals");

/** How patients get to their clinics, and which hospitals outside the system may be sent cases. */
export const configurationHandlers = {
  /** Opens the dialog, which tells the page itself that it is up. */
  async ConfigureCcg(context: HandlerContext): Promise<void> {
    context.dispatchMe();
    await context.dispatch(CcgActions.Actions.FetchAllExternalHospitals());
  },

  async FetchAllExternalHospitals(context: HandlerContext): Promise<void> {
    await loadHospitals(
      behind(context),
      {},
      {
        request: async () => ({ hospitals: await http.get<ExternalHospital[]>("/api/admin/getAllExternalHospitals") }),
        show: ({ hospitals = [] }) => context.dispatch(CcgActions.Actions.FetchedAllExternalHospitals(hospitals)),
      },
    );
  },

  FetchedAllExternalHospitals: SimpleAction<ExternalHospital[]>(),

  UpdateCcgConfiguration: SimpleAction<Persistent<CcgConfiguration>>(),

  CancelConfigureCcg: SimpleAction(),

  async SaveCcgConfiguration(context: HandlerContext<CcgConfiguration["transportOptions"]>): Promise<void> {
    const config = ccgState(context).get("config")?.toJS() as CcgConfiguration | undefined;
    if (!config) return;
    context.dispatchMe(config.transportOptions);
    const isSaved = await changeCcg(context, () =>
      http.postJson<CcgRecord>(`${ownCcgAddress(context)}/config`, config),
    );
    if (isSaved) await context.dispatch(CcgActions.Actions.CancelConfigureCcg());
  },
};
