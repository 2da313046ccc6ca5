namespace Vantorix.Game;

/// <summary>The account that this player has signed in with: under its id the servers keep everything, on whatever device.</summary>
public sealed class MGMonoAccount : Singleton<MGMonoAccount>
{
    /// <summary>Empty for who has not signed in.</summary>
    public static string socialId => WhoPlays.Account;

    public static string socialName => WhoPlays.AccountName;

    public static bool IsSignedIn => socialId != "";

    /// <summary>The last sign-in made the account. Who mistyped its name wonders otherwise where the progress is.</summary>
    public static bool IsNew { get; private set; }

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

    void Link(string account, string password, bool makes, Action<string?> done)
    {
        // The answer may be lost. What he has made is his all the same; into another account nobody gets without its password.
        string awaited = WhoPlays.Await(makes ? account : WhoPlays.Nobody);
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
                        WhoPlays.GiveWay(reply.lId);
                }, retries: 3);
                AnalyticsManager.Instance.LoginAccountType(AccountType.Google);
            }
            else if (reply != null)
            {
                WhoPlays.Await(awaited);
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
    }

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
            SyncGameManager.BeginAs(WhoPlays.SignOut);
        else
            Instance.SignOut(failed);
    }

    internal void Lose() => WhoPlays.Refuse();

    /// <summary>A device that had signed in before its folder was deleted finds its account again, and so does who was refused. If it is gone, he plays on as a guest.</summary>
    /// <param name="then">Hears whether the server has answered.</param>
    public void Return(Action<bool> then)
    {
        if (WhoPlays.IsKnown)
            then(true);
        else
            GameObject.GetOrAdd<MGMonoAccount_RenewBehaviour>().Request(reply =>
            {
                if (!WhoPlays.IsKnown && reply is { status: ReplyStatus.Ok, pw.Length: > 0 } && WhoPlays.MayReturn(reply.n))
                    Take(reply);
                else if (reply != null && WhoPlays.StayGuest() is { } lost)
                    DialogConfirm.Instance.Show(Say("account_gone", Text.Escape(lost)));
                then(reply != null);
            });
    }

    /// <summary>From here on this device speaks for the account, and its progress meets the account's.</summary>
    void Take(MGMonoAccount_LinkResponse reply)
    {
        IsNew = reply.fl;
        WhoPlays.Enter(reply);
        // Who has no name of his own yet has the account's.
        SyncDataUtil.SetNameUser(SyncDataUtil.GetNameUser(""));
        if (IsNew)
            Avatars.Own = Avatars.OwnOrAny;
        MGEncryptedData.InitLastVersion(reply.lId);
        // At once, for the game may end before anybody can show it. He may have made the account long ago, and only hears of it now.
        if (IsNew)
            EarnedBefore.Add(FirstAccount.Claim());
        MGEncryptedData.Save(checkLimit: false);
    }
}
