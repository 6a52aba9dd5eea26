import type { ReactElement, ReactNode } from "react";
import { toIsoDate } from "../../../utils/times/dates";
import type { ChosenDays } from "../../../utils/times/periods";
import { PopoverButton } from "../../controls/PopoverButton";

type FilterButtonProps = {
  /** Of Font Awesome. */
  glyph: string;
  label: string;
  /** Named beside the label once somebody has chosen them: they narrow a later search, too. */
  days?: ChosenDays;
  disabled?: boolean;
  /** What the button opens. */
  children: ReactNode;
};

/** One of the filters above a list. It stays open while the list is fetched anew. */
export function FilterButton({ glyph, label, days = {}, disabled, children }: FilterButtonProps): ReactElement {
  const named = (word: string, day: string | null | undefined) => day && toIsoDate(day) && ` ${word} ${day}`;
  return (
    <PopoverButton
      type="text"
      placement="bottomLeft"
      disabled={disabled}
      icon={<i className={`fa fa-${glyph}`} aria-hidden="true" />}
      panel={() => children}
    >
      {label}
      {named("from", days.from)}
      {named("to", days.to)}
    </PopoverButton>
  );
}
