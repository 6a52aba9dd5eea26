import { AxiosError, type AxiosResponse } from "axios";
import { onTestFinished, vi } from "vitest";
import { createImmutableStore } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { type AppId, ui } from "../reducers/ui";
import { user } from "../reducers/user";
import { http } from "../utils/http";
import { UIActions } from "./UIActions";

/** By "method address". A function gives the answer to each request anew; an error fails it. */
type Answers = Record<string, unknown>;

/** What the server says no to; without a status it cannot be reached. */
export function failure(status?: number): AxiosError {
  const response = status ? ({ status } as AxiosResponse) : undefined;
  return new AxiosError("failed", undefined, undefined, undefined, response);
}

/** The real store before a server whose answers are given. What is asked and is not among them fails the test. */
export function startWith(answers: Answers, appId?: AppId) {
  const requests: [name: string, fields: unknown][] = [];

  for (const method of ["get", "post", "delete", "upload"] as const) {
    const spy = vi.spyOn(http, method).mockImplementation(async (address: string, fields?: unknown) => {
      const name = `${method} ${address}`;
      requests.push([name, fields]);
      if (!(name in answers)) throw new Error(`Nobody answers ${name}`);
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
