/*
 * Searches past cases by NHS number or name and lists the matches in pages. Keyword, type and
 * offset are kept in the store; every change goes through search, which dispatches a fetch with
 * just the changed fields, and the list is drawn from the store's answer. Local state covers what
 * the store need not know: which deletion notice is open, and a counter that renews the search
 * field. A match opens its report, or, where the case was deleted, a notice.
 */
import type { MapOf } from "immutable";
import { type ChangeEvent, type MouseEvent, memo, useId, useState } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../common/components/lists/Loaded";
import { PageButtons } from "../../../common/components/lists/PagedTable/PageButtons";
import { SearchField } from "../../../common/components/lists/SearchField";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { HistoricalCasesType } from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import type { UserState } from "../../../common/reducers/user";
import { later } from "../../../common/utils/pages/later";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { dispatchToLists } from "../../../common/utils/store/dispatchToLists";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { CaseSearch, DashboardState } from "../../reducers/dashboard/DashboardState";
import { CaseCard } from "../CaseCard";
import { DeletedCaseCard } from "../CaseCard/DeletedCaseCard";
import classes from "./Dashboard.module.css";

/**
 * Imported dynamically, since the notice is needed just for deleted cases.
 */
const DeletedCasePopup = later(async () => (await import("./DeletedCasePopup")).DeletedCasePopup);

/**
 * The keys are the values sent with the search, and their order is that of the radio buttons.
 */
const TYPES: Record<HistoricalCasesType, string> = {
  MyCaseOnly: "My cases only",
  AllService: "All service cases",
  Deleted: "Deleted cases",
};

type HistoricalCasesProps = {
  data: DashboardState["historicalCases"];
  load: Load;
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

/** The search for cases of the past. */
export const HistoricalCases = memo(function HistoricalCases({ data, load, user, dispatch }: HistoricalCasesProps) {
  // Radio buttons with the same name form one group in the browser; a generated name keeps these
  // apart from others on the page.
  const typeName = useId();
  const [deletedCaseId, setDeletedCaseId] = useState<Id | null>(null);
  // Serves as key of the search field. A new number makes React build a new field.
  const [searches, setSearches] = useState(0);
  const filter = data.get("filter");
  const [keyword, type] = [filter.get("keyword"), filter.get("type")];
  const items = data.get("items");

  // A new keyword or type starts at the first page, since the old offset belongs to another list.
  // Fields given override this: a type alone sends offset 0 with it, while an offset of 20 from
  // the page buttons stays 20.
  const search = (fields: Partial<CaseSearch>): void => {
    dispatch(SpecialistDashboardActions.Actions.FetchHistoricalCases({ offset: 0, ...fields }));
  };
  // Blank text starts no search; otherwise the keyword is sent as typed, without trimming.
  const submit = (text: string): void => {
    if (text.trim()) search({ keyword: text });
  };
  // Typing does not search by itself. Only a field that has become blank acts at once: the keyword
  // turns null, and with it the results disappear.
  const forgetWhenEmptied = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    if (!target.value.trim()) search({ keyword: null });
  };

  // Clearing the keyword would not empty the field, which reads its default value just when it is
  // built. The raised counter replaces it with a new one. The chosen type is left as it is.
  const startAgain = (): void => {
    search({ keyword: null });
    setSearches(searches + 1);
  };

  const showReport = (event: MouseEvent, item: Persistent<CaseListEntry>): void => {
    event.stopPropagation();
    dispatchToLists(dispatch, (lists) => lists.OpenReport(item.get("id")));
  };
  // The notice is about caseId, not the id that serves as the card's key. A missing one becomes
  // null, which keeps the dialog closed.
  const showDeletion = (event: MouseEvent, item: Persistent<CaseListEntry>): void => {
    event.stopPropagation();
    setDeletedCaseId(item.get("caseId") ?? null);
  };

  // A null keyword means no search is under way, so not even the notice about missing matches is
  // drawn. A retry passes the current offset, as search would otherwise go back to the first page.
  // An item with a caseId is a deleted case and gets the other card and click.
  return (
    <DashboardPanel title="Find cases" collapsible onCollapsed={startAgain}>
      <SearchField
        key={searches}
        autoComplete="off"
        placeholder="NHS number or name of patient"
        aria-label="NHS number or name of patient"
        defaultValue={keyword ?? ""}
        onChange={forgetWhenEmptied}
        onSearch={submit}
      />
      <div role="radiogroup" aria-label="Cases" className={classes.types}>
        {Object.entries(TYPES).map(([value, label]) => (
          <label key={value}>
            <input
              type="radio"
              name={typeName}
              checked={value === type}
              onChange={() => search({ type: value as HistoricalCasesType })}
            />
            {label}
          </label>
        ))}
      </div>
      {keyword !== null && (
        <Loaded
          load={load}
          what="cases"
          onRetry={() => search({ offset: filter.get("offset") })}
          isEmpty={!items?.size}
          empty={<EmptyListNotice glyph="exclamation-circle">No matching cases found</EmptyListNotice>}
        >
          {items?.map((item) =>
            item.get("caseId") ? (
              <DeletedCaseCard
                key={item.get("id")}
                item={item}
                showPatient
                showId
                showErsStatus
                onClick={(event) => showDeletion(event, item)}
              />
            ) : (
              <CaseCard
                key={item.get("id")}
                item={item}
                user={user}
                showPatient
                showId
                showErsStatus
                onClick={(event) => showReport(event, item)}
              />
            ),
          )}
          <PageButtons
            offset={filter.get("offset")}
            max={filter.get("max")}
            count={data.get("count")}
            small
            onFetchAtOffset={(offset) => search({ offset })}
          />
        </Loaded>
      )}
      {deletedCaseId !== null && <DeletedCasePopup caseId={deletedCaseId} onHide={() => setDeletedCaseId(null)} />}
    </DashboardPanel>
  );
});
