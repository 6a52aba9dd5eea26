/*
 * Reuses the card frame for deleted cases, overriding the number and dates after the spread props;
 * a case without a caseId gets an empty number.
 */
import type { ReactElement } from "react";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import { momentText } from "../../utils/momentText";
import { type CardOptions, CaseCardFrame } from "./CaseCardFrame";

/** A case that was deleted goes by its former number. */
export function DeletedCaseCard(props: CardOptions & { item: Persistent<CaseListEntry> }): ReactElement {
  const { item } = props;
  return <CaseCardFrame {...props} caseId={item.get("caseId") ?? ""} dates={momentText(item.get("dateCreated"))} />;
}
