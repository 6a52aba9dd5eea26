import { Button, Modal, Table } from "antd";
import { type ReactElement, useEffect, useState } from "react";
import { createRoot } from "react-dom/client";

type Row = { id: number; patientName: string };

const COLUMNS = ["id", "type", "lastUpdated", "patientName", "pathway", "department", "status", "outcome", "hospital"].map(
  (name) => ({ title: name, dataIndex: name, render: String }),
);

/** The least that an inbox of this toolkit can be: the same cases in a table, a button and a dialog. */
function BareInbox(): ReactElement {
  const [cases, setCases] = useState<Row[]>();
  const [open, setOpen] = useState(false);
  useEffect(() => {
    fetch("/consultation?offset=0&max=10&training=true")
      .then((answer) => answer.json())
      .then((answer) => setCases(answer.cases));
  }, []);
  return (
    <>
      <Button onClick={() => setOpen(true)}>Open</Button>
      <Table rowKey="id" columns={COLUMNS} dataSource={cases} pagination={false} />
      <Modal open={open} title="Dialog" onCancel={() => setOpen(false)} />
    </>
  );
}

const root = document.getElementById("root");
if (root) createRoot(root).render(<BareInbox />);
