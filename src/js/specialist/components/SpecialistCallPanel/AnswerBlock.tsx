/*
 * Building blocks for showing what somebody has written: a byline with name, place and time, a
 * titled block of text, and a form's answer laid out in such a block. FieldAnswerBlock decides by
 * the field's type how a value reads and hands the result to AnswerBlock.
 */
import type { ReactElement, ReactNode } from "react";
import { FieldPicture } from "../../../common/components/ReferralFormGrid/FieldPicture";
import { TickBox } from "../../../common/components/ReportPreview/FormTemplateLayout";
import type { FieldValue, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { persist } from "../../../common/utils/store/persistent";
import { momentText } from "../../utils/momentText";
import classes from "./AnswerBlock.module.css";

type BylineProps = { name?: string; place?: string; date?: number | string };

/**
 * "Ann" and "York" give "Ann (York)". Without a place the name stands alone, and a missing name
 * counts as empty.
 */
export const personAt = (name = "", place?: string): string => (place ? `${name} (${place})` : name);

/** Who wrote what follows, where and when. */
export function Byline({ name, place, date }: BylineProps): ReactElement {
  // A date in text gets exactly one space before am or pm, so "2:30pm" becomes "2:30 pm" and "2:30
  // PM" stays as it is. A number passes unchanged.
  return (
    <div className={classes.byline}>
      <b>{personAt(name, place)}</b>
      <span>{momentText(withSpace(date))}</span>
    </div>
  );
}

/** A report's pages write 2:30pm, the case 2:30 PM. */
const withSpace = (date: BylineProps["date"]) => (typeof date === "string" ? date.replace(/ ?([ap]m)$/i, " $1") : date);

type AnswerBlockProps = {
  title?: string;
  picture?: ReactNode;
  /** Before the text, on the same line. */
  label?: string;
  children: ReactNode;
};

export function AnswerBlock({ title, picture, label, children }: AnswerBlockProps): ReactElement {
  return (
    <section className={classes.block}>
      {picture}
      <h3>{title}</h3>
      <div className={`${classes.text} selectable-text`}>
        {label && <span className={classes.label}>{label}</span>}
        {children}
      </div>
    </section>
  );
}

/** One answer of a report. */
export function FieldAnswerBlock({ field, value }: FieldValue): ReactElement {
  const { type, unit, cleanedName, pictureDesktop, pictureMobile } = field;
  // One of the two pictures is enough.
  const picture = (pictureDesktop || pictureMobile) && (
    <FieldPicture field={persist<ReferralFormField>(field)} layout="desktop" responsive />
  );
  // The text "false" would count as true in JavaScript, hence the separate check for a tick box.
  // The unit follows numbers only: 72 with "kg" reads "72 kg".
  return (
    <AnswerBlock title={cleanedName} picture={picture}>
      {type === "checkbox" ? (
        <TickBox field={field} ticked={Boolean(value) && value !== "false"} />
      ) : (
        <>
          {value} {type === "number" && unit}
        </>
      )}
    </AnswerBlock>
  );
}
