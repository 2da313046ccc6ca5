namespace Vantorix.Tests;

/// <summary>
/// Plays on several devices in turn. Each is a folder for saved games, and the game runs on the one that was started
/// last.
/// </summary>
static class TestDevice
{
    /// <summary>Starts the game without a server.</summary>
    /// <param name="migrate">What a new version changes when it starts.</param>
    public static void Open(string folder, Action? migrate = null)
    {
        World.Reset();
        SavedValues.Folder = folder;
        CurrentPlayer.ReplacementDeviceId = "";
        SaveData.OpenWithoutBoot();
        PossessionsDigest.ReadLast();
        // Among other things, this grants the first ships.
        SessionStart.RefreshCachedValues();
        migrate?.Invoke();
        PossessionsDigest.KeepLast();
    }

    /// <summary>
    /// Starts the game, and runs it until it is in sync with the server, or the player has to choose between two saves.
    /// </summary>
    public static void Start(string folder, TestServer server)
    {
        Open(folder);
        server.Connect();
        bool isSettled = false;
        ProgressSync.Instance.SyncUntilAccepted(() => isSettled = true);
        TestServer.RunUntil(() => ProgressSync.IsChoosingOrEnding || isSettled && !ProgressSync.Instance.IsBusy);
    }

    /// <summary>Plays until the given progress, and saves it on the device and on the server.</summary>
    public static void SaveProgress(int level, int crystals)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        ProtectedData.Set(SaveKeys.Crystals, crystals);
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.Win);
        TestServer.RunUntil(static () => !ProgressSync.Instance.IsBusy);
        SaveData.WriteBeforeQuit();
    }

    /// <summary>Signs in to an account, which is created if there is none with this name.</summary>
    public static void SignIn(string name, string password = "open sesame") =>
        Assert.Null(TrySignIn(name, password, mayCreate: true));

    /// <summary>Returns the key of the text that tells why the player cannot sign in, or null.</summary>
    public static string? TrySignIn(string name, string password, bool mayCreate = false)
    {
        string? problem = "none";
        PlayerAccount.Instance.SignIn(name, password, result => problem = result, mayCreate);
        TestServer.RunUntil(() => problem != "none" && !ProgressSync.Instance.IsBusy);
        return problem;
    }

    /// <summary>Signs out, which ends the game.</summary>
    public static void SignOut() => Assert.Null(TrySignOut());

    /// <summary>Returns the key of the text that tells why the player cannot sign out, or null.</summary>
    public static string? TrySignOut()
    {
        string? problem = null;
        PlayerAccount.Instance.SignOut(text => problem = text);
        TestServer.RunUntil(() => World.IsQuitting || problem != null);
        return problem;
    }

    /// <summary>Deletes the account, or the guest. The player then has to restart the game.</summary>
    public static void DeleteAccount()
    {
        AccountRequests.DeletePlayer();
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
    }

    /// <summary>Gives the device a new id, and with it a new guest, which ends the game.</summary>
    public static void ChangeDeviceId()
    {
        CurrentPlayer.ConfirmAndBecomeNewPlayer();
        ConfirmPopup.Instance.ClickYes();
        TestServer.RunUntil(static () => World.IsQuitting);
    }

    /// <summary>Answers the question which save to continue, if the player is asked at all.</summary>
    /// <param name="ofServer">Whether to continue the one on the server. The choice has to be confirmed.</param>
    public static void ChooseSave(bool ofServer)
    {
        for (int press = 0; press < 2 && SavedGamePopup.HasInstance; press++)
        {
            if (ofServer)
                SavedGamePopup.Instance.ClickRestore();
            else
                SavedGamePopup.Instance.ClickKeep();
        }
        TestServer.RunUntil(static () => !SavedGamePopup.HasInstance && !ProgressSync.Instance.IsBusy);
    }

    /// <summary>Writes a private message. The server deletes it after delivery, so the chat exists only here.</summary>
    public static void WriteTo(string friend)
    {
        SocialData
            .GetOrBeginChat(new(friend, friend, 1))
            .Add(new(SocialProtocol.PrivateMessage, "Hello", friend, 1, "", 0));
        SocialData.SaveChats();
        SaveData.WriteBeforeQuit();
    }

    /// <summary>The players with whom the current one has private chats, separated by spaces.</summary>
    public static string Friends => string.Join(' ', SocialData.Chats.Select(static chat => chat.Partner.Id));
}
