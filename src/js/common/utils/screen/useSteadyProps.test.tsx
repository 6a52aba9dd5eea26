/*
 * Counts how often a `memo` is drawn while its owner hands it new props through the hook. `drawn`
 * runs in the body of `Long`, so its calls are the renders.
 */
import { memo } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useSteadyProps } from "./useSteadyProps";

type Props = { name: string; onClick?: () => void };

const drawn = vi.fn();

const Long = memo(function Long({ name, onClick }: Props) {
  drawn(name);
  return (
    <button type="button" disabled={!onClick} onClick={onClick}>
      {name}
    </button>
  );
});

function Owner(props: Props) {
  return <Long {...useSteadyProps(props)} />;
}

test("a memo is drawn again for a new value but not for a new callback, and calls the latest one", async () => {
  const [former, latest] = [vi.fn(), vi.fn()];

  const { rerender } = await render(<Owner name="a" onClick={former} />);
  await rerender(<Owner name="a" onClick={latest} />);
  await page.getByRole("button").click();
  // One render for two owners' renders, and yet the click has reached the second callback.
  expect([drawn.mock.calls, former.mock.calls, latest.mock.calls.length]).toEqual([[["a"]], [], 1]);

  // A callback left out must arrive as undefined, not as the steady function kept from before, or
  // the button would stay enabled.
  await rerender(<Owner name="b" />);
  await expect.element(page.getByRole("button", { name: "b" })).toBeDisabled();
});
