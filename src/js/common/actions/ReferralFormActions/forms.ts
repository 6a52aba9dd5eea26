/*
 * Creates, imports, exports, copies and archives whole forms of a service or a practice. A handler
 * announces its action with `dispatchMe`, sends the request and, apart from the export, fetches
 * the form's owner again once that has succeeded. Creating, importing and archiving go through
 * `replacing`, which holds the open form against edits during the request. If the request fails,
 * the hold ends and the open form stays; otherwise `SelectReferralForm` puts the new form, or
 * none, in its place.
 */
import type { ReferralForm } from "../../records/forms/ReferralForm";
import type { Id } from "../../records/people/UserRecord";
import { type FormOwner, type FormOwnerType, ownerAddress } from "../../utils/cases/formOwner";
import { openBrowser } from "../../utils/detectBroswer";
import { http, isLost } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import { SERVER_ADDRESS } from "../../utils/server/settings";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { type Persistent, persist } from "../../utils/store/persistent";
import { attempt, type FailureText } from "../attempt";
import { fetchFormOwner } from "../fetchFormOwner";
import { formNameTakenOr } from "../formNameTakenOr";
import { latestForms } from "../latestForms";
import { notify } from "../notify";
import { ifLost, pastFailure, unclearOrNot } from "../pastFailure";
import { type Waiter, wholeBehind } from "../whileBusy";
import { ReferralFormActions } from ".";

type Form = Persistent<ReferralForm>;
type NewForm = FormOwner & { name: string };
type FormImport = {
  /** Empty for a practice. */
  departmentId: Id;
  /** Empty for a service. */
  practiceId: Id;
  /**
   * Not part of the upload: it is what the action announces, and it tells which owner to fetch
   * afterwards.
   */
  entityType: FormOwnerType;
  name: string;
  file: File;
};
/**
 * The owner's ids say where the form is now, the `to` ids where its copy goes. Just the one that
 * fits `entityType` is sent.
 */
type FormCopy = FormOwner & { formId: Id; toDepartmentId?: Id | null; toPracticeId?: Id | null };

/** Whole forms. */
export const formHandlers = {
  SelectReferralForm: SimpleAction<Form | null>(),

  CreateReferralForm: (context: HandlerContext<NewForm>, form: NewForm): Promise<void> =>
    create(context, form, "forms"),
  // For a practice this is the same request as `CreateReferralForm`; for a service the address
  // ends in "/specialistForms" instead of "/forms".
  CreateSpecialistForm: (context: HandlerContext<NewForm>, form: NewForm): Promise<void> =>
    create(context, form, form.entityType === "practice" ? "forms" : "specialistForms"),

  async ImportReferralForm(context: HandlerContext<FormOwnerType>, form: FormImport): Promise<void> {
    const { entityType, departmentId, practiceId, name, file } = form;
    context.dispatchMe(entityType);
    const answer = await replacing(
      context,
      () =>
        http.upload<{ newForm: ReferralForm }>("/api/admin/departments/importForm", {
          departmentId,
          practiceId,
          name,
          file,
        }),
      formNameTakenOr(name, "Import error, please use a valid import file."),
    );
    // `replacing` has released the open form by now, so there is nothing to undo.
    if (!answer) return;
    await fetchFormOwner(context, entityType);
    await context.dispatch(ReferralFormActions.Actions.SelectReferralForm(persist(answer.newForm)));
  },

  /** The form as it was last saved. */
  ExportReferralForm({ dispatchMe }: HandlerContext<Form>, form: Form): void {
    dispatchMe(form);
    openBrowser(SERVER_ADDRESS + path`/api/admin/exportReferralForm/${form.get("id")}`);
  },

  async CopyReferralForm(context: HandlerContext<FormCopy>, copy: FormCopy): Promise<void> {
    context.dispatchMe(copy);
    const { formId, toDepartmentId, toPracticeId } = copy;
    const target = copy.entityType === "service" ? { toDepartmentId } : { toPracticeId };
    const address = ownerAddress(copy) + path`/forms/${formId}/copy`;
    // Compared with undefined, which stands for failure: an answer of null still counts as a copy
    // made. The open form needs no hold here, since the copy does not take its place.
    if ((await attempt(context, () => http.postJson(address, target), unclearOrNot)) === undefined) return;
    await notify("success", "Form copied!");
    await fetchFormOwner(context, copy.entityType);
  },

  async ArchiveReferralForm(context: HandlerContext<FormOwner & { id: Id }>, form: FormOwner & { id: Id }) {
    context.dispatchMe(form);
    const address = ownerAddress(form) + path`/forms/${form.id}`;
    // Looks in the server's present list, so that an archive whose answer was lost can still be
    // recognised. If form 7 was to go and the list holds 5 and 9, it is gone.
    const isGone = async () => !(await latestForms(form)).some(({ id }) => id === form.id);
    const archive = () => pastFailure(() => http.delete<unknown>(address), ifLost(isGone));
    if ((await replacing(context, archive)) === undefined) return;
    // Null leaves no form open, as the archived one must not be edited further.
    await context.dispatch(ReferralFormActions.Actions.SelectReferralForm(null));
    await fetchFormOwner(context, form.entityType);
  },
};

async function create(context: HandlerContext<NewForm>, form: NewForm, kind: string): Promise<void> {
  context.dispatchMe(form);
  const { name, entityType } = form;
  const send = () => http.postJson<ReferralForm>(`${ownerAddress(form)}/${kind}`, { name, entityType });
  // If the answer is lost, `findCreated` looks for a form with the same name and no fields. After
  // a lost request for "Intake", an empty "Intake" is taken as the new form, but one that already
  // has questions is not.
  const created = await replacing(context, () => pastFailure(send, findCreated(form)), formNameTakenOr(name));
  if (!created) return;
  await context.dispatch(ReferralFormActions.Actions.SelectReferralForm(persist(created)));
  // The new form is there to be worked on.
  await fetchFormOwner(wholeBehind(context), entityType);
}

/** Its name would be refused a second time. */
const findCreated =
  (form: NewForm) =>
  async (error: unknown): Promise<ReferralForm | undefined> =>
    isLost(error)
      ? (await latestForms(form)).find(({ name, fields }) => name === form.name && !fields?.length)
      : undefined;

/** For what puts another form in the place of the open one, which stays when it fails. */
async function replacing<Answer>(
  context: Waiter,
  request: () => Promise<Answer>,
  text?: FailureText,
): Promise<Answer | undefined> {
  const { HoldReferralForm, ReleaseReferralForm } = ReferralFormActions.Actions;
  // Awaited before the request starts, so that no edit is made that the new form would sweep away.
  await context.dispatch(HoldReferralForm());
  const answer = await attempt(context, request, text);
  // Undefined means failure here, so a `request` that succeeds must answer with something else;
  // otherwise the form is released and the caller stops.
  if (answer === undefined) await context.dispatch(ReleaseReferralForm());
  return answer;
}
