import "../common/index";
import "./registration.css";
import { createRoot } from "react-dom/client";
import { Theme } from "../common/components/Theme";
import { SendMeshPage } from "./SendMeshPage";

declare global {
  interface Window {
    SendMeshApplication?: () => void;
  }
}

window.SendMeshApplication = () => {
  const root = document.getElementById("root");
  if (!root) throw new Error("The page has no element for the application");
  createRoot(root).render(
    <Theme>
      <SendMeshPage />
    </Theme>,
  );
};
