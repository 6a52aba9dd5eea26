import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ConsultationReplyForm } from "./ConsultationReplyForm";

const FILES = ["a.png", "b.png", "c.png", "d.png"].map((name, id) => ({ id, name }) as PatientFileRecord);

function Reply(): ReactElement {
  const [attachFiles, setFiles] = useState(FILES);
  const remove = ({ args }: { args: number }) => setFiles((files) => files.filter((_, index) => index !== args));
  const dispatch = ((action: (hear: typeof remove) => void) => action(remove)) as unknown as Dispatch;
  return (
    <ConsultationReplyForm
      call={{ id: 1, type: "CALL", status: "COMPLETED", attachFiles }}
      dispatch={dispatch}
      onSubmit={() => {}}
      onWritten={() => {}}
    />
  );
}

test("one file is taken from a reply, also when its button is pressed twice", async () => {
  await render(<Reply />);
  const names = () =>
    page
      .getByRole("button", { name: /^Remove/ })
      .elements()
      .map((button) => button.ariaLabel);
  await userEvent.dblClick(page.getByRole("button", { name: "Remove a.png" }));
  await expect.poll(names).toEqual(["Remove b.png", "Remove c.png", "Remove d.png"]);
  (page.getByRole("button", { name: "Remove b.png" }).element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}{Enter}");
  await expect.poll(names).toEqual(["Remove c.png", "Remove d.png"]);
});
