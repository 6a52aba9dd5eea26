/*
 * Shows one kind of organisation from the user's record and lets the user search the server,
 * narrow by commissioning body or pick an entry to work in. Typing sets two states: the text in
 * the field, and a pending copy that starts a delayed request. The rows themselves are not kept
 * here; they are read from the user's record, which also holds the filter that they were fetched
 * with. Comparing the field with that filter tells whether the rows still fit what is typed.
 */
import { Button, Input, Space } from "antd";
import type { MapOf } from "immutable";
import { type ChangeEvent, type ReactElement, useEffect, useEffectEvent, useState } from "react";
import { UserActions } from "../../actions/UserActions";
import type { OrganisationEntry } from "../../records/people/UserRecord";
import type { Load } from "../../reducers/loads";
import type { UserState } from "../../reducers/user";
import { isApp, isDesktop } from "../../utils/screen/device";
import { refuseAdministrators } from "../../utils/session/refuseAdministrators";
import type { Dispatch } from "../../utils/store/buildActions";
import { OptionSelect } from "../controls/OptionSelect";
import { FOCUS_FIRST } from "../dialogs/Dialog";
import { Loaded } from "../lists/Loaded";
import { OrganisationItem } from "./OrganisationItem";
import itemClasses from "./OrganisationItem.module.css";
import classes from "./OrganisationSwitcher.module.css";
import { LISTED, type ListedType, organisationsOf } from "./organisationLists";

const { FetchOrganisations, FetchOrganisationsDetails, SelectPractice, SelectService } = UserActions.Actions;

/**
 * Milliseconds without a further keystroke before the server is asked.
 */
const SEARCH_DELAY = 1000;
/**
 * Counted on the text as typed, blanks included: "car" is not searched, "card" is.
 */
const SHORTEST_KEYWORD = 4;

/**
 * Empty text passes as well, so clearing the field asks for the list without a keyword instead of
 * the hint about too few characters.
 */
const isSearched = (keywords: string): boolean => keywords === "" || keywords.length >= SHORTEST_KEYWORD;

type SearchableItemListingProps = {
  type: ListedType;
  user: MapOf<UserState>;
  load: Load;
  clinicalOnly: boolean;
  /** The commissioning bodies that the lists are narrowed to; null for all. */
  ccgs: string[] | null;
  onFilterByCcgs: (ccgs: string[] | null) => void;
  dispatch: Dispatch;
};

/** The organisations of one kind, and a search on the server for those that the list leaves out. */
export function SearchableItemListing({
  type,
  user,
  load,
  clinicalOnly,
  ccgs,
  onFilterByCcgs,
  dispatch,
}: SearchableItemListingProps): ReactElement {
  // What the field shows. It is null until the user types, and null and empty text count as the
  // same when compared with the filter.
  const [keywords, setKeywords] = useState<string | null>(null);
  /** Typed, and not asked for yet. */
  const [typed, setTyped] = useState<string | null>(null);
  // The commissioning bodies themselves are not narrowed by commissioning bodies.
  const filter = type === "ccg" ? null : ccgs;
  const organisations = organisationsOf(user, type, clinicalOnly);
  // How many there are according to the record, which can be more than the rows that are listed.
  const total = user.get(LISTED[type].count) ?? 0;
  const listed = user.get("organisationFilter");
  // With rows fetched for "card" and "cardi" in the field, the rows are outdated, and the list
  // shows as waiting until the filter in the record says "cardi" too.
  const isOutdated = (keywords ?? "") !== (listed.keywords ?? "");
  // Cutting "cardi" down to "car" leaves the rows outdated with no request to come, so a hint
  // takes the place of the waiting sign.
  const isTooShort = isOutdated && !isSearched(keywords ?? "");

  // As an effect event it reads the keywords and the filter of the moment when the timer fires. A
  // filter changed during the delay is therefore used, without being a dependency that starts the
  // delay afresh.
  const search = useEffectEvent(() => {
    setTyped(null);
    dispatch(FetchOrganisations({ keywords, ccgs: filter, type }));
  });
  // Each change of the pending text clears the timer before, so "card" followed within a second by
  // "cardi" sends one request, for "cardi". Unmounting clears it as well, which the dialog relies
  // on when the user changes tabs.
  useEffect(() => {
    if (typed === null || !isSearched(typed)) return;
    const timer = setTimeout(search, SEARCH_DELAY);
    return () => clearTimeout(timer);
  }, [typed]);

  const changeKeywords = (event: ChangeEvent<HTMLInputElement>): void => {
    setKeywords(event.target.value);
    setTyped(event.target.value);
  };

  // Asks at once, without the delay for typing. The new choice is passed on directly because the
  // prop still holds the former one until the next render.
  const filterByCcgs = (chosen: string[] | null): void => {
    onFilterByCcgs(chosen);
    dispatch(FetchOrganisations(keywords ? { keywords, ccgs: chosen } : { ccgs: chosen, type }));
  };

  // The pending search is dropped first, or its timer could fire later and replace the full list.
  // Keywords and bodies are reset only after the dispatch has settled; if it rejects, both stay as
  // they were.
  const showAll = async (): Promise<void> => {
    setTyped(null);
    await dispatch(FetchOrganisations({ type, showAll: true }));
    setKeywords(null);
    onFilterByCcgs(null);
  };

  // Outside the phone application, and unless only clinical roles are allowed, the details are
  // fetched by type and id. Otherwise the flags of the entry decide, doctor before specialist: an
  // entry with id 7 and both flags selects practice 7 as "working", not a service. An entry with
  // none of the flags is refused.
  const choose = ({ id, ...role }: OrganisationEntry): void => {
    if (!isApp() && !clinicalOnly) dispatch(FetchOrganisationsDetails({ type, id }));
    else if (role.isDoctor || role.isDoctorAssistant) dispatch(SelectPractice({ id, role: "working" }));
    else if (role.isSpecialist) dispatch(SelectService({ id, role: "managing" }));
    else refuseAdministrators();
  };

  // False instead of an empty list, so the conditions further down can test it directly.
  const rows = organisations.length > 0 && (
    <ul className={itemClasses.list}>
      {organisations.map((organisation) => (
        <li key={organisation.id}>
          <OrganisationItem type={type} organisation={organisation} onChoose={() => choose(organisation)} />
        </li>
      ))}
    </ul>
  );

  // The hint to search for more needs rows, no keyword and a larger total: 50 rows out of 120 show
  // it, 50 out of 50 don't.
  return (
    <div className={classes.listing}>
      {type !== "ccg" && <CCGSelector allCcgs={[...(user.get("allCcgs") ?? [])]} ccgs={ccgs} onChange={filterByCcgs} />}
      <Space.Compact block>
        <Input
          type="search"
          {...(isDesktop() && FOCUS_FIRST)}
          placeholder="Search by name of organisation"
          aria-label="Search by name of organisation"
          value={keywords ?? ""}
          onChange={changeKeywords}
        />
        <Button danger type="primary" onClick={showAll}>
          Show All
        </Button>
      </Space.Compact>
      <div className={classes.scrollView}>
        <Loaded
          load={isOutdated ? "waiting" : load}
          what="organisations"
          onRetry={() => dispatch(FetchOrganisations(listed))}
          waiting={isTooShort ? null : undefined}
          empty={<p className={classes.hint}>No organisation matching your search criteria.</p>}
        >
          {rows}
        </Loaded>
        {/* Whoever has to choose can do so from the former ones. */}
        {load === "failed" && !isOutdated && rows}
        {isTooShort && <p className={classes.hint}>Please enter at least {SHORTEST_KEYWORD} characters.</p>}
        {rows && !keywords && total > organisations.length && (
          <p className={classes.hint}>Please enter a keyword to search for more.</p>
        )}
      </div>
    </div>
  );
}

/**
 * Exists only inside the selector; its value is taken out before a choice is handed on.
 */
const ALL_CCGS = { value: "", label: "ALL CCGs" };

type CCGSelectorProps = {
  allCcgs: string[];
  ccgs: string[] | null;
  onChange: (ccgs: string[] | null) => void;
};

/**
 * Translates between the selector, which works with arrays, and the callers, for whom null means
 * all. Choosing "North" hands on ["North"], and removing it again hands on null, not an empty
 * array.
 */
function CCGSelector({ allCcgs, ccgs, onChange }: CCGSelectorProps): ReactElement {
  const choose = (chosen: string[]): void => {
    const names = chosen.filter((name) => name !== ALL_CCGS.value);
    onChange(names.length > 0 ? names : null);
  };
  return (
    <OptionSelect
      mode="multiple"
      aria-label="CCGs"
      placeholder="CCGs"
      options={[ALL_CCGS, ...allCcgs.map((name) => ({ value: name, label: name }))]}
      value={ccgs ?? []}
      onChange={choose}
    />
  );
}
