/*
 * Mounts a page that asks the server once for at most ten cases and shows them in a table, beside
 * a button that opens a dialog. The table is drawn empty first and filled when the answer's
 * `cases` reach the state.
 */
import { Button, Modal, Table } from "antd";
import { type ReactElement, useEffect, useState } from "react";
import { createRoot } from "react-dom/client";

const COLUMNS = ["id", "type", "lastUpdated", "patientName", "pathway", "department", "hospital", "status", "rating"];

/** The least that an inbox of this toolkit can be: the cases in a table, a button and a dialog. */
function BareInbox(): ReactElement {
  const [cases, setCases] = useState<{ id: number }[]>([]);
  const [isOpen, setIsOpen] = useState(false);

  // Without the empty list, each answer would set the state, draw again and ask again.
  useEffect(() => {
    fetch("/consultation?offset=0&max=10&training=true")
      .then((response) => response.json())
      .then((answer) => setCases(answer.cases));
  }, []);

  return (
    <>
      <Button onClick={() => setIsOpen(true)}>Open</Button>
      <Table
        rowKey="id"
        columns={COLUMNS.map((name) => ({ title: name, dataIndex: name, render: String }))}
        dataSource={cases}
        pagination={false}
      />
      <Modal title="A dialog" open={isOpen} onCancel={() => setIsOpen(false)} />
    </>
  );
}

const root = document.getElementById("root");
if (root) createRoot(root).render(<BareInbox />);
