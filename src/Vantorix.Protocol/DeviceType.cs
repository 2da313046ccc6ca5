namespace Vantorix.Protocol;

/// <summary>Platforms of devices, and account providers.</summary>
public enum DeviceType
{
    WINDOW = 0,
    ANDROID = 1,
    IOS = 2,
    FACEBOOK = 3,
    GOOGLEPLAY = 5,
    APPLE = 6,
}
