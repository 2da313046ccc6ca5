using System.Collections;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Sends the requests with which every run starts. They load the operator's settings, and save the player's progress
/// and public profile. If a feature needs another request, add it to <see cref="SendAll"/>.
/// </summary>
public sealed partial class StartupRequests : PersistentSingleton<StartupRequests>
{
    static readonly JsonSerializerOptions JsonFormat = new() { IncludeFields = true };

    /// <summary>The public profile that the server last received, as JSON.</summary>
    static string sentProfile = "";

    static StartupRequests() =>
        World.OnReset(static () =>
        {
            ServerAnnouncements.FeatureSwitches = new();
            ServerAnnouncements.OperatorOffers = new();
            ServerAnnouncements.GuidePages = [];
            sentProfile = "";
        });

    protected override void Start()
    {
        PlayerSession.OwnProfile = OwnProfile.Create();
        PlayerSession.PlayerId = PlayerSession.OwnProfile.Id;
        if (ServerLink.IsOpen)
            SendAll();
    }

    public void SendAll()
    {
        StartRoutine(RequestSettingsWhenConnected());
        NewsCardManager.Instance.LoadIfOutdated();
        ProgressSync.Instance.SyncUntilAccepted(() =>
        {
            SendProfile();
            Invitation.ToGame.UpdateIfIssued();
            if (!BattleManager.IsPlaying)
                ProfileChangeLog.Instance.LogProfileSnapshot(PlayerSession.OwnProfile, tryUpload: false);
        });
        RemoteSettings.Instance.RequestOperatorValues(ApplyRemoteSettings);
    }

    /// <summary>
    /// Waits for the server, however late it starts, because without the feature switches the world boss stays hidden.
    /// </summary>
    IEnumerator RequestSettingsWhenConnected()
    {
        yield return Wait.Until(static () => ServerLink.IsUp);
        RequestOperatorSettings();
        ProfileChangeLog.Instance.DownloadSettings();
    }

    /// <summary>Sends the player's public profile, which others see on leaderboards and on the player's card.</summary>
    public void SendProfile()
    {
        if (!ServerLink.IsOpen)
            return;
        PlayerSession.OwnProfile = OwnProfile.Create();
        AnalyticsManager.Instance.PlayerProperties.SetOwnedShips(PlayerSession.OwnProfile.ShipLookDigits);
        LeaderboardRequests.SendOwnProfile(PlayerSession.OwnProfile);
    }

    /// <summary>
    /// Sends the public profile again if it has changed. The server must accept this device's save first: if the player
    /// has continued elsewhere, the profile here is outdated.
    /// </summary>
    public static void SendProfileIfChanged()
    {
        string profile = JsonSerializer.Serialize(OwnProfile.Create(), JsonFormat);
        if (!HasInstance || profile == sentProfile)
            return;
        ProgressSync.Instance.SaveNow(
            (_, isAccepted) =>
            {
                if (!isAccepted || !HasInstance)
                    return;
                sentProfile = profile;
                Instance.SendProfile();
            },
            SaveUploadReason.CheckSync
        );
    }

    /// <summary>
    /// Applies the remote settings. They arrive in two responses, in any order, and each of them calls this.
    /// </summary>
    internal static void ApplyRemoteSettings()
    {
        RemoteSettings remote = RemoteSettings.Instance;
        ServerAnnouncements.ShouldAdaptToPlayerSkill = remote.GetBool(
            RemoteSettingKey.is_change_level_of_defficult_new
        );
        string difficultyJson = remote.GetString(RemoteSettingKey.data_config_level_of_defficult);
        if (Parse<CampaignDifficultySettings>(difficultyJson) is { LevelRanges.Count: > 0 } difficulty)
            ServerAnnouncements.DifficultySettings = difficulty;
        // A running battle keeps the rules that it started with.
        if (!BattleManager.IsPlaying)
            OperatorSettings.ReadRemoteSettings();
        RefreshHome();
    }

    /// <summary>Updates the home screen, which may be open before the responses arrive.</summary>
    static void RefreshHome()
    {
        if (HomeScreen.HasInstance)
            HomeScreen.Instance.RefreshEntries();
    }

    static T? Parse<T>(string? text)
        where T : class
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<T>(text, JsonFormat);
        }
        catch (JsonException error)
        {
            Log.Error($"Cannot read {typeof(T).Name} from the server: {error.Message}");
            return null;
        }
    }
}
