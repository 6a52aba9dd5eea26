/*
 * Shows in one line whether the main e-mail of a case arrived, and opens the table of all its
 * addresses on a click. The state of the delivery is told only while the case has a summary and is
 * not clarified; otherwise the line says that it is being sent. `RowControl` encloses both the
 * link and the dialog.
 */
import { type ReactElement, useState } from "react";
import type { CaseListEntry, ExternalEmailEntry } from "../../records/cases/CaseRecord";
import { later } from "../../utils/pages/later";
import { classNames } from "../../utils/screen/styled";
import { fieldsOf, type Held } from "../../utils/store/fieldsOf";
import { TextLink } from "../controls/TextLink";
import { RowControl } from "../TableCells/blocks";
import classes from "./ExternalCaseEmailComponent.module.css";
import { type DeliveredStatus, getDeliveredStatus, mainDelivery } from "./ExternalEmailsModal/deliveries";

const ExternalEmailsModal = later(async () => (await import("./ExternalEmailsModal")).ExternalEmailsModal);

type ExternalCaseEmailProps = {
  call: Held<CaseListEntry>;
  /**
   * Decides the line alone; the dialog reads its rows from `call`.
   */
  externalHospitalEmails?: Iterable<Held<ExternalEmailEntry>>;
};

const STATUS_TEXTS: Record<DeliveredStatus, string> = {
  Yes: "Sent by secure email",
  No: "Unable to deliver",
  Pending: "Sending by secure email",
};

/** Whether a case reached a service outside the system; opens the list of its e-mails. */
export function ExternalCaseEmailComponent({
  call,
  externalHospitalEmails = [],
}: ExternalCaseEmailProps): ReactElement {
  const [isOpen, setOpen] = useState(false);
  const { summary, clarified } = fieldsOf<CaseListEntry>(call);
  const main = mainDelivery(externalHospitalEmails);
  // With no main address the empty object has neither status nor success, which gives "No".
  const status = summary && !clarified ? getDeliveredStatus(main ?? {}) : "Pending";
  const close = (): void => setOpen(false);

  return (
    <RowControl>
      <TextLink className={classNames(classes.status, status === "No" && classes.failed)} onClick={() => setOpen(true)}>
        {STATUS_TEXTS[status]} to {main?.email}
      </TextLink>
      {isOpen && <ExternalEmailsModal call={call} hideCancel onClose={close} onConfirm={close} />}
    </RowControl>
  );
}
