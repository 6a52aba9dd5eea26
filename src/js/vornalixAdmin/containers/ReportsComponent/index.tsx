import type { ReactElement } from "react";
import { VornalixTabs } from "../../../common/components/VornalixTabs";
import type { StoreProps } from "../../../common/immutable-store";
import type { AdminPageState } from "../../store";
import { ReportAudit } from "../ReportAudit";
import { ReportConfig } from "../ReportConfig";
import { ReportsPanel } from "../ReportsPanel";

/** Reports that the server makes and sends by itself, with the log of their changes. */
export function ReportsComponent({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const reports = store.get("vornalixAdmin").get("reports");
  const currentReport = reports.get("currentReport");
  const isInForm = reports.get("page") === "config" && currentReport;
  return (
    <VornalixTabs
      items={[
        {
          key: "reports",
          label: "Reports",
          children: isInForm ? (
            <ReportConfig report={currentReport} dispatch={dispatch} onSelectOrganisation={() => {}} />
          ) : (
            <ReportsPanel />
          ),
        },
        { key: "audit", label: "Audit Trail", children: <ReportAudit dispatch={dispatch} /> },
      ]}
    />
  );
}
