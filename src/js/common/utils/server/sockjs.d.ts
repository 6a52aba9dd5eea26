/** The package's bundle for browsers; its other entry expects Node's globals. */
declare module "sockjs-client/dist/sockjs.min" {
  import SockJS = require("sockjs-client");
  export = SockJS;
}
