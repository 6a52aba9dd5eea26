/*
 * Takes an error boundary through a failure and a recovery in a browser. A child that throws
 * without a date gives way to the alert while the button beside it stays, and a new source value
 * brings the child back.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { ErrorBoundary } from "./ErrorBoundary";

function Day({ date }: { date?: string }) {
  if (!date) throw new Error("There is no date");
  return <p>{date}</p>;
}

test("what cannot be drawn leaves the rest of the page, and comes back with what can", async () => {
  // React reports caught drawing errors to the console; the one provoked here is expected, so it
  // is kept quiet.
  vi.spyOn(console, "error").mockReturnValue();
  const screen = (date?: string) => (
    <>
      <button type="button">Sign out</button>
      <ErrorBoundary source={date}>
        <Day date={date} />
      </ErrorBoundary>
    </>
  );
  const { rerender } = await render(screen());
  await expect.element(page.getByRole("alert")).toHaveTextContent("This could not be shown.");
  await expect.element(page.getByRole("button", { name: "Sign out" })).toBeVisible();

  // The source goes from undefined to a date, which clears the failed state before the child is
  // drawn again.
  await rerender(screen("2024-07-01"));
  await expect.element(page.getByText("2024-07-01")).toBeVisible();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});
