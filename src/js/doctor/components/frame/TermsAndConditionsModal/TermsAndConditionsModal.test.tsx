/*
 * Runs the whole dialog against a mocked request and checks when the accept button appears and
 * when it can be used.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { http } from "../../../../common/utils/server/http";
import { TermsAndConditionsModal } from ".";

const accept = page.getByRole("button", { name: "I accept the terms and conditions" });
/**
 * Replaces the method on the shared object that the terms call, so no request leaves the browser.
 */
const fetchTerms = vi.spyOn(http, "postJson");

afterEach(() => {
  fetchTerms.mockReset();
});

test("terms that fit their box can be accepted at once, and there is no other way out", async () => {
  fetchTerms.mockResolvedValue({ term: "<p>Be kind.</p>" });
  const dispatch = vi.fn();
  await render(<TermsAndConditionsModal dispatch={dispatch} />);
  await expect.element(accept).toBeEnabled();
  await userEvent.keyboard("{Escape}");
  await accept.click();
  expect(dispatch).toHaveBeenCalledOnce();
});

test("longer terms must be read to the end, after a failed request too", async () => {
  // The queued results are used in order: the first request fails, and "Try again" gets the long
  // text.
  fetchTerms.mockRejectedValueOnce(new Error("offline"));
  fetchTerms.mockResolvedValueOnce({ term: "<p>Be kind.</p>".repeat(30) });
  await render(<TermsAndConditionsModal dispatch={vi.fn()} />);
  await expect.element(page.getByRole("alert")).toBeVisible();
  expect(accept.query()).toBeNull();

  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(accept).toBeDisabled();
  const box = page.getByRole("region", { name: "Terms" }).element();
  // 40 pixels short of the end is outside the margin of 20, while 10 pixels short is inside it.
  box.scrollTop = box.scrollHeight - box.clientHeight - 40;
  // Gives the scroll event a frame to arrive before the button is checked.
  await new Promise(requestAnimationFrame);
  await expect.element(accept).toBeDisabled();
  box.scrollTop = box.scrollHeight - box.clientHeight - 10;
  await expect.element(accept).toBeEnabled();
  // Scrolling back up doesn't take the permission away.
  box.scrollTop = 0;
  await expect.element(accept).toBeEnabled();
});
