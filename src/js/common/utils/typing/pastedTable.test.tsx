/*
 * Tests the pasting of tables on two levels. withColumns is called directly, first with the copied
 * text alone, then with the mark-up that comes beside it. The later tests dispatch a paste event
 * at a textarea, so that the listener of keepColumns passes the text through withColumns and
 * withRaisedNumbers and inserts the result. These need a real browser, as its own commands insert
 * the text and keep the history for Undo.
 */
import { beforeAll, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { withRaisedNumbers } from "../texts/raisedNumbers";
import { keepColumns, withColumns } from "./pastedTable";

/**
 * The first line has only two filled cells. It counts as a row because it begins with a tab and
 * the line below has a name and two tabs. Its two tabs then let "CRP", empty, "112" be divided as
 * well, though that line would not pass for a row by itself.
 */
const RESULTS = "\t12/05\t28/12\r\nCRP\t\t112\r\n";

// Once for all tests here: each call would add one more listener to the document, and nothing
// takes them off.
beforeAll(keepColumns);

/**
 * A browser inserts nothing for an event that a script dispatches, so whatever reaches the field
 * has come from the listener. The event has to bubble, because the listener sits on the document.
 */
function paste(field: Element, text: string, markup = ""): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData("text/plain", text);
  clipboardData.setData("text/html", markup);
  field.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
}

// A line with three filled cells is surely a row, and its number of tabs then holds for the whole
// text. In the last case that number is two, so the words above with their three tabs stay as they
// are.
test.each([
  ["an empty cell", "CRP\t<5\t\t112", "CRP | <5 | | 112"],
  ["an empty cell at the end", "Test\t12/05\t28/12\nCRP\t<5\t", "Test | 12/05 | 28/12\nCRP | <5 |"],
  ["headings beside an empty corner", RESULTS, "| 12/05 | 28/12\nCRP | | 112\n"],
  ["a title above it", `Bloods\t\t\n${RESULTS}`, "Bloods | |\n| 12/05 | 28/12\nCRP | | 112\n"],
  ["words around it", "\t\tBloods:\tbelow\n\nCRP\t<5\t112", "\t\tBloods:\tbelow\n\nCRP | <5 | 112"],
])("a table keeps its columns: %s", (_what, copied, pasted) => {
  expect(withColumns(copied)).toBe(pasted);
});

// No line here has three filled cells. The two lists that begin with a tab fail as headings, too,
// since the line below has no tabs or begins with a tab itself. Without a row the text comes back
// untouched, even with its "\r\n".
test.each([
  ["a list", "•\tAspirin 75 mg\r\n•\tRamipril 5 mg"],
  ["an indented entry", "\t•\tAspirin 75 mg\nas before"],
  ["a list within a list", "\t•\tAspirin 75 mg\n\t•\tRamipril 5 mg"],
  ["words that are lined up", "Diagnosis:\t\tAsthma\nAllergies:\t\tNone"],
])("%s stays as it is", (_what, copied) => {
  expect(withColumns(copied)).toBe(copied);
});

// The copied text can lack empty cells that the mark-up still has. In the first case the headings
// are copied with one tab, but their row has three cells: written anew it has two tabs, and
// becomes "| 12/05 | 28/12". The words must still be those of the copied text: where a style shows
// capitals, "Strauß" and "test" in one cell have to become "STRAUSS, TEST", with a comma for the
// line break.
test.each([
  [
    "with its title",
    `<h3>Bloods</h3><table><tr><th></th><th>12/05</th><th>
      28/12</th></tr><tr><td>CRP</td><td></td><td>112</td></tr></table>`,
    "Bloods\n12/05\t28/12\nCRP\t\t112",
    "Bloods\n| 12/05 | 28/12\nCRP | | 112",
  ],
  [
    "with its corner",
    "<table><tr><td><td>12/05<td>28/12<tr><td>CRP<td><td>112</table>",
    RESULTS,
    "| 12/05 | 28/12\nCRP | | 112\n",
  ],
  [
    "with paragraphs in its cells, and a title",
    `<p>Dr Weiß:</p><table><tr><td><p>&nbsp;<td><p>12/05<td><p>28/12<tr><td colspan="3"><p>Bloods
      <tr><td><p>CRP<td><p>112<td><p>&nbsp;</table><p>Thanks`,
    "Dr Weiß:\n\n \n\n12/05\n\n28/12\n\nBloods\n\nCRP\n\n112\n\n \n\nThanks",
    "Dr Weiß:\n\n| 12/05 | 28/12\nBloods\nCRP | 112 |\n\nThanks",
  ],
  [
    "below the same dates, in capitals, with entries of two lines",
    `<p>12 May 28 Dec<table style="text-transform: uppercase"><tr><td><td>12 May<td>28 Dec
      <tr><td rowspan="2">Strauß<br>test<td><td>Groß<tr><td>8<td>9</table>`,
    "12 May 28 Dec\n12 MAY\t28 DEC\nSTRAUSS\nTEST\t\tGROSS\n8\t9",
    "12 May 28 Dec\n| 12 MAY | 28 DEC\nSTRAUSS, TEST | | GROSS\n| 8 | 9",
  ],
  [
    "beside pictures, and lists to choose from",
    `<table><tr><td><td><td>12/05<td>28/12<tr><td><select><option>Old<option selected>New</select><td>CRP<td><td>112
      <tr><td><img alt="High"><td><p>Hb</p><td><td>8</table>`,
    "12/05\t28/12\n\nNew\nCRP\t\t112\nHigh\t\nHb\n\n8",
    "| | 12/05 | 28/12\n\nNew\n| CRP | | 112\nHigh | Hb | | 8",
  ],
  [
    "from the first date on, beside pictures and buttons",
    `<table><tr><td>12/05<td>28/12<td><tr><td><img alt="High"><td>CRP<td><td>112<td>Show
      <tr><td><td>Hb<td>8<td><td>Show</table>`,
    "12/05\t28/12\t\nHigh\tCRP\t\t112\tShow\nHb\t8\t\tShow",
    "| | 12/05 | 28/12 |\nHigh | CRP | | 112 | Show\n| Hb | 8 | | Show",
  ],
  [
    "from the first date on, with a last result in words",
    "<table><tr><td>12/05<td>28/12<tr><td>Nitrite<td><td>Negative</table>",
    "12/05\t28/12\nNitrite\t\tNegative",
    "| 12/05 | 28/12\nNitrite | | Negative",
  ],
  [
    "with its corner, beside buttons without a heading",
    `<table><tr><td rowspan="2">Test<td colspan="2">2026<tr><td>12/05<td>28/12
      <tr><td>CRP<td><td>112<td><a>Show</a><tr><td>Hb<td>8<td><td><a>Show</a></table>`,
    "Test\t2026\n12/05\t28/12\nCRP\t\t112\tShow\nHb\t8\t\tShow",
    "Test | 2026 | |\n| 12/05 | 28/12 |\nCRP | | 112 | Show\nHb | 8 | | Show",
  ],
  [
    "from the first of two rows of headings on, which stay in sight",
    `<table><tr><th colspan="2">2025<th>2026<tr><th>12/05<th>28/12<th>3/01</table>
      <table><tr><td>CRP<td><td>112<td>8</table>`,
    "2025\t2026\n12/05\t28/12\t3/01\nCRP\t\t112\t8",
    "| 2025 | | 2026\n| 12/05 | 28/12 | 3/01\nCRP | | 112 | 8",
  ],
  [
    "from the year above the dates on",
    `<table><tr><td colspan="2">2026<tr><td>12/05<td>28/12<tr><td>CRP<td><td>112</table>`,
    "2026\n12/05\t28/12\nCRP\t\t112",
    "| 2026 |\n| 12/05 | 28/12\nCRP | | 112",
  ],
  [
    "from the reference range before the dates on",
    "<table><tr><td>Range<td>12/05<td>28/12<tr><td>CRP<td>0-5<td><td>112</table>",
    "Range\t12/05\t28/12\nCRP\t0-5\t\t112",
    "| Range | 12/05 | 28/12\nCRP | 0-5 | | 112",
  ],
  [
    "with its corner, beside icons without a heading",
    `<table><tr><td>Test<td>12/05<td>28/12<tr><td>Blood<td>Negative<td>Negative<td><button></button></table>`,
    "Test\t12/05\t28/12\nBlood\tNegative\tNegative\t",
    "Test | 12/05 | 28/12 |\nBlood | Negative | Negative |",
  ],
  [
    "with a row that shows its details in a table",
    `<p>Bloods<table><tr><td><td>12/05<td>28/12<tr><td>CRP<td><td>112
      <tr><td colspan="3"><table><tr><td>Method<td>Photometry</table></table>`,
    "Bloods\n12/05\t28/12\nCRP\t\t112\nMethod\tPhotometry",
    "Bloods\n| 12/05 | 28/12\nCRP | | 112\nMethod\tPhotometry",
  ],
  [
    "from the first date on, beside numbers that are no results, a note and a row that is cut off",
    `<table><tr><td>12/05<td>28/12<td>Unit<tr><td colspan="99">Blood<tr><td>CA 125<td>&lt;5<td><td>10*9/L
      <tr><td>Hb<td>8<td><td>g/L<td>See letter<tr><td>Vitamin B12<td>Low<td><td>ng/L<tr><td>CRP<td>7</table>`,
    "12/05\t28/12\tUnit\nBlood\nCA 125\t<5\t\t10*9/L\nHb\t8\t\tg/L\tSee letter\nVitamin B12\tLow\t\tng/L\nCRP\t7",
    "| 12/05 | 28/12 | Unit |\nBlood\nCA 125 | <5 | | 10*9/L |\nHb | 8 | | g/L | See letter\nVitamin B12 | Low | | ng/L |\nCRP | 7 | | |",
  ],
  [
    "from the first date on, with a heading above the buttons",
    `<table><tr><td>12/05<td>28/12<td>Actions<tr><td><svg></svg><td>CRP<td><td>112<td><a>Show</a></table>`,
    "12/05\t28/12\tActions\n\tCRP\t\t112\tShow",
    "| | 12/05 | 28/12 | Actions\n| CRP | | 112 | Show",
  ],
  [
    "in a mail, with a footer that is written first",
    `<table><tr><td>Dear Ann,<tr><td><table><tfoot><tr><td>Printed today</tfoot><tr><td><td>12/05<td>28/12
      <tr><td>CRP<td><td>112</table><tr><td>Yours</table>`,
    "Dear Ann,\nPrinted today\n12/05\t28/12\nCRP\t\t112\nYours",
    "Dear Ann,\nPrinted today\n| 12/05 | 28/12\nCRP | | 112\nYours",
  ],
  [
    "below headings that stay in sight, of which the last one is empty",
    `<table><tr><th>Test<th>12/05<th>28/12<th></table>
      <table><tr><td>CRP<td><td>112<td>H<tr><td>TSH<td>8<td><td></table>`,
    "Test\t12/05\t28/12\t\nCRP\t\t112\tH\nTSH\t8\t\t",
    "Test | 12/05 | 28/12 |\nCRP | | 112 | H\nTSH | 8 | |",
  ],
  [
    "from the first test on, with words that are links",
    `<table><tr><td>HIV<td>Syphilis<tr><td>12/05<td><td><a>Negative</a><tr><td>28/12<td>Weak<td><a>Positive</a></table>`,
    "HIV\tSyphilis\n12/05\t\tNegative\n28/12\tWeak\tPositive",
    "| HIV | Syphilis\n12/05 | | Negative\n28/12 | Weak | Positive",
  ],
  [
    "from the first test on, with a last one that was always negative",
    `<table><tr><td>HIV<td>Syphilis<tr><td>12/05<td>Negative<td><a>Negative</a><tr><td>28/12<td><td><a>Negative</a></table>`,
    "HIV\tSyphilis\n12/05\tNegative\tNegative\n28/12\t\tNegative",
    "| HIV | Syphilis\n12/05 | Negative | Negative\n28/12 | | Negative",
  ],
  [
    "from the first date on, with times below, beside boxes to tick and links to a chart",
    `<table><tr><th>12/05<th>28/12<th>Unit<th>Trend<tr><th>9:15<th>8:05<th><th>
      <tr><td><input><td>CRP<td><td>112<td>mg/L<td><a>Show</a></table>`,
    "12/05\t28/12\tUnit\tTrend\n9:15\t8:05\t\t\n\tCRP\t\t112\tmg/L\tShow",
    "| | 12/05 | 28/12 | Unit | Trend\n| | 9:15 | 8:05 | |\n| CRP | | 112 | mg/L | Show",
  ],
])("a table that was copied from a page keeps its columns: %s", (_what, markup, copied, pasted) => {
  // Where the selection began at the first date, the mark-up lacks the corner as well, and a bar
  // is expected before that date all the same. withColumns adds no cells itself, so copiedRows has
  // to return such rows already filled up.
  expect(withColumns(copied, markup)).toBe(pasted);
});

// Tables that only arrange a page, or hold plain entries, must not get bars. A cell of three
// lines, such as "Stop it.", "Wait." and "Call.", keeps its row from being rewritten, because
// inOneLine joins just the first line break. In the last case the three headings are not in the
// copied text, and must not lend their columns to the medicines.
test.each([
  [
    "medicines",
    "<table><tr><td>Aspirin<td>75 mg<br>daily<tr><td><td>10 mg at night</table>",
    "Aspirin\t75 mg\ndaily\n10 mg at night",
  ],
  [
    "a page with columns",
    "<table><tr><td>Home<td><p>Stop it.</p><p>Wait.</p><p>Call.</p><td>News</table>",
    "Home\t\nStop it.\n\nWait.\n\nCall.\n\nNews",
  ],
  [
    "a page's frame",
    "<table><tr><td>Home<td><table><tr><td>Stop it.</table><td>News</table>",
    "Home\t\nStop it.\nNews",
  ],
  [
    "medicines below a patient's name",
    "<table><tr><th>Ann<th>Example<th>1950</table><p>Medicines</p><table><tr><td>Aspirin<td>75 mg<br>daily</table>",
    "Medicines\n\nAspirin\t75 mg\ndaily",
  ],
])("what was copied from a page keeps its lines: %s", (_what, markup, copied) => {
  expect(withColumns(copied, markup)).toBe(copied);
});

// The plain text loses the raising: 10 with a raised 9 is copied as "109", and a footnote turns 75
// mg into "751 mg". Only digits are raised again, so "1st" stays. A raised number that the copied
// text lacks must not move to the next digits: the 1 after Aspirin leaves "150 mg" alone.
test.each([
  [
    "from a word processor",
    `<html><head><style><!-- @font-face {font-family:Calibri} span.MsoFootnoteReference {mso-style-priority:99;
      vertical-align:super;} --></style></head><body><p class=MsoNormal>Platelets 105 x 10<sup>9</sup>/L, E. coli
      10<span style='mso-fareast-language:EN-US;vertical-align:super'>5</span><o:p></o:p></p><p>Aspirin 75<span
      class=MsoFootnoteReference>1</span> mg: 1<sup>1</sup>/<sub>2</sub> on the 1<sup>st</sup></p></body></html>`,
    "Platelets 105 x 109/L, E. coli 105\r\nAspirin 751 mg: 11/2 on the 1st\r\n",
    "Platelets 105 x 10⁹/L, E. coli 10⁵\nAspirin 75¹ mg: 1¹/2 on the 1st\n",
  ],
  [
    "in a table",
    `<table><tr><td>Test<td>12/05<td>28/12<td>Unit<tr><td>Platelets<td><td>105<td>10<font><sup>9</sup></font>/L
      <tr><td>White cells<td>8<td><td>10<font><sup>9</sup></font>/L<tr><td>E. coli<td>10<sup>5</sup><td><td>cfu/ml</table>`,
    "Test\t12/05\t28/12\tUnit\nPlatelets\t\t105\t109/L\nWhite cells\t8\t\t109/L\nE. coli\t105\t\tcfu/ml",
    "Test | 12/05 | 28/12 | Unit\nPlatelets | | 105 | 10⁹/L\nWhite cells | 8 | | 10⁹/L\nE. coli | 10⁵ | | cfu/ml",
  ],
  [
    "alone in their column",
    "<table><tr><td>10<sup>9</sup>/L<tr><td>10<sup>9</sup>/L<tr><td>10<sup>9</sup>/L</table>",
    "109/L\n109/L\n109/L",
    "10⁹/L\n10⁹/L\n10⁹/L",
  ],
  [
    "beside what stands in the text or in the mark-up alone",
    `<style>@namespace s url(s); s|b, i { vertical-align: super }</style><ol><li>E. coli 10<i>5</i>
      <li>10<sup>3</sup> Klebsiella</ol>Aspirin<sup>1</sup> 150 mg <img alt="High"> x10<sup>9</sup>/l`,
    "1. E. coli 105\n2. 103 Klebsiella\nAspirin 150 mg High X109/L",
    "1. E. coli 10⁵\n2. 10³ Klebsiella\nAspirin 150 mg High X10⁹/L",
  ],
  [
    "but not the dose in a line that is raised to its icon",
    '<img><span style="vertical-align: super">Aspirin 75 mg, 10<sup>5</sup></span>',
    "Aspirin 75 mg, 105",
    "Aspirin 75 mg, 10⁵",
  ],
])("raised numbers stay raised: %s", async (_what, markup, copied, pasted) => {
  await render(<textarea />);
  const field = page.getByRole("textbox");
  // The field needs the focus, since the browser's insert command writes where the cursor is.
  await field.click();
  paste(field.element(), copied, markup);
  await expect.element(field).toHaveValue(pasted);
});

test("a long table is there at once, as the text that it is", async () => {
  await render(<textarea />);
  const field = page.getByRole("textbox");
  await field.click();
  const start = performance.now();
  // The cell in the middle looks like mark-up on purpose. The text goes in through "insertHTML",
  // so "<b>&amp;" arrives letter by letter only if it has been escaped before.
  paste(field.element(), "CRP\t<b>&amp;\t112\n".repeat(1000));
  // The listener has finished when dispatchEvent returns, so this time includes the whole
  // insertion.
  expect(performance.now() - start).toBeLessThan(2000);
  await expect.element(field).toHaveValue("CRP | <b>&amp; | 112\n".repeat(1000));

  const startOfRaised = performance.now();
  // Comparing each of the 20,000 lines with each raised number would take 400 million steps; the
  // limit catches a search that grows like this.
  const units = withRaisedNumbers("109/L\n".repeat(20_000), "<p>10<sup>9</sup>/L</p>".repeat(20_000));
  expect(performance.now() - startOfRaised).toBeLessThan(2000);
  expect(units).toBe("10⁹/L\n".repeat(20_000));
});

// The browser joins neighbouring changes into one step of its history. The listener therefore sets
// the selection anew before and after it inserts, which makes three steps here: the words before,
// the table and the words after.
test("one Undo takes back a pasted table, and nothing that was typed around it", async () => {
  await render(<textarea />);
  const field = page.getByRole("textbox");
  await field.click();
  await userEvent.keyboard("Bloods: ");
  paste(field.element(), RESULTS);
  await userEvent.keyboard("Better?");

  // The copied text ends with a line break, and "Better?" has to stand below it. This is what the
  // additional line in the inserted mark-up is for.
  const pasted = "Bloods: | 12/05 | 28/12\nCRP | | 112\n";
  await expect.element(field).toHaveValue(`${pasted}Better?`);
  // Latest change first: the typed word goes, then the whole table at once, then what stood before
  // it.
  for (const left of [pasted, "Bloods: ", ""]) {
    await userEvent.keyboard("{Control>}z{/Control}");
    await expect.element(field).toHaveValue(left);
  }
});
