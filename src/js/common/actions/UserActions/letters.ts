/*
 * Handles writing, sending and downloading a letter or text message about a patient, finding
 * organisations to address it to, and listing earlier correspondence. The letter being written
 * lives in the user state, and there is one at most. Requests take time and the next patient's
 * letter may be opened meanwhile, so the handlers remember the letter they started with and
 * compare it with the open one when the answer is there. A letter is closed and announced as sent
 * after the server has confirmed it, not before.
 */
import type { FoundPractice } from "../../records/cases/ReportDestination";
import type { ListPage, PageChange } from "../../records/ListPage";
import type { CorrespondenceRecord, CorrespondenceType, LetterBody } from "../../records/patients/CorrespondenceRecord";
import type { PatientRecord } from "../../records/patients/PatientRecord";
import type { UserState } from "../../reducers/user";
import { http, isLost } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import { SERVER_ADDRESS } from "../../utils/server/settings";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { pageOf } from "../../utils/store/pageOf";
import { attempt, notCompleted, reasonOf, reportFailure } from "../attempt";
import { loader } from "../loader";
import { perhapsSent } from "../lostAnswers";
import { closeNotice, notify } from "../notify";
import { openOrOffer } from "../offerLink";
import { claimMainView, placeOverPage } from "../placeOnScreen";
import { showView } from "../showView";
import { UIActions } from "../UIActions";
import { behind } from "../whileBusy";
import { UserActions } from ".";
import { createPatientRecord, type PatientLinkRequest, patientFor } from "./patientOfLink";

type LetterRequest = Pick<PatientLinkRequest, "nhsNumber" | "noConfirmation"> & {
  correspondenceType: CorrespondenceType;
  /** What it begins with. */
  text: string;
};

/** The letter or text message being written. */
export type Letter = LetterRequest & { patient: PatientRecord };

/** A practice or a hospital trust that letters can go to. */
export type FoundOrganisation = Pick<FoundPractice, "id" | "name" | "address">;

/**
 * The results go to the callback and are not put into the store.
 */
export type OrganisationSearch = {
  keyword: string;
  /** Not called when the search fails. */
  callback: (found: FoundOrganisation[]) => void;
  /** Nothing else can be done until the answer is there. */
  busy?: boolean;
};

/**
 * Title and icon of the prompt that asks for the patient before the composer opens.
 */
const QUESTIONS: Record<CorrespondenceType, { title: string; icon: string }> = {
  EMAIL: { title: "Create a letter to send by email or print", icon: "mail" },
  SMS: { title: "Send a text message", icon: "sms" },
};

const SENT: Record<CorrespondenceType, string> = {
  EMAIL: "Letter was sent successfully",
  SMS: "Text message was sent successfully",
};

/** Where the link stands by which a letter is downloaded. */
const LETTER_LINK = "letterLink";

/**
 * Each call makes the caller the latest one and returns a check whether it still is.
 */
const claimComposer = placeOverPage();
const loadLetters = loader("correspondence");

/** Letters and text messages about a patient, outside any case. */
export const letterHandlers = {
  // Runs in two steps: the user confirms a patient, then the server supplies the record. The
  // composer opens after both, so a letter in the state has its full patient record.
  async ComposeLetter(context: HandlerContext<Letter>, request: LetterRequest): Promise<void> {
    const patient = await patientFor(context, request, QUESTIONS[request.correspondenceType]);
    if (!patient) return;
    // Claimed after the confirmation, so a prompt that is cancelled doesn't take the composer from
    // a letter whose patient is still being loaded.
    const isLatest = claimComposer();
    await attempt(context, async () => {
      const record = await createPatientRecord(context, patient);
      if (!isLatest()) return;
      // A link that still stands there would be taken for this patient's.
      closeNotice(LETTER_LINK);
      // Passes the action on under its own name, now with the patient's record added to the
      // request.
      await context.dispatchMe({ ...request, patient: record });
    });
  },

  CancelComposeLetter: SimpleAction(),

  /** By name or code. */
  async SearchGPPractices(context: HandlerContext, search: OrganisationSearch): Promise<void> {
    await findOrganisations(context, "GPPractice", search);
  },

  async SearchNhsTrusts(context: HandlerContext, search: OrganisationSearch): Promise<void> {
    await findOrganisations(context, "Trust", search);
  },

  async SendLetter(context: HandlerContext, body: LetterBody): Promise<void> {
    // Read before the request goes out; afterwards the state may hold another letter.
    const letter = openLetter(context);
    const send = async (): Promise<void> => {
      // An answer with `success: false` throws here, so the letter stays open and nothing is
      // announced.
      mustSucceed(await http.post("/consultation/sendLetter", body));
      if (letter) await context.dispatch(UserActions.Actions.SentLetter(letter));
    };
    // When the answer is lost, the letter may have gone out all the same. The user is told to look
    // it up, since simply sending again could deliver it twice.
    await attempt(context, send, (error) => (isLost(error) ? perhapsSent("look at Correspondence") : reasonOf(error)));
  },

  /** The next letter may be open by now; that one stays. */
  async SentLetter(context: HandlerContext, letter: OpenLetter): Promise<void> {
    // Compared by identity: a letter opened since then is a different object, even if it says the
    // same.
    if (openLetter(context) === letter) await context.dispatch(UserActions.Actions.CancelComposeLetter());
    // The wording follows the letter that was passed in. A letter by email is announced as a
    // letter, even when a text message is open by now.
    await notify("success", SENT[letter.get("correspondenceType")]);
  },

  /** The letter stays open; it can be sent as well. */
  async DownloadLetter(context: HandlerContext, body: LetterBody): Promise<void> {
    // `whose` compares with this at the moment a sentence is made up, not now. As long as the same
    // letter is open it adds nothing; once another is open, it adds for example " about Patient
    // 1".
    const letter = openLetter(context);
    // The next patient's letter may be open by now.
    const whose = (): string =>
      openLetter(context) === letter ? "" : ` about ${letter?.get("patient").get("fullName")}`;
    const download = async (): Promise<void> => {
      // The letter itself is sent in this request, and the address below carries no more than the
      // token that comes back.
      const { p } = mustSucceed(await http.query<{ p: string }>("/consultation/letterLink", body));
      const address = SERVER_ADDRESS + path`/consultation/letterDownload?p=${p}`;
      await openOrOffer({ address, target: "_system", ready: `to download the letter${whose()}.`, key: LETTER_LINK });
    };
    await attempt(
      behind(context),
      download,
      (error) => notCompleted(error) && `The letter${whose()} could not be downloaded, please try again`,
    );
  },

  // Switches to the list before asking for it, then requests the first page without a filter.
  async ShowCorrespondence(context: HandlerContext): Promise<void> {
    const { FetchCorrespondence } = UserActions.Actions;
    claimMainView();
    context.dispatchMe();
    context.updateHistory("/correspondence");
    showView(context, "correspondence");
    context.dispatch(UIActions.Actions.HideMenu());
    await context.dispatch(FetchCorrespondence({ offset: 0, filter: null }));
  },

  // Without a change, the page to request follows from what the state already shows.
  async FetchCorrespondence(context: HandlerContext, change: PageChange = {}): Promise<void> {
    const { FetchedCorrespondence } = UserActions.Actions;
    const shown = context.currentState().get("user").get("correspondence");
    await loadLetters(context, pageOf(shown, change), {
      request: (page) => http.query<ListPage<CorrespondenceRecord>>("/consultation/correspondence", page),
      // Stored together with the page that was requested, so the list and its offset and filter
      // belong together. An answer without items or count becomes an empty list with 0.
      show: ({ items = [], count = 0 }, page) => context.dispatch(FetchedCorrespondence({ ...page, items, count })),
    });
  },

  FetchedCorrespondence: SimpleAction<ListPage<CorrespondenceRecord>>(),
};

/**
 * The letter as the store holds it, an immutable map and not the plain `Letter`, hence the `get`
 * calls.
 */
type OpenLetter = NonNullable<UserState["letter"]>;

/**
 * Reads the state anew at every call. Handlers rely on that when they call it before and after a
 * request to notice a change.
 */
function openLetter({ currentState }: Pick<HandlerContext, "currentState">): OpenLetter | null {
  return currentState().get("user").get("letter");
}

/**
 * Both searches end here; `kind` becomes the last part of the address, so its spelling has to
 * match the server's.
 */
async function findOrganisations(
  context: HandlerContext,
  kind: "GPPractice" | "Trust",
  { keyword, callback, busy = false }: OrganisationSearch,
): Promise<void> {
  const search = async (): Promise<void> => {
    const address = path`/api/reference/organisation/${kind}`;
    // The callback's argument is worked out first, so a failed request never reaches it. An error
    // thrown by the callback itself is handled like a failed search.
    callback(mustSucceed(await http.get<FoundOrganisation[]>(address, { name: keyword })));
  };
  // Both ways deal with the failure themselves, so whoever awaits the search gets no rejection,
  // and a caller that has to know about it can't learn it from the promise.
  if (busy) await attempt(context, search);
  else await search().catch(reportFailure);
}
