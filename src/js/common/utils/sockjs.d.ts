/** The package's bundle for browsers; its other entry expects Node's globals. */
declare module "sockjs-client/dist/sockjs" {
  import SockJS = require("sockjs-client");
  export = SockJS;
}
