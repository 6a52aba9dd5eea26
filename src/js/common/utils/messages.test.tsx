/*
 * Checks how text becomes mark-up: inserted values are escaped, stored rich text is cleaned, and
 * telephone numbers turn into links. Results are mostly parsed into an element, so that the tests
 * see what a browser would make of them.
 */
import { describe, expect, test } from "vitest";
import { cleanHtml } from "./cleanHtml";
import { html } from "./markup";
import { linkTelephoneNumbers } from "./telephoneLinks";

describe("a message", () => {
  test("shows inserted values as text, and pieces of our own as mark-up", () => {
    // Holds a tag, both kinds of quote and an ampersand, since it is inserted into an attribute as
    // well as between tags.
    const name = `<img src=x onerror="alert(1)"> O'Hara & Co`;
    const item = html`<li>${name}</li>`;
    const element = document.createElement("div");
    element.innerHTML = html`<ul title="${name}">${[item, item]}</ul>${null}`.html;
    expect(element.querySelectorAll("li")).toHaveLength(2);
    expect(element.querySelector("li")?.textContent).toBe(name);
    expect(element.querySelector("ul")?.title).toBe(name);
    expect(element.querySelector("img")).toBeNull();
  });

  test("keeps the formatting of stored rich text and drops what runs", () => {
    const stored = `<p onclick="x()">Take <b>two</b><script>x()</script><a href="javascript:x()">daily</a></p>`;
    // The script goes together with its content, while the link loses only its address and keeps
    // its text.
    expect(cleanHtml(stored).html).toBe("<p>Take <b>two</b><a>daily</a></p>");
  });
});

describe("telephone numbers in a message", () => {
  test.each([
    ["Call 020 7946 0958 now", "tel:02079460958"],
    ["Dial 999 in an emergency", "tel:999"],
    ["Ring 07700900123 - today", "tel:07700900123"],
    ["Nobody answers.\n999\nis for emergencies", "tel:999"],
  ])("%s", (text, address) => {
    const element = document.createElement("div");
    element.innerHTML = linkTelephoneNumbers(html`${text}`).html;
    expect([...element.querySelectorAll("a.tel")].map((link) => link.getAttribute("href"))).toEqual([address]);
    // Only the address drops the spaces, as in "tel:02079460958"; the reader still sees "020 7946
    // 0958".
    expect(element.textContent).toBe(text);
  });

  test.each([
    ["a case number with 999 in it", html`case 19995`],
    ["a formatted NHS number", html`patient 999-123-4567`],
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
    // `toBe` compares identity: with nothing to link, the very same object has to come back, not
    // an equal copy.
    expect(linkTelephoneNumbers(message)).toBe(message);
  });
});
