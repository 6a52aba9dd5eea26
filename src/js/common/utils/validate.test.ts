/*
 * Checks the address and phone rules against tables of texts, then the domain list that can be
 * exchanged at run time. That list is one variable of the module under test: the first group reads
 * its built-in value, and the second changes it and has to put it back.
 */
import { afterEach, describe, expect, test } from "vitest";
import { defaultValidDomains } from "./server/settings";
import {
  setGlobalValidEmailDomains,
  validAnyEmail,
  validCheckboxEmail,
  validEmail,
  validMobilePhone,
  validNhsEmail,
  validNormalEmail,
} from "./validate";

describe("what each rule accepts", () => {
  // A row may give one list only; the other is then empty and passes. 077009001 has nine digits
  // and +44770090012345678 seventeen, where ten to fifteen are allowed.
  test.each([
    { rule: validEmail, accepted: ["o'brien-smith_2&co@nhs.net", "gp@example-trust.nhs.uk", "gp@NHS.net"] },
    { rule: validEmail, refused: ["gp@nhsxnet", "gp@nhs.net.evil.test", "a@b@nhs.net", "@nhs.net"] },
    { rule: validEmail, refused: ["a(b@nhs.net", "a,b@nhs.net", "a*b@nhs.net", "a b@nhs.net", "gp@", "", undefined] },
    { rule: validNhsEmail, accepted: ["gp@nhs.net"], refused: ["gp@example-trust.nhs.uk"] },
    { rule: validAnyEmail, accepted: ["gp@", "gp@anywhere at all"], refused: ["gp", "g p@nhs.net", null] },
    {
      rule: validCheckboxEmail,
      accepted: ["inbox@surgery.test", "inbox@surgery.co.uk", "inbox@nhs.net, and more"],
      refused: ["inbox@my-surgery.test", "inbox@surgery.t", "inbox@surgery"],
    },
    {
      rule: validNormalEmail,
      accepted: ["first.last_1@my-trust.nhs.uk", "a@b."],
      refused: ["o'brien@nhs.net", "a@b", "a@nhs.net b@nhs.net", "a@nhs.net\n"],
    },
    {
      rule: validMobilePhone,
      accepted: ["07700900123", "+447700900123", "0123456789"],
      refused: ["07700 900123", "077009001", "+44770090012345678", "0770090012a", ""],
    },
  ])("$rule.name: $accepted, not $refused", ({ rule, accepted = [], refused = [] }) => {
    // What is left over are the texts that broke the rule, so a failure names them.
    expect(accepted.filter((text) => !rule(text))).toEqual([]);
    expect(refused.filter((text) => rule(text))).toEqual([]);
  });
});

describe("the server's list of domains", () => {
  afterEach(() => setGlobalValidEmailDomains(defaultValidDomains));

  test("replaces the built-in one whole, also when it is empty, and not when it is absent", () => {
    setGlobalValidEmailDomains(["one.test", "Two.test"]);
    setGlobalValidEmailDomains(undefined);
    // The call with undefined left both domains in place, and Two.test matches because both sides
    // are lowercased.
    expect(["gp@one.test", "gp@two.test", "gp@nhs.net"].map(validEmail)).toEqual([true, true, false]);

    setGlobalValidEmailDomains([]);
    // Even "gp@", whose domain is empty, has nothing to equal in an empty list.
    expect(["gp@one.test", "gp@nhs.net", "gp@"].map(validEmail)).toEqual([false, false, false]);
  });
});
