import type { MapOf } from "immutable";
import type { ReferralForm } from "../../records/forms/ReferralForm";
import type { ReferralFormsState } from "../../reducers/referralForms";
import { type FormOwner, ownerAddress } from "../../utils/cases/formOwner";
import { http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import { TICKET_ADDRESS } from "../../utils/server/settings";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { plain } from "../../utils/store/persistent";
import { attempt } from "../attempt";
import { fetchFormOwner } from "../fetchFormOwner";
import { formNameTakenOr } from "../formNameTakenOr";
import { prompted } from "../prompted";
import { UIActions } from "../UIActions";
import { ReferralFormActions } from ".";

type Saving = FormOwner & { zendeskTicketUrl?: string };

/** The open form goes to the server whole. */
export const savingHandlers = {
  /** Under the help desk's ticket for the change, if there is one. */
  async SetZendeskAndSaveReferralForm(context: HandlerContext<FormOwner>, owner: FormOwner): Promise<void> {
    context.dispatchMe(owner);
    const ticket = await prompted(context, { title: "Zendesk ticket URL : ", showHeader: true, okLabel: "Save" });
    const zendeskTicketUrl = String(ticket ?? "");
    if (zendeskTicketUrl && !zendeskTicketUrl.startsWith(TICKET_ADDRESS)) {
      const text = `Invalid Zendesk ticket URL. Zendesk ticket URL must start with '${TICKET_ADDRESS}'`;
      await context.dispatch(UIActions.Actions.ShowAlert(text));
      return;
    }
    const ticketed = zendeskTicketUrl ? { ...owner, zendeskTicketUrl } : owner;
    await context.dispatch(ReferralFormActions.Actions.SaveReferralForm(ticketed));
  },

  async SaveReferralForm(context: HandlerContext<ReferralForm & Saving>, owner: Saving): Promise<void> {
    const { ReleaseReferralForm, SavedReferralForm, SavingReferralForm } = ReferralFormActions.Actions;
    await context.dispatch(SavingReferralForm());
    const { referralForms } = context.currentState<{ referralForms: MapOf<ReferralFormsState> }>().toObject();
    const open = plain<ReferralForm>(referralForms.get("form"));
    if (!open) return;
    context.dispatchMe({ ...open, ...owner });

    const { id, ...form } = open;
    const { entityType, zendeskTicketUrl } = owner;
    const isSaved = await attempt(
      context,
      async () => {
        const address = ownerAddress(owner) + path`/forms/${id}`;
        mustSucceed(await http.postJson(address, { ...form, entityType, zendeskTicketUrl }));
        await context.dispatch(SavedReferralForm());
        await fetchFormOwner(context, entityType);
        return true;
      },
      formNameTakenOr(form.name, "There was an issue saving the form. Please contact your system administrator."),
    );
    if (!isSaved) await context.dispatch(ReleaseReferralForm());
  },

  /** From here on the form takes no more edits, until it has come back as the server keeps it. */
  SavingReferralForm: SimpleAction(),
  SavedReferralForm: SimpleAction(),
};
