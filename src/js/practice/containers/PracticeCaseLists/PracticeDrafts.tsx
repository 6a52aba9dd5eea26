/*
 * Switches between the lists of drafts and the form for one draft, depending on whether the store
 * has a draft open. The lists are three tabs described by one table of names, titles and
 * callbacks, each drawn with the same page component. While they are shown, returning to the page
 * refreshes them. Claiming, resuming and reading go out as actions, and their outcome comes back
 * through the store.
 */
import { type ReactElement, useEffect, useMemo, useState } from "react";
import { CaseTabs } from "../../../common/components/lists/FilteredCases/CaseTabs";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { StoreProps } from "../../../common/immutable-store";
import type { Id } from "../../../common/records/people/UserRecord";
import { loadOf } from "../../../common/reducers/loads";
import { later } from "../../../common/utils/pages/later";
import { onReturn } from "../../../common/utils/screen/onReturn";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { isDraftOpen } from "../../actions/openDraft";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";
import { workingHere } from "../../utils/managedPractice";
import { CasesScreen } from "../CasesScreen";
import { CaseListPage } from "./CaseListPage";
import { openCase } from "./openCase";

const SecretaryForm = later(async () => (await import("../../../doctor/containers/SecretaryForm")).SecretaryForm);

const {
  ClaimDraftCase,
  FetchPracticeAssignedDraftCases,
  FetchPracticeDraftCases,
  FetchPracticeSentDraftCases,
  FetchPracticeUnassignedDraftCases,
  OpenReport,
  RefreshPracticeDraftCases,
  ResumeDraftCase,
} = PracticeActions.Actions;

/** What clinicians have left to the practice's secretaries: one draft that is being completed, or the lists of them. */
export function PracticeDrafts({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  const [shown, setShown] = useState("unassignedDraftCases");
  // The tabs are built once per dispatch, which keeps their callbacks the same from render to
  // render. The memoised list page depends on that; new functions would redraw it each time.
  const tabs = useMemo(() => tabsFor(dispatch), [dispatch]);
  const signedIn = store.get("user");
  const user = useMemo(() => workingHere(signedIn), [signedIn]);
  const isListed = !isDraftOpen(store);
  useEffect(() => {
    // While a draft is open nothing is refreshed on return. Otherwise the effect hands React what
    // onReturn gives back as its cleanup, to be run when a draft opens or the page is left.
    if (!isListed) return;
    return onReturn(() => dispatch(RefreshPracticeDraftCases()));
  }, [dispatch, isListed]);
  // The hooks stand above this branch so that they run in both cases, as React requires.
  if (!isListed) {
    const readReport = (row: CaseRow): unknown => dispatch(OpenReport(row));
    const resume = (id: Id): Promise<boolean> => dispatch(ResumeDraftCase(id));
    return <SecretaryForm store={store} user={user} dispatch={dispatch} onReadReport={readReport} onResume={resume} />;
  }
  // Name and title are taken off here; the rest are the callbacks, which go to the list page
  // unchanged. A tab without onClaim therefore gets no claim button.
  const items = tabs.map(({ name, title, ...page }) => {
    const list = store.get("practice").get(name);
    // Null means that no count is known, and the title stands alone. Zero is a count: "Claimed by
    // me (0)".
    const count = list.get("count");
    return {
      key: name,
      label: count === null ? title : `${title} (${count})`,
      children: <CaseListPage {...page} list={list} load={loadOf(store, name)} what="draft cases" />,
    };
  });
  return (
    <CasesScreen store={store} dispatch={dispatch}>
      {/* Also a click on the open tab brings the lists up to date. */}
      <CaseTabs
        activeKey={shown}
        onChange={setShown}
        onTabClick={() => dispatch(FetchPracticeDraftCases())}
        items={items}
      />
    </CasesScreen>
  );
}

/**
 * The const assertion keeps the names as literals, so that reading the store by name is typed as
 * one of these lists and not as any string.
 */
const tabsFor = (dispatch: Dispatch) =>
  [
    {
      name: "unassignedDraftCases",
      title: "Unclaimed drafts",
      onClaim: (row: CaseRow) => void dispatch(ClaimDraftCase({ id: row.get("id") })),
      onFetch: (offset?: number) => void dispatch(FetchPracticeUnassignedDraftCases(offset)),
    },
    {
      name: "assignedDraftCases",
      title: "Claimed by me",
      // Opening a draft from one's own list uses the same action as claiming it from the first.
      onOpen: (row: CaseRow) => void dispatch(ClaimDraftCase({ id: row.get("id") })),
      onFetch: (offset?: number) => void dispatch(FetchPracticeAssignedDraftCases({ offset })),
    },
    {
      name: "sentDraftCases",
      title: "Sent by me",
      onOpen: (row: CaseRow) => openCase(row, dispatch),
      // This fetch and the one for claimed drafts take the offset inside an object, while the
      // unclaimed one takes it bare.
      onFetch: (offset?: number) => void dispatch(FetchPracticeSentDraftCases({ offset })),
    },
  ] as const;
