/*
 * Show stores the player and whether the card is the player's own, and the other methods draw from
 * these fields, so they must be set first. On the own card, name, ship, wings and combat power
 * come from the current local state instead of the stored profile. The card appears at once, and a
 * reply from the server later replaces the player's own places and title. Chat and match
 * invitations hide the card and get ShowAgain as the way back, which runs Show again with the
 * stored values.
 */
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
    public Text GlobalPlaceText = null!;
    public Text CountryPlaceText = null!;
    public Text ShipNameText = null!;
    public Text WingsNameText = null!;
    public Text CombatPowerText = null!;
    public Text CampaignLevelText = null!;
    public Text CampaignStarsText = null!;
    public Text EndlessPointsText = null!;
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

    /// <summary>
    /// ShowIdentity limits the number in the icon's name to this, so VIP level 15 loads vip-12.
    /// </summary>
    const int HighestVipIcon = 12;

    /// <summary>The player whom the card shows.</summary>
    PlayerProfile shownPlayer = new();
    /// <summary>
    /// Chooses between local data and shownPlayer as the source of a value, and decides which
    /// buttons and taps are offered.
    /// </summary>
    bool isOwnCard;

    // Ranks on the leaderboards, as the server sends them.
    string globalPlace = "";
    /// <summary>
    /// Both places are kept unformatted, because ShowAgain passes them to Show, which formats them
    /// again.
    /// </summary>
    string countryPlace = "";

    /// <summary>A title given by the server's operator. Most players have none.</summary>
    string operatorTitle = "";

    PlayerInfo ShownPlayerInfo => new(shownPlayer.Id, shownPlayer.Name, shownPlayer.Avatar);

    (int Ship, int Skin) ShownShip => isOwnCard ? FavouriteShip.Shown : PlayerLooks.GetShownShip(shownPlayer);

    /// <summary>
    /// Whether the card may open other screens. It must not lead the player away from a race, which can start at any
    /// moment.
    /// </summary>
    static bool CanOpenScreens => Scenes.ActiveName is not (SurvivalRace.LobbyScene or SurvivalRace.WaitingRoomScene);

    bool CanOpenOwnScreens => isOwnCard && CanOpenScreens;

    /// <summary>
    /// Writing and inviting to a match both lead to another screen, so being somebody else's card
    /// is not enough.
    /// </summary>
    bool CanContactPlayer => !isOwnCard && CanOpenScreens;

    /// <summary>
    /// Reads the saved progress of the person playing, not the level of the shown player.
    /// </summary>
    static bool AreMatchesUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= GameRelease.PvpUnlockLevel;

    /// <summary>
    /// Keeps the follow button right when the list changes elsewhere while the card exists.
    /// OnDestroy has to undo this, or the event would call a destroyed card.
    /// </summary>
    protected override void Start() => SocialConnection.Instance.FollowedPlayersChanged.Add(ShowFollow);

    protected override void OnDestroy()
    {
        // The connection may already be gone when the card is destroyed, so Instance is read only
        // if there is one.
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FollowedPlayersChanged.Remove(ShowFollow);
        base.OnDestroy();
    }

    /// <summary>
    /// The order matters: the fields come first, and BuildShelves has to create the shelves before
    /// FillShelves uses them. Can be called repeatedly on the same card, so the methods called here
    /// set both the shown and the hidden state of what they control.
    /// </summary>
    public void Show(PlayerProfile player, Sprite? avatar, bool isOwnCard, string globalPlace, string countryPlace)
    {
        shownPlayer = player;
        this.isOwnCard = isOwnCard;
        operatorTitle = GetOperatorTitle(shownPlayer);
        AvatarImage.Sprite = avatar;
        ShowPlaces(globalPlace, countryPlace);
        BuildShelves();
        ShowIdentity();
        ShowStats();
        ShowShip();
        FillShelves();
        SetUpButtons();
        ShowOnTop();
        // Runs after the card is on screen, so the player sees the passed places until the reply
        // arrives.
        if (isOwnCard)
            RequestOwnPlacesAndTitle();
    }

    /// <summary>Called when the player comes back from a screen that the card has opened.</summary>
    void ShowAgain() =>
        Instance.Show(
            isOwnCard ? OwnProfile.Create() : shownPlayer,
            AvatarImage.Sprite,
            isOwnCard,
            globalPlace,
            countryPlace
        );

    void ShowPlaces(string newGlobalPlace, string newCountryPlace)
    {
        globalPlace = newGlobalPlace;
        countryPlace = newCountryPlace;
        GlobalPlaceText.Value = FormatPlace(globalPlace);
        CountryPlaceText.Value = FormatPlace(countryPlace);
    }

    /// <summary>Returns a dash for a player who is not on the leaderboard yet.</summary>
    static string FormatPlace(string place)
    {
        if (place is "" or "--" or "0")
            return "–";
        // Text that is not a whole number, such as "500+", is shown as it came.
        return int.TryParse(place, CultureInfo.InvariantCulture, out int number) ? FormatNumber(number) : place;
    }

    /// <summary>
    /// Escaped here, once, so that the title is not read as markup. ShowTitle can then use
    /// operatorTitle directly.
    /// </summary>
    static string GetOperatorTitle(PlayerProfile player) => player.HasTitle ? Text.Escape(player.Title) : "";

    /// <summary>Requests the player's own ranks and title. Only the server knows them.</summary>
    void RequestOwnPlacesAndTitle() =>
        PlayerCardLoader.Request(
            PlayerSession.PlayerId,
            reply =>
            {
                // The card may have been destroyed while the request was under way. After a failed
                // request, the places and title already on the card stay.
                if (!this.Exists() || reply is not { Status: ReplyStatus.Ok, Card: { } profile })
                    return;
                ShowPlaces(reply.WorldPlace, reply.CountryPlace);
                // Only the title is taken from the received profile. shownPlayer remains the local
                // one, which is up to date.
                operatorTitle = GetOperatorTitle(profile);
                ShowIdentity();
            }
        );

    void ShowIdentity()
    {
        // The own name is read from the store, so a new name appears as soon as this method runs
        // again.
        NameText.Value = RankingRow.GetDisplayName(isOwnCard ? ProgressStore.GetPlayerName("") : shownPlayer.Name);
        LevelText.Value = FormatNumber(Math.Max(1, shownPlayer.PlayerLevel));
        AvatarFrameImage.Sprite = Avatars.GetFrame(shownPlayer.PlayerLevel);
        VipImage.GameObject.SetActive(shownPlayer.VipLevel > 0);
        VipImage.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(shownPlayer.VipLevel, 0, HighestVipIcon)}");
        VipImage.OpenOnClick(CanOpenOwnScreens ? () => VipScreen.OpenFromPopup(this, ShowAgain) : null);
        ShowTitle();
        ShowClan();
        Countries.ShowFlag(CountryImage, shownPlayer.CountryCode);
        ShareButton.SetActive(isOwnCard);
        Subscriptions.SetActive(CanOpenOwnScreens);
        ReportButton.SetActive(!isOwnCard);
        MailButton.SetActive(!isOwnCard);
    }

    /// <summary>Shows the title. A tap on it opens the results of past seasons.</summary>
    void ShowTitle()
    {
        // GetTitle may return an empty text. The tap therefore depends on the result, as well as
        // on the screen and on matches being unlocked.
        PlayerTitleText.Value = GetTitle();
        bool canOpenSeasons = CanOpenScreens && PlayerTitleText.Value != "" && AreMatchesUnlocked;
        PlayerTitleText.OpenOnClick(
            canOpenSeasons ? () => MatchSeasonHistoryPopup.RequestAndShow(shownPlayer.Id, shownPlayer.Name) : null
        );
        PlayerTitleText.ReceivesClicks = canOpenSeasons;
    }

    /// <summary>Returns the title given by the operator, or else last season's rank in matches.</summary>
    string GetTitle()
    {
        // The operator's title wins. Without one, a player with 0 match points gets an empty
        // title, since there is no rank worth naming.
        if (operatorTitle != "" || shownPlayer.MatchPoints <= 0)
            return operatorTitle;
        return Localize("profile_last_season", MatchSeasons.GetTitleName(shownPlayer.LastSeasonTitle));
    }

    void ShowClan()
    {
        bool hasClan = shownPlayer.ClanName != "";
        ClanEmblemImage.GameObject.SetActive(hasClan);
        ClanEmblemImage.Sprite = ClanScreen.GetEmblemSprite(shownPlayer.ClanEmblem);
        ClanNameText.Value = hasClan ? Text.Escape(shownPlayer.ClanName) : "";
        // Emblem and name share one action. It is null without a clan and while the card may not
        // open screens, and the name then takes no clicks.
        Action? openClan = hasClan && CanOpenScreens ? () => ClanInfoPopup.OpenClanOf(shownPlayer.Id) : null;
        ClanEmblemImage.OpenOnClick(openClan);
        ClanNameText.OpenOnClick(openClan);
        ClanNameText.ReceivesClicks = openClan != null;
    }

    void ShowStats()
    {
        CombatPowerText.Value = FormatNumber(isOwnCard ? PlayerSession.CombatPower : shownPlayer.CombatPower);
        CampaignLevelText.Value = FormatNumber(Math.Max(1, shownPlayer.CampaignLevel));
        CampaignStarsText.Value = FormatNumber(shownPlayer.Stars);
        EndlessPointsText.Value = FormatNumber(shownPlayer.EndlessPoints);
        MatchPointsText.Value = FormatNumber(shownPlayer.MatchPoints);
        // The operator's rule hides the history of other players only. The player's own stays
        // available.
        bool isHistoryHidden = !isOwnCard && OperatorRules.Current.IsMatchHistoryHidden;
        Action? openHistory =
            CanOpenScreens && !isHistoryHidden ? () => MatchHistoryPopup.RequestAndShow(shownPlayer) : null;
        // The tap belongs to the image on the parent of the number, so that the panel around it
        // reacts. The text must have a parent, but the parent may lack an image.
        Image? matchPointsPanel = MatchPointsText.Transform.Parent!.GameObject.Get<Image>();
        matchPointsPanel?.OpenOnClick(openHistory);
        // 80 is shown as "80%", but 81 and above as ">80%". A dash stands for 0.
        WinRateText.Value = shownPlayer.WinPercent switch
        {
            0 => "–",
            > 80 => ">80%",
            _ => shownPlayer.WinPercent.ToString(CultureInfo.InvariantCulture) + "%",
        };
        BossRushLevelText.Value = FormatNumber(Math.Max(1, shownPlayer.BossRushLevel));
        // Each level is limited before it is added, so an entry of -3 counts as 0 and cannot lower
        // the sum.
        TalentLevelsText.Value = FormatNumber(
            shownPlayer.TalentLevels.Sum(static level => Math.Clamp(level, 0, TalentLevels.MaxLevel))
        );
    }

    void ShowShip()
    {
        (int ship, int skin) = ShownShip;
        GameObject holder = new("Ship" + ship);
        // Without this, the previous ship would stay beside the new one when the favourite changes
        // or the card is shown again.
        ShipShowcase.Content?.GameObject.Destroy();
        ShipShowcase.Content = holder.Transform;
        ShipSkin.CreateForMenu(
            ship,
            skin,
            holder.Transform,
            isOwnCard ? null : PlayerLooks.GetCostume(shownPlayer, ship)
        );
        // The ship floats up and down.
        holder
            .Transform.TweenLocalY(0.05f, 1.3f)
            .From(-0.05f)
            .Ease(Ease.InOutSine)
            .Loops(-1, pingPong: true)
            .RunWhilePaused();
        ShipNameText.Value = HangarDetailsPanel.GetShipName(ship, skin);
        int evolveStage = PlayerLooks.GetEvolveStage(shownPlayer, ship);
        // Stage 2 switches on the first two icons and switches off the rest, including any left on
        // by an earlier ship.
        for (int i = 0; i < EvolveStageIcons.Length; i++)
            EvolveStageIcons[i].SetActive(i < evolveStage);
        // On the own card this also ends a preview of wings, because it draws the equipped ones
        // again.
        ShowWings(isOwnCard ? EquippedLooks.GetWing() : shownPlayer.FavouriteWing);
    }

    void ShowWings(int wing)
    {
        // For 0 or a number above WingCount, image and name are cleared and no sprite is loaded.
        // Wing 7 loads wing-07.
        bool hasWings = wing is > 0 and <= GameNumbers.WingCount;
        WingsImage.GameObject.SetActive(hasWings);
        WingsNameText.Value = hasWings ? ItemInfo.OfWing(wing).Name : "";
        if (hasWings)
            WingsImage.Sprite = Sprite.Load($"wings/wing-{wing:00}");
    }

    /// <summary>
    /// The button for wings in matches gets only its listener here, as FillShelves has already
    /// decided whether it is visible. Listeners are replaced rather than added, or one tap would
    /// run a handler several times after repeated calls of Show.
    /// </summary>
    void SetUpButtons()
    {
        ChangeNameButton.GameObject.SetActive(CanOpenOwnScreens);
        AccountButton.GameObject.SetActive(CanOpenOwnScreens);
        FollowToggleButton.GameObject.SetActive(!isOwnCard);
        WriteButton.GameObject.SetActive(CanContactPlayer);
        MatchButton.GameObject.SetActive(CanContactPlayer && AreMatchesUnlocked);
        ChangeNameButton.Clicked.SetOnlyListener(ClickChangeName);
        AccountButton.Clicked.SetOnlyListener(ClickAccount);
        FollowToggleButton.Clicked.SetOnlyListener(ClickFollow);
        WriteButton.Clicked.SetOnlyListener(ClickWrite);
        MatchButton.Clicked.SetOnlyListener(ClickMatch);
        UseWingsInMatchesButton.Clicked.SetOnlyListener(ClickUseWingsInMatches);
        if (!isOwnCard)
            ShowFollow();
    }

    void ClickChangeName()
    {
        SoundManager.PlayClick();
        // RefreshOwnCard runs as the callback. It creates the profile anew, sends it if it has
        // changed and redraws the card.
        PlayerNamePopup.Instance.Show(RefreshOwnCard);
    }

    static void ClickAccount()
    {
        SoundManager.PlayClick();
        AccountPopup.Instance.Show();
    }

    void ClickFollow()
    {
        SoundManager.PlayClick();
        // The button is not redrawn here. ShowFollow does that when the list of followed players
        // changes.
        FollowButton.ToggleFollow(ShownPlayerInfo);
    }

    void ClickMatch()
    {
        SoundManager.PlayClick();
        // The card hides while the invitation is open, and ShowAgain brings it back with the same
        // player and places.
        HideUntilReturn(() => MatchInvitePopup.Show(ShownPlayerInfo), ShowAgain);
    }

    void ClickWrite()
    {
        SoundManager.PlayClick();
        HideUntilReturn(OpenChat, ShowAgain);
    }

    void OpenChat()
    {
        // Reported only if there is a current match that already has an outcome. Without a match,
        // or while it is undecided, the chat just opens.
        if (MatchFlow.Current is { Outcome: not null })
            AnalyticsManager.Instance.ReportChatOpenedAfterMatch();
        ChatPopup.ShowPrivateChat(ShownPlayerInfo);
    }

    /// <summary>
    /// Also called when the player has reported and blocked somebody on this card, because that ends following.
    /// </summary>
    void ShowFollow() => FollowToggleButton.ShowFollow(SocialConnection.Instance.IsFollowing(shownPlayer.Id));

    /// <summary>
    /// Unlike chat and match invitations, mail and reports open without hiding the card, so they
    /// need no ShowAgain.
    /// </summary>
    public void ClickMail()
    {
        SoundManager.PlayClick();
        WriteMailPopup.EnsureNameAndShow(shownPlayer.Name, shownPlayer.Id);
    }

    public void ClickReport()
    {
        SoundManager.PlayClick();
        ReportPlayerPopup.Instance.Show(shownPlayer.Id, shownPlayer.Name, "account");
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
