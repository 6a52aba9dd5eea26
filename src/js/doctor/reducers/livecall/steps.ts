import { List } from "immutable";
import { IS_THIS_TRIAGEHUB_DEMO } from "../../../common/demo-triagehub";
import type { NewCall, WizardStep } from "../../../common/records/cases/NewCall";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { isDesktop } from "../../../common/utils/screen/device";
import { type Persistent, patch, persist, plain } from "../../../common/utils/store/persistent";
import { copyIn, INITIAL_ASSISTANT_SEARCH_STATE, type LiveCallSlice, type StagedFile } from "./LiveCallState";
import { build, forgetPatient, type LiveCallReactions, WITHOUT_GP_SYSTEM } from "./newCall";

function stepBefore(newCall: Persistent<NewCall>): WizardStep {
  const step = newCall.get("step");
  if (step === 5 && IS_THIS_TRIAGEHUB_DEMO(newCall.get("triageHubName"))) return 2;
  const isBookingVideo = newCall.get("type") === "VIDEO" && newCall.getIn(["pendingCall", "id"]);
  if (step === 7 && isBookingVideo) return 10;
  return Math.max(1, Math.min(4, step) - 1) as WizardStep;
}

/** Opening the wizard, and moving between its steps. */
export const stepReactions: LiveCallReactions = {
  // Also to see the call under way again.
  Open: (state) => patch(state, { call: null, knownCalls: {}, mobileHome: !isDesktop() }),
  Opened: (state) =>
    patch(state, {
      livecall: true,
      newCall: persist<NewCall>({ step: 1, mode: 0 }),
      beginnings: state.get("beginnings") + 1,
      stagedFiles: List(),
      assistantSearching: INITIAL_ASSISTANT_SEARCH_STATE,
    }),
  Cancel: (state) => {
    const call = state.get("call");
    const waiting = call?.get("callback") && call.get("status") === "CALLED" ? call : undefined;
    return patch(state.remove("call"), {
      livecall: true,
      // Its end is told.
      lastCall: waiting ?? state.get("lastCall"),
      newCall: persist<NewCall>({ step: 1, acceptedPatientConsent: false }),
      stagedFiles: List(),
      assistantSearching: INITIAL_ASSISTANT_SEARCH_STATE,
      ...WITHOUT_GP_SYSTEM,
    });
  },
  MobileStartNewCase: (state, { ifMobile }) => state.set("mobileHome", ifMobile && !isDesktop()),

  GoFirstStep: (state) => build(forgetPatient(state), { step: 1, nhsNumber: "" }),
  AutoReset: (state, timer) => state.set("autoResetFunctionId", timer),
  GoBack: (state) => {
    const newCall = state.get("newCall");
    const step = stepBefore(newCall);
    if (step > 3) return build(state, { step });
    const left = state.set("stagedFiles", filesToCopy(state));
    // Before the way of contact is chosen there is no case: a draft that was made is being deleted, a call is left.
    const id = newCall.get("fromQuestion") ? newCall.get("id") : null;
    return build(left, {
      step,
      id,
      ...withoutCall(newCall),
      // They were ticked on a form that is given up.
      sharedCaseIds: [],
      previousConsultations: undefined,
      // The report's destination belongs to the way of contact.
      ...(step < 3 && { requiresSummaryMailbox: false }),
    });
  },
  SwitchStep: (state, step) => {
    const moved = build(state, {
      step,
      showPatientConsent: false,
      acceptedPatientConsent: false,
      ...(step <= 3 && withoutCall(state.get("newCall"))),
    });
    return step === 1 ? build(forgetPatient(moved), { nhsNumber: null, signpostOutcomeId: null }) : moved;
  },
  SaveNewCaseStep: (state) => state.set("savedNewCaseStep", state.get("newCall")),
};

/**
 * What the specialist would have seen goes on to the case that another way of contact begins. What was uploaded for a
 * booking that was made stays there, and so does what a patient's questionnaire has of its own.
 */
export function filesToCopy(state: LiveCallSlice): List<Persistent<StagedFile>> {
  const newCall = state.get("newCall");
  const staged = state.get("stagedFiles");
  const folder = plain<PatientFolderRecord>(newCall.get("folder"));
  if (newCall.get("step") === 8) return staged.filterNot((file) => file.get("isUploaded") ?? false);
  if (!folder) return staged;
  const copies = staged.filter((file) => copyIn(file, folder.id));
  const shared = folder.files?.filter((file) => file.shared) ?? [];
  const isQuestionnaires = newCall.get("fromQuestion") && !newCall.get("leavesQuestion");
  const seen = shared.flatMap((file): StagedFile[] => {
    const chosen = copies.find((one) => isSameId(copyIn(one, folder.id), file.id));
    if (chosen) return [{ ...plain<StagedFile>(chosen), ...file }];
    return isQuestionnaires ? [] : [{ ...file, copies: { [folder.id]: file.id }, isUploaded: true }];
  });
  return staged.filterNot((file) => copies.includes(file)).concat(persist(seen));
}

/** The files that were gathered for a call stay with it: another case can't be made with its folder. */
const withoutCall = (newCall: Persistent<NewCall>): Partial<NewCall> =>
  newCall.get("pendingCall") ? { pendingCall: null, folder: null } : { pendingCall: null };
