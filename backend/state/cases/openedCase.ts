import type { CaseRecord, PreviousConsultations } from "../../../src/js/common/records/cases/CaseRecord";
import { describeRoom } from "../calls/videoCalls";
import type { Person } from "../people/people";
import type { State } from "../State";
import { caseSettingsOf } from "../services/choice";
import type { Case } from "./Case";
import { answersFor, isSent, readsBeforeRelease } from "./caseAccess";
import { describeCase, describeFolder } from "./caseRecord";
import { choosableOutcomes, describeOffered, draftToday } from "./offeredOutcomes";
import { describePreviousCases } from "./previousCases";
import { withDraftAnswer } from "./reportUnderway";

/** What the specialist's page asks for beside the record. */
type Working = { isIntermediateCase?: boolean; openAttachmentsOnDesktop?: boolean };

/** One case by itself: the service's specialists get all that it takes to answer it, which is too much for lists. */
export function describeOpenedCase(state: State, viewer: Person, shown: Case): CaseRecord & Working {
  const described = { ...describeCase(state, viewer, shown), ...describeRoom(state, viewer, shown) };
  const { choice, exchange } = shown;
  const isSpecialist = answersFor(state, viewer, choice);
  const isHolder = isSpecialist && shown.specialist?.id === viewer.id;
  const isReader = isHolder || readsBeforeRelease(state, viewer, shown);
  const opened = isReader ? withReportUnderway(state, viewer, shown, described) : described;
  if (!choice || !isSpecialist) return opened;
  const draft = draftToday(state, shown);
  return {
    ...opened,
    specialistOutcomes: choosableOutcomes(state, shown).map((outcome) => describeOffered(state, choice, outcome)),
    outputFormTemplate: exchange.outputForm,
    currentOutputForm: exchange.formAt(state.services.today(choice)),
    openAttachmentsOnDesktop: caseSettingsOf(choice).openAttachmentsOnDesktop === true,
    ...(isHolder && {
      isIntermediateCase: draft?.redirection !== undefined && !draft.isRedirect,
      previousConsultations: describeSharedCases(state, viewer, shown),
    }),
  };
}

/** All that its referrer has attached, on one page. One that is added in a call takes the place of none that is read. */
function describeSharedCases(state: State, viewer: Person, shown: Case): PreviousConsultations {
  const cases = [...shown.sharedCases].filter(isSent);
  return describePreviousCases(state, viewer, shown, cases, { max: String(cases.length) });
}

/** For its author, and for those who read it before it goes out: the answer to the last question, and the files. */
export function withReportUnderway<Described extends CaseRecord>(
  state: State,
  viewer: Person,
  shown: Case,
  described: Described,
): Described {
  return {
    ...described,
    request: {
      ...described.request,
      question: withDraftAnswer(state, shown, described.request?.question ?? undefined),
    },
    draftSpecialistFolder: describeFolder(state, viewer, replyFolderOf(state, shown)),
  };
}

/** There from the start: files find their report by it. */
export function replyFolderOf({ folders }: State, { exchange, patient }: Case) {
  exchange.replyFolder ??= folders.createReply(patient);
  return exchange.replyFolder;
}
