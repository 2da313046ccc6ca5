using System.Globalization;

namespace Vantorix.Game;

// Either what lies here goes on and meets what the servers have of who plays now (Become), or it is emptied, and his own comes back from there (Empty).
public static partial class WhoPlays
{
    /// <summary>The game was begun anew: the server's gives way.</summary>
    const string NewGameKey = "SkipSync";

    /// <summary>Another account keeps what lies here: it gives way itself.</summary>
    const string SafeKey = "lastSwitch";

    /// <summary>Settings were chosen, though nobody has got anywhere yet.</summary>
    const string ChosenKey = "SettingsChosen";

    /// <summary>Nobody may come back without his password. No name is as short.</summary>
    internal const string Nobody = "-";

    /// <summary>How this machine is played on, whoever plays.</summary>
    internal static readonly string[] Settings = ["Language", "Sound", "Music", "ReciveNotifications"];

    /// <summary>The proof of who is signed in was not taken, and the server has not said yet who is here instead.</summary>
    static bool isRefused;

    static WhoPlays() => World.OnReset(static () => isRefused = false);

    internal static void Open()
    {
        if (MGEncryptedData.GetString(DeviceKey) is { Length: > 0 } chosen)
            MGCryptoLoader.DeviceId = chosen;
        if (InvalidIds.Contains(Id))
            Id = Device;
        // Before any server asks for it, for only this machine can make it: the folder may be taken to another one.
        ProofOf(Id);
    }

    /// <summary>He has signed in, made an account, changed to another one, or is back.</summary>
    internal static void Enter(MGMonoAccount_LinkResponse reply)
    {
        // It lives on, with its progress and its talks.
        bool leavesAccount = Account != "" && !isRefused && !reply.isStranger;
        if (Account == "")
            MGEncryptedData.SetString(GuestKey, Id);
        Await("");
        Become(reply.lId, reply, takesTalks: reply.fl && !leavesAccount, givesWay: leavesAccount);
    }

    /// <summary>The servers do not take his proof any more: the account is gone, or has seen too many others since.</summary>
    internal static void Refuse()
    {
        isRefused = true;
        Await(AccountName);
    }

    /// <summary>Only he <see cref="MayReturn"/> from now on, also after a kill; with no name, whoever was signed in. Tells who it was before.</summary>
    internal static string Await(string name)
    {
        string before = Prefs.GetString(AwaitedKey);
        Prefs.SetString(AwaitedKey, name);
        Prefs.SaveBeside();
        return before;
    }

    /// <summary>The server need not be asked who is here.</summary>
    internal static bool IsKnown => !isRefused && (Account != "" || Prefs.GetString(AwaitedKey) == Nobody);

    /// <summary>
    /// Without his password comes back whose proof was not taken any more, nobody after a sign-out, else whoever was signed in. Another
    /// server may know this machine as somebody else's still, and would let whoever plays now into that account.
    /// </summary>
    internal static bool MayReturn(string name)
    {
        if (Prefs.GetString(AwaitedKey) is { Length: > 0 } awaited && AccountProof.NameOf(awaited) != AccountProof.NameOf(name))
            Await(Nobody);
        return Prefs.GetString(AwaitedKey) != Nobody;
    }

    /// <summary>The account is gone: what lies here belongs to the guest of before from now on. Tells its name, if there was one.</summary>
    internal static string? StayGuest()
    {
        if (!isRefused)
            return null;
        string name = AccountName;
        Become(Guest, new());
        return name;
    }

    internal static void SignOut() => Empty(Guest, []);

    /// <summary>Whoever was the guest before is it again.</summary>
    /// <param name="gone">The ids of who has deleted everything. Older servers name none.</param>
    internal static void Forget(List<string> gone)
    {
        string next = Account == "" ? Id : Guest;
        Empty(next, gone.Count > 0 ? gone : [Id, next]);
    }

    /// <param name="isSame">His friends, his clan and his account know him still. Else this machine has another id now, and what the old one has stays.</param>
    internal static void BeginAnew(bool isSame)
    {
        Empty(isSame ? Id : Device, [], staysIn: isSame);
        MGEncryptedData.SetInt(NewGameKey, 1);
    }

    /// <param name="givesWay">Another account keeps what lies here.</param>
    static void Become(string id, MGMonoAccount_LinkResponse account, bool takesTalks = false, bool givesWay = false)
    {
        bool isBack = id == Id;
        isRefused = false;
        MGEncryptedData.SetString(AccountKey, account.lId);
        MGEncryptedData.SetString(NameKey, account.n);
        MGEncryptedData.SetString(NumberKey, account.nId.ToString(CultureInfo.InvariantCulture));
        (string before, Id, GAMESTATE.user_id) = (Id, id, id);
        if (account.pw != "")
            Proof = account.pw;
        DataStorage.ChangePlayer(before, takesTalks);
        if (SocketManager.hasInstance)
            SocketManager.Instance.IntroduceAgain();
        if (isBack)
            return;
        // Whatever this device once sent there, what it has now is somebody else's until the server has answered, and so is a new game.
        Agree(0);
        SyncUtils.RenewInstallation();
        if (givesWay)
            GiveWay(id);
        SyncGameManager.SendAgain();
    }

    /// <summary>Nothing may be written over that player's progress. What this device had before stays safe under the id of before; what it has won since is asked about.</summary>
    internal static void GiveWay(string id)
    {
        if (id == Id && SyncUtils.GetVersionByID(id) == 0)
            MGEncryptedData.SetString(SafeKey, $"{id} {SyncGameManager.Safe}");
    }

    internal static string SafeElsewhere => MGEncryptedData.GetString(SafeKey).Split(' ')[^1];

    internal static bool HasBegunAnew => MGEncryptedData.GetInt(NewGameKey) > 0;

    /// <summary>From here on this device's progress is the one that the server has, or will have with the next save.</summary>
    internal static void Agree(int version)
    {
        SyncUtils.SaveVersionByID(Id, version);
        MGEncryptedData.SetInt(NewGameKey, 0);
        MGEncryptedData.SetString(SafeKey, "");
    }

    /// <summary>What is nowhere but here stays: the private talks of all who live on, their deals without an answer, and the proof of who plays next.</summary>
    /// <param name="staysIn">He is in his account still.</param>
    static void Empty(string next, List<string> gone, bool staysIn = false)
    {
        bool IsHis(string key) => key == ProofKey + next ||
            (staysIn ? key.StartsWith(ProofKey, StringComparison.Ordinal) || key.StartsWith(AccountKeys, StringComparison.Ordinal) : gone.Count == 0 && key == ClanDeal.WaitingKey);
        KeyValuePair<string, string>[] kept = [.. DataStorage.KeptWithout(gone), .. MGEncryptedData.encData!.strings.Where(entry => IsHis(entry.Key)), new(IdKey, next)];
        MGEncryptedData.SetInt(ChosenKey, 1);
        KeepSettings(() => MGEncryptedData.DeleteAll(fullWipe: gone.Count > 0));
        foreach ((string key, string text) in kept)
            MGEncryptedData.SetString(key, text);
        KeepDevice();
        if (!staysIn)
            Prefs.SetString(AwaitedKey, Nobody);
        // Whoever ends the game writes again: the file of before, which takes the place of a damaged one, must not be somebody else's.
        MGEncryptedData.WriteBeforeQuit();
    }

    /// <summary>What was never chosen here stays so. Whoever comes to an empty folder brings his own.</summary>
    internal static void KeepSettings(Action replace)
    {
        string[] kept = DecodeData.Get(GAMESTATE.LEVEL) > 0 || MGEncryptedData.GetInt(ChosenKey) == 1 ? [.. Settings, ChosenKey] : [];
        Dictionary<string, int> had = kept.Where(MGEncryptedData.encData!.ints.ContainsKey).ToDictionary(static key => key, static key => MGEncryptedData.GetInt(key));
        replace();
        foreach (string key in kept)
        {
            MGEncryptedData.encData!.ints.Remove(key);
            if (had.TryGetValue(key, out int value))
                MGEncryptedData.SetInt(key, value);
        }
    }
}
