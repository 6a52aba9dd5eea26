/*
 * Puts a function on window that shows the page for sending a file once it is called.
 */
import "../common/index";
import "./registration.css";
import { showPage } from "../common/showPage";
import { SendMeshPage } from "./SendMeshPage";

declare global {
  interface Window {
    SendMeshApplication?: () => void;
  }
}

window.SendMeshApplication = () => {
  showPage(<SendMeshPage />);
};
