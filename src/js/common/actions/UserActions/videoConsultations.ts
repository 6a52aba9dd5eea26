import type { PatientInteraction } from "../../records/patients/PatientInteraction";
import type { Id } from "../../records/people/UserRecord";
import { isSameId } from "../../reducers/caseRows";
import { closeAddress, followLink, history } from "../../utils/pages/history";
import { http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import { isInCall } from "../../utils/session/pressedCall";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";
import { mayLeave } from "../../utils/typing/unsavedWork";
import { attempt, faultOf, reportFailure } from "../attempt";
import { latestAnswer } from "../latestAnswer";
import { ifLost, pastFailure } from "../pastFailure";
import { claimMainView, placeOnScreen, placeOverPage } from "../placeOnScreen";
import { persistence } from "../untilAnswered";
import { whileBusy } from "../whileBusy";
import { UserActions } from ".";
import { finishNotes, forgetNotes, latestNotes, notesOn, saveNotes } from "./consultationNotes";
import { createPatientRecord, isPermitted, type PatientLinkRequest, patientFor } from "./patientOfLink";

/** The consultation whose room is open, as the store holds it. */
export type OpenVideoConsultation = Persistent<PatientInteraction & { showLightbox?: boolean }>;

export type VideoInvitation = {
  phoneNumber?: string | null;
  emailAddress?: string | null;
  recorded: boolean;
  /** It goes to somebody who acts for the patient. */
  proxy: boolean;
  proxyName?: string | null;
};

type Address = { patientRecordId: Id; id: Id };
type Open = { videoConsultation: OpenVideoConsultation };

const LIST = "/virtualconsultations";

/** The room: there is one, and whoever opens or closes it makes older answers void. */
const claimRoom = placeOnScreen();
/** A link leaves the open room alone, and keeps away the one that was asked for before. */
const claimNewRoom = placeOverPage();
const latestNews = latestAnswer<PatientInteraction>();
/** Nothing tells a second time that the patient waits to be let in. */
const untilAnswered = persistence();

/** The room in which a clinician meets a patient, outside any case. */
export const videoConsultationHandlers = {
  async ArrangePatientVideoCall(
    context: HandlerContext<PatientInteraction>,
    request: PatientLinkRequest = {},
  ): Promise<void> {
    const { systemOneInitiatedCase, emisInitiatedCase } = request;
    const question = { title: "Invite participant to a virtual consultation", icon: "video_call" };
    const patient = await patientFor(context, request, question);
    if (!patient || !(await isPermitted(context, "enabledVirtualConsultation"))) return;
    const [isLatest, isAwaited] = [claimRoom(), claimNewRoom.join()];
    await attempt(context, async () => {
      const { id } = await createPatientRecord(context, patient);
      const address = path`/patients/interactions/videoconference/${id}`;
      const answer = await http.post<PatientInteraction>(address, { systemOneInitiatedCase, emisInitiatedCase });
      const created = mustSucceed(answer);
      if (isLatest() && isAwaited()) await context.dispatchMe(created);
    });
  },

  async InvitePatientVideoCall(context: HandlerContext, invitation: VideoInvitation): Promise<void> {
    const open = openConsultation(context);
    if (!open) return;
    // A specialist's call that comes meanwhile keeps the screen.
    const isScreenKept = claimMainView.join();
    const { phoneNumber, emailAddress, recorded, proxy, proxyName } = invitation;
    const fields = { phoneNumber, emailAddress, recorded, proxy, proxyName };
    const invite = async (): Promise<void> => {
      const send = () => http.post(requestAddress(open), fields);
      await pastFailure(
        send,
        ifLost(async () => (await statusOf(open)) !== "Pending"),
      );
      if (isScreenKept() && isOpen(context, open.get("id"))) followLink(pageAddress(open));
    };
    await attempt(context, invite, faultOf);
  },

  async AdmitPatientToVideoCall(context: HandlerContext<Open>, { videoConsultation }: Open): Promise<void> {
    const { RefetchPatientVideoCall } = UserActions.Actions;
    context.dispatchMe({ videoConsultation });
    await attempt(context, async () => {
      const admit = () => http.post(`${requestAddress(videoConsultation)}/admit`);
      await pastFailure(
        admit,
        ifLost(async () => (await statusOf(videoConsultation)) === "Engaged"),
      );
      await context.dispatch(RefetchPatientVideoCall());
    });
  },

  async UpdatePatientVideoCallNotes(
    context: HandlerContext<Open & { notes: string }>,
    edit: Open & { notes: string },
  ): Promise<void> {
    context.dispatchMe(edit);
    await saveNotes(notesAddress(edit.videoConsultation), edit.notes);
  },

  async CancelPatientVideoCall(context: HandlerContext): Promise<void> {
    const open = openConsultation(context);
    if (!open) return;
    const notes = notesAddress(open);
    await whileBusy(context, () => finishNotes(notes));
    if (!(await mayLeave(notesOn(notes)))) return;
    await attempt(context, async () => {
      const end = () => http.delete(requestAddress(open));
      await pastFailure(
        end,
        ifLost(async () => ENDED.includes(await statusOf(open))),
      );
      forgetNotes(notes);
      if (!isOpen(context, open.get("id"))) return;
      claimRoom();
      await context.dispatchMe();
      // In a call about a case somebody waits for them.
      const next = isInCall() ? "/live" : LIST;
      // A step back from there would open the room again. Whoever looked at a file in it has left more than one entry.
      if (window.location.hash.startsWith("#/videoconsultation/")) history.replace(next);
      closeAddress(pageAddress(open));
      followLink(next);
    });
  },

  /** Whenever something has changed there: the clinician may be talking, so nothing covers the screen. */
  async RefetchPatientVideoCall(context: HandlerContext<{ current: OpenVideoConsultation }>): Promise<void> {
    await untilAnswered(async () => {
      const open = openConsultation(context);
      if (!open) return;
      context.dispatchMe({ current: open });
      await fetchConsultation(context, addressOf(open));
    }).catch(reportFailure);
  },

  /** For a link to it, and for whoever comes back to it from another place. Tells whether it could be read. */
  async FetchPatientVideoCall(context: HandlerContext<Address>, address: Address): Promise<boolean> {
    context.dispatchMe(address);
    const isRead = await attempt(context, async () => {
      await fetchConsultation(context, address);
      return true;
    });
    return isRead ?? false;
  },

  FetchedPatientVideoCall: SimpleAction<PatientInteraction>(),
};

type State = Pick<HandlerContext, "currentState">;

function openConsultation({ currentState }: State): OpenVideoConsultation | null {
  return currentState().get("user").get("videoConsultation");
}

const isOpen = (context: State, id: Id): boolean => isSameId(openConsultation(context)?.get("id"), id);

function addressOf(consultation: OpenVideoConsultation): Address {
  return { patientRecordId: consultation.get("patient").get("id"), id: consultation.get("id") };
}

function requestAddress(consultation: OpenVideoConsultation): string {
  const { patientRecordId, id } = addressOf(consultation);
  return path`/patients/interactions/videoconference/${patientRecordId}/${id}`;
}

function pageAddress(consultation: OpenVideoConsultation): string {
  const { patientRecordId, id } = addressOf(consultation);
  return path`/videoconsultation/${patientRecordId}/${id}`;
}

const ENDED: unknown[] = ["Completed", "Cancelled"];

async function statusOf(consultation: OpenVideoConsultation): Promise<string | undefined> {
  return (await http.get<PatientInteraction>(requestAddress(consultation))).status;
}

const notesAddress = (consultation: OpenVideoConsultation): string => `${requestAddress(consultation)}/notes`;

/** A room that is open is brought up to date, unless it was closed meanwhile; otherwise it opens. */
async function fetchConsultation(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  { patientRecordId, id }: Address,
): Promise<void> {
  const { FetchedPatientVideoCall } = UserActions.Actions;
  const address = path`/patients/interactions/videoconference/${patientRecordId}/${id}`;
  const isNews = isOpen(context, id);
  const isWanted = isNews ? claimRoom.join() : claimRoom();
  const withNewer = watchRoom(context, id, `${address}/notes`);
  const request = http.get<PatientInteraction>(address);
  const answer = mustSucceed(await (isNews ? latestNews(request) : request));
  // Another consultation that was asked for before may have taken the room.
  if (isNews && !isOpen(context, id)) return;
  if (answer && isWanted()) await context.dispatch(FetchedPatientVideoCall(withNewer(answer)));
}

/**
 * Notes typed and files opened while an answer is on its way are newer than what it says of them, and so are notes that
 * were not saved before.
 */
function watchRoom(context: State, id: Id, notesAddress: string): (answer: PatientInteraction) => PatientInteraction {
  const own = () => (isOpen(context, id) ? openConsultation(context) : null);
  const typed = () => own()?.get("notes");
  const selected = () => own()?.get("folder")?.get("selectedFileId");
  const [notes, selectedFileId] = [typed(), selected()];
  const unsaved = latestNotes(notesAddress);
  return (answer) => ({
    ...answer,
    notes: typed() === notes ? (unsaved ?? answer.notes) : typed(),
    folder:
      answer.folder && selected() !== selectedFileId ? { ...answer.folder, selectedFileId: selected() } : answer.folder,
  });
}
