export * from "../../../common/components/files/CameraButton";
