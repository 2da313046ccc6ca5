using System.Globalization;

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
        int league = Math.Clamp(GameState.CurrentBossRushSeason.League, 1, BossRushRules.LeagueCount);
        CloseButton.OnClick.SetOnlyListener(Hide);
        AwardsButton.OnClick.SetOnlyListener(static () => BossRushAwardsPopup.Instance.Show(isClaim: false));
        LeagueText.Value = Localize(BossRushLobbyPopup.LeagueName(league));
        LeagueImage.Sprite = BossRushLobbyPopup.LeagueIcon(league);
        for (int i = 0; i < Rows.Length; i++)
        {
            BossRushScore? player = RushState.LeagueTable.ElementAtOrDefault(i);
            Rows[i].GameObject.SetActive(player != null);
            if (player != null)
                Rows[i]
                    .ShowPlayer(
                        i + 1,
                        player,
                        RushState.PlayerPlace == i + 1,
                        BossRushRules.LeagueAfter(league, i + 1) - league
                    );
        }
        ShowOnTop();
    }

    protected override void Update()
    {
        TimeSpan left = GameState.CurrentBossRushSeason.TimeLeft;
        string time = Localize("rush_ends", EventTime.FormatTimeLeft(left));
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

    public void ShowPlayer(int place, BossRushScore data, bool isPlayer, int move)
    {
        Background.Sprite = Sprite.Load(isPlayer ? "ui/panel-card-selected" : "ui/panel-card");
        MedalImage.GameObject.SetActive(place <= 3);
        if (place <= 3)
            MedalImage.Sprite = Sprite.Load("icons/rank-" + place);
        PlaceText.Value = place <= 3 ? "" : place.ToString(CultureInfo.InvariantCulture);
        AvatarImage.Sprite = Avatars.PictureOf(data.Avatar);
        Countries.ShowFlag(FlagImage, data.CountryCode);
        this.OpenOnTap(data.PlayerId);
        NameText.Value = Text.Escape(data.Name);
        NameText.Color = isPlayer ? Color.FromHex("#FFE08A") : Color.White;
        PointsText.Value = Number(data.Points);
        PromotionMark.SetActive(move > 0);
        RelegationMark.SetActive(move < 0);
    }
}
