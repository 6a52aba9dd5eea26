/*
 * Takes rows out of a list under a finger or a mouse, and checks which clicks still reach the mock
 * `claim`. The events are dispatched by hand, because the outcome hangs on the pointer's former
 * place and on time stamps, which `press` sets so that no test waits out the hook's 500 ms. Calls
 * of `claim` add up within a test, so a later expectation repeats the earlier ones.
 */
import { beforeEach, expect, test, vi } from "vitest";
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

beforeEach(() => claim.mockClear());

function tap(patient: string, timeStamp: number): void {
  const button = page.getByRole("button", { name: patient }).element();
  button.dispatchEvent(new PointerEvent("pointerover", { bubbles: true, pointerType: "touch" }));
  press(button, timeStamp);
}

function press(button: Element, timeStamp: number): void {
  // With a `detail` of 0 the hook would take it for a key press and let it through.
  const click = new MouseEvent("click", { bubbles: true, detail: 1 });
  // An event's own `timeStamp` can't be assigned, so the instance gets a property that hides it.
  Object.defineProperty(click, "timeStamp", { value: timeStamp });
  button.dispatchEvent(click);
}

/** As a browser tells it: what lies under the mouse now, then that it has moved. */
function moveTo({ x, y }: { x: number; y: number }, relatedTarget?: Element): Element {
  const target = document.elementFromPoint(x, y) as Element;
  const mouse = { bubbles: true, pointerType: "mouse", clientX: x, clientY: y, relatedTarget };
  target.dispatchEvent(new PointerEvent("pointerover", mouse));
  target.dispatchEvent(new PointerEvent("pointermove", mouse));
  return target;
}

function placeOf(patient: string): { x: number; y: number } {
  const { x, y } = page.getByRole("button", { name: patient }).element().getBoundingClientRect();
  return { x: x + 5, y: y + 5 };
}

test("a finger takes no patient who has just moved into another one's place", async () => {
  const { rerender } = await render(<Inbox patients={["Ada", "Ben", "Cleo", "Dora"]} />);
  await rerender(<Inbox patients={["Ada", "Ben", "Cleo"]} />);
  // Where somebody further down is taken all the time, those above stay where they are.
  tap("Ada", performance.now() + 100);
  await rerender(<Inbox patients={["Ben", "Cleo"]} />);
  // Both rows have moved up, and the hook noted it just before: a tap 100 ms later falls within
  // its 500, one 600 ms later does not.
  const movedAt = performance.now();
  tap("Cleo", movedAt + 100);
  tap("Ben", movedAt + 600);
  expect(claim.mock.calls).toEqual([["Ada"], ["Ben"]]);
});

test("a trembling mouse takes no patient who has slipped under it, but one that it has gone to", async () => {
  const { rerender } = await render(<Inbox patients={["Ada", "Ben", "Cleo", "Dora"]} />);
  const place = placeOf("Ada");
  press(moveTo(place), performance.now());
  await rerender(<Inbox patients={["Ben", "Cleo", "Dora"]} />);
  const slippedAt = performance.now();
  // Ben now covers the mouse's former place, so he counts as slipped; a pixel or two of trembling
  // stays within his row and clears nothing.
  moveTo({ x: place.x + 1, y: place.y });
  const ben = moveTo({ x: place.x + 2, y: place.y + 1 });
  press(ben, slippedAt + 300);
  // The former place is not in Cleo's row, so the mouse has aimed and needs no wait.
  press(moveTo(placeOf("Cleo")), slippedAt + 350);
  expect(claim.mock.calls).toEqual([["Ada"], ["Cleo"]]);

  await rerender(<Inbox patients={["Ben", "Dora"]} />);
  const dora = moveTo(placeOf("Dora"));
  // Dora has slipped into Cleo's place: the click after 100 ms is refused, the one after 600
  // counts without another move.
  press(dora, performance.now() + 100);
  press(dora, performance.now() + 600);
  expect(claim.mock.calls).toEqual([["Ada"], ["Cleo"], ["Dora"]]);
});

function Worklist({ patients }: { patients: string[] }) {
  return (
    <table {...useAimedClicks()} style={{ borderCollapse: "collapse" }}>
      <tbody>
        {patients.map((patient) => (
          <tr key={patient} onClick={() => claim(patient)}>
            <td style={{ height: 30.3, padding: 0, borderTop: "1px solid" }}>{patient}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}

test("a mouse that comes from the border between two rows has gone to the next one, up or down", async () => {
  await render(<Worklist patients={["Ada", "Ben"]} />);
  const [ada, ben] = ["Ada", "Ben"].map((name) => page.getByRole("row", { name }).element());
  const { x, y, bottom } = ada.getBoundingClientRect();
  const aimedAt = [-1, -0.75, -0.5, -0.25, 0].map((offset) => {
    const border = moveTo({ x: x + 5, y: bottom + offset });
    const isUp = ben.contains(border);
    // The click follows at once, so a slip noted by mistake would refuse it.
    press(moveTo({ x: x + 5, y: isUp ? y + 10 : bottom + 10 }, border), performance.now());
    return isUp ? "Ada" : "Ben";
  });
  // Unless the offsets have led both up and down, the next check proves only one direction.
  expect(new Set(aimedAt).size).toBe(2);
  expect(claim.mock.calls.flat()).toEqual(aimedAt);
});
