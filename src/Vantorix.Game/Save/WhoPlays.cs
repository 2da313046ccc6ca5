namespace Vantorix.Game;

/// <summary>
/// Who plays on this machine. The keys that decide it lie here, and only the developers' panel touches them besides; the other
/// half has the ways from one player to another, which the page of this folder tells as a table.
/// </summary>
public static partial class WhoPlays
{
    const string Ending = "_202304030", IdKey = "currentID", ProofKey = "spw_", DeviceKey = "fakeDeviceId", AwaitedKey = "AwaitedAccount",
        AccountKeys = "mono", AccountKey = "monoSocialId" + Ending, NameKey = "monoSocialName" + Ending, NumberKey = "monoCurrentNumId" + Ending, GuestKey = "monoGuest" + Ending;

    /// <summary>Ids that older versions could store by mistake.</summary>
    static readonly string[] InvalidIds = ["", "empty", "85084c8a7cc1db24bf49087fb8459db7"];

    /// <summary>By which the servers know him.</summary>
    public static string Id
    {
        get => MGEncryptedData.encData?.strings.GetValueOrDefault(IdKey) ?? "";
        internal set
        {
            MGEncryptedData.SetString(IdKey, value);
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.UpdateCurrentProfile();
        }
    }

    /// <summary>Another profile folder is another player, and so is a new id, which lies in the folder.</summary>
    public static string Device => MGCryptoLoader.DeviceId is { Length: > 0 } chosen ? chosen : DeviceIdentity.Current.Id;

    internal static void KeepDevice() => MGEncryptedData.SetString(DeviceKey, MGCryptoLoader.DeviceId);

    /// <summary>Empty for who has not signed in.</summary>
    public static string Account => MGEncryptedData.GetString(AccountKey);

    public static string AccountName => MGEncryptedData.GetString(NameKey);

    /// <summary>Who played here before anybody signed in: in a folder that came from another machine it is that one's guest.</summary>
    static string Guest => MGEncryptedData.GetString(GuestKey) is var known && MGEncryptedData.GetString(ProofKey + known) != "" ? known : Device;

    /// <summary>What proves to the servers that the current id is this player's.</summary>
    internal static string Proof
    {
        get => ProofOf(Id);
        set => MGEncryptedData.SetString(ProofKey + Id, Trim(value));
    }

    internal static bool IsProof(string key) => key.StartsWith(ProofKey, StringComparison.Ordinal);

    internal static string Trim(string proof) => string.Concat(proof.Where(static c => !char.IsWhiteSpace(c)));

    /// <summary>Kept with the player's data: who takes the folder to another machine is still himself.</summary>
    static string ProofOf(string id)
    {
        if (MGEncryptedData.GetString(ProofKey + id) is { Length: > 0 } given)
            return given;
        string made = DeviceIdentity.Current.PasswordFor(id);
        if (!MGEncryptedData.isIniting)
            MGEncryptedData.SetString(ProofKey + id, made, save: false);
        return made;
    }

    /// <summary>Who is here in place of a player whose proof is not taken any more, only the machine can ask.</summary>
    internal static (string Id, string Proof) Asker => isRefused ? (Device, ProofOf(Device)) : (Id, Proof);
}
