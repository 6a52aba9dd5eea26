import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure } from "../../common/actions/fixture";
import { Theme } from "../../common/components/Theme";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { AdministeredPractice } from "../../common/records/PracticeRecord";
import { http } from "../../common/utils/http";
import * as reducers from "../../vornalixAdmin/reducers/reducers";
import type { AdminPageState } from "../../vornalixAdmin/store";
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
const ABBEY: AdministeredPractice = { ...GRANARY, id: 7, name: "Abbey Lane Surgery", odsCode: "N81907" };

let listed: AdministeredPractice[];
const field = (name: string) => page.getByRole("textbox", { name });
const press = (name: string) => userEvent.click(page.getByRole("button", { name }));
const select = (name: string) => userEvent.click(page.getByRole("row", { name }));

beforeEach(async () => {
  listed = [GRANARY, ABBEY];
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(http, "get").mockImplementation(async () => ({ items: listed, count: 2 }) as never);
  const store = createImmutableStore<AdminPageState>(reducers);
  const Tab = connectStore<AdminPageState>(
    (props) => (
      <Theme>
        <PracticesTab {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Tab />);
  await select(GRANARY.name);
});

test("what was typed stays after a refusal, while the rest follows the record; another practice has its own", async () => {
  const post = vi.spyOn(http, "post").mockRejectedValueOnce(failure(409));
  await field("Locality").fill("Northmoor");
  await press("Save changes");
  await vi.waitFor(() => expect(post).toHaveBeenCalledOnce());
  listed = [{ ...GRANARY, directDialNumber: "01632960666" }, ABBEY];
  await press("Search");
  await expect.element(field("Direct dial number")).toHaveValue("01632960666");
  await expect.element(field("Locality")).toHaveValue("Northmoor");

  await select(ABBEY.name);
  await expect.element(field("ODS code")).toHaveValue("N81907");
  await expect.element(field("Locality")).toHaveValue("");
});

test("another GP system begins empty, until the changes are discarded", async () => {
  const apiKey = page.getByLabelText("API key");
  await expect.element(apiKey).toHaveValue("stored");
  await userEvent.click(page.getByRole("radio", { name: "None" }));
  await expect.element(apiKey).not.toBeInTheDocument();
  await userEvent.click(page.getByRole("radio", { name: "SystmOne" }));
  await expect.element(apiKey).toHaveValue("");
  await press("Discard changes");
  await expect.element(apiKey).toHaveValue("stored");
});
