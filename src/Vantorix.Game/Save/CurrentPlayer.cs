namespace Vantorix.Game;

/// <summary>
/// The player who uses this machine. Only this class and the developer tools write the keys that determine it.
/// README.md in this folder lists all switches from one player to another.
/// </summary>
/// <remarks>
/// <see cref="LoginId"/> tells who plays: either an account (<see cref="AccountId"/>), or a guest who has not signed in.
/// A new guest gets the <see cref="DeviceId"/>. While somebody is signed in, <see cref="GuestId"/> remembers the guest
/// who plays again after the sign-out. For each of these ids there is a device password: a secret text that this device
/// sends with every request, to show that the id belongs to the player.
/// </remarks>
public static partial class CurrentPlayer
{
    internal const string IdKey = "currentID";

    /// <summary>The key of a device password is this prefix and the id with which it is sent.</summary>
    const string DevicePasswordKeyPrefix = "spw_";

    // Keys of the account that the player is signed in to, and of the guest who played before.
    const string AccountKeyPrefix = "mono";
    const string AccountKeySuffix = "_202304030";
    const string AccountIdKey = AccountKeyPrefix + "SocialId" + AccountKeySuffix;
    const string AccountNameKey = AccountKeyPrefix + "SocialName" + AccountKeySuffix;
    const string AccountNumberKey = AccountKeyPrefix + "CurrentNumId" + AccountKeySuffix;
    const string GuestIdKey = AccountKeyPrefix + "Guest" + AccountKeySuffix;

    /// <summary>Invalid ids that older versions may have stored.</summary>
    static readonly string[] InvalidIds = ["", "empty", "85084c8a7cc1db24bf49087fb8459db7"];

    const string PlayerIdKeyPrefix = "playerId_";

    /// <summary>
    /// The id by which other players know this one. It does not change when the player creates an account. The server
    /// sends it with each response.
    /// </summary>
    public static string PlayerId
    {
        get => SaveData.GetString(PlayerIdKeyPrefix + LoginId) is { Length: > 0 } known ? known : LoginId;
        internal set
        {
            if (value != PlayerId)
                SaveData.SetString(PlayerIdKeyPrefix + LoginId, value);
            if (value == PlayerSession.PlayerId)
                return;
            PlayerSession.PlayerId = value;
            SocialData.SignOwnMessages();
        }
    }

    /// <summary>The id with which this device logs in to the servers.</summary>
    public static string LoginId
    {
        get => SaveData.OpenStore?.TextByKey.GetValueOrDefault(IdKey) ?? "";
        internal set
        {
            SaveData.SetString(IdKey, value);
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.ForgetLoadedChanges();
        }
    }

    /// <summary>The id with which devices log in to the account; empty if the player is not signed in.</summary>
    public static string AccountId => SaveData.GetString(AccountIdKey);

    public static string AccountName => SaveData.GetString(AccountNameKey);

    /// <summary>
    /// Id of the guest who used this device before anybody signed in, and who plays again after a sign-out. A folder
    /// that was copied from another machine contains the device password of that machine's guest, who then is the guest
    /// here, too.
    /// </summary>
    static string GuestId
    {
        get
        {
            string guest = SaveData.GetString(GuestIdKey);
            bool hasPassword = SaveData.GetString(DevicePasswordKeyPrefix + guest) != "";
            return hasPassword ? guest : DeviceId;
        }
    }

    /// <summary>The device password for the current id.</summary>
    internal static string DevicePassword
    {
        get => GetOrCreateDevicePassword(LoginId);
        set => SaveData.SetString(DevicePasswordKeyPrefix + LoginId, RemoveWhiteSpace(value));
    }

    /// <summary>Returns whether a device password is stored under this key.</summary>
    internal static bool IsDevicePassword(string key) =>
        key.StartsWith(DevicePasswordKeyPrefix, StringComparison.Ordinal);

    /// <summary>Removes all white space, also from the middle.</summary>
    internal static string RemoveWhiteSpace(string password) =>
        string.Concat(password.Where(static c => !char.IsWhiteSpace(c)));

    /// <summary>
    /// Returns the device password for an id, and creates it if there is none. It is stored with the player's data, so
    /// that it stays valid if the folder is moved to another machine.
    /// </summary>
    static string GetOrCreateDevicePassword(string id)
    {
        if (SaveData.GetString(DevicePasswordKeyPrefix + id) is { Length: > 0 } stored)
            return stored;
        string created = DeviceIdentity.Current.CreatePassword(id);
        if (!SaveData.IsClosed)
            SaveData.SetString(DevicePasswordKeyPrefix + id, created, save: false);
        return created;
    }

    /// <summary>
    /// Id and device password for asking the server who plays here. If the server has refused those of the player, they
    /// are those of the device.
    /// </summary>
    internal static (string Id, string DevicePassword) CredentialsForRenewal =>
        isDevicePasswordRefused ? (DeviceId, GetOrCreateDevicePassword(DeviceId)) : (LoginId, DevicePassword);
}
