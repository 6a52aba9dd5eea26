/*
 * A searchable select that keeps no choice of its own: the caller passes in what is chosen and
 * hears of each change through one callback.
 */
import { Select } from "antd";
import type { ReactElement } from "react";
import type { Id } from "../../../common/records/people/UserRecord";
import { SEARCHED_BY_LABEL } from "../../../common/utils/texts/searchText";

type SpecialistSearchProps = {
  specialists: { id: Id; name: string }[];
  chosen: Id | null;
  placeholder: string;
  /**
   * Clearing an antd select yields undefined. It is handed on as null, so the caller has a single
   * value for no choice.
   */
  onChoose: (id: Id | null) => void;
};

/** Leaves one specialist of a list, or all of them. */
export function SpecialistSearch({ specialists, chosen, placeholder, onChoose }: SpecialistSearchProps): ReactElement {
  return (
    <Select<Id | null>
      style={{ width: "100%", maxWidth: 400 }}
      aria-label="Specialist"
      placeholder={placeholder}
      allowClear
      showSearch={SEARCHED_BY_LABEL}
      options={specialists.map(({ id, name }) => ({ value: id, label: name }))}
      value={chosen}
      onChange={(id) => onChoose(id ?? null)}
    />
  );
}
