/*
 * Takes the consent dialog through both of its uses: first asking, where Next depends on the tick,
 * then reading again.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { PatientConsentConfirmationModal } from "./PatientConsentConfirmationModal";

/**
 * These mocks are shared and not reset, so their call counts run through the whole file.
 */
const callbacks = { cancel: vi.fn(), accept: vi.fn(), togglePatientConsent: vi.fn() };
const next = page.getByRole("button", { name: "Next" });

test("goes on only while the patient's consent is ticked, and asks nothing of who reads it again", async () => {
  const { rerender } = await render(<PatientConsentConfirmationModal {...callbacks} />);
  const consent = page.getByRole("checkbox");
  await expect.element(next).toBeDisabled();
  await consent.click();
  await next.click();
  expect(callbacks.accept).toHaveBeenCalledOnce();
  await consent.click();
  await expect.element(next).toBeDisabled();

  // Renders the same dialog anew in its reading mode.
  await rerender(<PatientConsentConfirmationModal {...callbacks} viewMode />);
  await expect.element(consent).not.toBeInTheDocument();
  // Close is the one button left, so it needs no name.
  await page.getByRole("button").click();
  expect(callbacks.togglePatientConsent).toHaveBeenCalledExactlyOnceWith({ show: false });
});
