/*
 * Cells that show a field as it is. Which one is mostly told by `columnName` in the metadata, so
 * one component serves several columns.
 */
import type { ReactElement, ReactNode } from "react";
import type { CellProps } from "../lists/PagedTable/column";
import { NoValue } from "./blocks";
import { type AnyRow, type CaseRow, fieldOf } from "./rows";
import classes from "./valueCells.module.css";

/**
 * A missing value leaves the cell empty, without the placeholder that the linked and practice
 * names have.
 */
export function TextCell({ rowData, metadata }: CellProps<AnyRow>): ReactElement {
  return <>{fieldOf<ReactNode>(rowData.raw, metadata.columnName)}</>;
}

/** Looks like a link; it is the row that takes the click. */
export function ClickableTextCell({ rowData, metadata }: CellProps<AnyRow>): ReactElement {
  const text = fieldOf<ReactNode>(rowData.raw, metadata.columnName);
  return text ? <span className={classes.link}>{text}</span> : <NoValue />;
}

/** With the organisation's code as its tooltip. */
export function PracticeNameCell({ rowData: { raw }, metadata: { columnName } }: CellProps<AnyRow>): ReactElement {
  const name = fieldOf<ReactNode>(raw, columnName);
  // The code's field is named after the column: for "practice" it is `practiceOdsCode`.
  return name ? <span title={fieldOf<string>(raw, `${columnName}OdsCode`)}>{name}</span> : <NoValue />;
}

export function NHSNumberCell({ rowData, metadata }: CellProps<CaseRow>): ReactElement {
  // Only these two types hide the number; a patient without a type still shows it.
  const type = rowData.raw.get("patient")?.get("type");
  return type === "Uncoded" || type === "Anonymised" ? <NoValue /> : <TextCell rowData={rowData} metadata={metadata} />;
}

/**
 * Spreading takes an array as well as a persistent list.
 */
export function RecipientsCell({ rowData }: { rowData: { raw: AnyRow } }): ReactElement {
  return <>{[...(fieldOf<Iterable<string>>(rowData.raw, "recipients") ?? [])].join(", ")}</>;
}
