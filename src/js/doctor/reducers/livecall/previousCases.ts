/*
 * Keeps the list of a patient's earlier cases, and the ticks for sharing them, on the case that
 * they go with. A page, an answer from the server or a single tick first settles which case that
 * is; `changeHolder` then puts the changed case back, and `tick` writes the ids and sets the rows'
 * flags from them. The ids are what counts, so a row's flag must not be changed by itself: the
 * next `tick` would overwrite it.
 */
import { List } from "immutable";
import type { PreviousConsultations } from "../../../common/records/cases/CaseRecord";
import type { CaseFiles } from "../../../common/records/cases/NewCall";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId, markReport } from "../../../common/reducers/caseRows";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { PreviousCase } from "../../actions/LiveCallActions/previousCases";
import type { LiveCallSlice } from "./LiveCallState";
import type { LiveCallReactions } from "./newCall";

type Path = readonly string[];
type Holder = Persistent<CaseFiles>;
type Ids = List<Id>;

/** The cases that a list of earlier ones can go with; the first that exists has it. */
const HOLDERS: Path[] = [["newCall", "pendingCall"], ["call"], ["newCall"]];

const at = (state: LiveCallSlice, path: Path): Holder | null | undefined =>
  state.getIn(path) as Holder | null | undefined;

/**
 * With `pendingCall` null and an active `call`, this gives ["call"].
 */
const holderOf = (state: LiveCallSlice): Path => HOLDERS.find((path) => at(state, path)) ?? ["newCall"];

/**
 * Where nothing is at the path, the state is returned unchanged, so that `setIn` doesn't create
 * half a case there.
 */
function changeHolder(state: LiveCallSlice, path: Path, change: (holder: Holder) => Holder): LiveCallSlice {
  const holder = at(state, path);
  return holder ? state.setIn(path, change(holder)) : state;
}

/**
 * `includes` would not do, since an id may come as "1" in one place and 1 in another.
 */
const holds = (ids: Ids, id: Id): boolean => ids.some((one) => isSameId(one, id));

/** The ticks are kept by id, because a list shows one page only; its rows repeat them. */
function tick(holder: Holder, sharedCaseIds: Ids): Holder {
  // The ids are stored even when there is no page yet to show them.
  const ticked = patch(holder, { sharedCaseIds });
  return ticked.update("previousConsultations", (page) =>
    page?.update("cases", (cases) => cases?.map((row) => row.set("shared", holds(sharedCaseIds, row.get("id"))))),
  );
}

const marked = ({ cases }: PreviousConsultations): Id[] => cases.filter(({ shared }) => shared).map(({ id }) => id);

/**
 * An id that is already held isn't added again, so a page can be stored twice without doubling its
 * ticks.
 */
const add = (ids: Ids, id: Id): Ids => (holds(ids, id) ? ids : ids.push(id));

function storePage(state: LiveCallSlice, page: PreviousConsultations): LiveCallSlice {
  // A page can add ticks but not remove any: [2] and a page that marks 4 give [2, 4], and a row
  // that comes unmarked keeps the tick its id has.
  return changeHolder(state, holderOf(state), (holder) =>
    tick(
      patch(holder, { previousConsultations: persist(page) }),
      marked(page).reduce(add, holder.get("sharedCaseIds") ?? List()),
    ),
  );
}

/** What the server says of a case that was sent or booked: these earlier cases go with it, and no others. */
function storeShared(state: LiveCallSlice, page: PreviousConsultations): LiveCallSlice {
  // `pendingCall` is passed over here, unlike in `holderOf`.
  return changeHolder(state, state.get("call") ? ["call"] : ["newCall"], (holder) => {
    const known = holder.get("previousConsultations");
    const answer = persist(page);
    // Fields that the answer doesn't have stay as they were in the page already held.
    const merged = known ? patch(known, answer.toObject()) : answer;
    return tick(patch(holder, { previousConsultations: merged }), List(marked(page)));
  });
}

function share(state: LiveCallSlice, { path }: PreviousCase, change: (ids: Ids) => Ids): LiveCallSlice {
  // The path leads to the rows, so its last two names are dropped: ["newCall",
  // "previousConsultations", "cases"] becomes ["newCall"].
  const holder = path ? path.slice(0, -2) : holderOf(state);
  return changeHolder(state, holder, (one) => tick(one, change(one.get("sharedCaseIds") ?? List())));
}

/** The patient's earlier cases, and which of them the case shares. */
export const previousCaseReactions: LiveCallReactions = {
  PreparePreviousConsultations: storePage,
  FetchedPreviousConsultations: storePage,
  GetPreviousConsultations: storeShared,
  SharedPreviousConsultation: (state, one) => share(state, one, (ids) => add(ids, one.id)),
  UnsharedPreviousConsultation: (state, one) => share(state, one, (ids) => ids.filterNot((id) => isSameId(id, one.id))),
};

/**
 * The same case may be listed at more than one holder, so each of them is gone through and not
 * just the first that exists. Holders without a list pass through unharmed.
 */
export function markPreviousReport(state: LiveCallSlice, id: Id): LiveCallSlice {
  return HOLDERS.reduce(
    (marking, path) =>
      changeHolder(marking, path, (holder) =>
        holder.update("previousConsultations", (page) =>
          page?.update("cases", (cases) => cases && markReport(cases, id)),
        ),
      ),
    state,
  );
}
