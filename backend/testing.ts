import { inflateSync } from "node:zlib";
import type { FastifyInstance, InjectOptions } from "fastify";
import { type Unzipped, unzipSync } from "fflate";
import { buildApp } from "./app";
import { demoState } from "./demo";
import { usernameOf } from "./demo/people";
import type { PageSource } from "./pageSource";
import type { State } from "./state/State";

const BUILT = ["index", "doctor", "frame"];
const PAGES: PageSource = {
  has: (name) => BUILT.includes(name),
  html: async (name) => `${name}: LoginApplication(null)`,
};

export type Demo = {
  app: FastifyInstance;
  state: State;
  openBrowser(): Browser;
  /** A browser of its own for somebody, at work on a page. */
  signedIn(who: string, page?: string): Promise<Browser>;
};

/** The demonstration without a port, and as many browsers as a test needs. */
export async function startDemo(): Promise<Demo> {
  const state = demoState();
  state.undoTime = 0;
  state.connectionTime = 0;
  const app = await buildApp(state, PAGES);
  const openBrowser = () => new Browser(app);
  return {
    app,
    state,
    openBrowser,
    async signedIn(who, page) {
      const browser = openBrowser();
      await browser.signIn(who);
      if (page) await browser.get(page);
      return browser;
    },
  };
}

/** With somebody at work on a page already. */
export async function startDemoAt(page: string, who: string) {
  const demo = await startDemo();
  return { demo, browser: await demo.signedIn(who, page) };
}

type Fields = Record<string, unknown>;
type Answer<Json> = { status: number; location?: string; text: string; json: Json };

/** Keeps its cookies and tells which page it stands on, as a browser does: `get("/specialist")` opens that page. */
export class Browser {
  readonly #cookies = new Map<string, string>();
  #page = "/";

  constructor(private readonly app: FastifyInstance) {}

  get<Json = Fields>(url: string): Promise<Answer<Json>> {
    return this.#send({ method: "GET", url });
  }

  post<Json = Fields>(
    url: string,
    fields: Record<string, string> | URLSearchParams = {},
    others: InjectOptions["headers"] = {},
  ): Promise<Answer<Json>> {
    const headers = { ...others, "content-type": "application/x-www-form-urlencoded" };
    return this.#send({ method: "POST", url, headers, payload: new URLSearchParams(fields).toString() });
  }

  /** Some requests announce JSON and bring none. */
  postJson<Json = Fields>(url: string, value?: object): Promise<Answer<Json>> {
    const headers = { "content-type": "application/json; charset=UTF-8" };
    return this.#send({ method: "POST", url, headers, payload: value && JSON.stringify(value) });
  }

  delete(url: string): Promise<Answer<Fields>> {
    return this.#send({ method: "DELETE", url });
  }

  async upload(url: string, fields: Record<string, string | File>): Promise<Answer<Fields>> {
    const form = new FormData();
    for (const [name, value] of Object.entries(fields)) form.append(name, value);
    const encoded = new Response(form);
    const headers = { "content-type": encoded.headers.get("content-type") ?? "" };
    return this.#send({ method: "POST", url, headers, payload: Buffer.from(await encoded.arrayBuffer()) });
  }

  async signIn(who: string, password = "vornalix-demo"): Promise<Fields> {
    const { json } = await this.post("/login/authenticate", { username: usernameOf(who), password });
    return json;
  }

  get cookie(): string {
    return [...this.#cookies].map(([name, value]) => `${name}=${value}`).join("; ");
  }

  async #send<Json>(options: InjectOptions): Promise<Answer<Json>> {
    const headers = { ...options.headers, cookie: this.cookie, referer: `http://localhost${this.#page}` };
    const response = await this.app.inject({ ...options, headers });
    for (const { name, value } of response.cookies) this.#cookies.set(name, value);
    const type = String(response.headers["content-type"]);
    if (options.method === "GET" && type.includes("html") && response.statusCode === 200)
      this.#page = String(options.url);
    return {
      status: response.statusCode,
      location: response.headers.location,
      text: response.body,
      json: (type.includes("json") ? response.json() : {}) as Json,
    };
  }
}

/** The code of the link that was mailed to this person last. */
export function mailedCode({ state }: Demo, who: string): string {
  const mail = state.outbox.list().find(({ to, link }) => link && to === usernameOf(who));
  return new URL(mail?.link ?? "", "http://here").searchParams.get("code") ?? "";
}

/** What an account set-up needs to know of the PIN that was sent. */
export async function provePhone({ state }: Demo, browser: Browser, code: string, phoneNumber: string) {
  const { json } = await browser.get(`/welcome/verifyPhoneNumber/${code}?phoneNumber=${phoneNumber}`);
  const [sent] = state.outbox.list();
  return { verificationRequestCode: String(json.challenge), verificationCode: sent?.code ?? "" };
}

/** The lines that a document of plain text shows. Its letters are numbers, and a table in it tells which they are. */
export function linesOfPdf(pdf: Buffer): string[] {
  const streams = Array.from(pdf.toString("latin1").matchAll(/\nstream\n(.*?)\nendstream/gs), ([, stream = ""]) =>
    inflateSync(Buffer.from(stream, "latin1")).toString("latin1"),
  );
  const hexIn = (text: string): string[] => Array.from(text.matchAll(/<([\da-f ]+)>/g), ([, hex = ""]) => hex);
  const codesIn = (hex: string): number[] => (hex.match(/[\da-f]{4}/g) ?? []).map((code) => Number.parseInt(code, 16));
  const table = streams.find((stream) => stream.includes("beginbfrange")) ?? "";
  const letters = Array.from(table.matchAll(/\[(.*)\]/g), ([, range = ""]) => hexIn(range))
    .flat()
    .map((hex) => String.fromCharCode(...codesIn(hex)));
  const shown = streams.flatMap((stream) => stream.match(/\[.*\] TJ/g) ?? []);
  return shown.map((line) =>
    codesIn(hexIn(line).join(""))
      .map((letter) => letters[letter])
      .join(""),
  );
}

/** The archive of a case, once its files were looked at for viruses. */
export async function downloadCase({ app }: Demo, browser: Browser, id: number): Promise<Unzipped> {
  let p: unknown;
  while (!p) p = (await browser.get(`/consultation/reportZipLink/${id}`)).json.p;
  const url = `/consultation/reportZipDownload?p=${p}`;
  return unzipSync((await app.inject({ url, headers: { cookie: browser.cookie } })).rawPayload);
}
