import { Button, Modal, Table } from "antd";
import { type ReactElement, useState } from "react";
import { createRoot } from "react-dom/client";

const COLUMNS = ["Patient", "Pathway", "Specialist", "Date", "Outcome"].map((title) => ({ title, dataIndex: "text" }));
const ROWS = Array.from({ length: 10 }, (_, key) => ({ key, text: `Row ${key + 1}` }));

/** The least that a page of this toolkit can show: a table, a button and a dialog. */
function BarePage(): ReactElement {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Button onClick={() => setOpen(true)}>Open</Button>
      <Table columns={COLUMNS} dataSource={ROWS} pagination={false} />
      <Modal open={open} title="Dialog" onCancel={() => setOpen(false)} />
    </>
  );
}

const root = document.getElementById("root");
if (root) createRoot(root).render(<BarePage />);
