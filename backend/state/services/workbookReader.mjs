// The process that reads a workbook and ends. Plain JavaScript: it starts without a compiler.
import { readSheet } from "read-excel-file/node";

process.once("message", async (workbook) => {
  process.send(await readSheet(Buffer.from(workbook)), () => process.disconnect());
});
