import type { ReactElement, ReactNode, TableHTMLAttributes } from "react";
import type { AuditRecord } from "../../../records/cases/AuditRecord";
import { classNames } from "../../../utils/screen/styled";
import type { Persistent } from "../../../utils/store/persistent";
import classes from "./AuditDetails.module.css";

export function AuditDetailsTable({ className, ...table }: TableHTMLAttributes<HTMLTableElement>): ReactElement {
  return <table {...table} className={classNames(classes.details, className)} />;
}

type AuditDetailsProps = {
  audit: Persistent<AuditRecord>;
  /** Of its values; one that has none here is called as the server calls it. */
  titles?: Record<string, string>;
  /** Rows that come first. */
  children?: ReactNode;
};

/** The values that a record carries, and the exchange with another system that it tells of. */
export function AuditDetails({ audit, titles = {}, children }: AuditDetailsProps): ReactElement {
  const values = audit.get("payload").sortBy((_, name) => name);
  const [request, response] = [audit.get("request"), audit.get("response")];
  return (
    <AuditDetailsTable>
      <tbody>
        {children}
        {values.entrySeq().map(([name, value]) => (
          <AuditDetail key={name} title={titles[name] ?? name}>
            <pre>{value}</pre>
          </AuditDetail>
        ))}
        {request && (
          <AuditDetail title="Request">
            <pre>{request}</pre>
          </AuditDetail>
        )}
        {response && (
          <AuditDetail title="Response">
            <pre>{response}</pre>
          </AuditDetail>
        )}
      </tbody>
    </AuditDetailsTable>
  );
}

export function AuditDetail({ title, children }: { title: string; children: ReactNode }): ReactElement {
  return (
    <tr>
      <th scope="row">{title}</th>
      <td>{children}</td>
    </tr>
  );
}
