import axios, { AxiosError, type AxiosProgressEvent, type AxiosRequestConfig, isAxiosError } from "axios";
import { inOwnOrganisation } from "../session/ownOrganisation";
import { inOwnSession } from "../session/ownSession";
import { formEncode, formEntries, type RequestFields } from "./formEncode";
import { noteAnswer } from "./lastAnswer";
import { Refusal } from "./mustSucceed";
import { noteServerTime } from "./serverNow";
import { SERVER_ADDRESS } from "./settings";

/** A request that the server did not answer with success; `status` is 0 when it did not answer at all. */
export type RequestFailure = { status: number; answer: unknown };

export type RequestOptions = {
  /** Which version of a record a change began from: 412 means that somebody else has changed it since. */
  headers?: { "If-Match"?: string };
  signal?: AbortSignal;
  /** Whatever comes back will do, a page for instance. */
  unread?: boolean;
  /** A document comes back: the answer is a Blob. */
  asFile?: boolean;
  /** The request outlives the page. */
  keepalive?: boolean;
  /** The page has sent it before its scripts were there. */
  sent?: Promise<Response>;
  /** It is about the session itself, or about its organisation. */
  inAnyOrganisation?: boolean;
  /** It asks whose session it is, or takes it up. */
  inAnySession?: boolean;
  /** What 403 means here is told by whoever asks. */
  tellsRefusal?: boolean;
  /** The same of 415: among several files it has to be said which one is meant. */
  tellsFileType?: boolean;
  /** Made twice, it does no more than once: every GET, unless it says otherwise, and what changes nothing by POST. */
  repeatable?: boolean;
};
type UploadOptions = RequestOptions & { onProgress?: (percentage: number) => void };

/** Files may take as long as they need. */
const TIME_LIMIT = 60_000;

const AWAY = [0, 502, 503, 504];
const PAUSE_AFTER_GAP = 2000;
/** A server that takes longer to fail can't keep up, and is not asked twice. */
const LONGEST_GAP = 10_000;

/** What the server says of something that is over, or somebody else's, and would say again. */
export const REFUSALS = [400, 403, 404, 410];
/** It is always answered, whoever asks. */
const SESSION = { url: "/login/ajaxSuccess", inAnyOrganisation: true, inAnySession: true };

/** By the failure of each request, in milliseconds. */
const durations = new WeakMap<object, number>();

const client = axios.create({
  withCredentials: true,
  headers: { "X-Requested-With": "XMLHttpRequest" },
  paramsSerializer: { serialize: formEncode },
  timeout: TIME_LIMIT,
  transformResponse: readJson,
});

/** What comes with status 200 and is no JSON was not sent by the server: a proxy has put its own page in between. */
function readJson(body: string, _headers: unknown, status = 0): unknown {
  if (!body) return body;
  try {
    return JSON.parse(body);
  } catch {
    if (status >= 400) return body;
    throw new AxiosError("The answer is no JSON");
  }
}

client.interceptors.request.use((request) => {
  if (!request.url?.startsWith("https://")) request.url = SERVER_ADDRESS + request.url;
  return request;
});

async function ask<Answer>(config: AxiosRequestConfig): Promise<Answer> {
  const askedAt = Date.now();
  const { data, headers } = await client.request<Answer>(config).catch((error: Error) => {
    durations.set(error, Date.now() - askedAt);
    throw error;
  });
  // What the page had asked before its scripts were there was sent at some moment since it began to load.
  noteServerTime(headers.date, config.env ? Date.now() - performance.now() : askedAt);
  return data;
}

/** What another person's session has answered may be meant for them: it counts as no answer. */
async function answerInOwnSession<Answer>(config: AxiosRequestConfig): Promise<Answer> {
  const session = await inOwnSession();
  const answer = ask<Answer>(config);
  await answer.catch(() => {});
  if ((await inOwnSession()) !== session) throw new Error("Somebody else had signed in meanwhile");
  return answer;
}

const failureListeners = new Set<(failure: RequestFailure) => void>();

/** Reaches every failed request of the page, whatever made it, before its own failure handling. */
export function onRequestFailed(listener: (failure: RequestFailure) => void): void {
  failureListeners.add(listener);
}

function tellListeners(error: unknown, { tellsRefusal, tellsFileType }: RequestOptions): void {
  const failure = failureOf(error);
  const isToldByCaller = (tellsRefusal && failure.status === 403) || (tellsFileType && failure.status === 415);
  if (isCancelled(error) || isToldByCaller) return;
  for (const listener of failureListeners) listener(failure);
}

/** The page itself gave the request up, which nobody needs to hear of. */
export function isCancelled(error: unknown): boolean {
  return axios.isCancel(error);
}

export function failureOf(error: unknown): RequestFailure {
  const response = isAxiosError(error) ? error.response : undefined;
  return { status: response?.status ?? 0, answer: response?.data };
}

/**
 * Nobody answered, or only what stands before the server: it is being restarted, or the network has a gap. A fault of the
 * page's own is neither: what failed by it would fail for ever.
 */
export function isAway(error: unknown): boolean {
  return isAxiosError(error) && AWAY.includes(failureOf(error).status) && !isCancelled(error);
}

/** How long the server took to fail, in milliseconds: one that can't keep up takes long. */
export const durationOf = (error: unknown): number => durations.get(error as object) ?? 0;

/** Whether what was sent may have arrived all the same. */
export function isLost(error: unknown): boolean {
  const { status } = failureOf(error);
  return !(error instanceof Refusal) && (status === 0 || status >= 500);
}

/** For messages that support staff may be told: how the server answered, and nothing of what was sent. */
export function failureText(error: unknown): string {
  const { status = 0, statusText = "", data = "" } = (isAxiosError(error) && error.response) || {};
  return JSON.stringify({ status, statusText, responseText: typeof data === "string" ? data : JSON.stringify(data) });
}

let changesUnderWay = 0;

/** Whether somebody still has to hear what has become of something they sent. */
export const isSending = (): boolean => changesUnderWay > 0;

type Request = AxiosRequestConfig & RequestOptions;

async function request<Answer>(options: Request): Promise<Answer> {
  try {
    return await send<Answer>(options).catch(async (error: unknown) => {
      await mayRepeat(options, error);
      return send<Answer>({ ...options, sent: undefined });
    });
  } catch (error) {
    tellListeners(error, options);
    throw error;
  } finally {
    noteAnswer();
  }
}

/** Resolves when it is time to; fails when the first answer counts. */
async function mayRepeat(
  { method, repeatable = method === "get", tellsRefusal }: Request,
  error: unknown,
): Promise<void> {
  if (tellsRefusal && isForeignRefusal(error)) {
    // If the server can be reached at all, its own answer will be the same once more.
    await send({ ...SESSION, method: "get" }).catch(() => {
      throw new AxiosError("Something else than the server has refused the request");
    });
  } else if (repeatable && isAway(error) && durationOf(error) < LONGEST_GAP) {
    await new Promise((resolve) => setTimeout(resolve, PAUSE_AFTER_GAP));
  } else throw error;
}

/** Proxies and web filters refuse with a page of theirs: whoever believed it would give up a text that is still wanted. */
function isForeignRefusal(error: unknown): boolean {
  const { status, answer } = failureOf(error);
  return REFUSALS.includes(status) && typeof answer === "string" && /^\s*</.test(answer);
}

/** Each time when the session and its organisation are the page's own. */
async function send<Answer>(options: Request): Promise<Answer> {
  const {
    unread,
    asFile,
    keepalive,
    sent,
    inAnyOrganisation,
    inAnySession,
    tellsRefusal: _,
    tellsFileType: __,
    repeatable: ___,
    ...config
  } = options;
  if (!inAnySession) await inOwnSession();
  if (!keepalive && !inAnyOrganisation) await inOwnOrganisation();
  const asItIs = (unread || asFile) && { transformResponse: (body: unknown) => body };
  const responseType = asFile ? "blob" : undefined;
  // The browser keeps no answer for whoever uses it next, also where the server does not forbid it.
  const unkept: AxiosRequestConfig | false = (config.method === "get" || keepalive === true) && {
    adapter: "fetch",
    fetchOptions: { cache: "no-store", keepalive },
  };
  const early: AxiosRequestConfig | undefined = sent && { env: { fetch: () => sent } };
  const whole: AxiosRequestConfig = { ...config, ...asItIs, responseType, ...unkept, ...early };
  const change = config.method === "get" ? 0 : 1;
  changesUnderWay += change;
  try {
    return await (inAnySession ? ask<Answer>(whole) : answerInOwnSession(whole));
  } finally {
    changesUnderWay -= change;
  }
}

/** Every request to the server: with the session's cookie, form-encoded but where its name says otherwise; resolves with the answer's JSON. */
export const http = {
  get<Answer>(url: string, params?: RequestFields, options?: RequestOptions): Promise<Answer> {
    return request({ ...options, method: "get", url, params });
  },

  post<Answer>(url: string, fields: RequestFields = {}, options?: RequestOptions): Promise<Answer> {
    return request({ ...options, method: "post", url, data: new URLSearchParams(formEntries(fields)) });
  },

  /** What is only read, where its address wants a POST. */
  query<Answer>(url: string, fields?: RequestFields, options?: RequestOptions): Promise<Answer> {
    return http.post(url, fields, { ...options, repeatable: true });
  },

  /** Without a value it only announces JSON. */
  postJson<Answer>(url: string, value?: unknown, options?: RequestOptions): Promise<Answer> {
    const headers = { "Content-Type": "application/json; charset=UTF-8" };
    return request({
      ...options,
      method: "post",
      url,
      headers,
      data: value === undefined ? "" : JSON.stringify(value),
      // By itself the library would send two quotation marks for an empty text.
      transformRequest: (text) => text,
    });
  },

  delete<Answer>(url: string, params?: RequestFields, options?: RequestOptions): Promise<Answer> {
    return request({ ...options, method: "delete", url, params });
  },

  /** Files go as they are, a list once for each entry, every other field as in `post`. */
  upload<Answer>(url: string, fields: RequestFields, { onProgress, ...options }: UploadOptions = {}): Promise<Answer> {
    const data = multipart(fields);
    const holdsFiles = [...data.values()].some((value) => value instanceof Blob);
    return request({
      ...options,
      method: "post",
      url,
      data,
      timeout: holdsFiles ? 0 : TIME_LIMIT,
      // Watched, a request can't outlive the page.
      onUploadProgress:
        onProgress &&
        (({ loaded, total }: AxiosProgressEvent) => onProgress(total ? Math.round((loaded / total) * 100) : 0)),
    });
  },
};

function multipart(fields: RequestFields): FormData {
  const data = new FormData();
  for (const [name, value] of Object.entries(fields)) {
    // A list's entries go out under the same name, one after the other.
    for (const entry of [value].flat()) {
      if (entry instanceof Blob) data.append(name, entry);
      else for (const [key, text] of formEntries({ [name]: entry })) data.append(key, text);
    }
  }
  return data;
}
