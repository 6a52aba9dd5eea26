/*
 * Checks the three-way merge of withEdits on plain values: each row gives the latest, stored and
 * edited state, the expected result and the places where a clash was reported. The merge helper
 * runs the values through persist, merges them with a settle that notes each clash, and turns the
 * result back into plain data. A row that lists no clashes claims that there was none, so a
 * needless question fails the test just as a wrong value does.
 */
import { describe, expect, test } from "vitest";
import { persist } from "./persistent";
import { type Clash, withEdits } from "./withEdits";

/** What is sent, and what both have changed. */
function merge(latest: unknown, stored: unknown, edited: unknown, keepsOwn = true) {
  const clashes: string[] = [];
  // The place is joined with dots, so a clash over the whole value, whose place is empty, is noted
  // as "". The row of items that nothing tells apart expects exactly that.
  const settle = ({ place, theirs, own }: Clash): unknown => {
    clashes.push(place.join("."));
    return keepsOwn ? own : theirs;
  };
  // The cast holds only while the merged value is a map or a list, so a row has to edit a record
  // or a list, not a bare text or number.
  const value = withEdits(persist(latest), persist(stored), persist(edited), settle) as { toJS(): unknown };
  return { value: value.toJS(), clashes };
}

const day = (date: string) => ({ date });
/**
 * Gives one slot for each start: hours("Mon", 9, 14) makes two slots of Monday. The parameter
 * hides the day helper above.
 */
const hours = (day: string, ...starts: number[]) => starts.map((from) => ({ day, from }));
const hub = (id: number, name: string) => ({ id, name });

describe("what somebody has edited is put over the latest record", () => {
  // In "the same weekdays by both", Mon and Tues both went from 9 to 8 there and to 10 here, so
  // they form one group and one clash, "Mon, Tues". Weds went to 7 there and is asked about
  // separately. "Tue" and "Tues" meet because weekdays are compared by their first three letters.
  const cases: [string, latest: unknown, stored: unknown, edited: unknown, expected: unknown, clashes?: string[]][] = [
    ["each their own field", { a: 2, b: 1 }, { a: 1, b: 1 }, { a: 1, b: 3 }, { a: 2, b: 3 }],
    ["the same change by both", { a: 2 }, { a: 1 }, { a: 2 }, { a: 2 }],
    ["one field by both", { a: 2 }, { a: 1 }, { a: 3 }, { a: 3 }, ["a"]],
    ["a field that was empty in one way or another", { a: null, b: 2 }, { a: "", b: 1 }, { b: 1 }, { a: null, b: 2 }],
    ["days without ids", [day("1"), day("2")], [day("1")], [day("1"), day("3")], [day("1"), day("3"), day("2")]],
    ["a day that one takes off while the other adds one", [], [day("1")], [day("1"), day("2")], [day("2")]],
    ["ids alone", [1, 2, 4], [1, 2], [2, 3], [2, 3, 4]],
    [
      "items known by their ids, in a new order",
      [hub(2, "B"), hub(1, "A")],
      [hub(1, "A"), hub(2, "B")],
      [hub(1, "a"), hub(2, "B")],
      [hub(2, "B"), hub(1, "a")],
    ],
    ["two orders", [2, 1, 3], [1, 2, 3], [3, 2, 1], [3, 2, 1], ["order"]],
    ["an item that was removed and edited", [], [hub(1, "A")], [hub(1, "a")], [hub(1, "a")], ["a"]],
    ["a new item whose save had no answer", [hub(7, "A")], [], [{ name: "A" }], [hub(7, "A")]],
    ["two new items", [hub(7, "A")], [], [{ name: "B" }], [{ name: "B" }, hub(7, "A")]],
    ["items that nothing tells apart", [{ text: "1" }], [{ text: "2" }], [{ text: "3" }], [{ text: "3" }], [""]],
    [
      "the first days of both",
      { days: [day("1")] },
      { days: null },
      { days: [day("2")] },
      { days: [day("2"), day("1")] },
    ],
    [
      "hours of different weekdays",
      [...hours("Tue", 9), ...hours("Weds", 9), ...hours("Thurs", 9)],
      [...hours("Mon", 9, 14), ...hours("Tues", 9), ...hours("Weds", 9)],
      [...hours("Mon", 9, 14), ...hours("Tues", 8, 13)],
      [...hours("Tue", 8, 13), ...hours("Thurs", 9)],
    ],
    [
      "the same weekdays by both",
      [...hours("Mon", 8), ...hours("Tues", 8), ...hours("Weds", 7)],
      [...hours("Mon", 9), ...hours("Tues", 9), ...hours("Weds", 9)],
      [...hours("Mon", 10), ...hours("Tues", 10), ...hours("Weds", 10)],
      [...hours("Mon", 10), ...hours("Tues", 10), ...hours("Weds", 10)],
      ["Mon, Tues", "Weds"],
    ],
    [
      "new items with an empty id, one of them saved without an answer",
      [hub(7, "A")],
      [],
      ["A", "B", "C"].map((name) => ({ id: "", name })),
      [{ id: "", name: "B" }, { id: "", name: "C" }, hub(7, "A")],
    ],
  ];
  test.each(cases)("%s", (_, latest, stored, edited, expected, clashes = []) => {
    expect(merge(latest, stored, edited)).toEqual({ value: expected, clashes });
  });

  test("of what both have changed theirs can stay", () => {
    // Only `a` reaches settle, where theirs, 2, wins over 3. The lists merge without a question: 3
    // was added here, 2 there, and the edited order leads, which gives 1, 3, 2.
    const [latest, stored, edited] = [
      { a: 2, days: [1, 2] },
      { a: 1, days: [1] },
      { a: 3, days: [1, 3] },
    ];
    expect(merge(latest, stored, edited, false).value).toEqual({ a: 2, days: [1, 3, 2] });
  });
});
