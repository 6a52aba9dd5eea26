import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useAimedClicks } from "./useAimedClicks";

const claim = vi.fn();

function Inbox({ patients }: { patients: string[] }) {
  return (
    <div {...useAimedClicks()}>
      {patients.map((patient) => (
        <article key={patient}>
          <button type="button" onClick={() => claim(patient)}>
            {patient}
          </button>
        </article>
      ))}
    </div>
  );
}

function tap(patient: string, timeStamp: number): void {
  const button = page.getByRole("button", { name: patient }).element();
  button.dispatchEvent(new PointerEvent("pointerover", { bubbles: true, pointerType: "touch" }));
  const click = new MouseEvent("click", { bubbles: true, detail: 1 });
  Object.defineProperty(click, "timeStamp", { value: timeStamp });
  button.dispatchEvent(click);
}

test("a finger takes no patient who has just moved into another one's place", async () => {
  const { rerender } = await render(<Inbox patients={["Ada", "Ben", "Cleo"]} />);
  tap("Ada", performance.now());
  await rerender(<Inbox patients={["Ben", "Cleo"]} />);
  const movedAt = performance.now();
  tap("Cleo", movedAt + 100);
  tap("Ben", movedAt + 600);
  expect(claim.mock.calls).toEqual([["Ada"], ["Ben"]]);
});
