namespace Vantorix.Game;

/// <summary>Where the "Go" buttons of quests lead.</summary>
public static class QuestDestinations
{
    const int ClanUnlockLevel = 21;

    /// <param name="Open">Opens the place.</param>
    /// <param name="GetUnlockLevel">Returns the campaign level that unlocks the place.</param>
    sealed record Destination(Action Open, Func<int> GetUnlockLevel)
    {
        public Destination(Action open, int unlockLevel = 1)
            : this(open, () => unlockLevel) { }

        /// <summary>Whether the place exists. The server's operator can switch some of them off.</summary>
        public Func<bool> IsEnabled { get; init; } = static () => true;
    }

    static Destination CreateSceneDestination(string scene, int unlockLevel = 1) => new(() => Load(scene), unlockLevel);

    static readonly Dictionary<QuestPlace, Destination> Destinations = new()
    {
        [QuestPlace.Campaign] = CreateSceneDestination("CampaignMap"),
        [QuestPlace.Boss] = new(static () =>
        {
            NextScreen.ShouldOpenBosses = true;
            Load("CampaignMap");
        }),
        // The server's operator can change this level.
        [QuestPlace.Endless] = new(OpenEndless, static () => OperatorSettings.EndlessUnlockLevel),
        [QuestPlace.Pvp] = CreateSceneDestination("MatchHub", GameRelease.PvpUnlockLevel),
        [QuestPlace.Upgrade] = new(OpenHangarForUpgrade),
        [QuestPlace.Drones] = new(static () =>
        {
            NextScreen.ShouldOpenDrones = true;
            Load("Hangar");
        }),
        [QuestPlace.Spin] = new(static () => GachaPopup.Show(GachaPopup.Page.Wheel), GachaPopup.UnlockLevel),
        [QuestPlace.Chest] = new(static () => GachaPopup.Show(GachaPopup.Page.Chest), GachaPopup.UnlockLevel),
        [QuestPlace.Shop] = new(static () => ShopPopup.Show(ShopContents.Tab.Crystals)),
        [QuestPlace.GoldShop] = new(static () => ShopPopup.Show(ShopContents.Tab.Gold)),
        [QuestPlace.FreeRewards] = new(OpenFreeRewards),
        [QuestPlace.FreeEnergy] = new(EnergyOfferPopup.Show),
        [QuestPlace.Clan] = CreateSceneDestination("Clan", ClanUnlockLevel) with
        {
            IsEnabled = HomeEntries.Clan.IsNeeded,
        },
        // The quest asks for the mode of the day. Until the first of these modes is unlocked, there is nothing to play.
        [QuestPlace.ModeOfTheDay] = new(
            static () => EventListPopup.Instance.Show(),
            HomeEntries.ShipMissions.UnlockLevel
        ),
        [QuestPlace.Home] = CreateSceneDestination("Home"),
        [QuestPlace.InviteFriends] = new(
            static () => InviteFriendsPopup.Show(Invitation.ToGame),
            HomeEntries.Friends.UnlockLevel
        ),
    };

    static void OpenEndless()
    {
        NextScreen.ShouldOpenEndless = true;
        Load("CampaignMap");
    }

    /// <summary>
    /// Opens the free rewards of the day. If none of them is ready but the shop has one, opens the shop, because every
    /// free reward counts for the quest.
    /// </summary>
    static void OpenFreeRewards()
    {
        if (HomeEntries.Free.IsAvailable && !IsOnlyShopReady)
            DailyFreeRewardsPopup.Show();
        else
            ShopPopup.Show(ShopContents.Tab.Crystals);
    }

    static bool IsOnlyShopReady => !DailyFreeRewards.IsAnyReady && ShopFreeRewards.ReadyCrystalRewardCount != 0;

    /// <summary>
    /// Opens the hangar with a ship that can be upgraded. Otherwise it would start with a ship that is for sale.
    /// </summary>
    static void OpenHangarForUpgrade()
    {
        NextScreen.ShipInHangar = HangarNews.ShipToUpgrade;
        NextScreen.ShouldOpenHangarAtRedDot = false;
        Load("Hangar");
    }

    /// <summary>
    /// Returns the action that opens the place; null if the quest has none, or if it is switched off or locked.
    /// </summary>
    public static Action? FindAction(QuestPlace place)
    {
        if (!Destinations.TryGetValue(place, out Destination? destination))
            return null;
        return destination.IsEnabled() && GetLockLevel(place) == 0 ? destination.Open : null;
    }

    /// <summary>Returns the campaign level that unlocks the place; 0 if it is unlocked.</summary>
    public static int GetLockLevel(QuestPlace place)
    {
        if (!Destinations.TryGetValue(place, out Destination? destination))
            return 0;
        int unlockLevel = destination.GetUnlockLevel();
        return HomeEntries.HighestOpenLevel < unlockLevel ? unlockLevel : 0;
    }

    /// <summary>
    /// Locks an entry whose place is not unlocked yet. Its button shows the level, and explains it when tapped.
    /// </summary>
    public static TaskEntry LockIfNeeded(TaskEntry entry, QuestPlace place)
    {
        if (entry.State != TaskState.Open)
            return entry;
        int level = GetLockLevel(place);
        if (level == 0)
            return entry;
        return entry with
        {
            State = TaskState.Locked,
            ButtonText = Localize("title_level_with_value", level),
            OnClick = () =>
                ToastManager.Instance.Show(Localize(LocalizationKey.msg_pass_x_lv_campaign_first, level - 1)),
        };
    }

    static void Load(string scene)
    {
        OpenScreens.IsHomeOpen = false;
        PopupManager.Instance.HideAllPopups(() => LoadingOverlay.LoadScene(scene));
    }
}
