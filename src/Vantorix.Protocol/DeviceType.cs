namespace Vantorix.Protocol;

/// <summary>The kinds of device and of account provider.</summary>
public enum DeviceType { WINDOW = 0, ANDROID = 1, IOS = 2, FACEBOOK = 3, GOOGLEPLAY = 5, APPLE = 6 }
