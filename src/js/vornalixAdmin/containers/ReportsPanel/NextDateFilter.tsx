/*
 * Passes `nextPeriods` to the shared period filter and hands the other props through; callers
 * can't set `periods` themselves, by type.
 */
import type { ReactElement } from "react";
import { nextPeriods } from "../../../common/utils/times/periods";
import { PeriodFilter, type PeriodFilterProps } from "../../../practice/containers/PracticeAnalytics/PeriodFilter";

/** Days that are still to come. */
export function NextDateFilter(props: Omit<PeriodFilterProps, "periods">): ReactElement {
  return <PeriodFilter periods={nextPeriods} {...props} />;
}
