import type { FormType, FormUsages } from "../../records/forms/ReferralForm";
import type { Id } from "../../records/people/UserRecord";
import { ownerAddress } from "../../utils/cases/formOwner";
import { nodeAddress } from "../../utils/cases/nodeAddress";
import { http } from "../../utils/server/http";
import { inTurn } from "../../utils/server/inTurn";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import type { HandlerContext } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";
import { attempt } from "../attempt";
import { fetchFormOwner } from "../fetchFormOwner";
import { behind, whileBusy } from "../whileBusy";

/** Who uses a form. */
export type FormUserIds =
  | { practiceId: Id }
  /** A triage hub comes with its pathway. */
  | { hospitalId: Id; departmentId: Id; pathwayId?: Id; triageHubId?: Id };

type FormUse = FormUserIds & { formType: FormType; id: Id; use: boolean };

const changeInTurn = inTurn();

/** For what a form is used, and where. */
export const useHandlers = {
  /** Opens the dialog with the uses for one purpose, and closes it without any. */
  async UsingReferralForm(
    context: HandlerContext<Persistent<FormUsages> | null | undefined>,
    usages: Persistent<FormUsages> | null | undefined,
  ): Promise<void> {
    context.dispatchMe(usages);
    if (usages) return;
    await whileBusy(context, () => changeInTurn(async () => {}));
    await fetchFormOwner(
      context,
      context.currentState().get("ui").get("appId") === "practice" ? "practice" : "service",
    );
  },

  /** Tells whether the form is used there now, or no longer. */
  async UpdateReferralFormUsage(context: HandlerContext<FormUse>, use: FormUse): Promise<boolean> {
    context.dispatchMe(use);
    const address = addressOf(use);
    const change = async (): Promise<true> => {
      mustSucceed(await (use.use ? http.postJson(address) : http.delete(address)));
      return true;
    };
    return (await attempt(behind(context), () => changeInTurn(change))) ?? false;
  },
};

function addressOf({ formType, id, ...place }: FormUse): string {
  const user =
    "practiceId" in place
      ? ownerAddress({ ...place, entityType: "practice" })
      : ownerAddress({ ...place, entityType: "service" }) + nodeAddress(place);
  return user + path`/${formType}/${id}/usage`;
}
