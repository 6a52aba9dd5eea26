import { Button, Input, Select, Space } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useEffect, useEffectEvent, useState } from "react";
import { UserActions } from "../../actions/UserActions";
import type { OrganisationEntry } from "../../records/people/UserRecord";
import type { UserState } from "../../reducers/user";
import { isApp, isDesktop } from "../../utils/screen/device";
import { leaveByTab } from "../../utils/screen/leaveByTab";
import { refuseAdministrators } from "../../utils/session/refuseAdministrators";
import type { Dispatch } from "../../utils/store/buildActions";
import { FOCUS_FIRST } from "../dialogs/Dialog";
import { OrganisationItem } from "./OrganisationItem";
import itemClasses from "./OrganisationItem.module.css";
import classes from "./OrganisationSwitcher.module.css";
import { LISTED, type ListedType, organisationsOf } from "./organisationLists";

const { FetchOrganisations, FetchOrganisationsDetails, SelectPractice, SelectService } = UserActions.Actions;

const SEARCH_DELAY = 1000;
const SHORTEST_KEYWORD = 4;

type SearchableItemListingProps = {
  type: ListedType;
  user: MapOf<UserState>;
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
  clinicalOnly,
  ccgs,
  onFilterByCcgs,
  dispatch,
}: SearchableItemListingProps): ReactElement {
  const [keywords, setKeywords] = useState<string | null>(null);
  const filter = type === "ccg" ? null : ccgs;
  const organisations = organisationsOf(user, type, clinicalOnly);
  const total = user.get(LISTED[type].count) ?? 0;

  const search = useEffectEvent(() => {
    dispatch(FetchOrganisations({ keywords, ccgs: filter, type }));
  });
  useEffect(() => {
    if (keywords === null || (keywords !== "" && keywords.length < SHORTEST_KEYWORD)) return;
    const timer = setTimeout(search, SEARCH_DELAY);
    return () => clearTimeout(timer);
  }, [keywords]);

  const filterByCcgs = (chosen: string[] | null): void => {
    onFilterByCcgs(chosen);
    dispatch(FetchOrganisations(keywords ? { keywords, ccgs: chosen } : { ccgs: chosen, type }));
  };

  const showAll = async (): Promise<void> => {
    await dispatch(FetchOrganisations({ type, showAll: true }));
    setKeywords(null);
    onFilterByCcgs(null);
  };

  const choose = ({ id, ...role }: OrganisationEntry): void => {
    if (!isApp() && !clinicalOnly) dispatch(FetchOrganisationsDetails({ type, id }));
    else if (role.isDoctor || role.isDoctorAssistant) dispatch(SelectPractice({ id, role: "working" }));
    else if (role.isSpecialist) dispatch(SelectService({ id, role: "managing" }));
    else refuseAdministrators();
  };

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
          onChange={(event) => setKeywords(event.target.value)}
        />
        <Button danger type="primary" onClick={showAll}>
          Show All
        </Button>
      </Space.Compact>
      <div className={classes.scrollView}>
        <ul className={itemClasses.list}>
          {organisations.map((organisation) => (
            <li key={organisation.id}>
              <OrganisationItem type={type} organisation={organisation} onChoose={() => choose(organisation)} />
            </li>
          ))}
        </ul>
        {organisations.length === 0 ? (
          <p className={classes.hint}>No organisation matching your search criteria.</p>
        ) : (
          !keywords &&
          total > organisations.length && <p className={classes.hint}>Please enter a keyword to search for more.</p>
        )}
      </div>
    </div>
  );
}

const ALL_CCGS = { value: "", label: "ALL CCGs" };

type CCGSelectorProps = {
  allCcgs: string[];
  ccgs: string[] | null;
  onChange: (ccgs: string[] | null) => void;
};

function CCGSelector({ allCcgs, ccgs, onChange }: CCGSelectorProps): ReactElement {
  const choose = (chosen: string[]): void => {
    const names = chosen.filter((name) => name !== ALL_CCGS.value);
    onChange(names.length > 0 ? names : null);
  };
  return (
    <Select
      mode="multiple"
      aria-label="CCGs"
      placeholder="CCGs"
      options={[ALL_CCGS, ...allCcgs.map((name) => ({ value: name, label: name }))]}
      value={ccgs ?? []}
      onChange={choose}
      onInputKeyDown={leaveByTab}
    />
  );
}
