/*
 * Chooses the glyph for a row's type and, for text messages, whether they were read. Rows of
 * different kinds pass through here, so fields are read by name and the type is brought to lower
 * case before it is compared.
 */
import type { ReactElement } from "react";
import type { RowProps } from "../lists/PagedTable/column";
import { Glyph } from "./blocks";
import { type AnyRow, fieldOf } from "./rows";
import classes from "./typeCells.module.css";

/**
 * Keys must be in lower case, as `typeOf` gives them.
 */
const GLYPHS: Record<string, { name: string; label: string }> = {
  call: { name: "phone_in_talk", label: "Call" },
  video: { name: "video_call", label: "Video" },
  text: { name: "border_color", label: "dEvedude" },
  sms: { name: "textsms", label: "Text message" },
  email: { name: "mail", label: "Email" },
};

/** Sent to a patient, not to a service. */
export const isPatientQuestionnaire = (raw: AnyRow): boolean => fieldOf(raw, "subType") === "PatientQuestionnaire";

export function QuestionnaireGlyph(): ReactElement {
  return <Glyph name="portrait" label="Patient questionnaire" className={classes.larger} />;
}

export function TypeCell({ rowData: { raw } }: RowProps<AnyRow>): ReactElement | null {
  const type = typeOf(raw);
  // Has to precede the lookup, which would find the ordinary glyph for "text".
  if (type === "text" && isPatientQuestionnaire(raw)) return <QuestionnaireGlyph />;
  // A type without an entry leaves the cell empty.
  const glyph = GLYPHS[type];
  return glyph ? <Glyph {...glyph} /> : null;
}

/** Whether a text message was read; letters do not tell. */
export function ReadStatusCell({ rowData: { raw } }: RowProps<AnyRow>): ReactElement | null {
  if (typeOf(raw) !== "sms") return null;
  return fieldOf(raw, "readByRecipient") ? (
    <Glyph name="check_box" label="Read" />
  ) : (
    <Glyph name="check_box_outline_blank" label="Not read" />
  );
}

const typeOf = (raw: AnyRow): string => (fieldOf<string>(raw, "type") ?? "").toLowerCase();
