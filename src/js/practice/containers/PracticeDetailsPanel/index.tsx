/*
 * Lays out what is known of a practice in labelled pairs, with its GP system beneath if one is
 * configured. The panel reads the record and hands changes of the logo, or a request for other
 * changes, to dispatch; no field is edited in place. Both the practice's part and the system's
 * part are built from Detail, and passwords and keys pass through a mask before they are drawn.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { DashboardPanel } from "../../../common/components/newVersion/DashboardPanel";
import { PracticeLogo } from "../../../common/components/people/PracticeLogo";
import type { GpSystemConfig, PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PracticeActions } from "../../actions/PracticeActions";
import classes from "./PracticeDetailsPanel.module.css";

const { RemovePracticeLogo, RequestUpdate, UploadPracticeLogo } = PracticeActions.Actions;

type PracticeDetailsPanelProps = { practice: Persistent<PracticeRecord>; dispatch: Dispatch };

/** What the practice says of itself. */
export function PracticeDetailsPanel({ practice, dispatch }: PracticeDetailsPanelProps): ReactElement {
  // May be missing, in which case the whole GP system part is left out.
  const system = practice.get("systemConfig");
  // Built on each render but shown only to those with canWrite. The first is a link that changes
  // the hash of the page, the second dispatches.
  const buttons = (
    <>
      <Button size="small" href="#/apiKey">
        API key
      </Button>
      <Button
        size="small"
        icon={<i className="fa fa-paper-plane" aria-hidden="true" />}
        onClick={() => dispatch(RequestUpdate())}
      >
        Request a change
      </Button>
    </>
  );
  return (
    <DashboardPanel title="Practice details" collapsible titleButton={practice.get("canWrite") && buttons}>
      <div className={classes.columns}>
        <dl>
          <Detail label="Practice name">{practice.get("name")}</Detail>
          <Detail label="ODS code">{practice.get("odsCode")}</Detail>
          <Detail label="Address">{practice.get("address")?.split(",").join("\n")}</Detail>
          <Detail label="Direct dial number">{practice.get("directDialNumber") || "-"}</Detail>
          <Detail label="Contact e-mail">{practice.get("contactEmail") || "-"}</Detail>
        </dl>
        <dl>
          <div className={classes.logoBox}>
            <Detail label="Practice logo">
              <PracticeLogo
                practice={practice}
                canWrite={Boolean(practice.get("canWrite"))}
                onUpload={(picture) => dispatch(UploadPracticeLogo(picture))}
                onRemove={() => dispatch(RemovePracticeLogo())}
              />
            </Detail>
          </div>
          <Detail label="Report destination email">{practice.get("reportEmailAddress") || "-"}</Detail>
          <Detail label="Primary care network（PCN）">{practice.get("primaryCareNetwork") || "-"}</Detail>
          <Detail label="Locality">{practice.get("locality") || "-"}</Detail>
        </dl>
      </div>
      {system && <GpSystem system={system} />}
    </DashboardPanel>
  );
}

/** Neither a password nor a key is shown, nor how long it is. */
const secret = (value: string | null | undefined): string => (value ? "••••••••" : "");

/** Where the practice keeps its patients' records. */
function GpSystem({ system }: { system: Persistent<GpSystemConfig> }): ReactElement {
  // EMIS has four fields of its own, and every other type is shown with just an API key. The mask
  // gives an empty string for a missing value, so a reader can still tell whether a password or
  // key is set.
  return (
    <div className={`${classes.columns} ${classes.system}`}>
      <dl>
        <Detail label="System">{system.get("type")}</Detail>
        {system.get("type") === "EMIS" ? (
          <>
            <Detail label="Organisation ID">{system.get("organisationId")}</Detail>
            <Detail label="Server address">{system.get("serverAddress")}</Detail>
            <Detail label="Username">{system.get("username")}</Detail>
            <Detail label="API password">{secret(system.get("apiPassword"))}</Detail>
          </>
        ) : (
          <Detail label="API key">{secret(system.get("apiKey"))}</Detail>
        )}
      </dl>
    </div>
  );
}

/**
 * Returns a fragment and no wrapper, so that the term and its description become direct children
 * of whatever holds the Detail, as a dl expects.
 */
function Detail({ label, children }: { label: string; children: ReactNode }): ReactElement {
  return (
    <>
      <dt>{label}</dt>
      <dd>{children}</dd>
    </>
  );
}
