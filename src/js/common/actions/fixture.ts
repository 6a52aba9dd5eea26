import { AxiosError, type AxiosResponse } from "axios";
import { expect, onTestFinished, vi } from "vitest";
import { createImmutableStore } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { type AppId, ui } from "../reducers/ui";
import { user } from "../reducers/user";
import { http } from "../utils/server/http";
import { UIActions } from "./UIActions";

/** By "method address". A function gives the answer to each request anew; an error fails it. */
type Answers = Record<string, unknown>;

/** What the server says no to; without a status it cannot be reached. */
export function failure(status?: number, data?: unknown): AxiosError {
  const response = status ? ({ status, data } as AxiosResponse) : undefined;
  return new AxiosError("failed", undefined, undefined, undefined, response);
}

/** The real store before a server whose answers are given. What is asked and is not among them fails the test. */
export function startWith(answers: Answers, appId?: AppId) {
  const requests: [name: string, fields: unknown][] = [];
  const unanswered: string[] = [];
  // The action that asked may have taken it for an ordinary failure.
  onTestFinished(() => expect(unanswered, "requests that nobody answers").toEqual([]));

  for (const method of ["get", "post", "postJson", "delete", "upload"] as const) {
    const spy = vi.spyOn(http, method).mockImplementation(async (address: string, fields?: unknown) => {
      const name = `${method} ${address}`;
      requests.push([name, fields]);
      if (!(name in answers)) {
        unanswered.push(name);
        throw new Error(`Nobody answers ${name}`);
      }
      const given = answers[name];
      const answer = typeof given === "function" ? given(fields) : given;
      if (answer instanceof Error) throw answer;
      return answer;
    });
    onTestFinished(() => spy.mockRestore());
  }

  const store = createImmutableStore<CommonState>({ ui, user });
  if (appId) store.dispatch({ type: UIActions.Keys.Bootstrap, args: appId });
  return { ...store, requests };
}

/** The page at this address, where there is no browser. */
export function stubPage(pathname: string, hash = "") {
  const location = { hash, pathname, href: `http://localhost${pathname}` };
  const goTo = (_state: unknown, _title: string, address?: string): void => {
    if (address !== undefined) location.hash = address;
  };
  const scrollTo = vi.fn();
  vi.stubGlobal("window", {
    location,
    history: { pushState: goTo, replaceState: goTo },
    scrollTo,
    addEventListener: vi.fn(),
  });
  vi.stubGlobal("navigator", {});
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(console, "log").mockReturnValue();
  onTestFinished(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
  return { location, scrollTo };
}

/** What these actions carry, in place of running them: `["Open", 12]`. */
export function recordActions<Name extends string>(set: Record<Name, unknown>, ...names: Name[]): void {
  for (const name of names) {
    const record = (...args: unknown[]): unknown[] => [name, ...args];
    vi.spyOn(set as Record<string, typeof record>, name).mockImplementation(record);
  }
}

/** An answer that comes when the test says so. */
export function laterAnswer<Answer>() {
  let give: (answer: Answer) => void = () => {};
  const answer = new Promise<Answer>((resolve) => {
    give = resolve;
  });
  return { answer, give };
}

/** A notice is there for a few seconds: a busy machine may need them all to find it, or to reach its button. */
export function stopClock(): void {
  vi.useFakeTimers({ toFake: ["Date"] });
  onTestFinished(() => void vi.useRealTimers());
}
