namespace Vantorix.Game;

/// <summary>
/// The account to which this device may return without the player's password, for example after its folder was deleted.
/// The server offers the account that it has linked to the device. That may belong to somebody else who has played
/// here, so the device itself decides which offer it accepts.
/// </summary>
static class RenewableAccount
{
    const string StorageKey = "AwaitedAccount";

    // What is stored is the name of the only account that may be entered, or one of these texts. Both are too short for
    // a name. A new folder has no stored text yet, so it allows any account.
    const string AnyAccount = "";
    const string NoAccount = "-";

    /// <summary>What is stored at the moment, for <see cref="Restore"/>.</summary>
    public static string Stored => SavedValues.GetString(StorageKey);

    public static bool IsNoneAllowed => Stored == NoAccount;

    public static void AllowAny() => Store(AnyAccount);

    public static void AllowOnly(string accountName) => Store(accountName);

    public static void AllowNone() => Store(NoAccount);

    /// <summary>Like <see cref="AllowNone"/>, for callers that write all data to disk afterwards.</summary>
    public static void AllowNoneWithoutSaving() => SavedValues.SetString(StorageKey, NoAccount);

    public static void Restore(string stored) => Store(stored);

    /// <summary>Saves at once, so that the decision also applies after a crash.</summary>
    static void Store(string allowed)
    {
        SavedValues.SetString(StorageKey, allowed);
        SavedValues.SaveInBackground();
    }

    /// <summary>
    /// Returns whether the player may enter the account that the server offers. After a wrong offer, this device
    /// accepts no other one, so it need not ask again.
    /// </summary>
    public static bool TryAccept(string offeredAccount)
    {
        string allowed = Stored;
        if (allowed == AnyAccount)
            return true;
        if (AccountProof.NormaliseName(allowed) == AccountProof.NormaliseName(offeredAccount))
            return allowed != NoAccount;
        AllowNone();
        return false;
    }
}
