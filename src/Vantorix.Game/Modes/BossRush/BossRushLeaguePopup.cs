namespace Vantorix.Game;

/// <summary>The table of the player's league of ten, with promotions and relegations.</summary>
public sealed class BossRushLeaguePopup : SingletonPopup<BossRushLeaguePopup>
{
    public Text LeagueText = null!;
    public Text SeasonEndText = null!;
    public Image LeagueImage = null!;
    public BossRushLeagueRow[] Rows = [];
    public Button CloseButton = null!;
    public Button AwardsButton = null!;

    public void Show()
    {
        int league = Math.Clamp(ServerAnnouncements.BossRushSeason.League, 1, BossRushRules.LeagueCount);
        CloseButton.Clicked.SetOnlyListener(Hide);
        AwardsButton.Clicked.SetOnlyListener(static () => BossRushAwardsPopup.Instance.ShowCurrentSeason());
        LeagueText.Value = Localize(BossRushLobbyPopup.GetLeagueNameKey(league));
        LeagueImage.Sprite = BossRushLobbyPopup.GetLeagueIcon(league);
        for (int i = 0; i < Rows.Length; i++)
        {
            BossRushScore? player = BossRushState.LeagueTable.ElementAtOrDefault(i);
            Rows[i].GameObject.SetActive(player != null);
            if (player == null)
                continue;
            int place = i + 1;
            int nextLeague = BossRushRules.GetNextLeague(league, place);
            Rows[i].ShowPlayer(place, player, place == BossRushState.PlayerPlace, nextLeague - league);
        }
        ShowOnTop();
    }

    protected override void Update()
    {
        TimeSpan left = ServerAnnouncements.BossRushSeason.TimeLeft;
        string time = Localize("boss_rush_ends", EventTime.FormatTimeLeft(left));
        if (SeasonEndText.Value != time)
            SeasonEndText.Value = time;
        // The next season has other leagues, so this closes together with the lobby.
        if (left <= TimeSpan.Zero)
            Hide();
    }
}

/// <summary>A row of the league table.</summary>
public sealed class BossRushLeagueRow : Component
{
    public Image Background = null!;
    public Image AvatarImage = null!;
    public Image FlagImage = null!;
    public Image MedalImage = null!;
    public Text PlaceText = null!;
    public Text NameText = null!;
    public Text PointsText = null!;
    public GameObject PromotionMark = null!;
    public GameObject RelegationMark = null!;

    /// <param name="isOwn">Whether this is the player who is looking at the table.</param>
    /// <param name="leagueChange">1 if the place leads to a higher league, -1 to a lower one, otherwise 0.</param>
    public void ShowPlayer(int place, BossRushScore player, bool isOwn, int leagueChange)
    {
        RankingPlace.Show(place, MedalImage, PlaceText);
        Background.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        AvatarImage.Sprite = Avatars.GetPicture(player.Avatar);
        Countries.ShowFlag(FlagImage, player.CountryCode);
        this.OpenOnClick(player.PlayerId);
        NameText.Value = Text.Escape(player.Name);
        NameText.Color = isOwn ? Color.FromHex("#FFE08A") : Color.White;
        PointsText.Value = FormatNumber(player.Points);
        PromotionMark.SetActive(leagueChange > 0);
        RelegationMark.SetActive(leagueChange < 0);
    }
}
