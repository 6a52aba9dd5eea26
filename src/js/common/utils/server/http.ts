import axios, { type AxiosProgressEvent, type AxiosRequestConfig, isAxiosError } from "axios";
import { inOwnOrganisation } from "../session/ownOrganisation";
import { inOwnSession } from "../session/ownSession";
import { formEncode, formEntries, type RequestFields } from "./formEncode";
import { noteAnswer } from "./lastAnswer";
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
};
type UploadOptions = RequestOptions & { onProgress?: (percentage: number) => void };

/** Files may take as long as they need. */
const TIME_LIMIT = 60_000;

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
    throw new Error("The answer is no JSON");
  }
}

client.interceptors.request.use((request) => {
  if (!request.url?.startsWith("https://")) request.url = SERVER_ADDRESS + request.url;
  return request;
});

async function ask<Answer>(config: AxiosRequestConfig): Promise<Answer> {
  const askedAt = Date.now();
  const { data, headers } = await client.request<Answer>(config);
  // Nobody knows when the page sent what it had asked before its scripts were there.
  if (!config.env) noteServerTime(headers.date, askedAt);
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

/** For messages that support staff may be told: how the server answered, and nothing of what was sent. */
export function failureText(error: unknown): string {
  const { status = 0, statusText = "", data = "" } = (isAxiosError(error) && error.response) || {};
  return JSON.stringify({ status, statusText, responseText: typeof data === "string" ? data : JSON.stringify(data) });
}

let changesUnderWay = 0;

/** Whether somebody still has to hear what has become of something they sent. */
export const isSending = (): boolean => changesUnderWay > 0;

async function request<Answer>(options: AxiosRequestConfig & RequestOptions): Promise<Answer> {
  const {
    unread,
    asFile,
    keepalive,
    sent,
    inAnyOrganisation,
    inAnySession,
    tellsRefusal: _,
    tellsFileType: __,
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
  } catch (error) {
    tellListeners(error, options);
    throw error;
  } finally {
    changesUnderWay -= change;
    noteAnswer();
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
