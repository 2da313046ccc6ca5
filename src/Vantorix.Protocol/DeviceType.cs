namespace Vantorix.Protocol;

/// <summary>The platform of a device. Some values stand for the provider of an account instead.</summary>
public enum DeviceType
{
    Window = 0,
    Android = 1,
    Ios = 2,
    Facebook = 3,
    Googleplay = 5,
    Apple = 6,
}
