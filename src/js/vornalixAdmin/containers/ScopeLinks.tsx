/*
 * Shows the organisations of a report as links, one for each parent with the number beneath it,
 * and lists their names in an alert on a click. Services come before practices, and both go
 * through the same grouping.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { TextLink } from "../../common/components/controls/TextLink";
import type {
  ReportedOrganisation,
  ScheduledReportConfig,
} from "../../common/records/administration/ScheduledReportConfig";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { html } from "../../common/utils/texts/markup";
import classes from "./ScopeLinks.module.css";

type Organisations = List<Persistent<ReportedOrganisation>>;

type ScopeLinksProps = { report: Persistent<ScheduledReportConfig>; dispatch: Dispatch };

/** Over whom a report goes: its services by their hospitals, its practices by their commissioning groups. */
export function ScopeLinks({ report, dispatch }: ScopeLinksProps): ReactElement {
  const tellNames = (organisations: Organisations): void => {
    const names = organisations.toArray().map((organisation) => html`<div>${organisation.get("name")}</div>`);
    // `tabindex` lets the keyboard reach the block of names, which is otherwise plain text.
    const message = html`<div class="${classes.names}" tabindex="0">${names}</div>`;
    dispatch(UIActions.Actions.ShowAlert({ title: "Detail", message, numberMingling: false }));
  };
  // The key includes the kind because the same parent name, such as "Other CCG", can occur under
  // both.
  return (
    <div className={classes.links}>
      {(["hospitalDepartments", "practices"] as const).flatMap((kind) =>
        byParent(report.get(kind)).map(([parent, organisations]) => (
          <TextLink key={`${kind} ${parent}`} onClick={() => tellNames(organisations)}>
            {parent} ({organisations.size})
          </TextLink>
        )),
      )}
    </div>
  );
}

/**
 * A missing list gives no groups, so that kind adds no links.
 */
function byParent(organisations: Organisations | null | undefined): [string, Organisations][] {
  // `||` also catches an empty name: one practice with `parentName` "" appears as "Other CCG (1)".
  const groups = organisations?.groupBy((organisation) => organisation.get("parentName") || "Other CCG");
  return groups ? [...groups.entries()] : [];
}
