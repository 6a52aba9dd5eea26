export { hospitalManagement } from "./hospitalManagement";
