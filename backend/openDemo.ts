/*
 * Runs a whole demonstration in this process: the state is made first, the application is built
 * around it, and the live channel joins the same HTTP server before it listens on the loopback
 * address. Requests, the live channel and a timer share that one state object, so what a timed job
 * changes shows in the next answer. The caller owns the result and ends both the timer and the
 * connections with `close`.
 */
import type { Socket } from "node:net";
import { buildApp } from "./app";
import { demoState } from "./demo";
import { openLiveChannel } from "./liveChannel";
import type { PageSource } from "./pageSource";
import { sendQueuedMessages } from "./state/administration/hospitalMessages/sending";
import { sendDueReports } from "./state/administration/reports/runs";
import { followBookings } from "./state/calls/bookedCalls";
import { followInvitations } from "./state/calls/invitations";
import { endOverdueCallbacks, followSpecialistsOnCall } from "./state/calls/telephoneCalls";
import { deliverQueuedReports } from "./state/cases/reporting";
import { tellOfUnattendedCases } from "./state/cases/unattendedCases";
import { endLocks } from "./state/people/accounts";
import { followLeavers } from "./state/people/leavers";
import { inviteNewcomers } from "./state/people/newcomers";
import type { State } from "./state/State";
import { followOnCall } from "./state/services/onCall";

type Demo = { address: string; close(): void };

/** A fresh demonstration at a port of this machine; 0 finds a free one. */
export async function openDemo(pages: PageSource, port: number, undoTime?: State["undoTime"]): Promise<Demo> {
  const state = demoState();
  // `??` keeps the state's own time only when none is given, so 0 counts as a choice.
  state.undoTime = undoTime ?? state.undoTime;
  const app = await buildApp(state, pages);
  await app.ready();
  openLiveChannel(app.server, state);
  const watch = setInterval(() => {
    endOverdueCallbacks(state);
    deliverQueuedReports(state);
    sendQueuedMessages(state);
    sendDueReports(state);
    followBookings(state);
    followInvitations(state);
    followOnCall(state);
    followSpecialistsOnCall(state);
    inviteNewcomers(state);
    endLocks(state);
    followLeavers(state);
    tellOfUnattendedCases(state);
  }, 1000);

  const connections = new Set<Socket>();
  // Registered before `listen`, so that no socket is missed.
  app.server.on("connection", (socket) => {
    connections.add(socket);
    socket.once("close", () => connections.delete(socket));
  });
  return {
    address: await app.listen({ host: "127.0.0.1", port }),
    /** Waits for nobody, not even for a live channel. */
    close() {
      // Without this the jobs would go on changing a state that nobody serves.
      clearInterval(watch);
      app.server.close();
      // `close` on the server only stops new connections; sockets that stay open would keep it
      // from ending.
      for (const socket of connections) socket.destroy();
    },
  };
}
