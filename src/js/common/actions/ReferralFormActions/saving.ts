/*
 * Saves the open form as a whole, after merging its edits into what the server holds now.
 * `SetZendeskAndSaveReferralForm` asks for a ticket and passes on to `SaveReferralForm`, which
 * reads the form from the store, fetches the latest one, merges and sends. If the form has gone
 * from the server, `keepAsNew` offers to create another, moves the edits there and starts
 * `SaveReferralForm` again. The form is held from `SavingReferralForm` on, and a save that fails
 * after that ends with `ReleaseReferralForm`.
 */
import type { MapOf } from "immutable";
import type { ReferralForm } from "../../records/forms/ReferralForm";
import type { Id } from "../../records/people/UserRecord";
import type { ReferralFormsState } from "../../reducers/referralForms";
import { type FormOwner, ownerAddress } from "../../utils/cases/formOwner";
import { isFormStored, withFormEdits } from "../../utils/cases/withFormEdits";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import { TICKET_ADDRESS } from "../../utils/server/settings";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { type Persistent, persist, plain } from "../../utils/store/persistent";
import { html } from "../../utils/texts/markup";
import { attempt } from "../attempt";
import { confirmed } from "../confirmed";
import { fetchFormOwner } from "../fetchFormOwner";
import { formNameTakenOr } from "../formNameTakenOr";
import { latestForms } from "../latestForms";
import { overLatest } from "../overLatest";
import { ifLost, pastFailure } from "../pastFailure";
import { prompted } from "../prompted";
import { UIActions } from "../UIActions";
import { ReferralFormActions } from ".";

type Saving = FormOwner & { zendeskTicketUrl?: string };

/** The open form goes to the server whole. */
export const savingHandlers = {
  /** Under the help desk's ticket for the change, if there is one. */
  async SetZendeskAndSaveReferralForm(context: HandlerContext<FormOwner>, owner: FormOwner): Promise<void> {
    context.dispatchMe(owner);
    const ticket = await prompted(context, {
      title: "Zendesk ticket URL : ",
      showHeader: true,
      text: true,
      okLabel: "Save",
    });
    // An answer of null or undefined becomes an empty text, and the form is then saved without a
    // ticket.
    const zendeskTicketUrl = String(ticket ?? "");
    if (zendeskTicketUrl && !zendeskTicketUrl.startsWith(TICKET_ADDRESS)) {
      const text = `Invalid Zendesk ticket URL. Zendesk ticket URL must start with '${TICKET_ADDRESS}'`;
      await context.dispatch(UIActions.Actions.ShowAlert(text));
      // Nothing has been held or sent yet, so the form stays open for edits as it was.
      return;
    }
    const ticketed = zendeskTicketUrl ? { ...owner, zendeskTicketUrl } : owner;
    await context.dispatch(ReferralFormActions.Actions.SaveReferralForm(ticketed));
  },

  /** What others have changed since the form was opened stays, unless its writer decides otherwise. */
  async SaveReferralForm(context: HandlerContext<ReferralForm & Saving>, owner: Saving): Promise<void> {
    const { ReleaseReferralForm, SavedReferralForm, SavingReferralForm } = ReferralFormActions.Actions;
    await context.dispatch(SavingReferralForm());
    // Read after `SavingReferralForm`, when the form takes no more edits: what is merged is then
    // all that was written. `openedForm` is the base that tells the user's changes from those of
    // others.
    const [edited, openedForm] = [formsIn(context).get("form"), formsIn(context).get("openedForm")];
    if (!edited) return;
    context.dispatchMe({ ...plain<ReferralForm>(edited), ...owner });

    const { entityType, zendeskTicketUrl } = owner;
    // Set by `fetch` below. It tells a deleted form from a merge that came to nothing for another
    // reason.
    let isGone = false;
    let before: Persistent<ReferralForm> | undefined;
    const merged = await overLatest(context, {
      async fetch() {
        before = await fetchForm(owner, edited.get("id"));
        isGone = !before;
        return before;
      },
      stored: openedForm ?? undefined,
      edited,
      merge: withFormEdits,
      failure: NOT_SAVED,
      labels: LABELS,
    });
    // Comes before the check of `isSaved`, because `keepAsNew` releases the form or saves it again
    // by itself.
    if (isGone) return keepAsNew(context, owner);
    const isSaved =
      merged &&
      (await attempt(
        context,
        async () => {
          // The id goes into the address and is left out of the body.
          const { id, ...form } = plain<ReferralForm>(merged);
          const address = ownerAddress(owner) + path`/forms/${id}`;
          const send = () => http.postJson(address, { ...form, entityType, zendeskTicketUrl });
          const isStored = async (): Promise<boolean> => {
            // For a save whose answer was lost: the form is read again and compared with what was
            // there before and what was sent. Without this, a save that did arrive could be shown
            // as failed.
            const latest = await fetchForm(owner, id);
            return Boolean(latest && before && isFormStored(latest, before, merged));
          };
          await pastFailure(send, ifLost(isStored));
          await context.dispatch(SavedReferralForm());
          await fetchFormOwner(context, entityType);
          return true;
        },
        formNameTakenOr(merged.get("name"), NOT_SAVED),
      ));
    // Reached with a false value when the merge gave nothing or the request failed. The edits are
    // still in the open form, which can be changed and saved again.
    if (!isSaved) await context.dispatch(ReleaseReferralForm());
  },

  /** From here on the form takes no more edits, until it has come back as the server keeps it. */
  SavingReferralForm: SimpleAction(),
  SavedReferralForm: SimpleAction(),
  /** The open form has gone from the server. What was written in it belongs to this one, which has nothing in it yet. */
  MovedReferralForm: SimpleAction<ReferralForm>(),
};

const NOT_SAVED = "There was an issue saving the form. Please contact your system administrator.";

const LABELS = {
  fields: "",
  description: "Options or text",
  componentType: "Type",
  numericValueMin: "Lowest number",
  numericValueMax: "Highest number",
  dependentFieldId: "Question that it waits for",
  dependentValue: "Answer that it waits for",
  thirdPartyDataKey: "Data link",
};

/**
 * Reads the store at each call, so call it again after a dispatch instead of keeping an earlier
 * result.
 */
const formsIn = ({ currentState }: Pick<HandlerContext, "currentState">): MapOf<ReferralFormsState> =>
  currentState<{ referralForms: MapOf<ReferralFormsState> }>().get("referralForms");

async function fetchForm(owner: FormOwner, id: Id): Promise<Persistent<ReferralForm> | undefined> {
  const form = (await latestForms(owner)).find((one) => one.id === id);
  // A form without fields gets an empty list, so that the merge and the comparison have one to
  // work on. An id that is not in the list gives undefined, which `SaveReferralForm` takes as
  // deleted.
  return form && persist({ ...form, fields: form.fields ?? [] });
}

async function keepAsNew(context: HandlerContext<ReferralForm & Saving>, owner: Saving): Promise<void> {
  const { MovedReferralForm, ReleaseReferralForm, SaveReferralForm } = ReferralFormActions.Actions;
  // The name in the open form, which may itself be an unsaved change.
  const name = formsIn(context).get("form")?.get("name") ?? "";
  const isKept = await confirmed(context, {
    title: "This form has been deleted",
    message: html`Somebody else has deleted “${name}” meanwhile. What you have written is still here, and can be saved as a new form.`,
    okLabel: "Save as a new form",
    cancelLabel: "Back",
  });
  const created =
    isKept &&
    (await attempt(
      context,
      () => http.postJson<ReferralForm>(`${ownerAddress(owner)}/forms`, { name, entityType: owner.entityType }),
      formNameTakenOr(name),
    ));
  // Both "Back" and a failed creation end here, with the edits kept and the form open for changes.
  if (!created) return void (await context.dispatch(ReleaseReferralForm()));
  // Must come before the save, which looks up the open form by its id. If form 7 was deleted and
  // 12 created, the edits have to belong to 12, or the save would find 7 missing again.
  await context.dispatch(MovedReferralForm(created));
  await context.dispatch(SaveReferralForm(owner));
}
