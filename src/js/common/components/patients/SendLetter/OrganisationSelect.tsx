/*
 * Lets somebody type a name, has the server search for it and offers what comes back. Typing
 * claims a place for the next answer, and an answer fills the list only if its place is still the
 * latest. The choice itself lives with the caller and comes back as chosen.
 */
import { Select } from "antd";
import { type ReactElement, useState } from "react";
import type { FoundOrganisation, OrganisationSearch } from "../../../actions/UserActions/letters";
import { useAnswerPlace } from "../../../utils/server/useAnswerPlace";

type OrganisationSelectProps = {
  id: string;
  placeholder: string;
  /** Said when a search finds nothing. */
  notFound: string;
  chosen: FoundOrganisation | null;
  onSearch: (search: Pick<OrganisationSearch, "keyword" | "callback">) => void;
  onChoose: (organisation: FoundOrganisation) => void;
};

/** Finds an organisation by its name, on the server. */
export function OrganisationSelect(props: OrganisationSelectProps): ReactElement {
  const { id, placeholder, notFound, chosen, onSearch, onChoose } = props;
  const claimAnswer = useAnswerPlace();
  // Null means that nothing has been searched for, an empty list that nothing was found; the
  // notFound text shows for the latter alone.
  const [found, setFound] = useState<FoundOrganisation[] | null>(null);

  function search(keyword: string): void {
    // Claimed for a blank keyword too, so that an answer still under way can't fill the list after
    // it was emptied.
    const isLatest = claimAnswer();
    if (keyword.trim()) onSearch({ keyword, callback: (organisations) => isLatest() && setFound(organisations) });
    else setFound(null);
  }
  function choose(organisationId: string): void {
    // The options carry their ids as strings, so id 3 is compared as "3".
    const organisation = found?.find((each) => String(each.id) === organisationId);
    if (organisation) onChoose(organisation);
  }
  // The server has already filtered, so the toolkit mustn't filter the options again by the typed
  // text.
  return (
    <Select
      id={id}
      placeholder={placeholder}
      labelInValue
      value={chosen && { value: String(chosen.id), label: chosen.name }}
      options={found?.map((each) => ({ value: String(each.id), label: each.name }))}
      showSearch={{ filterOption: false, onSearch: search }}
      defaultActiveFirstOption={false}
      notFoundContent={found && notFound}
      onSelect={({ value }) => choose(value)}
    />
  );
}
