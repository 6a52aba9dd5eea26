/*
 * Plays several tabs with frames in one page. Bare frames read and write the browser's storage
 * directly; others load the module and so take part in its messages. The test blocks one storage,
 * fills the other, and checks what each tab then finds.
 */
import { expect, onTestFinished, test } from "vitest";

/** With an untouched storage of its own, as another tab's page has. */
function openOtherTab(): Window {
  const frame = document.createElement("iframe");
  document.body.append(frame);
  onTestFinished(() => frame.remove());
  return frame.contentWindow as Window;
}

/** The application runs there, too. */
async function openOwnTab(): Promise<Window> {
  const tab = openOtherTab();
  const script = tab.document.createElement("script");
  script.type = "module";
  script.src = new URL("./storage.ts", import.meta.url).href;
  const isLoaded = new Promise((resolve) => script.addEventListener("load", resolve));
  tab.document.body.append(script);
  await isLoaded;
  return tab;
}

/** To the last letter. */
function fill(storage: Storage): void {
  // Halving from 8388608 down to 1 leaves fewer than 21 characters free: each entry takes its size
  // and a name of 20.
  for (let size = 2 ** 23; size >= 1; size /= 2) {
    try {
      storage.setItem(`filler ${size}`.padEnd(20), "x".repeat(size));
    } catch {
      // Half of it may fit.
    }
  }
}

test("what the browser does not store holds for the page", async () => {
  // Must come before the import, since the module tries both storages as it loads.
  Object.defineProperty(window, "sessionStorage", {
    get() {
      throw new DOMException("Access is denied for this document.", "SecurityError");
    },
  });
  await import("./storage");
  sessionStorage.setItem("place", "inbox");
  expect(sessionStorage.getItem("place")).toBe("inbox");
  sessionStorage.removeItem("place");
  expect(sessionStorage.getItem("place")).toBeNull();

  const otherTab = openOtherTab().localStorage;
  onTestFinished(() => otherTab.clear());
  const ownTab = await openOwnTab();
  localStorage.setItem("person", "7");
  localStorage.setItem("name", "Ann");
  fill(otherTab);
  // 60 letters in place of 3 need 57 more than there is room for, so the write is refused.
  const longName = "Ann".repeat(20);
  localStorage.setItem("name", longName);
  await expect
    .poll(() => ownTab.localStorage.getItem("name"), { message: "it works in the same session" })
    .toBe(longName);
  // This frame was not there for the message; it finds the name in the session storage, where the
  // earlier frame kept it.
  expect((await openOwnTab()).localStorage.getItem("name"), "the tab's next page knows it").toBe(longName);
  // Removing the old name freed 7 characters, still too few for these 41.
  localStorage.setItem("practice".repeat(5), "3");
  expect(otherTab.getItem("practice".repeat(5)), "the storage is full").toBeNull();
  expect(otherTab.getItem("name"), "nobody goes by the former one").toBeNull();
  expect(localStorage.getItem("person")).toBe("7");
  expect(localStorage.getItem("name")).toBe(longName);
  expect(localStorage.getItem("practice".repeat(5))).toBe("3");

  // The stored value is read first, so it wins over the one kept besides.
  otherTab.setItem("name", "Bob");
  expect(localStorage.getItem("name"), "another tab's is newer").toBe("Bob");
  localStorage.setItem("name", longName);
  localStorage.removeItem("name");
  expect(localStorage.getItem("name")).toBeNull();
  await expect.poll(() => ownTab.localStorage.getItem("name")).toBeNull();
  expect(otherTab.getItem("name")).toBeNull();
});
