namespace Vantorix.Game;

/// <summary>
/// The player who uses this machine. Only this class and the developer tools write the keys that determine it.
/// README.md in this folder lists all switches from one player to another.
/// </summary>
public static partial class CurrentPlayer
{
    internal const string IdKey = "currentID";

    /// <summary>The key of a proof is this prefix and the player's id.</summary>
    const string ProofKeyPrefix = "spw_";

    /// <summary>Key of the id that replaces this device's own; see <see cref="DeviceId"/>.</summary>
    const string ReplacementDeviceIdKey = "fakeDeviceId";

    /// <summary>Key of the account's name that <see cref="SetRenewableAccount"/> stores.</summary>
    const string RenewableAccountKey = "AwaitedAccount";

    /// <summary>The beginning of the next four keys, which belong to the account.</summary>
    const string AccountKeyPrefix = "mono";
    const string KeySuffix = "_202304030";
    const string AccountKey = "monoSocialId" + KeySuffix;
    const string NameKey = "monoSocialName" + KeySuffix;
    const string NumberKey = "monoCurrentNumId" + KeySuffix;
    const string GuestKey = "monoGuest" + KeySuffix;

    /// <summary>Invalid ids that older versions may have stored.</summary>
    static readonly string[] InvalidIds = ["", "empty", "85084c8a7cc1db24bf49087fb8459db7"];

    /// <summary>The player's id on the servers.</summary>
    public static string Id
    {
        get => SaveData.OpenStore?.TextByKey.GetValueOrDefault(IdKey) ?? "";
        internal set
        {
            SaveData.SetString(IdKey, value);
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.ForgetLoadedMessages();
        }
    }

    /// <summary>
    /// Id of this device. Each player's folder has its own. Players can replace it to start again as somebody else.
    /// </summary>
    public static string DeviceId =>
        SaveDataLoader.ReplacementDeviceId is { Length: > 0 } replacement ? replacement : DeviceIdentity.Current.Id;

    internal static void StoreDeviceId() =>
        SaveData.SetString(ReplacementDeviceIdKey, SaveDataLoader.ReplacementDeviceId);

    /// <summary>Id of the account; empty if the player is not signed in.</summary>
    public static string AccountId => SaveData.GetString(AccountKey);

    public static string AccountName => SaveData.GetString(NameKey);

    /// <summary>
    /// Id of the guest, who used this device before anybody signed in. A folder that was copied from another machine
    /// contains the proof of that machine's guest, who then is the guest here, too.
    /// </summary>
    static string GuestId
    {
        get
        {
            string guest = SaveData.GetString(GuestKey);
            bool hasProof = SaveData.GetString(ProofKeyPrefix + guest) != "";
            return hasProof ? guest : DeviceId;
        }
    }

    /// <summary>Proves to the servers that the current id belongs to this player.</summary>
    internal static string Proof
    {
        get => GetOrCreateProof(Id);
        set => SaveData.SetString(ProofKeyPrefix + Id, RemoveWhiteSpace(value));
    }

    internal static bool IsProof(string key) => key.StartsWith(ProofKeyPrefix, StringComparison.Ordinal);

    /// <summary>Removes all white space, also from the middle.</summary>
    internal static string RemoveWhiteSpace(string proof) =>
        string.Concat(proof.Where(static c => !char.IsWhiteSpace(c)));

    /// <summary>
    /// Returns the proof for an id, and creates it if there is none. It is stored with the player's data, so that it
    /// stays valid if the folder is moved to another machine.
    /// </summary>
    static string GetOrCreateProof(string id)
    {
        if (SaveData.GetString(ProofKeyPrefix + id) is { Length: > 0 } stored)
            return stored;
        string created = DeviceIdentity.Current.CreateProof(id);
        if (!SaveData.IsClosed)
            SaveData.SetString(ProofKeyPrefix + id, created, save: false);
        return created;
    }

    /// <summary>
    /// Id and proof for asking the server who plays here. If the player's proof was refused, they are those of the
    /// device.
    /// </summary>
    internal static (string Id, string Proof) CredentialsForRenewal =>
        isProofRefused ? (DeviceId, GetOrCreateProof(DeviceId)) : (Id, Proof);
}
