/*
 * Lists the main facts of a found case as pairs of name and value, and leaves opening the case to
 * its parent through `onView`.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import classes from "./FindCasePanel.module.css";
import { whereabouts } from "./whereabouts";

/** Who made the case, and where it is now. */
export function CaseDetails({ call, onView }: { call: CaseListEntry; onView: () => void }): ReactElement {
  const { id, dateCreated, doctorName, doctor, practice, meaningfulUpdateType: change } = call;
  // Missing parts are left out: an introduction "GP" and practice "Elm Road" give "(GP at Elm
  // Road)", the practice alone "(Elm Road)". The last update falls back to `lastUpdated`, and its
  // kind is added if there is one.
  const details: [name: string, value: string | number | undefined][] = [
    ["Case ID", id],
    ["Created at", dateCreated],
    ["Created by", `${doctorName} (${[doctor?.introduction, practice].filter(Boolean).join(" at ")})`],
    ["Last updated", `${call.meaningfulUpdateDate ?? call.lastUpdated}${change ? ` (${change})` : ""}`],
    ["Current location", whereabouts(call)],
  ];
  return (
    <section className={classes.card}>
      <h2>Case details</h2>
      <dl>
        {details.map(([name, value]) => (
          <div key={name}>
            <dt>{name}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      <Button type="primary" onClick={onView}>
        View case
      </Button>
    </section>
  );
}
