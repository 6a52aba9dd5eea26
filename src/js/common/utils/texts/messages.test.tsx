/*
 * Checks what reaches the page when messages are built with html, when stored rich text goes
 * through cleanHtml, and when telephone numbers are turned into links. Many tests put the result
 * into an element and look at what the browser made of it, because the parsed page is what counts;
 * the others compare the mark-up text itself.
 */
import { describe, expect, test } from "vitest";
import { cleanHtml } from "./cleanHtml";
import { html } from "./markup";
import { linkTelephoneNumbers } from "./telephoneLinks";

describe("a message", () => {
  test("shows inserted values as text, and pieces of our own as mark-up", () => {
    // Contains all five characters that are escaped: both angle brackets, both kinds of quote and
    // the ampersand.
    const name = `<img src=x onerror="alert(1)"> O'Hara & Co`;
    const item = html`<li>${name}</li>`;
    const element = document.createElement("div");
    // The name stands in a quoted attribute, where an unescaped quote would end the value. The
    // items are Markup in an array, so they go in without a second escaping, and null adds
    // nothing.
    element.innerHTML = html`<ul title="${name}">${[item, item]}</ul>${null}`.html;
    expect(element.querySelectorAll("li")).toHaveLength(2);
    expect(element.querySelector("li")?.textContent).toBe(name);
    expect(element.querySelector("ul")?.title).toBe(name);
    expect(element.querySelector("img")).toBeNull();
  });

  // A script goes together with its content, while a link with a refused address loses only the
  // address and keeps its words.
  test("keeps the formatting of stored rich text and drops what runs", () => {
    const stored = `<p onclick="x()">Take <b>two</b><script>x()</script><a href="javascript:x()">daily</a></p>`;
    expect(cleanHtml(stored).html).toBe("<p>Take <b>two</b><a>daily</a></p>");
  });

  test.each([
    ["covers the page", `<p style="position: fixed; inset: 0; color: red">Read</p>`, `<p style="color: red;">Read</p>`],
    ["borrows the page's classes", `<p class="ant-modal-mask title" id="root">Read</p>`, `<p class="title">Read</p>`],
    [
      "opens other applications",
      `<a href="sms:999">Text</a><a href="tel:999">Call</a>`,
      `<a>Text</a><a href="tel:999">Call</a>`,
    ],
    [
      "takes the page's place, or a hold of it",
      `<a target="_top" rel="opener">Out</a><a target="_blank" rel="nofollow opener">New</a>`,
      `<a>Out</a><a target="_blank" rel="nofollow noopener">New</a>`,
    ],
    ["brings controls", `<form><input required><button>Read</button></form>`, "Read"],
    ["another program noted beside a figure", `<p><!--StartFragment-->Aged &lt;16<!-- 5 --></p>`, `<p>Aged &lt;16</p>`],
  ])("takes from stored rich text what %s", (_what, stored, kept) => {
    // Only "title" is passed as a class that may stay, so "ant-modal-mask" is dropped from the
    // same attribute.
    expect(cleanHtml(stored, ["title"]).html).toBe(kept);
  });

  test.each([
    `<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=x()&gt;">`,
    `<svg></p><style><a title="</style><img src=x onerror=x()>">`,
  ])("doesn't turn into something else where the page reads it: %s", (stored) => {
    // The cleaned text is parsed a second time, as the page does it. Badly nested mark-up can give
    // other elements on that second reading, which a comparison of strings would not show.
    const element = document.createElement("div");
    element.innerHTML = cleanHtml(stored).html;
    expect(element.querySelector("[onerror], style, svg, math")).toBeNull();
  });

  test.each([
    "data:image/gif;base64,R0lGODlhAQABAAAAACw=",
    "/consultation/hospitalDepartmentPicture?fileId=1",
    `${location.origin}/consultation/pathwayMap?fileId=1`,
  ])("shows the picture %s", (address) => {
    // The address comes back as it was written: it is resolved for the check alone, and a relative
    // one stays relative.
    expect(cleanHtml(`<img src="${address}">`).html).toBe(`<img src="${address}">`);
  });

  // The path alone is not enough, as the first address has a picture's path on another host. The
  // last one begins like a picture's but resolves to /logout.
  test.each([
    "https://tracker.test/consultation/hospitalDepartmentPicture?fileId=1",
    "//tracker.test/pixel.gif",
    "/logout",
    "/consultation/hospitalDepartmentPicture/../../logout?x",
  ])("links to the picture %s, which the reader's browser must not fetch by itself", (address) => {
    const element = document.createElement("div");
    element.innerHTML = cleanHtml(`<img src="${address}" alt="The clinic">`).html;
    expect(element.querySelector("img")).toBeNull();
    // The link takes the image's resolved address, so even a relative one is compared in full.
    expect(element.querySelector("a")?.href).toBe(new URL(address, location.href).href);
    expect(element.textContent).toBe("The clinic");
  });
});

describe("telephone numbers in a message", () => {
  test.each([
    ["Call 020 7946 0958 now", "tel:02079460958"],
    ["Dial 999 in an emergency", "tel:999"],
    ["Ring 07700900123 - today", "tel:07700900123"],
    ["From abroad +44 7700 900123", "tel:+447700900123"],
    ["Nobody answers.\n999\nis for emergencies", "tel:999"],
  ])("%s", (text, address) => {
    const element = document.createElement("div");
    element.innerHTML = linkTelephoneNumbers(html`${text}`).html;
    // Exactly one link is expected, and the text around and inside it must stay as it was, blanks
    // included; only the address is stripped of them.
    expect([...element.querySelectorAll("a.tel")].map((link) => link.getAttribute("href"))).toEqual([address]);
    expect(element.textContent).toBe(text);
  });

  test.each([
    ["a case number with 999 in it", html`case 19995`],
    ["a formatted NHS number", html`patient 999-123-4567`],
    ["an NHS number in groups", html`patient 943 476 5919`],
    ["a short number", html`room 1234`],
    ["a number in an address", html`<a href="https://example.test/02079460958">open</a>`],
    ["a number that is a link already", html`<a href="tel:02079460958">020 7946 0958</a>`],
    [
      "a digit between indented lines",
      html`<p>
        5
            </p>`,
    ],
  ])("%s stays as it is", (_what, message) => {
    // Compares identity: with nothing to link, the very same Markup object comes back, not an
    // equal copy.
    expect(linkTelephoneNumbers(message)).toBe(message);
  });
});
