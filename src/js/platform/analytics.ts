import { facility } from "./facility";
import { loadScript } from "./loadScript";

export type AnalyticsProperties = Record<string, unknown>;

/** Events and the person they belong to, for the product-analytics service. Nothing is sent before `init`. */
export type Analytics = {
  init(service: { loaderAddress: string; apiAddress: string; token: string }): void;
  /** Goes along with every later event, also on the device's later pages. */
  register(properties: AnalyticsProperties): void;
  unregister(property: string): void;
  identify(userId: string): void;
  setProfile(properties: AnalyticsProperties): void;
  track(event: string, properties?: AnalyticsProperties): void;
};

type Client = {
  init(token: string, options: typeof WITHOUT_ADDRESSES & { api_host: string }): void;
  register(properties: AnalyticsProperties): void;
  unregister(property: string): void;
  identify(userId: string): void;
  people: { set(properties: AnalyticsProperties): void };
  track(event: string, properties?: AnalyticsProperties): void;
};

declare global {
  interface Window {
    /** The provider's client, which its stand-alone script puts here. */
    mixpanel?: Client;
  }
}

/** The provider's client adds them by itself, and a page's address may name a patient. */
const WITHOUT_ADDRESSES = {
  autocapture: false,
  track_pageview: false,
  save_referrer: false,
  property_blacklist: ["$current_url", "$referrer", "$initial_referrer"],
};

let client: Promise<Client | undefined> = Promise.resolve(undefined);

/** Calls reach the client in their order, however late its script arrives. */
function whenLoaded(use: (client: Client) => void): void {
  client.then((loaded) => loaded && use(loaded));
}

export const analytics = facility("analytics", {
  init({ loaderAddress, apiAddress, token }) {
    client = loadScript(loaderAddress).then(
      () => window.mixpanel,
      (error) => void console.error("no product analytics:", error),
    );
    whenLoaded((loaded) => loaded.init(token, { ...WITHOUT_ADDRESSES, api_host: apiAddress }));
  },
  register: (properties) => whenLoaded((loaded) => loaded.register(properties)),
  unregister: (property) => whenLoaded((loaded) => loaded.unregister(property)),
  identify: (userId) => whenLoaded((loaded) => loaded.identify(userId)),
  setProfile: (properties) => whenLoaded((loaded) => loaded.people.set(properties)),
  track: (event, properties) => whenLoaded((loaded) => loaded.track(event, properties)),
});
