import { type IncomingMessage, type Server, ServerResponse } from "node:http";
import type { Duplex } from "node:stream";
import fastifyCookie from "@fastify/cookie";
import { FrameImpl, Parser, type StompHeaders } from "@stomp/stompjs";
import sockjs, { type Connection } from "sockjs";
import { isFromOwnPage } from "./guard";
import { SESSION_COOKIE } from "./session";
import type { Session } from "./state/people/sessions";
import type { State } from "./state/State";

const PREFIX = "/stomp";
/** A page of SockJS's own, which lends this server's origin to whoever frames it. */
const FRAME = `${PREFIX}/iframe`;
/** The longest that a client has to say is a piece of dictated sound. */
const MAX_MESSAGE_BYTES = 10 * 2 ** 20;

/** STOMP over SockJS on the application's own server. */
export function openLiveChannel(server: Server, state: State): void {
  const options = { prefix: PREFIX, log: () => {}, faye_server_options: { maxLength: MAX_MESSAGE_BYTES } };
  const channel = sockjs.createServer(options);
  // The development server has sockets of its own.
  if (server.listenerCount("upgrade") === 0) server.on("upgrade", answerOthers);
  channel.installHandlers(server);
  refuseStrangers(server);
  server.prependListener("upgrade", outliveSocket);
  server.prependListener("request", limitBody);
  const sessionOf = noteSessions(server);
  channel.on("connection", (connection) => new Conversation(connection, sessionOf(connection), state));
}

/** SockJS answers the pages of every site, before the application's own guard is asked. */
function refuseStrangers(server: Server): void {
  for (const event of ["request", "upgrade"]) {
    const listeners = server.listeners(event);
    server.removeAllListeners(event);
    server.on(event, (request: IncomingMessage, answer: ServerResponse | Duplex, ...others: unknown[]) => {
      const { url = "", headers } = request;
      const isRefused = url.startsWith(FRAME) || (url.startsWith(PREFIX) && !isFromOwnPage(headers));
      if (!isRefused) {
        for (const listener of listeners) listener.call(server, request, answer, ...others);
      } else if (answer instanceof ServerResponse) {
        answer.writeHead(403).end();
      } else {
        refuse(answer, "403 Forbidden");
      }
    });
  }
}

/** Left waiting, another site's web socket would hold up those of our own pages in the same browser. */
function answerOthers(_request: IncomingMessage, socket: Duplex): void {
  refuse(socket, "404 Not Found");
}

function refuse(socket: Duplex, status: string): void {
  socket.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`);
}

/** A connection that is to become a web socket is nobody's until then: its error would end the whole server. */
function outliveSocket(_request: IncomingMessage, socket: Duplex): void {
  socket.on("error", () => socket.destroy());
}

/** SockJS itself reads the messages of clients without a web socket to their end, however long. */
function limitBody(request: IncomingMessage): void {
  if (!request.url?.startsWith(PREFIX)) return;
  let bytes = 0;
  request.on("data", (chunk: Buffer) => {
    bytes += chunk.length;
    if (bytes > MAX_MESSAGE_BYTES) request.destroy();
  });
}

/** SockJS keeps cookies from its connections, so the session is noted by the address that a request comes from. */
function noteSessions(server: Server): (connection: Connection) => string | undefined {
  const sessionIds = new Map<string, string | undefined>();
  const addressOf = ({ remoteAddress, remotePort }: { remoteAddress?: string; remotePort?: number }) =>
    `${remoteAddress} ${remotePort}`;

  function note({ url, headers, socket }: IncomingMessage): void {
    if (!url?.startsWith(PREFIX)) return;
    const address = addressOf(socket);
    if (!sessionIds.has(address)) socket.once("close", () => sessionIds.delete(address));
    sessionIds.set(address, fastifyCookie.parse(headers.cookie ?? "")[SESSION_COOKIE]);
  }
  server.prependListener("request", note);
  server.prependListener("upgrade", note);
  return (connection) => sessionIds.get(addressOf(connection));
}

/** One client's side of the channel. */
class Conversation {
  readonly #subscriptions = new Map<string, () => void>();
  #messages = 0;

  constructor(
    private readonly connection: Connection,
    private readonly sessionId: string | undefined,
    private readonly state: State,
  ) {
    connection.on("data", (text) => this.#read(text));
    connection.on("close", () => this.#forget());
  }

  /** Clients send whole frames: with a parser for each message, unfinished ones cannot pile up. */
  #read(text: string): void {
    const parser = new Parser(
      (frame) => this.#answer(FrameImpl.fromRawFrame(frame, true)),
      () => {},
    );
    parser.parseChunk(text);
  }

  #answer({ command, headers, body }: FrameImpl): void {
    if (command === "CONNECT" || command === "STOMP") this.#connect();
    else if (command === "SUBSCRIBE") this.#subscribe(headers.id ?? "", headers.destination ?? "");
    else if (command === "UNSUBSCRIBE") this.#unsubscribe(headers.id ?? "");
    else if (command === "SEND" && headers.destination === "/app/transcribe") this.#transcribe(body);
    if (headers.receipt) this.#send("RECEIPT", { "receipt-id": headers.receipt });
    if (command === "DISCONNECT") this.connection.close();
  }

  #connect(): void {
    if (this.#session) this.#send("CONNECTED", { version: "1.2", "heart-beat": "0,0" });
    else this.#refuse("Nobody is signed in.");
  }

  #subscribe(id: string, topic: string): void {
    const session = this.#session;
    if (!session || !this.state.topics.mayRead(session.person, topic)) {
      this.#refuse("This topic belongs to somebody else.");
      return;
    }
    this.#unsubscribe(id);
    const stop = this.state.topics.subscribe(topic, (message) => {
      if (!this.#session) return this.#refuse("The session has ended.");
      this.#messages += 1;
      const headers = { subscription: id, "message-id": String(this.#messages), destination: topic };
      this.#send("MESSAGE", headers, JSON.stringify(message));
    });
    this.#subscriptions.set(id, stop);
  }

  #unsubscribe(id: string): void {
    this.#subscriptions.get(id)?.();
    this.#subscriptions.delete(id);
  }

  /** The body says who speaks: "7:" and a WAV file in base64. */
  #transcribe(body: string): void {
    const [speaker, sound = ""] = body.split(":");
    const id = this.#session?.person.id;
    if (id === undefined || speaker !== String(id)) this.#refuse("Nobody speaks for somebody else.");
    else if (Buffer.from(sound, "base64").toString("latin1", 0, 4) === "RIFF") this.state.dictations.hear(id);
  }

  get #session(): Session | undefined {
    return this.state.sessions.open(this.sessionId);
  }

  #send(command: string, headers: StompHeaders, body = ""): void {
    this.connection.write(FrameImpl.marshall({ command, headers, body, escapeHeaderValues: true }) as string);
  }

  #refuse(message: string): void {
    this.#send("ERROR", { message });
    this.connection.close();
    this.#forget();
  }

  #forget(): void {
    for (const stop of this.#subscriptions.values()) stop();
    this.#subscriptions.clear();
  }
}
