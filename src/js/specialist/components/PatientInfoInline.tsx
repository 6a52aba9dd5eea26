export { PatientStrip as PatientInfoInline } from "../../common/components/patients/PatientStrip";
