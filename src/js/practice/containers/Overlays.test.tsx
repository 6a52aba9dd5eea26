import { expect, test } from "vitest";
import { page } from "vitest/browser";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { persist } from "../../common/utils/store/persistent";
import { ADDRESS } from "../actions/fixture";
import { PracticeActions } from "../actions/PracticeActions";
import { openPart } from "./fixture";
import { Overlays } from "./Overlays";

test.each([
  [{ canReport: true, canWrite: true }, 1],
  [{ canReport: true }, 0],
])("whoever looks after the practice's cases can take one back: %j", async (rights, count) => {
  const { dispatch } = await openPart(Overlays, { [`get ${ADDRESS}`]: { id: 6, ...rights } });
  await dispatch(
    PracticeActions.Actions.OpenRequest(persist<CaseRecord>({ id: 12, type: "TEXT", status: "ASSIGNED" })),
  );
  await expect.element(page.getByRole("button", { name: "Print a copy" })).toBeVisible();
  expect(page.getByRole("button", { name: "Retract case" }).elements()).toHaveLength(count);
});
