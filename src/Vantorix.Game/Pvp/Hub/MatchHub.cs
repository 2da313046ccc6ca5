namespace Vantorix.Game;

/// <summary>
/// The hub for matches: lists all competitive modes, and is where the player returns to after a match. When a season
/// has ended, its result opens here by itself.
/// </summary>
public sealed class MatchHub : Component
{
    /// <summary>The scene of this screen. Its template is data/Scenes/MatchHub.xml.</summary>
    public const string Scene = "MatchHub";
    internal const string WelcomeKey = "FirstEnergyPVP";

    const float RefreshInterval = 0.5f;
    const float SeasonCheckInterval = 4;

    public Transform WideTileParent = null!;
    public Transform TileParent = null!;
    public Transform SmallButtonParent = null!;
    public MatchStanding Standing = null!;

    readonly List<MatchEntryButton> buttons = [];

    /// <summary>
    /// Whether the last match was arranged in the public chat. The chat then opens again, so that the player can find
    /// the next opponent there.
    /// </summary>
    internal static bool ShouldOpenChat;

    static MatchHub() => World.OnReset(static () => ShouldOpenChat = false);

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        CreateButtons();
        if (ShouldOpenChat)
            ChatPopup.ShowLastPublicTab();
        ShouldOpenChat = false;
        GrantWelcomeRewards();
        SeasonResultNotice.Request();
        CallRepeatedly(
            SeasonResultNotice.RequestIfSeasonIsOver,
            SeasonCheckInterval,
            SeasonCheckInterval,
            unscaled: true
        );
        CallRepeatedly(nameof(Refresh), 0, RefreshInterval, unscaled: true);
        if (NextScreen.ShouldOpenSurvival)
            MatchEntries.Survival.OpenIfAllowed();
        NextScreen.ShouldOpenSurvival = false;
    }

    void CreateButtons()
    {
        foreach (MatchEntry entry in MatchEntries.All)
        {
            (string template, Transform parent) = entry.Slot switch
            {
                MatchHubSlot.WideTile => ("UI/MatchTileWide", WideTileParent),
                MatchHubSlot.Tile => ("UI/MatchTile", TileParent),
                _ => ("UI/MatchHubBottomButton", SmallButtonParent),
            };
            buttons.Add(MatchEntryButton.Create(entry, template, parent));
            // Most other modes open after the first match, so this button pulses until then.
            if (entry == MatchEntries.Duel && !MatchRecords.HasPlayed)
                buttons[^1].GameObject.Add<Pulsing>().MaxScale = 0.012f;
        }
    }

    /// <summary>
    /// Grants energy for the first two matches, and the reward for the first match of the day. A player whom a friend
    /// invited before the first visit here gets both in one list.
    /// </summary>
    static void GrantWelcomeRewards()
    {
        const int Energy = 20;
        RewardList? dailyRewards = DailyMatchRewards.ClaimFirstMatchTicket();
        if (SaveData.GetInt(WelcomeKey) == 0)
        {
            SaveData.SetInt(WelcomeKey, 1);
            RewardList welcomeRewards = new RewardList().Grant(RewardType.Energy, Energy, TransactionSource.PvP);
            welcomeRewards.AppendAll(dailyRewards);
            RewardPopup.Instance.Show(welcomeRewards, Localize("match_first_energy"));
        }
        else if (dailyRewards != null)
        {
            RewardPopup.Instance.Show(dailyRewards, Localize("match_today_first_match"));
        }
    }

    void Refresh()
    {
        SpecialMatchSchedule.RequestIfOutdated();
        buttons.ForEach(static button => button.Show());
        int points = ProtectedData.Get(SaveKeys.PvpPoints);
        if (points != Standing.ShownPoints)
            Standing.Show(points);
        SeasonResultNotice.ShowIfScreenIsFree();
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }
}
