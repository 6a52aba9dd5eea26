export { PatientStrip as PatientInfoInline } from "../../common/components/PatientStrip";
