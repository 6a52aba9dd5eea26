import type { ReactElement } from "react";
import { PeriodFilter, type PeriodFilterProps } from "../PracticeAnalytics/PeriodFilter";
import { periods } from "../PracticeAnalytics/periods";

export function DateFilter(props: Omit<PeriodFilterProps, "periods">): ReactElement {
  return <PeriodFilter periods={periods} {...props} />;
}
