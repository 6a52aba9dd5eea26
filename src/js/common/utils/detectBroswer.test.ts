/*
 * Checks how a user agent becomes a browser name, and which addresses are opened and by what
 * means. The globals are stubbed within each test, since the code reads them when it is called.
 */
import { afterEach, describe, expect, test, vi } from "vitest";
import { detectBroswer, openBrowser } from "./detectBroswer";

// The PLATFORM stub would otherwise last into the table of addresses, where the shell would take
// them and window.open would count no calls.
afterEach(() => {
  vi.unstubAllGlobals();
});

// Opera and Edge name Chrome first, so their own token, as in OPR/47, has to win. Trident without
// "rv:" gives no version, and the blank after "IE" stays.
test.each([
  ["Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Safari/537.36", "Chrome"],
  ["Mozilla/5.0 (Windows NT 10.0) AppleWebKit/537.36 Chrome/60.0.3112 Safari/537.36 OPR/47.0.2631", "Opera 47"],
  ["Mozilla/5.0 (Windows NT 10.0) AppleWebKit/537.36 Chrome/58.0 Safari/537.36 Edge/16.16299", "Edge 16"],
  ["Mozilla/5.0 (Macintosh) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.4 Safari/605.1.15", "Safari"],
  ["Mozilla/5.0 (Windows NT 10.0; rv:127.0) Gecko/20100101 Firefox/127.0", "Firefox"],
  ["Mozilla/5.0 (Windows NT 6.3; Trident/7.0; rv:11.0) like Gecko", "IE 11"],
  ["Mozilla/5.0 (Windows NT 6.3; Trident/7.0) like Gecko", "IE "],
  ["Mozilla/4.0 (compatible; MSIE 8.0; Windows NT 6.1)", "MSIE"],
  ["Something new", "Netscape"],
])("%s is %s", (userAgent, name) => {
  vi.stubGlobal("navigator", { userAgent, appName: "Netscape" });
  expect(detectBroswer()).toBe(name);
});

describe("opening a page outside the application", () => {
  test("takes a new window in a browser, and the shell in the phone application", () => {
    // Starts with an opener, so that null afterwards shows that it was cleared.
    const page = { opener: {} };
    const open = vi.fn(() => page);
    vi.stubGlobal("window", { open });
    expect(openBrowser("https://help.test")).toBe(page);
    expect(page.opener, "the way back to this page").toBeNull();
    expect(open).toHaveBeenLastCalledWith("https://help.test", "_blank");

    const phone = { platform: "iOS", version: "17.4", openInApp: vi.fn() };
    vi.stubGlobal("PLATFORM", { phoneShell: phone });
    expect(openBrowser("tel:999", "_system")).toBeNull();
    expect(phone.openInApp).toHaveBeenCalledWith("tel:999", "_system");
    expect(open).toHaveBeenCalledOnce();
  });

  // Upper case passes because the pattern ignores case; a blank in front does not get a script
  // through, as the pattern is tied to the start.
  test.each([
    ["HTTP://status.test", true],
    ["/registration", true],
    ["tel:999", true],
    ["javascript:alert(1)", false],
    [" javascript:alert(1)", false],
    ["data:text/html,<script>alert(1)</script>", false],
    ["file:///etc/hosts", false],
  ])("%s is followed: %s", (address, isFollowed) => {
    const open = vi.fn();
    vi.stubGlobal("window", { open });
    openBrowser(address);
    expect(open).toHaveBeenCalledTimes(isFollowed ? 1 : 0);
  });
});
