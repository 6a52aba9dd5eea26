/*
 * Drives `Assignee` in a browser by keyboard alone, inside an owner that keeps the chosen id as
 * its state. Opening the panel, picking a member and removing them again must hand the focus to
 * the button that comes next.
 */
import { List } from "immutable";
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { ServiceMember } from "../../../common/records/cases/IntermediateCases";
import type { Id } from "../../../common/records/people/UserRecord";
import { persist } from "../../../common/utils/store/persistent";
import { Assignee } from "./Assignee";

/**
 * Ids count from 1, as `Assignee` takes an id of 0 for nobody: Morag Lennox is 1, Karim Nasser 2.
 */
const MEMBERS = List(["Morag Lennox", "Karim Nasser"].map((name, id) => persist<ServiceMember>({ id: id + 1, name })));

function Owner(): ReactElement {
  const [chosenId, setChosenId] = useState<Id>();
  const assignee = MEMBERS.find((member) => member.get("id") === chosenId);
  return (
    <Assignee assignee={assignee} members={MEMBERS} onAssign={setChosenId} onUnassign={() => setChosenId(undefined)} />
  );
}

test("a case is assigned and taken back by keyboard, without losing the place on the page", async () => {
  await render(<Owner />);
  await userEvent.keyboard("{Tab}{Enter}");
  await expect.element(page.getByRole("button", { name: "Morag Lennox" })).toHaveFocus();
  // The focus is on the first member, so one Tab reaches the second, whose id 2 goes to
  // `setChosenId`.
  await userEvent.keyboard("{Tab}{Enter}");
  await expect.element(page.getByRole("button", { name: "Remove Karim Nasser" })).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("button", { name: "Assign" })).toHaveFocus();
});
