import { dateAndTime } from "../../common/components/TableCells/dateTexts";

/** 05/03/2025 2:30 PM; what is no date stays as the server wrote it. */
export function momentText(moment: number | string | null | undefined): string {
  return dateAndTime(moment)?.join(" ").toUpperCase() ?? String(moment ?? "");
}
