namespace Vantorix.Protocol;

/// <summary>Platforms of devices, and account providers.</summary>
public enum DeviceType
{
    Window = 0,
    Android = 1,
    Ios = 2,
    Facebook = 3,
    Googleplay = 5,
    Apple = 6,
}
