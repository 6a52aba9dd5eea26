/*
 * Drives the practices tab in a browser, from the list to the editor, against prepared answers.
 * Before each test the list holds two practices and the first one is selected, so its editor is
 * open. The tests follow what a person types through a refusal, a refreshed record, a switch to
 * another practice and a discard.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../common/actions/fixture";
import type { AdministeredPractice } from "../../common/records/practices/PracticeRecord";
import { hasUnsavedWork } from "../../common/utils/typing/unsavedWork";
import { openPart } from "../../vornalixAdmin/containers/fixture";
import { PracticesTab } from "./PracticesTab";

const GRANARY: AdministeredPractice = {
  id: 6,
  name: "Granary Road Surgery",
  odsCode: "N81906",
  address: "17 Granary Road",
  parentCcg: 2,
  organisationType: "GP practice",
  ccgs: [{ id: 2, name: "Eastvale ICB" }],
  systemConfig: { type: "SystemOne", apiKey: "stored" },
};
/**
 * The spread would bring Granary's key along, so systemConfig is set to undefined; the editor of
 * this practice therefore begins at None.
 */
const ABBEY: AdministeredPractice = {
  ...GRANARY,
  id: 7,
  name: "Abbey Lane Surgery",
  odsCode: "N81907",
  systemConfig: undefined,
};

/**
 * What the server is said to hold. It is filled anew before each test, so a change made by one
 * test does not reach the next.
 */
let listed: AdministeredPractice[];
const field = (name: string) => page.getByRole("textbox", { name });
const press = (name: string) => userEvent.click(page.getByRole("button", { name }));
const select = (name: string) => userEvent.click(page.getByRole("row", { name }));

beforeEach(async () => {
  listed = [GRANARY, ABBEY];
  // The list's answer is a function and reads listed at the time of the request, which lets a test
  // change a record and search again. Updates of practice 6 are refused with 409.
  await openPart(PracticesTab, {
    "get /api/admin/practices": () => ({ items: listed, count: 2 }),
    "post /api/admin/practices/6/update": failure(409),
  });
  await select(GRANARY.name);
});

test("what was typed stays after a refusal, while the rest follows the record; another practice has its own", async () => {
  await field("Locality").fill("Northmoor");
  await press("Save changes");
  await press("OK");
  // The record gains a number, and the search brings it in: the untouched field takes it over,
  // while the typed locality stays.
  listed = [{ ...GRANARY, directDialNumber: "01632960666" }, ABBEY];
  await press("Search");
  await expect.element(field("Direct dial number")).toHaveValue("01632960666");
  await expect.element(field("Locality")).toHaveValue("Northmoor");

  // Choosing another practice over unsaved work asks first. Stay keeps Granary with its typed
  // text; Leave opens Abbey, whose locality is empty.
  await select(ABBEY.name);
  await press("Stay");
  await expect.element(field("Locality")).toHaveValue("Northmoor");
  await select(ABBEY.name);
  await press("Leave");
  await expect.element(field("ODS code")).toHaveValue("N81907");
  await expect.element(field("Locality")).toHaveValue("");
});

test("another GP system begins empty, until the changes are discarded", async () => {
  const apiKey = page.getByLabelText("API key");
  await expect.element(apiKey).toHaveValue("stored");
  // None clears the connection fields, so the way back to SystmOne finds an empty key and not
  // "stored".
  await userEvent.click(page.getByRole("radio", { name: "None" }));
  await expect.element(apiKey).not.toBeInTheDocument();
  await userEvent.click(page.getByRole("radio", { name: "SystmOne" }));
  await expect.element(apiKey).toHaveValue("");
  expect(hasUnsavedWork()).toBe(true);
  await press("Discard changes");
  await expect.element(apiKey).toHaveValue("stored");

  await select(ABBEY.name);
  // The trip to SystmOne and back turns Abbey's connection fields from undefined into null, and
  // that difference must not count as unsaved work.
  await userEvent.click(page.getByRole("radio", { name: "SystmOne" }));
  await userEvent.click(page.getByRole("radio", { name: "None" }));
  await expect.element(apiKey).not.toBeInTheDocument();
  expect(hasUnsavedWork(), "back where it was").toBe(false);
});

test("a stored key is replaced as a whole, wherever it is clicked", async () => {
  const apiKey = page.getByLabelText("API key");
  await userEvent.click(apiKey);
  await userEvent.click(apiKey);
  // The first letter replaces the stored key although End was pressed, and moving the caret
  // afterwards must not make the next letter replace "nex". The result is "next", neither
  // "storednext" nor "t".
  await userEvent.keyboard("{End}nex{ArrowLeft}{ArrowRight}t");
  await expect.element(apiKey).toHaveValue("next");
});

test("the browser has no field for its user's own address, nor one to remember what was typed", async () => {
  await userEvent.click(page.getByRole("radio", { name: "EMIS Web" }));
  await expect.element(field("Username")).toBeVisible();
  const fields = page.getByRole("textbox").elements();
  // Matches a box that has neither autocomplete none nor the type password, and an input with
  // another name than input1. None of the boxes may match.
  const telling = ":not([autocomplete=none], [type=password]), input:not([name=input1])";
  expect(fields.filter((each) => each.matches(telling))).toEqual([]);
});
