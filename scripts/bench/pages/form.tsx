/// <reference types="vite/client" />
import "../../../src/js/common/index";
import { type ReactElement, useState } from "react";
import { createRoot } from "react-dom/client";
import { ReferralFormGrid } from "../../../src/js/common/components/ReferralFormGrid";
import { Theme } from "../../../src/js/common/components/Theme";
import type { FieldKind, ReferralForm } from "../../../src/js/common/records/ReferralForm";
import { persist } from "../../../src/js/common/utils/persistent";
import { withAnswer } from "../../../src/js/common/utils/referralForm";

const KINDS: FieldKind[] = ["Text", "LongText", "Number", "Date", "Checkbox", "Select", "Radios", "MultiCheckbox"];

/**
 * The kinds come round again after eight: index 8 gives 8 % 8 = 0, so question 9 is a `Text` like
 * question 1. A remainder can't leave the list, so the fallback only satisfies the type.
 */
const fields = Array.from({ length: 100 }, (_, index): ReferralForm["fields"][number] => ({
  id: index + 1,
  name: `Question ${index + 1}`,
  componentType: KINDS[index % KINDS.length] ?? "Text",
  description: "Yes\nNo\nNot known",
}));

/** A long referral form whose owner keeps every answer as it is typed. */
function FormPage(): ReactElement {
  // Given as a function, so that `persist` isn't called again at each drawing. Changes likewise go
  // in as functions: two that arrive before the next drawing build on each other.
  const [form, setForm] = useState(() => persist<ReferralForm>({ id: 1, name: "Long", fields }));
  return (
    <ReferralFormGrid form={form} responsive onFieldChange={(change) => setForm((now) => withAnswer(now, change))} />
  );
}

const root = document.getElementById("root");
if (root) {
  createRoot(root).render(
    <Theme>
      <FormPage />
    </Theme>,
  );
}
