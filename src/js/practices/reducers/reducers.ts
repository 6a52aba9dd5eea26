export { practiceManagement } from "./practiceManagement";
