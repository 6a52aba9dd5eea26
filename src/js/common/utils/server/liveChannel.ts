import { Client, type IFrame, TickerStrategy } from "@stomp/stompjs";
import SockJS from "sockjs-client/dist/sockjs.min";
import { reportFailure } from "../../actions/attempt";
import { UIActions } from "../../actions/UIActions";
import type { Id } from "../../records/people/UserRecord";
import { coverOfPage } from "../session/sharedSession";
import { withoutSecrets } from "../store/actionLog";
import type { DeferredAction } from "../store/buildActions";
import { onRequestFailed } from "./http";
import { noteAnswer } from "./lastAnswer";
import { SERVER_ADDRESS } from "./settings";

/** What to do with the messages of each topic. */
export type Topics = Record<string, (message: never) => unknown>;

type Send = (action: DeferredAction<unknown>) => unknown;

const STATUS_TOPIC = "/topic/betterUptimeStatusReport";
const RECONNECT_DELAY = 30_000;
/** For all transports together, where a hospital's proxy refuses the first ones or holds them back. */
const CONNECTION_TIMEOUT = 60_000;
/** A server that takes the connection and then says nothing must not hold up the page. */
const PATIENCE = 3000;
/** Left out: those in a frame, which load a script from a public address, and those for browsers that are gone. */
const TRANSPORTS = ["websocket", "xhr-streaming", "eventsource", "xhr-polling"];

let dropChannel = (): void => {};
let renewTopics = (_topics: Topics): boolean => false;

/** Whoever has read that the session is over, and stays to copy their text, is not told again every time. */
let isSessionOver = false;

onRequestFailed(({ status }) => {
  if (status === 401) isSessionOver = true;
});

/** For good, also while it waits to come back. */
export function closeLiveChannel(): void {
  dropChannel();
}

/**
 * On the channel that is open, so that whoever dictates goes on. Tells whether they are others than before. What is no
 * longer theirs has to go: a server refuses the whole channel to whoever asks for it.
 */
export function changeTopics(topics: Topics): boolean {
  return renewTopics(topics);
}

/**
 * The page's one live channel: opening it again replaces the former one. It comes back by itself after every close but
 * the one that the page asked for. Resolves at the first connection, the first close or after three seconds, and never
 * rejects; with a connection that nobody waited for, the page asks for what it has missed.
 * A refusal does not say why: `askForUser` finds out whether the session has ended.
 */
export function openLiveChannel(dispatch: Send, topics: Topics, askForUser: () => Promise<unknown>): Promise<void> {
  const { WebsocketConnected, WebsocketDisconnected } = UIActions.Actions;
  closeLiveChannel();
  isSessionOver = false;

  return new Promise((resolve) => {
    let client: Client;
    let reconnection: ReturnType<typeof setTimeout>;
    let dropped = false;
    let awaited = true;
    let heard = topics;

    const settle = (): void => {
      awaited = false;
      resolve();
    };

    const drop = (): void => {
      dropped = true;
      clearTimeout(reconnection);
      client.deactivate({ force: true });
      settle();
    };

    const findOutWhy = async (): Promise<void> => {
      if (!dropped && !isSessionOver && !coverOfPage() && navigator.onLine) await askForUser().catch(reportFailure);
    };

    const subscribe = (topic: string): void => {
      const handle = async ({ body }: { body: string }): Promise<void> => {
        noteAnswer();
        try {
          const message = JSON.parse(body);
          // It may hold dictated text.
          console.log("received websocket message: ", import.meta.env.DEV ? withoutSecrets(message) : message.type);
          await heard[topic]?.(message as never);
        } catch (error) {
          reportFailure(error);
        }
      };
      client.subscribe(topic, handle, { id: topic });
    };

    const connect = (): void => {
      let isRefused = true;
      client = new Client({
        webSocketFactory: () => new SockJS(`${SERVER_ADDRESS}/stomp`, null, { transports: TRANSPORTS }),
        reconnectDelay: 0,
        connectionTimeout: CONNECTION_TIMEOUT,
        // Browsers slow down the timers of a page in the background, and the server would give it up.
        heartbeatStrategy: TickerStrategy.Worker,
        onConnect: () => {
          isRefused = false;
          isSessionOver = false;
          const hasMissed = !awaited;
          settle();
          dispatch(
            WebsocketConnected({
              send: (destination, headers, body) => client.publish({ destination, headers, body }),
              disconnect: drop,
            }),
          );
          client.subscribe(STATUS_TOPIC, ({ body }) => reportStatus(dispatch, JSON.parse(body)));
          for (const topic of Object.keys(heard)) subscribe(topic);
          if (hasMissed && window.CATCH_UP_ACTION) dispatch(window.CATCH_UP_ACTION());
        },
        onStompError: ({ headers }: IFrame) => {
          isRefused = true;
          console.log("websocket connection error: ", JSON.stringify(headers));
        },
        onWebSocketClose: (event) => {
          console.log("websocket connection disconnected: ", JSON.stringify(event));
          settle();
          dispatch(WebsocketDisconnected());
          if (!dropped) reconnection = setTimeout(connect, RECONNECT_DELAY);
          if (isRefused) void findOutWhy();
        },
      });
      client.activate();
    };

    dropChannel = drop;
    renewTopics = (latest) => {
      const gone = Object.keys(heard).filter((topic) => !(topic in latest));
      const added = Object.keys(latest).filter((topic) => !(topic in heard));
      heard = latest;
      if (client.connected) {
        for (const topic of gone) client.unsubscribe(topic);
        for (const topic of added) subscribe(topic);
      }
      return gone.length + added.length > 0;
    };
    connect();
    setTimeout(settle, PATIENCE);
  });
}

/** The messages for one person, each handled by its `type`; the other types are for other applications. */
export function userTopic(userId: Id | null | undefined, handlers: Topics): Topics {
  return {
    [`/topic/users/${userId}`]: (message: { type: string }) =>
      Object.hasOwn(handlers, message.type) && handlers[message.type]?.(message as never),
  };
}

function reportStatus(dispatch: Send, { betterUptimeAlertTitle }: { betterUptimeAlertTitle?: string }): void {
  const { HideStatusReportBar, ShowStatusReportBar } = UIActions.Actions;
  dispatch(betterUptimeAlertTitle ? ShowStatusReportBar(betterUptimeAlertTitle) : HideStatusReportBar());
}
