import type { ReactElement, ReactNode } from "react";
import { PopoverButton } from "../../controls/PopoverButton";

type FilterButtonProps = {
  /** Of Font Awesome. */
  glyph: string;
  label: string;
  disabled?: boolean;
  /** What the button opens. */
  children: ReactNode;
};

/** One of the filters above a list. It stays open while the list is fetched anew. */
export function FilterButton({ glyph, label, disabled, children }: FilterButtonProps): ReactElement {
  return (
    <PopoverButton
      type="text"
      placement="bottomLeft"
      disabled={disabled}
      icon={<i className={`fa fa-${glyph}`} aria-hidden="true" />}
      panel={() => children}
    >
      {label}
    </PopoverButton>
  );
}
