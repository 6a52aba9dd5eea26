/*
 * Stands between a page and its server to count the page's websockets and to cut them. Call of
 * before the page connects, because routing applies only to sockets opened afterwards. Each socket
 * joins the set when it opens and leaves it when its closing is reported.
 */
import { expect, type Page, type WebSocketRoute } from "@playwright/test";

/** The live channels that a page holds open. */
export class LiveChannels {
  readonly #open = new Set<WebSocketRoute>();

  private constructor(private readonly page: Page) {}

  static async of(page: Page): Promise<LiveChannels> {
    const channels = new LiveChannels(page);
    await page.routeWebSocket("**/stomp/**", (socket) => channels.#note(socket));
    return channels;
  }

  async cut(): Promise<void> {
    await Promise.all([...this.#open].map((socket) => socket.close()));
  }

  async expectCount(count: number): Promise<void> {
    await expect.poll(() => this.#open.size, "live channels").toBe(count);
  }

  /** Also after the time in which a closed one would come back. */
  async expectToStay(count: number): Promise<void> {
    await this.expectCount(count);
    await this.page.clock.fastForward("01:00");
    // Moving the clock fires the page's timers, but a connection that they start still needs real
    // time.
    await this.page.waitForTimeout(500);
    await this.expectCount(count);
  }

  #note(socket: WebSocketRoute): void {
    const server = socket.connectToServer();
    this.#open.add(socket);
    socket.onClose(() => {
      this.#open.delete(socket);
      // A route with an onClose handler no longer passes the closing on by itself, so the server's
      // side is closed here.
      server.close();
    });
  }
}
