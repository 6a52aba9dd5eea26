/*
 * Draws the head of a printed page: title, optional warning and numbers, dates and a logo. The
 * logo's address is worked out by logoOf from the case or, when a report is given, from that
 * report's service, and is then put behind the server's address.
 */
import type { ReactElement, ReactNode } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { path } from "../../utils/server/path";
import { SERVER_ADDRESS } from "../../utils/server/settings";
import { lowerMeridiem, type ReportPageEntry } from "./generateReportPages";
import classes from "./ReportPreview.module.css";

type PageHeadingProps = {
  title: string;
  call: CaseRecord;
  /** Bears the logo of the service that wrote it; other pages that of the practice. */
  report?: ReportPageEntry;
  hideLogo?: boolean;
  hideCaseId?: boolean;
  warning?: string;
  ubrn?: string;
  /**
   * Labels serve as React keys, so they must differ within one heading. An entry without a date
   * still gets its row.
   */
  dates: [label: string, date: number | string | undefined][];
  /** What is to be known before anything is read. */
  children?: ReactNode;
};

/** As on a letter: whose it is, what it is and when it was written. */
export function PageHeading(props: PageHeadingProps): ReactElement {
  const { title, call, report, hideLogo, hideCaseId, warning, ubrn, dates } = props;
  const logo = hideLogo ? undefined : logoOf(call, report);
  return (
    <header className={classes.heading}>
      <div>
        <h2>{title}</h2>
        {warning && <div>{warning}</div>}
        {!hideCaseId && (
          <div>
            <b>Case ID: </b>
            {call.id}
          </div>
        )}
        {ubrn && (
          <div>
            <b>UBRN: </b>
            {ubrn}
          </div>
        )}
        {dates.map(([label, date]) => (
          <div key={label}>
            <b>{label}: </b>
            {lowerMeridiem(date)}
          </div>
        ))}
        {props.children}
      </div>
      {logo && <img src={SERVER_ADDRESS + logo} alt="" />}
    </header>
  );
}

/**
 * The two sources never mix: a report whose service has no logo gets none, not the practice's. The
 * picture and hasLogo only tell whether there is an image to ask for. The version is part of the
 * address, so a new logo is not answered from a browser's copy of the old one.
 */
function logoOf({ doctor, practiceId, practiceVersion }: CaseRecord, report?: ReportPageEntry): string | undefined {
  if (!report) {
    const address = path`/consultation/practiceLogo/${practiceId ?? ""}?version=${practiceVersion ?? ""}`;
    return doctor?.practice?.picture ? address : undefined;
  }
  const { hasLogo, id, hospitalVersion } = report.service;
  const address = path`/consultation/hospitalLogoByHospitalDepartmentId/${id ?? ""}?version=${hospitalVersion ?? ""}`;
  return hasLogo ? address : undefined;
}
