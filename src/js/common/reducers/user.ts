/*
 * Keeps the signed-in user's record together with what the client holds for them: dialogs, panels,
 * number entries, the smart-card sign-in and consultations. A fetched record is spread over the
 * same flat map, so its fields and the client's own lie side by side and must not share a name.
 * Answers that can arrive late are applied only while the thing they belong to is still open. The
 * panels for learning, correspondence and virtual consultations give way when another list, or one
 * of the latter two, takes the screen.
 */
import { Map as ImmutableMap, List, type MapOf, OrderedSet } from "immutable";
import type { ReactNode } from "react";
import type { CallListActions } from "../../doctor/actions/CallListActions";
import type { FavouriteSpecialistActions } from "../../doctor/actions/FavouriteSpecialistActions";
import type { LiveCallActions } from "../../doctor/actions/LiveCallActions";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { PatientListActions } from "../../doctor/actions/PatientListActions";
import type { CPDListActions } from "../actions/CPDListActions";
import type { ImageActions } from "../actions/ImageActions";
import type { UserActions } from "../actions/UserActions";
import type { FileView } from "../actions/UserActions/consultationFiles";
import type { Transcript } from "../actions/UserActions/dictation";
import type { SmartCardRequest } from "../actions/UserActions/eReferral";
import type { Letter } from "../actions/UserActions/letters";
import type { LostAccess } from "../actions/UserActions/lostPlace";
import type {
  FetchedOrganisations,
  OrganisationFilter,
  OrganisationPrompt,
} from "../actions/UserActions/organisations";
import type { OpenVideoConsultation } from "../actions/UserActions/videoConsultations";
import type { CompletedQuestionnaire } from "../records/forms/CompletedQuestionnaire";
import type { ListPage } from "../records/ListPage";
import type { CorrespondenceRecord } from "../records/patients/CorrespondenceRecord";
import type { PatientInteraction, VirtualConsultation } from "../records/patients/PatientInteraction";
import type { ErsAnswer, SmartCardSession } from "../records/people/SmartCardSession";
import type { OrganisationEntry, QuestionnaireForm, User, UserRecord } from "../records/people/UserRecord";
import { currentManagingService, currentPractice } from "../utils/session/currentOrganisation";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { isSameId } from "./caseRows";
import { awaitCode, EMPTY_ENTRY, endWait, enterCode, enterNumber, type NumberEntry } from "./numberEntry";

/** What holds for the session alone: a fetch that lacks one of these takes it away. */
const SESSION_FIELDS = [
  "role",
  "status",
  "onlineTill",
  "pausedTill",
  "departmentId",
  "currentPracticeId",
  "currentManagingPracticeId",
  "currentManagingServiceId",
  "currentManagingHospitalId",
  "currentManagingCcgId",
  "isFirstOnCall",
  "justSignedIn",
  "canUseExperimentalFeatures",
  "canManageSystemUsers",
  "canManageSystemPractices",
  "canReportUsage",
  "canAdministerSystem",
  "canDeleteCase",
  "canManageReportConfig",
  "unreadFilesCount",
  "pauses",
  "ersSession",
] as const satisfies (keyof UserRecord)[];

/**
 * What the server tells, flattened: the person's own fields, those of the session and the
 * acceptance of the terms.
 */
type Answered = User & Pick<UserRecord, (typeof SESSION_FIELDS)[number] | "acceptedEula">;

/** The user's next main mobile number. */
export type MobileNumberChange = NumberEntry & {
  /** The entry cannot be put off: the user has no number yet. */
  forced?: boolean;
};

/**
 * The request's own retries are optional; here the number is always there, as ObtainSmartCardToken
 * fills in 0.
 */
export type SmartCardAuthentication = Omit<SmartCardRequest, "retries"> & {
  /** 1: the card is awaited; 2: its token has come; 3: a role is to be chosen; 10: failed. */
  step: 1 | 2 | 3 | 10;
  retries: number;
  token: string | null;
  session?: Persistent<SmartCardSession>;
  error?: Persistent<{ status: ErsAnswer }> | null;
};

type ImageRequest = PatientInteraction & { questionnaireForms?: QuestionnaireForm[] | null };

/**
 * Everything from the server may be missing or null, since a record need not hold it. The client's
 * own fields that follow are required unless marked, and have their start in the initial state.
 */
export type UserState = { [Key in keyof Answered]?: Persistent<Answered[Key]> | null } & {
  pin: string | null;
  showElectronicSign: boolean;
  electronicSignMessage: string | null;
  electronicSignComponent: ReactNode;
  electronicSignCallBack: (() => unknown) | null;
  showWarningDialog: boolean;
  warningDialogComponent: ReactNode;
  WarningDialogCallBack: (() => void) | null;
  warningDialogConfirmText?: string | null;
  warningDialogCancelText?: string | null;
  promptForOrganisation: MapOf<OrganisationPrompt> | null;
  lostAccess: LostAccess | null;
  switchableServices?: List<Persistent<OrganisationEntry>>;
  switchablePractices?: List<Persistent<OrganisationEntry>>;
  switchableCcgs?: List<Persistent<OrganisationEntry>>;
  /** What these were fetched for. */
  organisationFilter: OrganisationFilter;
  /** The names of all commissioning groups that the user has to do with. */
  allCcgs?: OrderedSet<string>;
  showProfile: boolean;
  /** The fields edited since the profile was opened. */
  changeSet: ImmutableMap<string, unknown>;
  learningZone: string | null;
  showPersonalSettings: boolean;
  changingMobileNumber: MapOf<MobileNumberChange> | null;
  addingMobileNumber: MapOf<NumberEntry> | null;
  /** This device's address for push notifications. */
  pushToken: string | null;
  transcription: Persistent<Transcript> | null;
  letter: Persistent<Letter> | null;
  showCorrespondence: boolean;
  correspondence: Persistent<ListPage<CorrespondenceRecord>>;
  showVirtualConsultations?: boolean;
  virtualConsultations: Persistent<ListPage<VirtualConsultation>>;
  videoConsultation: OpenVideoConsultation | null;
  videoConsultationFolder: Persistent<Partial<FileView>>;
  imageRequest?: Persistent<ImageRequest> | null;
  questionnaire: Persistent<CompletedQuestionnaire> | null;
  permissions: List<unknown>;
  smartCardAuthentication?: MapOf<SmartCardAuthentication> | null;
  shownWelcomeMessage?: boolean;
};

/**
 * One empty page serves both lists at the start. It can be shared because persistent values are
 * never changed in place.
 */
const FIRST_PAGE = persist<ListPage<never>>({ items: [], count: 0, max: 10, offset: 0, filter: null });

/**
 * The terms count as accepted until a record says otherwise. Fields that are optional in the type,
 * such as the switchable organisations, are left out and read as undefined until an action sets
 * them.
 */
export const INITIAL_USER_STATE = mapOf<UserState>({
  firstName: null,
  fullname: null,
  surname: null,
  username: null,
  professionalIdType: null,
  professionalId: null,
  hasAvatar: false,
  id: null,
  introduction: null,
  isDoctor: false,
  isDoctorAssistant: false,
  isSpecialist: false,
  phoneNumber: null,
  pin: null,
  showElectronicSign: false,
  electronicSignMessage: null,
  electronicSignComponent: null,
  electronicSignCallBack: null,
  showWarningDialog: false,
  warningDialogComponent: null,
  WarningDialogCallBack: null,
  promptForOrganisation: null,
  organisationFilter: {},
  lostAccess: null,
  showProfile: false,
  changeSet: ImmutableMap(),
  learningZone: null,
  showPersonalSettings: false,
  changingMobileNumber: null,
  addingMobileNumber: null,
  pushToken: null,
  transcription: null,
  letter: null,
  showCorrespondence: false,
  correspondence: FIRST_PAGE,
  virtualConsultations: FIRST_PAGE,
  videoConsultation: null,
  videoConsultationFolder: persist<Partial<FileView>>({}),
  questionnaire: null,
  acceptedEula: true,
  permissions: List(),
  ersSession: null,
});

type State = MapOf<UserState>;

function storeRecord(state: State, { user: person, ...session }: UserRecord): State {
  // Walks the list of names rather than the record, so a field that the record lacks becomes
  // undefined and overwrites the old value. Spreading the session itself would leave an ended
  // ersSession in place. A new session field has to be added to SESSION_FIELDS to be stored at
  // all.
  const sessionFields = Object.fromEntries(SESSION_FIELDS.map((name) => [name, persist(session[name])]));
  // The person's fields are merged instead: one that the answer lacks keeps its value, as does all
  // that the client holds. Session fields come later and win where a name occurs in both. Only an
  // explicit false leaves the terms unaccepted, as missing and null become true.
  return patch(state, {
    ...persist(person).toObject(),
    ...sessionFields,
    shownWelcomeMessage: true,
    acceptedEula: session.acceptedEula ?? true,
  });
}

/**
 * The line break keeps the two parts apart: the keyword "elm" gives "elm\n", the same word under
 * ccgs gives "\nelm". A missing part equals an empty one.
 */
const narrowingOf = ({ keywords, ccgs }: OrganisationFilter): string => `${keywords ?? ""}\n${ccgs ?? ""}`;

function storeOrganisations(state: State, { data, initialize, filter }: FetchedOrganisations): State {
  // A missing list of services marks the failure; an empty one is a valid answer without services.
  const hasFailed = !data.managingServices;
  // Whoever has to choose can still do so from the former lists, unless these answer another search.
  if (hasFailed && narrowingOf(filter) === narrowingOf(state.get("organisationFilter"))) {
    // The lists stay, but the filter is replaced, as it may differ in more than the two parts
    // compared.
    return state.set("organisationFilter", filter);
  }
  // A failure that answers another search gets here too. Its missing lists become empty, so that
  // results of the former search don't pass for those of the new one.
  const { managingServices = [], managingPractices = [], managingCcgs = [] } = data;
  const lists = patch(state, {
    organisationFilter: filter,
    switchableServices: persist(managingServices),
    switchablePractices: persist(managingPractices),
    switchableCcgs: persist(managingCcgs),
  });
  // Only the initial answer sets the names of the groups. A later search, which may find fewer
  // organisations, must not shorten them.
  if (!initialize || hasFailed) return lists;

  const parents = [...managingServices, ...managingPractices].map(({ parentCcgDetails }) => parentCcgDetails);
  // A group comes as a name, as an object with a name, or not at all. The user's own groups go
  // first, and the set keeps the first place of a repeated name: own group North with parents East
  // and North gives North, East.
  const names = [...managingCcgs, ...parents].flatMap((group) => {
    if (!group) return [];
    return typeof group === "string" ? group : group.name;
  });
  return lists.set("allCcgs", OrderedSet(names));
}

/** An answer may arrive after the smart-card dialog was closed; it is for nobody then. */
function authenticate(state: State, fields: Partial<SmartCardAuthentication>): State {
  // A missing or null dialog is returned as it is; patching an empty one instead would reopen it.
  return state.update("smartCardAuthentication", (open) => open && patch(open, fields));
}

function viewFile(state: State, view: FileView): State {
  // The view's fields are laid over the open consultation and its others stay. Without one,
  // nothing happens.
  return state.update("videoConsultation", (open) => open && patch(open, persist(view).toObject()));
}

/** A file that is open in the room stays open. */
function updateConsultation(state: State, interaction: PatientInteraction): State {
  // The lightbox is known only here, so it is carried over by hand, and only if the answer is
  // about the same consultation. All else, notes included, is taken from the answer.
  const open = state.get("videoConsultation");
  const showLightbox = isSameId(open?.get("id"), interaction.id) ? open?.get("showLightbox") : undefined;
  return state.set("videoConsultation", persist({ ...interaction, showLightbox }));
}

function openImageRequest(state: State, interaction: PatientInteraction): State {
  // A doctor's current practice goes first. A doctor without one who is also a specialist gets the
  // current service, and whoever is neither gets no organisation.
  const practice = state.get("isDoctor") ? currentPractice(state) : undefined;
  const organisation = practice ?? (state.get("isSpecialist") ? currentManagingService(state) : undefined);
  const request = persist<ImageRequest>(interaction);
  // The forms are written even when there is no organisation: undefined then replaces any that
  // came with the interaction.
  return state.set("imageRequest", patch(request, { questionnaireForms: organisation?.get("questionnaireForms") }));
}

/** Another list or view takes the screen. */
function closePanels(state: State): State {
  // Dialogs, an open video consultation and a letter are not panels and stay open.
  return patch(state, { learningZone: null, showCorrespondence: false, showVirtualConsultations: false });
}

/** The signed-in user and what the client keeps for them. */
export const user = createReducer(INITIAL_USER_STATE)
  .reactToEvery<typeof UserActions>({ UserFetched: storeRecord })
  .reactTo<typeof UserActions>({
    PushRegistered: (state, token) => state.set("pushToken", token),

    OrganisationsFetched: storeOrganisations,
    PromptForOrganisation: (state, prompt) => state.set("promptForOrganisation", mapOf(prompt)),
    CancelPromptForOrganisation: (state) => state.set("promptForOrganisation", null),
    // Whatever was to be chosen before, another question is open now, or none.
    LostAccess: (state, lostAccess) => patch(state, { lostAccess, promptForOrganisation: null }),

    SwitchElectronicSign: (state, { message, component, callback }) =>
      patch(state, {
        showElectronicSign: true,
        electronicSignMessage: message,
        electronicSignComponent: component,
        electronicSignCallBack: callback,
      }),
    // The callback and component are released along with the texts, so that nothing of this
    // request is left for the next one.
    CloseElectronicSign: (state) =>
      patch(state, {
        showElectronicSign: false,
        electronicSignMessage: null,
        electronicSignComponent: null,
        electronicSignCallBack: null,
      }),
    SwitchWarningDialog: (state, { component, callback, confirmText, cancelText }) =>
      patch(state, {
        showWarningDialog: true,
        warningDialogComponent: component,
        WarningDialogCallBack: callback,
        warningDialogConfirmText: confirmText,
        warningDialogCancelText: cancelText,
      }),
    CloseWarningDialog: (state) =>
      patch(state, {
        showWarningDialog: false,
        warningDialogComponent: null,
        WarningDialogCallBack: null,
        warningDialogConfirmText: null,
        warningDialogCancelText: null,
      }),

    // Edits are emptied on opening as well as on closing, so that abandoned ones never turn up in
    // the next round.
    ShowProfile: (state) => patch(state, { showProfile: true, changeSet: ImmutableMap() }),
    HideProfile: (state) => patch(state, { showProfile: false, changeSet: ImmutableMap() }),
    // Edits gather beside the user's fields and don't touch them. A field edited twice keeps the
    // later value: surname "A" and then "B" leaves "B".
    UpdateProfileFields: (state, fields) => state.update("changeSet", (edited) => edited.merge(fields)),
    ShowLearningZone: (state, zone) => state.set("learningZone", zone),
    ShowPersonalSettings: (state) => state.set("showPersonalSettings", true),
    HidePersonalSettings: (state) => state.set("showPersonalSettings", false),
    FetchedUserPermissions: (state, { permissions }) => state.set("permissions", persist(permissions)),

    // Each opening starts from the empty entry, without the number or code of an earlier attempt.
    ChangingMobileNumber: (state, forced) => state.set("changingMobileNumber", mapOf({ ...EMPTY_ENTRY, forced })),
    CancelChangingMobileNumber: (state) => state.set("changingMobileNumber", null),
    // enterNumber, like the other steps of an entry, takes its value first and returns the
    // function that changes the entry. That way the same steps serve this entry and the additional
    // number's.
    UpdateNewPhoneNumber: (state, number) => state.update("changingMobileNumber", enterNumber(number)),
    UpdateNewPhoneNumberVerificationCode: (state, code) => state.update("changingMobileNumber", enterCode(code)),
    RequestNewPhoneNumberVerification: (state, challenge) => state.update("changingMobileNumber", awaitCode(challenge)),
    ClearNewPhoneVerification: (state) => state.update("changingMobileNumber", endWait),

    // This entry is kept apart from the one for the main number, so neither overwrites the other,
    // and it has no forced mark.
    AddingMobileNumber: (state) => state.set("addingMobileNumber", mapOf(EMPTY_ENTRY)),
    CancelAddingMobileNumber: (state) => state.set("addingMobileNumber", null),
    UpdateAddPhoneNumber: (state, number) => state.update("addingMobileNumber", enterNumber(number)),
    UpdateAddPhoneNumberVerificationCode: (state, code) => state.update("addingMobileNumber", enterCode(code)),
    RequestAddPhoneNumberVerification: (state, challenge) => state.update("addingMobileNumber", awaitCode(challenge)),
    ClearAddPhoneVerification: (state) => state.update("addingMobileNumber", endWait),

    // A new request replaces the whole former attempt, including its token, session and error. The
    // fields are set directly rather than through authenticate, because this is the action that
    // opens the dialog.
    ObtainSmartCardToken: (state, { retries = 0, ...request }) =>
      state.set("smartCardAuthentication", mapOf({ ...request, step: 1, retries, token: null })),
    ObtainedSmartCardToken: (state, token) => authenticate(state, { step: 2, token }),
    // The error is cleared explicitly, as authenticate only adds fields and one from an earlier
    // failure would remain.
    SmartCardAuthenticationSuccess: (state, session) =>
      authenticate(state, { step: 3, session: persist(session), error: null }),
    // Only the step and the error change; a token obtained before stays in the state.
    SmartCardAuthenticationFailed: (state, status) => authenticate(state, { step: 10, error: persist({ status }) }),
    SmartCardAuthenticationCompleted: (state) => state.set("smartCardAuthentication", null),
    DeleteErsSession: (state) => state.set("smartCardAuthentication", null),

    ComposeLetter: (state, letter) => state.set("letter", persist(letter)),
    CancelComposeLetter: (state) => state.set("letter", null),
    // The panels are closed first and this one is opened after that; the other way round it would
    // be closed again at once.
    ShowCorrespondence: (state) => closePanels(state).set("showCorrespondence", true),
    FetchedCorrespondence: (state, page) => state.set("correspondence", persist(page)),

    ShowVirtualConsultations: (state) => closePanels(state).set("showVirtualConsultations", true),
    FetchedVirtualConsultations: (state, page) => state.set("virtualConsultations", persist(page)),
    ArrangePatientVideoCall: (state, interaction) => state.set("videoConsultation", persist(interaction)),
    FetchedPatientVideoCall: updateConsultation,
    // Only the notes are taken from the argument. With no consultation open they are dropped.
    UpdatePatientVideoCallNotes: (state, { notes }) =>
      state.update("videoConsultation", (open) => open && patch(open, { notes })),
    CancelPatientVideoCall: (state) => state.set("videoConsultation", null),
    VCSelectedFile: viewFile,
    VCDeselectedFile: viewFile,
    // The folder's view is replaced whole, whereas viewFile merges into the consultation; what an
    // earlier selection held and this one lacks is gone.
    VCSelectedVCFile: (state, view) => state.set("videoConsultationFolder", persist(view)),
    VCDeselectedVCFile: (state, view) => state.set("videoConsultationFolder", persist(view)),

    ArrangePatientImageRequest: openImageRequest,
    CancelPatientImageRequest: (state) => state.set("imageRequest", null),
    ShowQuestionnaire: (state, questionnaire) => state.set("questionnaire", persist(questionnaire)),
    HideQuestionnaire: (state) => state.set("questionnaire", null),

    // An empty transcript clears the former one, so that it can't be taken for the latest speech.
    TranscribedSpeech: (state, transcript) => state.set("transcription", transcript ? persist(transcript) : null),
  })
  .reactTo<typeof CallListActions>({ FetchedCalls: closePanels })
  .reactTo<typeof MessageListActions>({ FetchedMessages: closePanels })
  .reactTo<typeof PatientListActions>({ FetchedPatients: closePanels, FetchedPatientConsultations: closePanels })
  .reactTo<typeof CPDListActions>({ FetchedCPDs: closePanels })
  .reactTo<typeof ImageActions>({ ShowImages: closePanels })
  .reactToEvery<typeof LiveCallActions>({ Opened: closePanels })
  .reactTo<typeof FavouriteSpecialistActions>({ FetchSpecialists: closePanels })
  .build();
