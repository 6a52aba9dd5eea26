export { DicomViewer } from "./DicomViewer";
