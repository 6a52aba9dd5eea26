import { Select } from "antd";
import type { ReactElement } from "react";
import { entryKey, fitsKeyword } from "../utils/organisations";
import { OrganisationName } from "./OrganisationName";
import type { OrganisationChoice } from "./OrganisationTiles";

export function OrganisationSearch({ entries, chosenKey, onChoose }: OrganisationChoice): ReactElement {
  const options = entries.map((entry) => ({ value: entryKey(entry), label: <OrganisationName {...entry} />, entry }));
  return (
    <Select
      aria-label="Organisation"
      style={{ width: "100%" }}
      size="large"
      placeholder="Search for organisation"
      options={options}
      showSearch={{ filterOption: (keyword, option) => option !== undefined && fitsKeyword(option.entry, keyword) }}
      value={chosenKey}
      onChange={onChoose}
    />
  );
}
