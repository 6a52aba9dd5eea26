/*
 * Supplies the shared periods to PeriodFilter; the type of the props keeps callers from passing
 * their own.
 */
import type { ReactElement } from "react";
import { periods } from "../../../common/utils/times/periods";
import { PeriodFilter, type PeriodFilterProps } from "../PracticeAnalytics/PeriodFilter";

export function DateFilter(props: Omit<PeriodFilterProps, "periods">): ReactElement {
  return <PeriodFilter periods={periods} {...props} />;
}
