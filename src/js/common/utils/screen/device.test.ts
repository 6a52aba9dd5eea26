/*
 * Runs each predicate of a table against a made-up browser and compares the names of those that
 * hold with the expected ones. A case replaces the navigator, the window and, for the application,
 * the platform. All are put back afterwards, or a later browser case would still count as the
 * application.
 */
import { afterEach, expect, test, vi } from "vitest";
import { isAndroid, isApp, isDesktop, isIOS, isPhone, isPhoneDevices, isSafari } from "./device";

afterEach(() => {
  vi.unstubAllGlobals();
});

const IPHONE = "Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 Version/17.4 Safari/604.1";
const MAC = "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.4 Safari/605.1.15";
const ANDROID = "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/126.0 Mobile Safari/537.36";
const ANDROID_TABLET = "Mozilla/5.0 (Linux; Android 14; SM-X710) AppleWebKit/537.36 Chrome/126.0 Safari/537.36";
const WINDOWS = "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/126.0 Safari/537.36";

/**
 * Their order counts: a case lists the expected names in the same order, joined by blanks.
 */
const PREDICATES = { isApp, isIOS, isAndroid, isDesktop, isPhone, isPhoneDevices, isSafari };

test.each([
  { device: "an iPhone", userAgent: IPHONE, width: 390, is: "isIOS isPhone isPhoneDevices isSafari" },
  { device: "an iPhone held sideways", userAgent: IPHONE, width: 844, is: "isIOS isPhoneDevices isSafari" },
  { device: "an iPad", userAgent: MAC, touch: 5, width: 1024, is: "isIOS isSafari" },
  { device: "a Mac", userAgent: MAC, width: 1440, is: "isDesktop isSafari" },
  { device: "an Android phone", userAgent: ANDROID, width: 412, is: "isAndroid isPhone isPhoneDevices" },
  { device: "an Android tablet", userAgent: ANDROID_TABLET, width: 1024, is: "isAndroid" },
  { device: "a laptop with a touch screen", userAgent: WINDOWS, touch: 10, width: 1280, is: "isDesktop" },
  { device: "a narrow window on a desktop", userAgent: WINDOWS, width: 390, is: "isDesktop isPhone" },
  {
    device: "the application on an iPad",
    phone: "iOS",
    userAgent: MAC,
    touch: 5,
    width: 1024,
    is: "isApp isIOS isSafari",
  },
])("$device: $is", ({ userAgent, touch = 0, width, phone, is }) => {
  // The iPad and the Mac share one user agent and differ in this number: 5 is more than 1, so
  // isIPad holds.
  vi.stubGlobal("navigator", { userAgent, maxTouchPoints: touch });
  // Any query gets the same answer: 767 is a phone's width, 768 is not.
  vi.stubGlobal("window", { matchMedia: () => ({ matches: width < 768 }) });
  if (phone) vi.stubGlobal("PLATFORM", { phoneShell: { platform: phone, version: "17.4" } });

  const holding = Object.entries(PREDICATES).filter(([, holds]) => holds());
  expect(holding.map(([name]) => name).join(" ")).toBe(is);
});
