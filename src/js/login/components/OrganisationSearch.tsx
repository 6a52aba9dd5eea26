import { Select } from "antd";
import type { ReactElement } from "react";
import { entryKey, fitsKeyword } from "../utils/organisations";
import { OrganisationName } from "./OrganisationName";
import type { OrganisationChoice } from "./OrganisationTiles";

export function OrganisationSearch({ entries, chosenKey, onChoose }: OrganisationChoice): ReactElement {
  // The label is read out, as well as shown once it is chosen: what tells them apart comes first.
  const options = entries.map((entry) => ({
    value: entryKey(entry),
    label: [entry.name, entry.hospitalName].filter(Boolean).join(", "),
    entry,
  }));
  return (
    <Select
      aria-label="Organisation"
      style={{ width: "100%" }}
      // On a phone the hospital would lose its end.
      styles={{ content: { whiteSpace: "normal" } }}
      size="large"
      placeholder="Search for organisation"
      options={options}
      optionRender={({ data }) => <OrganisationName {...data.entry} />}
      showSearch={{ filterOption: (keyword, option) => option !== undefined && fitsKeyword(option.entry, keyword) }}
      value={chosenKey}
      onChange={onChoose}
    />
  );
}
