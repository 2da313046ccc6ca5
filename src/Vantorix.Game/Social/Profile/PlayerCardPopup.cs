using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The card of a player: name, ship, progress and collection. On the player's own card, name, ship and wings can be
/// changed. On the card of somebody else, there are buttons to follow, write to or challenge that player.
/// </summary>
public sealed partial class PlayerCardPopup : SingletonPopup<PlayerCardPopup>
{
    public Image AvatarImage = null!;
    public Image AvatarFrameImage = null!;
    public Image VipImage = null!;
    public Image CountryImage = null!;
    public Image ClanEmblemImage = null!;
    public Image WingsImage = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text ClanNameText = null!;
    public Text PlayerTitleText = null!;
    public Text GlobalRankText = null!;
    public Text CountryRankText = null!;
    public Text ShipNameText = null!;
    public Text WingsNameText = null!;
    public Text CombatPowerText = null!;
    public Text CampaignLevelText = null!;
    public Text CampaignStarsText = null!;
    public Text EndlessWaveText = null!;
    public Text MatchPointsText = null!;
    public Text WinRateText = null!;
    public Text BossRushLevelText = null!;
    public Text TalentLevelsText = null!;
    public WorldObjectSlot ShipShowcase = null!;
    public GameObject[] EvolveStageIcons = [];
    public GameObject Shelves = null!;
    public GameObject ShareButton = null!;
    public GameObject ReportButton = null!;
    public GameObject MailButton = null!;
    public GameObject Subscriptions = null!;
    public Button ChangeNameButton = null!;
    public Button AccountButton = null!;
    public Button FollowToggleButton = null!;
    public Button WriteButton = null!;
    public Button MatchButton = null!;
    public Button UseWingsInMatchesButton = null!;
    public Text UseWingsInMatchesText = null!;

    const int HighestVipIcon = 12;

    /// <summary>The player whom the card shows.</summary>
    PlayerProfile user = new();
    bool isOwnCard;

    /// <summary>A title given by the server's operator. Most players have none.</summary>
    string operatorTitle = "";

    /// <summary>
    /// Whether the card may open other screens. It must not lead the player away from a race, which can start at any
    /// moment.
    /// </summary>
    static bool MayOpenScreens => Scenes.ActiveName is not (SurvivalRace.LobbyScene or SurvivalRace.WaitingRoomScene);

    static bool AreMatchesUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= GameState.PvpUnlockLevel;

    FriendInfo SocialUser => new(user.Id, user.Name, user.Avatar);

    protected override void Start() => SocialConnection.Instance.FollowedPlayersChanged.Add(ShowFollow);

    protected override void OnDestroy()
    {
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FollowedPlayersChanged.Remove(ShowFollow);
        base.OnDestroy();
    }

    public void Show(PlayerProfile player, Sprite? avatar, bool isOwnCard, string globalPlace, string countryPlace)
    {
        user = player;
        this.isOwnCard = isOwnCard;
        operatorTitle = TitleOf(user);
        AvatarImage.Sprite = avatar;
        GlobalRankText.Value = RankText(globalPlace);
        CountryRankText.Value = RankText(countryPlace);
        BuildShelves();
        ShowIdentity();
        ShowStats();
        ShowShip();
        FillShelves();
        SetUpButtons();
        ShowOnTop();
        if (isOwnCard)
            RequestOwnRanksAndTitle();
    }

    /// <summary>Called when the player comes back from a screen that the card has opened.</summary>
    void ShowAgain() =>
        Instance.Show(
            isOwnCard ? OwnProfile.Create() : user,
            AvatarImage.Sprite,
            isOwnCard,
            GlobalRankText.Value,
            CountryRankText.Value
        );

    /// <summary>Returns a dash for a player who is not on the leaderboard yet.</summary>
    static string RankText(string place) => place is "" or "--" or "0" ? "–" : place;

    static string TitleOf(PlayerProfile player) => player.HasTitle ? Text.Escape(player.Title) : "";

    /// <summary>Requests the player's own ranks and title. Only the server knows them.</summary>
    void RequestOwnRanksAndTitle() =>
        GameRequests.Profile.RequestProfile(
            GameState.PlayerId,
            reply =>
            {
                if (!this.Exists() || reply is not { Status: ReplyStatus.Ok, Player: { } profile })
                    return;
                GlobalRankText.Value = RankText(reply.GlobalPlace);
                CountryRankText.Value = RankText(reply.CountryPlace);
                operatorTitle = TitleOf(profile);
                ShowIdentity();
            }
        );

    void ShowIdentity()
    {
        NameText.Value = RankingRow.DisplayNameOf(isOwnCard ? ProgressStore.GetPlayerName("") : user.Name);
        LevelText.Value = Number(Math.Max(1, user.PlayerLevel));
        AvatarFrameImage.Sprite = Avatars.FrameForLevel(user.PlayerLevel);
        VipImage.GameObject.SetActive(user.VipLevel > 0);
        VipImage.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(user.VipLevel, 0, HighestVipIcon)}");
        VipImage.OpenOnTap(isOwnCard && MayOpenScreens ? () => VipScreen.OpenFromPopup(this, ShowAgain) : null);
        ShowTitle();
        ShowClan();
        Countries.ShowFlag(CountryImage, user.CountryCode);
        ShareButton.SetActive(isOwnCard);
        Subscriptions.SetActive(isOwnCard && MayOpenScreens);
        ReportButton.SetActive(!isOwnCard);
        MailButton.SetActive(!isOwnCard);
    }

    /// <summary>Shows the title. A tap on it opens the results of past seasons.</summary>
    void ShowTitle()
    {
        PlayerTitleText.Value = TitleText();
        bool canOpenSeasons = MayOpenScreens && PlayerTitleText.Value != "" && AreMatchesUnlocked;
        PlayerTitleText.OpenOnTap(canOpenSeasons ? () => SeasonHistoryPopup.RequestAndShow(user.Id, user.Name) : null);
        PlayerTitleText.TakesTaps = canOpenSeasons;
    }

    /// <summary>Returns the title given by the operator, or else last season's rank in matches.</summary>
    string TitleText()
    {
        if (operatorTitle != "" || user.MatchPoints <= 0)
            return operatorTitle;
        return Localize("profile_last_season", MatchSeasons.TitleOfRank(user.LastSeasonTitle));
    }

    void ShowClan()
    {
        bool hasClan = user.ClanName != "";
        ClanEmblemImage.GameObject.SetActive(hasClan);
        ClanEmblemImage.Sprite = ClanScreen.EmblemSprite(user.ClanEmblem);
        ClanNameText.Value = hasClan ? Text.Escape(user.ClanName) : "";
        Action? openClan = hasClan && MayOpenScreens ? () => ClanInfoPopup.OpenClanOf(user.Id) : null;
        ClanEmblemImage.OpenOnTap(openClan);
        ClanNameText.OpenOnTap(openClan);
        ClanNameText.TakesTaps = openClan != null;
    }

    void ShowStats()
    {
        CombatPowerText.Value = Number(isOwnCard ? GameSession.CombatPower : user.CombatPower);
        CampaignLevelText.Value = Number(Math.Max(1, user.CampaignLevel));
        CampaignStarsText.Value = Number(user.Stars);
        EndlessWaveText.Value = Number(user.EndlessPoints);
        MatchPointsText.Value = Number(user.MatchPoints);
        bool isHistoryHidden = !isOwnCard && ProfileChangeLog.Settings.IsMatchHistoryHidden;
        Action? openHistory = MayOpenScreens && !isHistoryHidden ? () => MatchHistoryPopup.RequestAndShow(user) : null;
        Image? matchPointsPanel = MatchPointsText.Transform.Parent!.GameObject.Get<Image>();
        matchPointsPanel?.OpenOnTap(openHistory);
        WinRateText.Value = user.WinPercentage switch
        {
            0 => "–",
            > 80 => ">80%",
            _ => user.WinPercentage.ToString(CultureInfo.InvariantCulture) + "%",
        };
        BossRushLevelText.Value = Number(Math.Max(1, user.BossRushLevel));
        TalentLevelsText.Value = Number(
            user.TalentLevels.Sum(static level => Math.Clamp(level, 0, TalentLevels.MaxLevel))
        );
    }

    void ShowShip()
    {
        (int ship, int skin) = isOwnCard ? FavouriteShip.Shown : PlayerLooks.ShownShip(user);
        GameObject holder = new("Ship" + ship);
        ShipShowcase.Content?.GameObject.Destroy();
        ShipShowcase.Content = holder.Transform;
        ShipSkin.ForMenu(
            ship,
            skin,
            holder.Transform,
            isOwnCard ? null : user.ShipCostumes.ElementAtOrDefault(ship - 1)
        );
        // The ship floats up and down.
        holder
            .Transform.TweenLocalY(0.05f, 1.3f)
            .From(-0.05f)
            .Ease(Ease.InOutSine)
            .Loops(-1, pingPong: true)
            .RunWhilePaused();
        ShipNameText.Value = ShipDetailsPanel.NameOf(ship, skin);
        int evolveStage = user.EvolveLevels.ElementAtOrDefault(ship - 1);
        for (int i = 0; i < EvolveStageIcons.Length; i++)
            EvolveStageIcons[i].SetActive(i < evolveStage);
        ShowWings(isOwnCard ? EquippedLooks.GetWing() : user.FavouriteWing);
    }

    void ShowWings(int wing)
    {
        bool hasWings = wing is > 0 and <= GameNumbers.WingCount;
        WingsImage.GameObject.SetActive(hasWings);
        WingsNameText.Value = hasWings ? ItemInfo.Wing(wing).Name : "";
        if (hasWings)
            WingsImage.Sprite = Sprite.Load($"wings/wing-{wing:00}");
    }

    void SetUpButtons()
    {
        ChangeNameButton.GameObject.SetActive(isOwnCard && MayOpenScreens);
        AccountButton.GameObject.SetActive(isOwnCard && MayOpenScreens);
        FollowToggleButton.GameObject.SetActive(!isOwnCard);
        WriteButton.GameObject.SetActive(!isOwnCard && MayOpenScreens);
        MatchButton.GameObject.SetActive(!isOwnCard && MayOpenScreens && AreMatchesUnlocked);
        MatchButton.OnClick.SetOnlyListener(() =>
            ClickWithSound(() => HideUntilReturn(() => MatchInvitePopup.Show(SocialUser), ShowAgain))
        );
        UseWingsInMatchesButton.OnClick.SetOnlyListener(() => ClickWithSound(ClickUseWingsInMatches));
        ChangeNameButton.OnClick.SetOnlyListener(() =>
            ClickWithSound(() => PlayerNamePopup.Instance.Show(RefreshOwnCard))
        );
        AccountButton.OnClick.SetOnlyListener(static () => ClickWithSound(static () => AccountPopup.Instance.Show()));
        FollowToggleButton.OnClick.SetOnlyListener(() => ClickWithSound(() => FollowButton.ToggleFollow(SocialUser)));
        WriteButton.OnClick.SetOnlyListener(() => ClickWithSound(() => HideUntilReturn(OpenChat, ShowAgain)));
        if (!isOwnCard)
            ShowFollow();
    }

    void OpenChat()
    {
        if (MatchFlow.Current is { Outcome: not null })
            AnalyticsManager.Instance.ReportChatOpenedAfterMatch();
        ChatPopup.Show(SocialUser);
    }

    /// <summary>
    /// Also called when the player has reported and blocked somebody on this card, because that ends following.
    /// </summary>
    void ShowFollow() => FollowToggleButton.ShowFollow(SocialConnection.Instance.IsFollowing(user.Id));

    public void ClickMail() => ClickWithSound(() => WriteMailPopup.EnsureNameAndShow(user.Name, user.Id));

    public void ClickReport() => ClickWithSound(() => ReportPlayerPopup.Instance.Show(user.Id, user.Name, "account"));

    public void ClickClose() => ClickWithSound(Hide);

    static void ClickWithSound(Action action)
    {
        SoundManager.PlayClick();
        action();
    }
}
