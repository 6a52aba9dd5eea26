export { userManagement } from "./userManagement";
