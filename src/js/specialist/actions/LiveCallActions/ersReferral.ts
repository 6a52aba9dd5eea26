/*
 * Asks the e-Referral Service whether it takes the open case's patient, and makes the referral in
 * three requests: create, upload, letter. They form a chain of actions: an expected answer
 * dispatches an action that notes the progress on the case, if it is still open, and then
 * dispatches the next request. The reference and the file link travel in the actions' arguments
 * and are not read back from the store, so opening another case does not divert the chain. It ends
 * with `success`, or with an alert and `error` at the step that failed.
 */
import { reportFailure } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { Id } from "../../../common/records/people/UserRecord";
import { failureOf, http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { html, type Message } from "../../../common/utils/texts/markup";
import { type ErsError, isUnauthorised, refusalText, unexpectedText } from "../../utils/ersAnswers";
import { isOpen, openCase } from "../openCase";
import { LiveCallActions } from ".";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** `status` is that of the exchange with the e-Referral Service, whatever the request's own. */
type Answer = { status: number; error?: ErsError };

/**
 * Neither is called when no case is open, since `CreateErsReferral` then returns at once.
 */
type Callbacks = { success?: () => void; error: (status: number) => void };

/** From one step of a referral to the next. The case is the one that it began on, whichever is open by then. */
type Chain = Callbacks & { caseId: Id };
/**
 * Each type adds what its step has learned, so the letter cannot be asked for without both the
 * reference and the file link.
 */
type Referred = Chain & { ubrn: string };
type Uploaded = Referred & { fileLink: string };

type Step<StepAnswer> = {
  /**
   * A function and not a promise, because a renewed sign-in has to send a fresh request.
   */
  request: () => Promise<StepAnswer & Answer>;
  /**
   * The one status that counts as done. It differs by step: 201 for the upload, 200 for the other
   * two.
   */
  expected: number;
  onExpected: (answer: StepAnswer) => unknown;
  /** What an answer that is not foreseen hindered: "uploading file to e-RS". */
  activity: string;
  /**
   * Words a 422 only; a step without it uses `refusalText`.
   */
  refusal?: (error: Answer["error"]) => Message;
};

const NO_REFERRAL = "An e-RS referral cannot be made.";

const CAUSES: Record<string, string> = {
  REFERENCE_NOT_FOUND: "Patient is not found in PDS.",
  NO_REG_GP_PRACTICE: "The patient was found not to have a registered GP practice.",
  PATIENT_ERROR: "There was a problem with the patient’s record in SDS.",
};

/**
 * Serves the search and the creation. The same PATIENT_ERROR from the upload goes through
 * `refusalText` and reads "Error PATIENT_ERROR: ..." instead. So does a code here that `CAUSES`
 * does not list, or an answer without a code.
 */
function patientRefusal(error: Answer["error"]): Message {
  const cause = CAUSES[error?.code ?? ""];
  if (!cause) return refusalText(error);
  return html`<div class="text-center">${cause} <br/>${NO_REFERRAL} <br/><br/>[Error Code: ${error?.code}]</div>`;
}

/** The case becomes a referral on the national e-Referral Service. */
export const ersReferralHandlers = {
  /** Whether the service that the case is referred to takes this patient. */
  async SearchForErsService(context: HandlerContext, onUnauthorised: (status: number) => void): Promise<void> {
    const call = openCase(context);
    if (!call) return;
    const caseId = call.get("id");
    const link = call.get("ersServiceLink");
    const tell = (message: Message) => context.dispatch(UIActions.Actions.ShowAlert(message));
    // Another case may have been opened during the search or the question about capacity; the
    // result is then dropped, though a refusal is still told.
    const decide = (status: "found" | null): void => {
      if (isOpen(context, caseId)) context.dispatch(LiveCallActions.Actions.ErsReferralValueChanged(status));
    };
    const refuse = (message: Message): void => {
      tell(message);
      decide(null);
    };

    context.dispatchMe();
    const fields = { ersServiceLinkId: link?.get("id"), nhsNumber: call.getIn(["patient", "nhsNumber"]), caseId };
    const search = () =>
      http.query<Answer & { foundEntry?: { capacity?: string } }>("/api/ers/patientServiceSearch", fields);
    // The handler returns nothing, so a failed request leaves `answer` undefined, and the check
    // below ends the search after the user has been told.
    const answer = await whileBusy(context, search).catch((error) => {
      reportFailure(error);
      refuse(unexpectedText("contacting e-RS", failureOf(error).status));
    });
    if (!answer) return;

    const { status, foundEntry, error } = answer;
    if (status === 200) {
      const isLimited = foundEntry?.capacity === "LIMITED_AVAILABILITY";
      // The user is asked only when capacity is limited, as `||` skips the question otherwise.
      // Declining stores null like a refusal, but without an alert.
      decide(!isLimited || (await confirmed(context, LIMITED_CAPACITY)) ? "found" : null);
    } else if (isUnauthorised(status)) onUnauthorised(status);
    else if (status === 404) refuse(notAvailable(link?.get("serviceId")));
    else if (status === 422) refuse(patientRefusal(error));
    else refuse(unexpectedText("retrieving e-RS reference data", status));
  },

  ErsReferralValueChanged: SimpleAction<"found" | null>(),

  CreateErsReferral(context: HandlerContext, callbacks: Callbacks): void {
    const caseId = openCase(context)?.get("id");
    if (!caseId) return;
    const chain = { ...callbacks, caseId };
    takeStep<{ id: string }>(context, chain, () => context.dispatchMe(), {
      request: () => http.post("/api/ers/createReferral", { caseId }),
      expected: 200,
      // The `id` of the answer is the reference that the later steps send as `ubrn`.
      onExpected: ({ id }) => context.dispatch(LiveCallActions.Actions.CreatedErsReferral({ ...chain, ubrn: id })),
      activity: "creating e-RS referral",
      refusal: patientRefusal,
    });
  },

  CreatedErsReferral(context: HandlerContext<string>, referred: Referred): void {
    // Only the note on the case depends on its being open. With case 41 on screen the reference of
    // case 40 is not stored in the page, yet the upload for 40 goes out.
    if (isOpen(context, referred.caseId)) context.dispatchMe(referred.ubrn);
    context.dispatch(LiveCallActions.Actions.UploadErsDocuments(referred));
  },

  UploadErsDocuments(context: HandlerContext<Referred>, referred: Referred): void {
    const { caseId, ubrn } = referred;
    takeStep<{ fileLink: string }>(context, referred, () => context.dispatchMe(referred), {
      request: () => http.post("/api/ers/uploadFile", { caseId, ubrn }),
      expected: 201,
      onExpected: ({ fileLink }) =>
        context.dispatch(LiveCallActions.Actions.UploadedErsDocuments({ ...referred, fileLink })),
      activity: "uploading file to e-RS",
    });
  },

  UploadedErsDocuments(context: HandlerContext, uploaded: Uploaded): void {
    if (isOpen(context, uploaded.caseId)) context.dispatchMe();
    context.dispatch(LiveCallActions.Actions.MaintainErsReferralLetter(uploaded));
  },

  MaintainErsReferralLetter(context: HandlerContext<Uploaded>, uploaded: Uploaded): void {
    const { caseId, ubrn, fileLink } = uploaded;
    takeStep(context, uploaded, () => context.dispatchMe(uploaded), {
      request: () => http.post<Answer>("/api/ers/maintainReferralLetter", { caseId, ubrn, fileLink }),
      expected: 200,
      onExpected: () => context.dispatch(LiveCallActions.Actions.MaintainedErsReferralLetter(uploaded)),
      activity: "finalising the referral letter on e-RS",
    });
  },

  MaintainedErsReferralLetter(context: HandlerContext, { caseId, success }: Chain): void {
    if (isOpen(context, caseId)) context.dispatchMe();
    // Called also when the case has left the screen, as the referral is complete either way.
    success?.();
  },
};

/**
 * Can stand below the handlers that use it, because they read it only when they run, after the
 * module has been evaluated.
 */
const LIMITED_CAPACITY = {
  title: "Limited Capacity Alert",
  message: html`<div class="text-center">
    It is unlikely that the patient will be seen within 18 weeks.<br/>Would you like to proceed with the e-RS referral?
  </div>`,
};

const notAvailable = (serviceId: Id | undefined): Message =>
  html`<div class="text-center">The configured service (${serviceId}) is not available to the current patient.<br/>${NO_REFERRAL}</div>`;

/** As the referring clinician. A session that has run out is renewed with the smart card, and the step taken again. */
function takeStep<StepAnswer>(
  context: Context,
  { caseId, error }: Chain,
  begin: () => void,
  { request, expected, onExpected, activity, refusal = refusalText }: Step<StepAnswer>,
): void {
  // Alert and callback go together, so a step that fails gives one message and one status.
  const fail = (message: Message, status: number): void => {
    context.dispatch(UIActions.Actions.ShowAlert(message));
    error(status);
  };
  // The session action decides when the callback runs, and runs it again after a renewed sign-in.
  // Only this step is then repeated; the answers of earlier ones are kept in the chain.
  context.dispatch(
    UserActions.Actions.WithErsSession({
      role: "REFERRING_CLINICIAN",
      async callback(signInAgain) {
        if (isOpen(context, caseId)) begin();
        // `fail` has already been called when this resolves to undefined, and the check below
        // keeps `status` from being read.
        const answer = await request().catch((failure) => {
          reportFailure(failure);
          fail(unexpectedText("contacting e-RS", failureOf(failure).status), failureOf(failure).status);
        });
        if (!answer) return;
        const { status } = answer;
        // The order matters: first the expected status, then a session that has run out, which
        // calls neither callback, then the failures. A 422 is worded by the step and everything
        // else by its activity. An upload answered with 200 does not count as done.
        if (status === expected) onExpected(answer);
        else if (isUnauthorised(status)) signInAgain(status);
        else fail(status === 422 ? refusal(answer.error) : unexpectedText(activity, status), status);
      },
    }),
  );
}
