import { bootstrapActions } from "../../common/actions/bootstrapActions";

/** Each of the page's tabs fetches what it shows. */
export const BootstrapActions = bootstrapActions();
