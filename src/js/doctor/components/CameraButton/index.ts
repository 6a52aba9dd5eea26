export * from "../../../common/components/CameraButton";
