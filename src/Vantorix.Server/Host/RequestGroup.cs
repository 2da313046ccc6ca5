namespace Vantorix.Server;

/// <summary>
/// Answers the requests about one subject. Each public method that takes a <see cref="Sender"/> and a request answers
/// all requests of that type, and is found without registration. The constructor may ask for the clock, the store and
/// other groups.
/// </summary>
public abstract class RequestGroup;

/// <summary>The sender of a request. The id of his device is not authenticated.</summary>
/// <param name="PlayerId">Never changes. Records and other players name him by it.</param>
public sealed record Sender(string PlayerId, string DeviceId, Origin Origin)
{
    /// <summary>
    /// The id with which his device has logged in. It is the device's own until he creates an account, and then that of
    /// the account.
    /// </summary>
    public string LoginId { get; init; } = PlayerId;

    /// <summary>
    /// Whether the device belongs to this player. A forged device id could otherwise pull its player into the sender's
    /// account, or use up offers that are valid once per device.
    /// </summary>
    internal bool IsOnOwnDevice(Store store) => PlayerIds.IsDeviceOf(store, DeviceId, PlayerId);

    /// <summary>
    /// Returns the player who is the guest of the device. The device's own id may belong to somebody else by now.
    /// </summary>
    internal string GetDeviceGuest(Store store) => Credentials.GetPlayerId(store, DeviceId);
}

/// <summary>
/// Refuses a request. The sender receives the status, and all changes made by the request are rolled back.
/// </summary>
public sealed class Refusal(int status, string? playerMessage = null) : Exception
{
    public int Status => status;

    /// <summary>Message that the game shows in a dialog, if any.</summary>
    public string? PlayerMessage => playerMessage;
}
