/// <reference types="vite/client" />
import "../../../src/js/common/index";
import { type ReactElement, useState } from "react";
import { ReferralFormGrid } from "../../../src/js/common/components/ReferralFormGrid";
import type { FieldKind, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { showPage } from "../../../src/js/common/showPage";
import { withAnswer } from "../../../src/js/common/utils/cases/referralForm";
import { persist } from "../../../src/js/common/utils/store/persistent";

const KINDS: FieldKind[] = ["Text", "LongText", "Number", "Date", "Checkbox", "Select", "Radios", "MultiCheckbox"];

/**
 * Made once, when the module loads. The remainder picks the kind: the last index, 99, gives 99 % 8
 * = 3, so question 100 is a `Date`.
 */
const FIELDS = Array.from({ length: 100 }, (_, index): ReferralForm["fields"][number] => ({
  id: index + 1,
  name: `Question ${index + 1}`,
  componentType: KINDS[index % KINDS.length] ?? "Text",
  description: "Yes\nNo\nNot known",
}));

/** A form of a hundred fields, held as every owner of a form holds it. */
function LongForm(): ReactElement {
  // The initial form is made by a function, which React doesn't call again when the state changes.
  // `withAnswer` gets the newest form and not the one of this drawing, or the second of two quick
  // changes would undo the first.
  const [form, setForm] = useState(() => persist<ReferralForm>({ id: 1, name: "A long form", fields: FIELDS }));
  return (
    <ReferralFormGrid
      form={form}
      responsive
      onFieldChange={(change) => setForm((current) => withAnswer(current, change))}
    />
  );
}

showPage(<LongForm />);
