import type { CaseRecord } from "../../../src/js/common/records/CaseRecord";
import { describeRoom } from "../calls/videoCalls";
import type { Person } from "../people/people";
import type { State } from "../State";
import { caseSettingsOf } from "../services/choice";
import type { Case } from "./Case";
import { answersFor } from "./caseAccess";
import { describeCase, describeFolder } from "./caseRecord";
import { describeOffered } from "./offeredOutcomes";
import { withDraftAnswer } from "./reportUnderway";

/** What the specialist's page asks for beside the record. */
type Working = { isIntermediateCase?: boolean; openAttachmentsOnDesktop?: boolean };

/** One case by itself: the service's specialists get all that it takes to answer it, which is too much for lists. */
export function describeOpenedCase(state: State, viewer: Person, shown: Case): CaseRecord & Working {
  const described = { ...describeCase(state, viewer, shown), ...describeRoom(state, viewer, shown) };
  const { choice, exchange } = shown;
  if (!choice || !answersFor(state, viewer, choice)) return described;
  const { specialistOutcomes, openAttachmentsOnDesktop } = caseSettingsOf(choice);
  const isHolder = shown.specialist?.id === viewer.id;
  return {
    ...described,
    specialistOutcomes: specialistOutcomes?.map((outcome) => describeOffered(state, choice, outcome)),
    outputFormTemplate: exchange.outputForm,
    currentOutputForm: caseSettingsOf(state.services.today(choice)).outputForm ?? undefined,
    openAttachmentsOnDesktop: openAttachmentsOnDesktop === true,
    ...(isHolder && {
      request: { ...described.request, question: withDraftAnswer(state, shown, described.request?.question) },
      isIntermediateCase: exchange.draft?.redirection !== undefined && !exchange.draft.isRedirect,
      draftSpecialistFolder: describeFolder(state, viewer, replyFolderOf(state, shown)),
    }),
  };
}

/** There from the start: files find their report by it. */
export function replyFolderOf({ folders }: State, { exchange, patient }: Case) {
  exchange.replyFolder ??= folders.createReply(patient);
  return exchange.replyFolder;
}
