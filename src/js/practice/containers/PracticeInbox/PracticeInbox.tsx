/*
 * Shows the three case lists of the selected practice as tabs and asks for newer data when it may
 * be out of date. Rows, counts and load states are read from the store on each render, and the
 * component changes nothing itself: it only dispatches actions. Each list has a load entry of its
 * own, keyed by its name, while the choices for narrowing and their load entry are shared by all
 * three.
 */
import { type ReactElement, useEffect } from "react";
import { CaseTabs } from "../../../common/components/lists/FilteredCases/CaseTabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { PracticeInboxList } from "../../../common/records/cases/PracticeInbox";
import { loadOf } from "../../../common/reducers/loads";
import { onReturn } from "../../../common/utils/screen/onReturn";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";
import { CasesScreen } from "../CasesScreen";
import { InboxCaseList } from "./InboxCaseList";

const { FetchPracticeConsultationFilter, FetchPracticeConsultations, RefreshPracticeConsultations } =
  PracticeActions.Actions;

/** Where a practice finds its cases, whoever sent them, and lets their reports into its GP system. */
export function PracticeInbox({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  const state = store.get("practice");
  const practice = state.get("selected");
  // This stands above the early return because React needs the same hooks on every render, also
  // while no practice is selected. What onReturn gives back becomes the effect's cleanup.
  useEffect(() => onReturn(() => dispatch(RefreshPracticeConsultations())), [dispatch]);
  if (!practice) return null;

  const tabOf = (name: PracticeInboxList, title: string) => {
    const list = state.get("practiceConsultations").get(name);
    // Null means a label without brackets, as for deleted cases. A count of 0 is still shown, as
    // in "Shared inbox (0)".
    const count = name === "deleted" ? null : list.get("count");
    return {
      key: name,
      label: count === null ? title : `${title} (${count})`,
      children: (
        <InboxCaseList
          name={name}
          list={list}
          load={loadOf(store, `practiceInbox.${name}`)}
          offered={state.get("practiceConsultationFilter")}
          offeredLoad={loadOf(store, "practiceInbox.offered")}
          practice={practice}
          dispatch={dispatch}
        />
      ),
    };
  };
  return (
    <CasesScreen store={store} dispatch={dispatch}>
      <CaseTabs
        // Also a click on the open tab brings the lists up to date, and what they can be narrowed to.
        onTabClick={() => {
          dispatch(FetchPracticeConsultationFilter());
          dispatch(FetchPracticeConsultations());
        }}
        items={[
          tabOf("inbox", "Shared inbox"),
          tabOf("awaiting", "Awaiting response"),
          tabOf("deleted", "Deleted cases"),
        ]}
      />
    </CasesScreen>
  );
}
