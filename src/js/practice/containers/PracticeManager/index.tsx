/*
 * Lays out the administration of the selected practice, with a heading above a row of tabs. The
 * list of people is derived here once and handed to the tabs, so that they work from the same one.
 */
import { List } from "immutable";
import { type ReactElement, useMemo } from "react";
import { ManagerGrid } from "../../../common/components/frame/AdminComponents";
import { VornalixTabs } from "../../../common/components/frame/VornalixTabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { PracticePageState } from "../../store";
import { peopleOf } from "../../utils/peopleOf";
import type { PracticeUser } from "../../utils/userStatus";
import { PracticeHeadingRow } from "../PracticeHeadingRow";
import { tabsOf } from "./tabs";

/** The administration of a practice: its people, its details, what they reach and what was done by whom. */
export function PracticeManager({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  const practice = store.get("practice").get("selected");
  // Recomputed only when the practice changes, so other store updates leave the tabs with the same
  // list. The empty list covers the time without a practice, since the hook must run before the
  // early return.
  const people = useMemo(() => (practice ? peopleOf(practice) : List<PracticeUser>()), [practice]);
  if (!practice) return null;
  return (
    <ManagerGrid>
      <PracticeHeadingRow practice={practice} user={store.get("user")} dispatch={dispatch} />
      <VornalixTabs endsWork items={tabsOf({ store, dispatch, practice, people })} />
    </ManagerGrid>
  );
}
