/*
 * Searches practices by name and lists them, each with its number. The keyword and the results
 * live in the store: a search writes the keyword, dispatches the request, and the list comes back
 * through `practiceList`. Clicking a name or a number selects that practice, and what follows from
 * the selection is up to the reducers and the owner. Loading, failure and an empty result are
 * handled by `Loaded`, around the list alone, so the search field stays usable.
 */
import { Input } from "antd";
import { type ReactElement, useEffect } from "react";
import { PracticeNumber } from "../../../common/components/calls/PracticeNumber";
import { FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../common/components/lists/Loaded";
import type { StoreProps } from "../../../common/immutable-store";
import type { PracticeListEntry } from "../../../common/records/cases/DashboardData";
import { loadOf } from "../../../common/reducers/loads";
import { canTakeFocus } from "../../../common/utils/screen/device";
import { styled } from "../../../common/utils/screen/styled";
import { plain } from "../../../common/utils/store/persistent";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { SpecialistState } from "../../store";
import classes from "./PracticeSearchPanel.module.css";

export { formatPhoneNumber } from "../../../common/utils/texts/phoneNumbers";

const { SearchPracticeList, SelectPractice, UpdatePracticeSearchKeyword } = SpecialistDashboardActions.Actions;

/**
 * Exported together with the two below, so a change to these class names can also show in other
 * places that use them.
 */
export const StyleSearch = styled("div", classes.search);
export const ListContainer = styled("div", classes.list);
export const ListItem = styled("div", classes.item);

type PracticeSearchPanelProps = StoreProps<Pick<SpecialistState, "dashboard" | "ui">> & {
  /** Calls can be placed from the browser. */
  voip: boolean;
};

/** Finds a practice by its name, to call it at once or to see how it is reached. */
export function PracticeSearchPanel({ store, dispatch, voip }: PracticeSearchPanelProps): ReactElement {
  const dashboard = store.get("dashboard");
  // May be undefined before an answer has come; the check for emptiness below treats that like a
  // list of size 0.
  const practices = dashboard.get("practiceList");
  // Searches at once on opening, with the keyword still in the store. The field starts with that
  // same keyword, so the list and the text agree.
  useEffect(() => {
    dispatch(SearchPracticeList());
  }, [dispatch]);

  const search = (keyword: string): void => {
    // Must come first: the search takes no argument, so the keyword has to be in the store by the
    // time it is dispatched. In the other order, the list would answer the previous keyword.
    dispatch(UpdatePracticeSearchKeyword(keyword));
    dispatch(SearchPracticeList());
  };
  // Spreading `false` adds no props, so the mark for the first focus is set only where
  // `canTakeFocus` allows it. The input has just a default value: what is typed stays in the field
  // until the user searches.
  return (
    <>
      <StyleSearch {...(canTakeFocus() && FOCUS_FIRST)}>
        <Input.Search
          placeholder="Search by practice name"
          aria-label="Search by practice name"
          defaultValue={dashboard.get("practiceSearchKeyword") ?? ""}
          enterButton="Search"
          onSearch={search}
        />
      </StyleSearch>
      <Loaded
        load={loadOf(store, "practices")}
        what="practices"
        onRetry={() => dispatch(SearchPracticeList())}
        isEmpty={!practices?.size}
        empty={<EmptyListNotice glyph="warning">{"No\u00a0matching\u00a0practices"}</EmptyListNotice>}
      >
        <ListContainer>
          {practices?.map((practice) => {
            // Shared by the name and the number, so that placing a call also selects the practice.
            const select = (): void => {
              // The action takes a plain object, whereas the list holds persistent records, hence
              // the conversion.
              dispatch(SelectPractice(plain<PracticeListEntry>(practice)));
            };
            return (
              <ListItem key={practice.get("id")} title={practice.get("address")}>
                <button type="button" className={classes.name} onClick={select}>
                  {practice.get("name")}
                </button>
                <PracticeNumber
                  number={practice.get("directDialNumber")}
                  voip={voip}
                  dispatch={dispatch}
                  onClick={select}
                />
              </ListItem>
            );
          })}
        </ListContainer>
      </Loaded>
    </>
  );
}
