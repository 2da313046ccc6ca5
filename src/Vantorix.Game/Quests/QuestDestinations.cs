namespace Vantorix.Game;

/// <summary>Where the "Go" buttons of quests lead.</summary>
public static class QuestDestinations
{
    const int LevelOfClans = 21;

    sealed record Destination(Action Go, int Level = 1)
    {
        /// <summary>Replaces <see cref="Level"/> where the server's operator can change the level.</summary>
        public Func<int>? Tuned { get; init; }

        /// <summary>Whether the place exists. The server's operator can switch some of them off.</summary>
        public Func<bool> IsWanted { get; init; } = static () => true;

        public int UnlockLevel => Tuned?.Invoke() ?? Level;
    }

    static NewQuestManager Quests => NewQuestManager.instance;

    static Destination To(string scene, int level = 1) => new(() => Load(scene), level);

    static readonly Dictionary<GoSceneQuest, Destination> Destinations = new()
    {
        [GoSceneQuest.Campain] = To("ChoseLevel"),
        [GoSceneQuest.Boss] = new(static () =>
        {
            Quests.isGoBoss = true;
            Load("ChoseLevel");
        }),
        [GoSceneQuest.Endless] = new(static () =>
        {
            Quests.isGoEndless = true;
            Load("ChoseLevel");
        })
        {
            Tuned = static () => ItemManager.unlock_endless_level,
        },
        [GoSceneQuest.PVP] = To("EndLessChose", GAMESTATE.LEVEL_PVP_UNLOCK),
        [GoSceneQuest.Upgrade] = new(GoToUpgrade),
        [GoSceneQuest.Miniship] = new(static () =>
        {
            Quests.isGoMiniship = true;
            Load("Upgrade");
        }),
        [GoSceneQuest.Spin] = new(
            static () => SpinController.Show(SpinController.Type.Spin),
            SpinController.FirstLevel
        ),
        [GoSceneQuest.Chest] = new(
            static () => SpinController.Show(SpinController.Type.Chest),
            SpinController.FirstLevel
        ),
        [GoSceneQuest.Shop] = new(static () => DialogShop.Show((int)ShopShelves.Tab.Crystals, true, null)),
        [GoSceneQuest.Video] = new(static () => DialogShop.Show((int)ShopShelves.Tab.Gold, true, null)),
        // Every free reward counts for this quest. If those of "Free today" are not ready, the shop may have one.
        [GoSceneQuest.WatchVideoItem] = new(static () =>
        {
            if (HomeEntries.Free.IsAvailable && (FreeToday.HasNews || ShopGifts.ReadyCrystals == 0))
                UIVideoRecord.Show();
            else
                DialogShop.Show((int)ShopShelves.Tab.Crystals, true, null);
        }),
        [GoSceneQuest.WatchEnergy] = new(PopupBonusEnergy.Show),
        [GoSceneQuest.Clan] = To("ClanHome", LevelOfClans) with { IsWanted = HomeEntries.Clan.IsNeeded },
        // The quest asks for the mode of the day. Until the first of these modes is unlocked, there is nothing to play.
        [GoSceneQuest.Daily_Event] = new(static () => UIEventList.Instance.Show(), HomeEntries.ShipMissions.Level),
        [GoSceneQuest.Home] = To("Home"),
        [GoSceneQuest.Share_Invite] = new(static () => InviteFriends.Show(false, null), HomeEntries.Friends.Level),
    };

    /// <summary>
    /// Opens the hangar with a ship that can be upgraded. Otherwise it would start with a ship that is for sale.
    /// </summary>
    static void GoToUpgrade()
    {
        ItemManager.shipRecommend = CheckNotiUpgrade.ShipToUpgrade;
        ItemManager.clickUpgradeHome = 2;
        Load("Upgrade");
    }

    /// <summary>
    /// Returns the action that opens the place; null if the quest has none, or if it is switched off or locked.
    /// </summary>
    public static Action? To(GoSceneQuest place)
    {
        if (!Destinations.TryGetValue(place, out Destination? destination))
            return null;
        return destination.IsWanted() && LockLevelOf(place) == 0 ? destination.Go : null;
    }

    /// <summary>Returns the campaign level that unlocks the place; 0 if it is unlocked.</summary>
    public static int LockLevelOf(GoSceneQuest place) =>
        Destinations.TryGetValue(place, out Destination? destination) && HomeEntries.Level < destination.UnlockLevel
            ? destination.UnlockLevel
            : 0;

    /// <summary>
    /// Locks an entry whose place is not unlocked yet. Its button shows the level, and explains it when tapped.
    /// </summary>
    public static TaskEntry Lock(TaskEntry entry, GoSceneQuest place) =>
        entry.State == TaskState.Open && LockLevelOf(place) is > 0 and var level
            ? entry with
            {
                State = TaskState.Locked,
                ButtonText = Localize("title_level_with_value", level),
                Press = () =>
                    ToastManager.instance.Show(Localize(LocalizationKey.msg_pass_x_lv_campaign_first, level - 1)),
            }
            : entry;

    static void Load(string scene)
    {
        ItemManager.isHome = false;
        PopupManager.Instance.HideAllPopup(() => WaitScene.LoadScene(scene));
    }
}
