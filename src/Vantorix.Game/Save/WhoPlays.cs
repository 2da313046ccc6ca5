namespace Vantorix.Game;

/// <summary>
/// Who plays on this machine. The keys that decide it lie here, and nobody else touches them; the other half has the ways from
/// one player to another, which the page of this folder tells as a table.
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

    static string Trim(string proof) => string.Concat(proof.Where(static c => !char.IsWhiteSpace(c)));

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

    static (string Id, string Proof)? speaker;

    /// <summary>Who speaks to the servers.</summary>
    internal static (string Id, string Proof) Speaker => speaker ?? (Id, Proof);

    /// <summary>Whatever leaves now shows that proof, and nothing later does.</summary>
    internal static void Show(string proof, Action send, string? id = null)
    {
        speaker = (id ?? Id, Trim(proof));
        send();
        speaker = null;
    }

    /// <summary>Only the machine can ask who is here in place of a player whose proof is not taken any more.</summary>
    internal static void ShowMachine(Action send) => Show(ProofOf(isRefused ? Device : Id), send, isRefused ? Device : Id);
}
