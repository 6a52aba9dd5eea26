/*
 * Sends patients requests for images and questionnaires, and uploads files that clinicians choose
 * for them. Arranging a request finds the patient, creates their record and then the request on
 * the server, and puts it into the user state; the invitations read it from there and close it
 * once they are sent. Since answers can be late, each step that changes the screen first checks
 * that its request is still the current one. That check rests on two variables of the module: the
 * claim on the place of the open request, and the function that tells whether the page under it
 * has changed.
 */
import { hostShell } from "../../../platform/hostShell";
import type { CompletedQuestionnaire } from "../../records/forms/CompletedQuestionnaire";
import type { PatientInteraction, PatientInvitation } from "../../records/patients/PatientInteraction";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import type { Id } from "../../records/people/UserRecord";
import { isSameId } from "../../reducers/caseRows";
import type { UserState } from "../../reducers/user";
import { MODE_GALLERY } from "../../utils/files/captureModes";
import { followLink } from "../../utils/pages/history";
import { fetchedAhead } from "../../utils/pages/later";
import { failureOf, http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { persist } from "../../utils/store/persistent";
import { centred } from "../../utils/texts/markup";
import { attempt, reportFailure } from "../attempt";
import { gatherFiles } from "../gatherFiles";
import { ifRefused, notSent } from "../lostAnswers";
import { notify } from "../notify";
import { claimMainView, placeOverPage } from "../placeOnScreen";
import { prompted } from "../prompted";
import { StatsActions } from "../StatsActions";
import { UserActions } from ".";
import { createPatientRecord, isPermitted, type PatientLinkRequest, patientFor } from "./patientOfLink";

/**
 * Both may be missing. The whole object is posted as it stands.
 */
type QuestionnaireInvitation = {
  phoneNumber?: string | null;
  questionnaire?: Id | null;
  /** The clinician has typed the number. */
  ifManualPatientPhoneNumber?: boolean;
};

/** The case that the answers will complete, and whose it is. */
type SentQuestionnaire = { caseId: Id; patientId: Id };

const fetchActionNotice = fetchedAhead(() => import("../../components/dialogs/showActionNotice"));

const SOMEBODY_ELSES_QUESTIONNAIRE =
  "Only the colleague who has sent this questionnaire can send it again. You can send the patient a new one.";
const NOTICE_SECONDS = 3;
/**
 * In milliseconds, unlike NOTICE_SECONDS.
 */
const CLOSE_DELAY = 3000;
const UPLOAD = { title: "Upload files", icon: "add_a_photo" };

/** The open request: a link from another program can ask for the next patient's while one is on its way. */
const claimRequest = placeOverPage();
/** Whether the page under the open request is still the one that it was opened over. */
let isPageUntouched = (): boolean => true;

/** What patients are asked to send, and what clinicians upload for them. */
export const patientRequestHandlers = {
  async ArrangePatientImageRequest(
    context: HandlerContext<PatientInteraction>,
    request: PatientLinkRequest = {},
  ): Promise<void> {
    const { systemOneInitiatedCase, emisInitiatedCase } = request;
    const question = { title: "Invite patient to send images, videos or answer questionnaire", icon: "portrait" };
    const patient = await patientFor(context, request, question);
    // Permission is asked only once there is a patient, so whoever closes the question for the
    // number hears nothing about it.
    if (!patient || !(await isPermitted(context, "enabledPatientUpload"))) return;
    // Claimed before the server is asked, so that the order in which requests were started decides
    // who is shown, and not the order of the answers.
    const isLatest = claimRequest();
    await attempt(context, async () => {
      // The record comes first because its id is part of the address that creates the request.
      const { id } = await createPatientRecord(context, patient);
      const address = path`/patients/interactions/photo/${id}`;
      const answer = await http.post<PatientInteraction>(address, { systemOneInitiatedCase, emisInitiatedCase });
      const created = mustSucceed(answer);
      // The request exists on the server by now, but a later one or a followed link has taken its
      // place on the screen.
      if (!isLatest()) return;
      // Has to be set before the request opens: it notes the page that lies under it at this
      // moment.
      isPageUntouched = watchPage();
      await context.dispatchMe(created);
    });
  },

  /** Leads home, unless something else has come to the screen meanwhile, such as a live call. */
  CancelPatientImageRequest(context: HandlerContext): void {
    context.dispatchMe();
    if (isPageUntouched()) followLink("/");
  },

  async InvitePatientToUploadImage(context: HandlerContext, invitation: PatientInvitation): Promise<void> {
    // The type becomes part of the address and is not repeated in the body.
    const { type, ...fields } = invitation;
    // Taken once before sending, so that the answer is matched with this request even if another
    // one is open by then.
    const open = openRequest(context);
    if (!open) return;
    const invite = async (): Promise<void> => {
      mustSucceed(await http.post(requestAddress(open, type), fields));
      await closeRequest(context, open);
      // Without a phone number the invitation has gone by e-mail.
      const text = fields.phoneNumber ? "Invitation sent!" : "Invitation sent by e-mail!";
      await notify("success", text, { corner: "topRight", seconds: NOTICE_SECONDS });
    };
    // If sending fails, closeRequest is never reached and the clinician can try again. notSent
    // words the failure so that a missing answer is not taken for a refusal.
    await attempt(context, invite, notSent);
  },

  async InvitePatientToAnswerQuestion(context: HandlerContext, invitation: QuestionnaireInvitation): Promise<void> {
    const open = openRequest(context);
    if (!open) return;
    const invite = async (): Promise<void> => {
      const sent = mustSucceed(await http.post<SentQuestionnaire>(requestAddress(open, "invite"), invitation));
      // Closes before announcing: the notice offers a way to the patient's record, and closing may
      // lead home first.
      await closeRequest(context, open);
      await announce(context, sent);
    };
    await attempt(context, invite, notSent);
  },

  async ResendPatientToAnswerQuestion(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    // Works from the id alone, so it neither needs an open request nor closes one.
    const resend = async (): Promise<void> => {
      const address = path`/patients/interactions/resend/${id}`;
      await announce(context, mustSucceed(await http.post<SentQuestionnaire>(address, {}, { tellsRefusal: true })));
    };
    // Here a 403 has a meaning of its own, somebody else's questionnaire; every other failure gets
    // the usual words.
    await attempt(context, resend, (error) =>
      failureOf(error).status === 403 ? SOMEBODY_ELSES_QUESTIONNAIRE : notSent(error),
    );
  },

  async ArrangePatientFileUpload(context: HandlerContext, request: PatientLinkRequest = {}): Promise<void> {
    const { systemOneInitiatedCase, emisInitiatedCase } = request;
    const patient = await patientFor(context, request, UPLOAD);
    // Starts watching the place before the record is created, so that a link followed during that
    // time stops the upload.
    const isLatest = claimRequest.join();
    // Gives nothing without a patient, and nothing after a failure, which attempt has dealt with
    // by then; the next line ends both cases.
    const record = patient && (await attempt(context, () => createPatientRecord(context, patient)));
    if (!record || !isLatest()) return;
    // A browser opens its file chooser only for a press of a button.
    const isReady = await prompted(context, {
      title: UPLOAD.title,
      patient: persist<PdsPatient>(record),
      message: centred("Click on the button below to select files to upload."),
      button: "Select Files",
    });
    if (!isReady) return;

    const files = await gatherFiles(context.dispatch, {
      mode: MODE_GALLERY,
      // Each file gets an id of its own, so that two files with the same content stay distinct.
      toEntry: (blob) => ({ blob, metadata: null, uuid: crypto.randomUUID() }),
      review: { title: UPLOAD.title },
    });
    if (!files) return;
    const { LiveCallActions } = await import("../../../doctor/actions/LiveCallActions");
    await context.dispatch(
      LiveCallActions.Actions.UploadImage({
        nhsNumber: patient.nhsNumber,
        patient,
        files,
        consented: false,
        emisInitiatedCase,
        systemOneInitiatedCase,
        // Tells the host shell to close three seconds after the upload calls back. Without a shell
        // nothing happens.
        callback: () => setTimeout(() => hostShell()?.postMessage("close"), CLOSE_DELAY),
      }),
    );
  },

  async ShowQuestionnaire(context: HandlerContext<CompletedQuestionnaire>, id: Id): Promise<void> {
    const show = async (): Promise<void> => {
      const address = path`/patients/interactions/${id}/questionnaire`;
      // Dispatched only with a successful answer, so a failure leaves the questionnaire in the
      // state as it was.
      await context.dispatchMe(mustSucceed(await http.get<CompletedQuestionnaire>(address)));
    };
    // The page's own words for a refusal say less.
    await attempt(context, show, ifRefused("You do not have permission to view the questionnaire."));
  },

  HideQuestionnaire: SimpleAction(),

  async NewFileNotification({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    dispatchMe();
    await notify("info", "Image(s) uploaded by patient.", {
      corner: "topRight",
      seconds: NOTICE_SECONDS,
      // The notice leads to the documents only when it is clicked; the user's present page is left
      // alone.
      onClick: () => followLink("/documents"),
    });
    // A failed refresh is only reported: the user has been told of the images already, and the
    // action itself doesn't fail.
    await dispatch(UserActions.Actions.RefreshUser()).catch(reportFailure);
  },
};

type OpenRequest = NonNullable<UserState["imageRequest"]>;

/**
 * Empty when no request is open; the invitations then send nothing.
 */
function openRequest({ currentState }: Pick<HandlerContext, "currentState">): OpenRequest | null | undefined {
  return currentState().get("user").get("imageRequest");
}

/** Where it goes with what the patient is asked for. */
function requestAddress(request: OpenRequest, kind: string): string {
  // For an invitation to patient 5 under request 12 this gives
  // "/patients/interactions/invite/5/12".
  return path`/patients/interactions/${kind}/${request.get("patient").get("id")}/${request.get("id")}`;
}

/** The next patient's may have taken its place while it was sent. */
async function closeRequest(context: HandlerContext, sent: OpenRequest): Promise<void> {
  // If 12 was sent and 13 is open now, the ids differ and 13 stays. The same holds when the user
  // has closed 12 already.
  if (!isSameId(openRequest(context)?.get("id"), sent.get("id"))) return;
  await context.dispatch(UserActions.Actions.CancelPatientImageRequest());
}

/**
 * Notes the main view's claim and the hash at the time of the call. The returned function is true
 * only while both are unchanged: a request opened over "#/live" no longer leads home once the hash
 * is "#/documents".
 */
function watchPage(): () => boolean {
  const isSameView = claimMainView.join();
  const { hash } = window.location;
  return () => isSameView() && window.location.hash === hash;
}

/**
 * Tells that the questionnaire is on its way and offers the patient's record. The notice is a
 * module loaded separately; if that fails, a plain message says the same without the button,
 * because the questionnaire has been sent in any case.
 */
async function announce(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  { caseId, patientId }: SentQuestionnaire,
): Promise<void> {
  const text = `Patient questionnaire (Case ID:${caseId}) has been sent!`;
  const notice = await fetchActionNotice().catch(reportFailure);
  if (!notice) return notify("success", text);
  notice.showActionNotice({
    key: `questionnaire ${caseId}`,
    text,
    icon: "fa-user",
    label: "Go to Patient record",
    onClick: async () => {
      const { PatientListActions } = await import("../../../doctor/actions/PatientListActions");
      // Not awaited: the record opens without waiting for the statistics, and their failure is
      // reported without stopping it.
      dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
      await dispatch(PatientListActions.Actions.FetchPatient({ id: patientId }));
    },
  });
}
