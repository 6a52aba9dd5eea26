/*
 * Shows where a case went: pathway, service, hospitals and the asking clinician's practice. The
 * first two cells render one text for wide and one for small screens, with the full wording in the
 * tooltip.
 */
import { Popover } from "antd";
import type { ReactElement } from "react";
import { Detail, Line, NoValue, OnSmallScreen, OnWideScreen, RowControl } from "./blocks";
import type { CaseRowProps } from "./rows";

/** What the case is about, else the service alone; with the triage hub. */
export function PathwayCell({ rowData: { raw } }: CaseRowProps): ReactElement {
  const name = raw.get("pathway") || raw.get("department");
  if (!name) return <NoValue />;
  const text = name + inBrackets(raw.get("triageHub"));
  return (
    <div title={text}>
      <OnWideScreen>
        <Line>{text}</Line>
      </OnWideScreen>
      <OnSmallScreen>Pathway: {text}</OnSmallScreen>
    </div>
  );
}

/** The service that a case went to, and there the pathway. */
export function SpecialityCell({ rowData: { raw } }: CaseRowProps): ReactElement {
  const [pathway, department, triageHub] = [raw.get("pathway"), raw.get("department"), raw.get("triageHub")];
  if (!pathway && !department) return <NoValue />;
  // The pathway leads if there is one; the service then gets a second line of its own.
  const name = `${pathway || department}${triageHub ? `（${triageHub}）` : ""}`;
  const place = [raw.get("hospital"), raw.get("departmentCcg")].filter(Boolean).join(" , ");
  // One tooltip line for each part present. Pathway "Cataract", department "Eyes" and hospital
  // "North" give three lines; without the pathway, "Eyes" already is the name and isn't repeated.
  return (
    <div title={[name, pathway && department, place].filter(Boolean).join("\n")}>
      <OnWideScreen>
        <Line>{name}</Line>
        {pathway && (
          <Line>
            <Detail>{department}</Detail>
          </Line>
        )}
      </OnWideScreen>
      <OnSmallScreen>
        Service: {department}
        {pathway && ` Pathway: ${pathway}${inBrackets(triageHub)}`}
      </OnSmallScreen>
    </div>
  );
}

/**
 * Brings its own leading space, so callers append it directly: "Eyes" and "Hub A" make "Eyes (Hub
 * A)".
 */
const inBrackets = (triageHub: string | undefined): string => (triageHub ? ` (${triageHub})` : "");

export function HospitalCell({ rowData: { raw } }: CaseRowProps): ReactElement {
  // The set drops repeated names and keeps their first order: North, South, North becomes "North,
  // South". The names are also React keys below, which must be unique. No hospitals give an empty
  // list.
  const names = [...new Set(raw.get("hospitals")?.map((hospital) => hospital.get("hospitalName")))];
  return (
    <Popover
      content={
        <RowControl>
          {names.map((name) => (
            <div key={name}>{name}</div>
          ))}
        </RowControl>
      }
    >
      <div>{names.join(", ")}</div>
    </Popover>
  );
}

/** Of the clinician who asked. */
export function PracticeCell({ rowData }: CaseRowProps): ReactElement {
  return <>{rowData.raw.get("doctor")?.get("practice")?.get("name")}</>;
}
