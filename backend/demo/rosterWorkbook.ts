import dayjs from "dayjs";
import writeExcelFile from "write-excel-file/node";

/** Of a shift that begins and ends with the day, and one that two people share. */
const HEADINGS = ["Date", "00:00-23:59", "09:00-17:00", "09:00-17:00"];

/** Who is on which shift, so many days from now; whoever reads it has to leave some of the rows out. */
const ROWS: [inDays: number, ...names: string[]][] = [
  [-1, "Ravi Menon", "", ""],
  [0, "Naomi Okafor", "", ""],
  [1, "", "Whitford", ""],
  [2, "Dr Winter", "", ""],
  [3, "", "Naomi Okafor", "Felix Okafor"],
];

/** Duties for Cardiology: one is over, one goes on now, one is on a holiday, one is a stranger's. */
export function rosterWorkbook(): Promise<Buffer> {
  const rows = ROWS.map(([inDays, ...names]) => [
    // The day as such, at no time and in no zone.
    { type: Date, value: new Date(dayjs().add(inDays, "day").format("YYYY-MM-DD")), format: "dd/mm/yyyy" },
    ...names,
  ]);
  const columns = HEADINGS.map(() => ({ width: 16 }));
  return writeExcelFile([HEADINGS, ...rows], { sheet: "Roster", columns, stickyRowsCount: 1 }).toBuffer();
}
