import axios, { type AxiosProgressEvent, type AxiosRequestConfig, isAxiosError } from "axios";
import { formEncode, formEntries, type RequestFields } from "./formEncode";
import { SERVER_ADDRESS } from "./settings";

/** A request that the server did not answer with success; `status` is 0 when it did not answer at all. */
export type RequestFailure = { status: number; answer: unknown };

type RequestOptions = { signal?: AbortSignal };
type UploadOptions = RequestOptions & { onProgress?: (percentage: number) => void };

const client = axios.create({
  withCredentials: true,
  headers: { "X-Requested-With": "XMLHttpRequest" },
  paramsSerializer: { serialize: formEncode },
});

client.interceptors.request.use((request) => {
  if (!request.url?.startsWith("https://")) request.url = SERVER_ADDRESS + request.url;
  return request;
});

const failureListeners = new Set<(failure: RequestFailure) => void>();

client.interceptors.response.use(undefined, (error: unknown) => {
  if (!isCancelled(error)) {
    const failure = failureOf(error);
    for (const listener of failureListeners) listener(failure);
  }
  throw error;
});

/** Reaches every failed request of the page, whatever made it, before its own failure handling. */
export function onRequestFailed(listener: (failure: RequestFailure) => void): void {
  failureListeners.add(listener);
}

/** The page itself gave the request up, which nobody needs to hear of. */
export function isCancelled(error: unknown): boolean {
  return axios.isCancel(error);
}

export function failureOf(error: unknown): RequestFailure {
  const response = isAxiosError(error) ? error.response : undefined;
  return { status: response?.status ?? 0, answer: response?.data };
}

async function request<Answer>(config: AxiosRequestConfig): Promise<Answer> {
  return (await client.request<Answer>(config)).data;
}

/** Every request to the server: form-encoded, with the session's cookie; resolves with the answer's JSON. */
export const http = {
  get<Answer>(url: string, params?: RequestFields, options?: RequestOptions): Promise<Answer> {
    return request({ ...options, method: "get", url, params });
  },

  post<Answer>(url: string, fields: RequestFields = {}, options?: RequestOptions): Promise<Answer> {
    return request({ ...options, method: "post", url, data: new URLSearchParams(formEntries(fields)) });
  },

  delete<Answer>(url: string, params?: RequestFields, options?: RequestOptions): Promise<Answer> {
    return request({ ...options, method: "delete", url, params });
  },

  /** Files go as they are, a list once for each entry, every other field as in `post`. */
  upload<Answer>(url: string, fields: RequestFields, { onProgress, ...options }: UploadOptions = {}): Promise<Answer> {
    return request({
      ...options,
      method: "post",
      url,
      data: multipart(fields),
      onUploadProgress: ({ loaded, total }: AxiosProgressEvent) =>
        onProgress?.(total ? Math.round((loaded / total) * 100) : 0),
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
