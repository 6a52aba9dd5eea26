/*
 * Renders five lists in turn, presses a remove button twice and expects that just one of four
 * entries has gone. Each list is wrapped to take the same entries and change handler. Shown holds
 * the entries in its state, so that the rows really change between the two clicks, and its output
 * gives the test one count to read for all of them.
 */
import { type ReactElement, useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { RequestAddresses } from "../../../doctor/newVersion/component/ReportDestinationForm/RequestAddresses";
import { PermissionLevelSelect } from "../../../practice/components/PermissionLevelSelect";
import type { PermissionLevel } from "../../../practice/utils/permissionLevels";
import { ItemAction } from "../../../service/containers/config/settings/ItemAction";
import { EmailCopies } from "../../../specialist/components/SummaryEditor/EmailCopies";
import { RecipientsInput } from "../../components/patients/SendLetter/RecipientsInput";

type ListProps = { entries: string[]; onChange: (entries: string[]) => void };

/**
 * EmailCopies takes an object, so the entries become its keys on the way in and are read from the
 * keys on the way out. PermissionLevelSelect gets the addresses in place of levels, which the cast
 * allows.
 */
const LISTS: Record<string, (props: ListProps) => ReactElement> = {
  "who gets a request": ({ entries, onChange }) => <RequestAddresses addresses={entries} onChange={onChange} />,
  "who gets a report": ({ entries, onChange }) => (
    <EmailCopies
      copies={Object.fromEntries(entries.map((entry) => [entry, true]))}
      ownAddress="a@nhs.net"
      onChange={(copies) => onChange(Object.keys(copies))}
      typed=""
      onType={vi.fn()}
      onAdd={vi.fn()}
      dispatch={vi.fn()}
    />
  ),
  "who gets a letter": ({ entries, onChange }) => (
    <RecipientsInput id="recipients" type="EMAIL" recipients={entries} onChange={onChange} />
  ),
  "what somebody may do at a practice": ({ entries, onChange }) => (
    <PermissionLevelSelect labelId="levels" levels={entries as PermissionLevel[]} onChange={onChange} />
  ),
  "a service's settings": ({ entries, onChange }) => (
    <ul>
      {entries.map((entry) => (
        <li key={entry}>
          <ItemAction
            title="Remove"
            icon="fa-trash-o"
            onClick={() => onChange(entries.filter((one) => one !== entry))}
          />
        </li>
      ))}
    </ul>
  ),
};

function Shown({ list: List }: { list: (props: ListProps) => ReactElement }): ReactElement {
  const [entries, setEntries] = useState(["a@nhs.net", "b@nhs.net", "c@nhs.net", "d@nhs.net"]);
  return (
    <>
      <output>{entries.length}</output>
      <List entries={entries} onChange={setEntries} />
    </>
  );
}

test.each(Object.entries(LISTS))("one entry goes when its button is pressed twice: %s", async (_, list) => {
  await render(<Shown list={list} />);
  // Where there is such a header it is pressed first; query() gives null for the other lists
  // instead of failing.
  const header = page.getByRole("button", { name: /^Copy report/ });
  if (header.query()) await header.click();
  // The toolkit hides its own from screen readers, which take entries out by keyboard.
  const cross = document.querySelector(".ant-select-selection-item-remove");
  // The second click comes with detail 2 at the same spot, where another entry may lie by then. If
  // it counted too, 2 would be left.
  await userEvent.dblClick(cross ?? page.getByRole("button", { name: /^Remove/ }).first());
  await expect.element(page.getByRole("status")).toHaveTextContent("3");
});
