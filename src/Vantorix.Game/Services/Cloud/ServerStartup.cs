using System.Collections;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// What every run asks of the servers once it has begun: switches, tunable values, and the boards' record of this
/// player. A feature with a question of its own adds it to <see cref="AskServer"/>.
/// </summary>
public sealed partial class ServerStartup : TSingleton<ServerStartup>
{
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    static ServerStartup() => World.OnReset(static () => (GAMESTATE.Control, GAMESTATE.OperatorOffers, GAMESTATE.Guides, told) = (new(), new(), [], ""));

    protected override void Start()
    {
        GAMESTATE.Us = OwnCard.Read();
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
            SendCard();
            Invitation.ToGame.AskIfGiven();
            if (!GameManager.isPlaying)
                UpdateProfileBehaviour.instance.OnSyncProfile(GAMESTATE.Us, tryUpload: false);
        });
        RemoteConfigManager.Instance.InitRemoteConfig(0, TakeRemoteValues);
    }

    /// <summary>However late the server comes: without its word its boss stays away.</summary>
    IEnumerator ReadSettings()
    {
        yield return Wait.Until(static () => ServerLink.IsUp);
        GetControl();
        UpdateProfileBehaviour.instance.DownloadConfig();
    }

    public void SendCard()
    {
        if (ServerLink.IsOpen)
            GameRequests.mUpdateLeaderboard.RequestLeaderBoardGlobal(GetDataUser());
    }

    /// <summary>As the server last heard of the player.</summary>
    static string told = "";

    /// <summary>
    /// The start has sent the first one. What he has reached or chosen since counts on the boards, and his friends see it. Only a device speaks
    /// whose progress the server takes: one that was left open while he played on elsewhere would take him down again.
    /// </summary>
    public static void SendCardAgain()
    {
        string card = JsonSerializer.Serialize(OwnCard.Read(), Format);
        if (!hasInstance || card == told)
            return;
        SyncGameManager.Instance.SaveData((_, isTaken) =>
        {
            if (!isTaken || !hasInstance)
                return;
            told = card;
            Instance.SendCard();
        }, SendSaveReason.CheckSync);
    }

    /// <summary>The player as the boards show him, as he is now.</summary>
    public UserScore GetDataUser()
    {
        GAMESTATE.Us = OwnCard.Read();
        UserScore score = GameRequests.ConvertToUserScore(GAMESTATE.Us);
        score.uf = GameContext.Instance.UserFootprint;
        AnalyticsManager.Instance.SetListSpaceShipProperties(score.listSpaceShip);
        return score;
    }

    /// <summary>Two answers bring them, and either may be the later one.</summary>
    internal static void TakeRemoteValues()
    {
        RemoteConfigManager remote = RemoteConfigManager.Instance;
        GAMESTATE.isChangeLevelOfDifficulty = remote.GetBoolValue(RemoteConfigKey.is_change_level_of_defficult_new);
        if (Parse<PackDataConfig>(remote.GetStringValue(RemoteConfigKey.data_config_level_of_defficult)) is { PackData.Count: > 0 } difficulty)
            GAMESTATE.dataConfig = difficulty;
        // A battle ends by the rules that it began with.
        if (!GameManager.isPlaying)
            ItemManager.TakeRemoteValues();
        ShowAtHome();
    }

    /// <summary>The home screen stands already when the answers come.</summary>
    static void ShowAtHome()
    {
        if (HomeController.instanceExists)
            HomeController.Instance.ShowWays();
    }

    static T? Parse<T>(string? text) where T : class
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<T>(text, Format);
        }
        catch (JsonException error)
        {
            Log.Error($"{typeof(T).Name} could not be read: {error.Message}");
            return null;
        }
    }
}
