/*
 * Loads the practice's record and its clinicians into the store. Both fetches take the practice
 * from managedPractice, do nothing when there is none, and hand their result on through a separate
 * "Fetched" action. After a new record, followPractice brings the open view up to date.
 */
import { quietly } from "../../../common/actions/attempt";
import { recordLoader } from "../../../common/actions/recordLoader";
import type { Id } from "../../../common/records/people/UserRecord";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { typedTexts } from "../../../common/utils/typing/typedTexts";
import { managedPractice, practiceAddress, practiceViewer, selectedPractice } from "../../utils/managedPractice";
import { followPractice } from "../shownView";
import { PracticeActions } from ".";

export type Clinician = { id: Id; fullname: string };

const loadPractice = recordLoader("practice");

/** The practice's record, on which all views stand. */
export const practiceHandlers = {
  /** Also brings up to date what the open view shows. */
  async FetchPractice(context: HandlerContext<Id>, callback: (() => void) | undefined): Promise<void> {
    const practiceId = managedPractice(context);
    if (!practiceId) return;
    context.dispatchMe(practiceId);
    const handlers = {
      request: () => http.get<PracticeRecord>(practiceAddress(practiceId)),
      async show(practice: Partial<PracticeRecord>) {
        // An answer without an id is not taken for a practice: the store keeps what it has, and
        // the loader is told false.
        if (!practice.id) return false;
        // Has to be read before FetchedPractice is dispatched. Afterwards the state already holds
        // the new record, and followPractice would have nothing former to compare with.
        const former = { viewer: practiceViewer(context), texts: typedTexts() };
        await context.dispatch(PracticeActions.Actions.FetchedPractice(practice as PracticeRecord));
        followPractice(context, former);
        return true;
      },
      isShown: () => Boolean(selectedPractice(context)),
    };
    await loadPractice(context, { practiceId }, handlers, callback);
  },

  FetchedPractice: SimpleAction<PracticeRecord>(),

  async FetchClinicians(context: HandlerContext<Id>): Promise<void> {
    const practiceId = managedPractice(context);
    if (!practiceId) return;
    context.dispatchMe(practiceId);
    const clinicians = await quietly(context, () =>
      http.get<Clinician[]>(path`/api/admin/practices/clinicians/${practiceId}`),
    );
    // An empty list is still truthy and is dispatched; only a fetch without a result leaves the
    // former clinicians in place.
    if (clinicians) await context.dispatch(PracticeActions.Actions.FetchedClinicians(clinicians));
  },

  FetchedClinicians: SimpleAction<Clinician[]>(),
};
