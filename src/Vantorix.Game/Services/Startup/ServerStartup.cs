using System.Collections;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Sends the requests that every run starts with: feature switches, remote settings and the player's leaderboard entry.
/// A feature with a request of its own adds it to <see cref="AskServer"/>.
/// </summary>
public sealed partial class ServerStartup : PersistentSingleton<ServerStartup>
{
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    static ServerStartup() =>
        World.OnReset(static () =>
        {
            GAMESTATE.Control = new();
            GAMESTATE.OperatorOffers = new();
            GAMESTATE.Guides = [];
            sentProfile = "";
        });

    protected override void Start()
    {
        GAMESTATE.Us = OwnProfile.Create();
        GAMESTATE.user_id = GAMESTATE.Us.k;
        if (ServerLink.IsOpen)
            AskServer();
    }

    public void AskServer()
    {
        StartRoutine(ReadSettings());
        NewsCardManager.Instance.Preload();
        SyncGameManager.Instance.CheckSync(() =>
        {
            SendProfile();
            Invitation.ToGame.UpdateIfIssued();
            if (!GameManager.isPlaying)
                UpdateProfileBehaviour.instance.OnSyncProfile(GAMESTATE.Us, tryUpload: false);
        });
        RemoteConfigManager.Instance.InitRemoteConfig(0, ApplyRemoteConfig);
    }

    /// <summary>
    /// Waits for the server, however late it starts, because the world boss stays hidden without its settings.
    /// </summary>
    IEnumerator ReadSettings()
    {
        yield return Wait.Until(static () => ServerLink.IsUp);
        GetControl();
        UpdateProfileBehaviour.instance.DownloadConfig();
    }

    public void SendProfile()
    {
        if (ServerLink.IsOpen)
            GameRequests.mUpdateLeaderboard.RequestLeaderBoardGlobal(GetDataUser());
    }

    /// <summary>The public profile that the server last received, as JSON.</summary>
    static string sentProfile = "";

    /// <summary>
    /// Sends the public profile again if it has changed, for leaderboards and friends. The server must accept this
    /// device's save first: if the player has continued elsewhere, the profile here is outdated.
    /// </summary>
    public static void SendProfileIfChanged()
    {
        string profile = JsonSerializer.Serialize(OwnProfile.Create(), Format);
        if (!hasInstance || profile == sentProfile)
            return;
        SyncGameManager.Instance.SaveData(
            (_, isAccepted) =>
            {
                if (!isAccepted || !hasInstance)
                    return;
                sentProfile = profile;
                Instance.SendProfile();
            },
            SendSaveReason.CheckSync
        );
    }

    /// <summary>Returns the player's current leaderboard entry.</summary>
    public UserScore GetDataUser()
    {
        GAMESTATE.Us = OwnProfile.Create();
        UserScore score = GameRequests.ConvertToUserScore(GAMESTATE.Us);
        score.uf = GameContext.Instance.UserFootprint;
        AnalyticsManager.Instance.SetListSpaceShipProperties(score.listSpaceShip);
        return score;
    }

    /// <summary>
    /// Applies the remote settings. They arrive in two responses, in any order, and each of them calls this.
    /// </summary>
    internal static void ApplyRemoteConfig()
    {
        RemoteConfigManager remote = RemoteConfigManager.Instance;
        GAMESTATE.isChangeLevelOfDifficulty = remote.GetBoolValue(RemoteConfigKey.is_change_level_of_defficult_new);
        if (
            Parse<PackDataConfig>(remote.GetStringValue(RemoteConfigKey.data_config_level_of_defficult)) is
            { PackData.Count: > 0 } difficulty
        )
            GAMESTATE.dataConfig = difficulty;
        // A running battle keeps the rules that it started with.
        if (!GameManager.isPlaying)
            ItemManager.ApplyRemoteConfig();
        RefreshHome();
    }

    /// <summary>Updates the home screen, which may be open before the responses arrive.</summary>
    static void RefreshHome()
    {
        if (HomeController.instanceExists)
            HomeController.Instance.RefreshEntries();
    }

    static T? Parse<T>(string? text)
        where T : class
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<T>(text, Format);
        }
        catch (JsonException error)
        {
            Log.Error($"Cannot read {typeof(T).Name} from the server: {error.Message}");
            return null;
        }
    }
}
