/*
 * Wraps a plain select over a fixed set of case types, controlled by its owner through `selected`
 * and `onSelect`.
 */
import type { ReactElement } from "react";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";

/**
 * "AllTypes" is a value like the others and reaches `onSelect` as such, so an owner has to be
 * ready for it.
 */
export type CaseTypeChoice = "AllTypes" | "CALL" | "VIDEO" | "TEXT";

const CHOICES: { value: CaseTypeChoice; label: string }[] = [
  { value: "AllTypes", label: "All types" },
  { value: "CALL", label: "Call" },
  { value: "VIDEO", label: "Video" },
  { value: "TEXT", label: "dEvedude" },
];

type CaseTypeSelectProps = {
  /** Every type, until one has been chosen. */
  selected?: CaseTypeChoice | null;
  onSelect: (type: CaseTypeChoice) => void;
};

/** Narrows a list of cases to one type. */
export function CaseTypeSelect({ selected, onSelect }: CaseTypeSelectProps): ReactElement {
  return <PlainSelect aria-label="Case type" options={CHOICES} value={selected ?? "AllTypes"} onChange={onSelect} />;
}
