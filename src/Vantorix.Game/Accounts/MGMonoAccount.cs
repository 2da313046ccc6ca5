using System.Globalization;

namespace Vantorix.Game;

/// <summary>The account that this player has signed in with: under its id the servers keep everything, on whatever device.</summary>
public sealed partial class MGMonoAccount : Singleton<MGMonoAccount>
{
    const string Ending = "_202304030";

    /// <summary>Empty for who has not signed in.</summary>
    public static string socialId
    {
        get => MGEncryptedData.GetString("monoSocialId" + Ending);
        private set => MGEncryptedData.SetString("monoSocialId" + Ending, value);
    }

    public static string socialName
    {
        get => MGEncryptedData.GetString("monoSocialName" + Ending);
        private set => MGEncryptedData.SetString("monoSocialName" + Ending, value);
    }

    public static string numId
    {
        get => MGEncryptedData.GetString("monoCurrentNumId" + Ending, "0");
        private set => MGEncryptedData.SetString("monoCurrentNumId" + Ending, value);
    }

    public static bool IsSignedIn => socialId != "";

    /// <summary>The id of who played here before he signed in: in a folder that came from another machine it is that one's.</summary>
    static string Guest
    {
        get => MGEncryptedData.GetString("monoGuest" + Ending);
        set => MGEncryptedData.SetString("monoGuest" + Ending, value);
    }

    /// <summary>No name is as short.</summary>
    internal const string Nobody = "-";

    /// <summary>
    /// Who comes back here without his password: him whose proof was not taken any more, nobody after a sign-out, else whoever was
    /// signed in. Another server may know this device as somebody else's still, and would let whoever plays now into that account.
    /// </summary>
    internal static string Awaited
    {
        get => Prefs.GetString("AwaitedAccount");
        set => Prefs.SetString("AwaitedAccount", value);
    }

    /// <summary>The last sign-in made the account. Who mistyped its name wonders otherwise where the progress is.</summary>
    public static bool IsNew { get; private set; }

    /// <summary>Until the servers have said whether this device may come back.</summary>
    (string? Id, string Name) lost;

    protected override void Wake()
    {
        SetInstance(this);
        GameObject.Persist();
    }

    /// <summary>What <see cref="SignIn"/> tells of a name that nobody has.</summary>
    public const string NobodyYet = "account_nobody_yet";

    /// <summary>Tells the text key of what went wrong. None when all went well, and when the player has to choose between two games first.</summary>
    /// <param name="makes">An account of a name that nobody has yet is made.</param>
    public void SignIn(string account, string password, Action<string?> done, bool makes = true) => SyncGameManager.Instance.SaveData((_, isSafe) =>
    {
        // What this device has come to must be safe before another account's progress takes its place.
        if (isSafe)
            Link(account, password, makes, done);
        else
            done(SyncGameManager.IsSettling ? null : "mna_login_failed_network");
    }, SendSaveReason.NONE);

    void Link(string account, string password, bool makes, Action<string?> done) =>
        GameObject.GetOrAdd<MGMonoAccount_LinkBehaviour>().Link(account, password, makes, reply =>
        {
            if (reply is { status: ReplyStatus.Ok })
            {
                // What this device has can be fetched again, unless it belongs to an account that this server does not know.
                bool isSafe = !(IsSignedIn && reply.isStranger);
                Take(reply);
                // Nobody waits for the answer: where it comes too late, the player is asked which game goes on.
                MGEncryptedData.ValidateEncryptionStatus(reply.lId, (_, isMarked) =>
                {
                    if (isMarked && isSafe)
                        SyncGameManager.GiveWay(reply.lId);
                }, retries: 3);
                AnalysticManager.Instance.LoginAccountType(AccountType.Google);
            }
            done(reply switch
            {
                null => "mna_login_failed_network",
                { status: ReplyStatus.Ok } => null,
                { status: MGMonoAccount_LinkResponse.InvalidToken } => "account_wrong_password",
                { status: MGMonoAccount_LinkResponse.NobodyYet } => NobodyYet,
                _ => "mna_login_failed_server",
            });
        });

    /// <summary>
    /// The progress stays with the account, and this device begins as the guest that it was before. Tells the text key of
    /// what went wrong, or none when the player has to choose between two games first; else the game has ended.
    /// </summary>
    public void SignOut(Action<string?> failed) => SyncGameManager.Instance.SaveData((_, isSafe) =>
    {
        if (isSafe)
            GameObject.GetOrAdd<MGMonoAccount_ChangeLinkedStateBehaviour>().Leave(problem => Leave(problem, failed));
        else
            failed(SyncGameManager.IsSettling ? null : "mna_login_failed_network");
    }, SendSaveReason.Manual);

    static void Leave(string? problem, Action<string?> failed)
    {
        if (problem != null)
            failed(problem);
        else if (SyncGameManager.IsSafe)
        {
            Awaited = Nobody;
            SyncGameManager.LeaveProgress(Guest);
        }
        else
        {
            Instance.SignOut(failed);
        }
    }

    /// <summary>The servers do not take this device's proof any more: the account is gone, or has seen too many others since.</summary>
    internal void Lose()
    {
        lost = (socialId, Awaited = socialName);
        (socialId, socialName, numId) = ("", "", "0");
        // Whatever happens now, the guest of before is not written over.
        SyncUtils.SaveVersionByID(SyncUtils.GetDeviceId(), 0);
        Become(SyncUtils.GetDeviceId());
    }

    /// <summary>What lies here belongs to the guest of before from now on, who may have come from another machine.</summary>
    void StayGuest()
    {
        if (SyncGameManager.ProofOf(Guest).Length > 0)
            Become(Guest);
        SyncGameManager.Instance.MeetAccount(SyncGameManager.GetCurrentOrDeviceId(), takesItsProgress: false);
        DialogConfirm.Instance.Show(Say("account_gone", Text.Escape(lost.Name)));
        lost = default;
    }

    static void Become(string id, bool isSame = false)
    {
        MGEncryptedData.SetCurrentId(id);
        string before = GAMESTATE.user_id;
        GAMESTATE.user_id = id;
        DataStorage.ChangePlayer(before, isSame);
        if (SocketManager.hasInstance)
            SocketManager.Instance.IntroduceAgain();
    }

    /// <summary>A device that had signed in before its folder was deleted finds its account again.</summary>
    /// <param name="then">Hears whether the server has answered.</param>
    public void Return(Action<bool> then)
    {
        if (IsSignedIn || Awaited == Nobody)
            then(true);
        else
            GameObject.GetOrAdd<MGMonoAccount_RenewBehaviour>().Request(reply =>
            {
                if (Awaited != "" && reply is { status: ReplyStatus.Ok } && AccountProof.NameOf(Awaited) != AccountProof.NameOf(reply.n))
                    Awaited = Nobody;
                if (!IsSignedIn && Awaited != Nobody && reply is { status: ReplyStatus.Ok, pw.Length: > 0 })
                    Take(reply);
                else if (reply != null && lost.Id != null)
                    StayGuest();
                then(reply != null);
            });
    }

    /// <summary>From here on this device speaks for the account, and its progress meets the account's.</summary>
    void Take(MGMonoAccount_LinkResponse reply)
    {
        bool isBack = reply.lId == lost.Id || reply.lId == socialId, hadOther = IsSignedIn;
        if (!isBack && !hadOther)
            Guest = SyncGameManager.GetCurrentOrDeviceId();
        // It lives on, with its progress and its talks.
        bool leavesAccount = hadOther && !reply.isStranger;
        (IsNew, Awaited) = (reply.fl, "");
        (socialId, socialName, numId) = (reply.lId, reply.n, reply.nId.ToString(CultureInfo.InvariantCulture));
        Become(reply.lId, isSame: IsNew && !leavesAccount);
        // Who has no name of his own yet has the account's.
        SyncDataUtil.SetNameUser(SyncDataUtil.GetNameUser(""));
        if (IsNew)
            Avatars.Own = Avatars.OwnOrAny;
        if (reply.pw != "")
            SyncUtils.SetPassword(reply.pw);
        MGEncryptedData.InitLastVersion(reply.lId);
        MGEncryptedData.Save(checkLimit: false);
        lost = default;
        if (!isBack)
            SyncGameManager.Instance.MeetAccount(reply.lId, takesItsProgress: leavesAccount);
    }
}
