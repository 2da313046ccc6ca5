namespace Vantorix.Game;

/// <summary>Where the "go" of a quest leads.</summary>
public static class QuestWays
{
    const int LevelOfClans = 21;

    sealed record Way(Action Go, int Level = 1)
    {
        /// <summary>Some levels are for a server's owner to say.</summary>
        public Func<int>? Tuned { get; init; }

        /// <summary>So is whether some are there at all.</summary>
        public Func<bool> IsWanted { get; init; } = static () => true;

        public int Opens => Tuned?.Invoke() ?? Level;
    }

    static NewQuestManager Asked => NewQuestManager.instance;

    static Way To(string scene, int level = 1) => new(() => Load(scene), level);

    static readonly Dictionary<GoSceneQuest, Way> Ways = new()
    {
        [GoSceneQuest.Campain] = To("ChoseLevel"),
        [GoSceneQuest.Boss] = new(static () => Load("ChoseLevel", Asked.isGoBoss = true)),
        [GoSceneQuest.Endless] = new(static () => Load("ChoseLevel", Asked.isGoEndless = true)) { Tuned = static () => ItemManager.unlock_endless_level },
        [GoSceneQuest.PVP] = To("EndLessChose", GAMESTATE.LEVEL_PVP_UNLOCK),
        [GoSceneQuest.Upgrade] = To("Upgrade") with { Go = GoToRaise },
        [GoSceneQuest.Miniship] = new(static () => Load("Upgrade", Asked.isGoMiniship = true)),
        [GoSceneQuest.Spin] = new(static () => SpinController.Show(SpinController.Type.Spin), SpinController.FirstLevel),
        [GoSceneQuest.Chest] = new(static () => SpinController.Show(SpinController.Type.Chest), SpinController.FirstLevel),
        [GoSceneQuest.Shop] = new(static () => DialogShop.Show(3, true, null)),
        [GoSceneQuest.Video] = new(static () => DialogShop.Show(0, true, null)),
        // Whatever is free counts, wherever it is taken: "Free today" may still have to wait.
        [GoSceneQuest.WatchVideoItem] = new(static () =>
        {
            if (HomeWays.Free.IsThere && (FreeToday.HasNews || ShopGifts.ReadyCrystals == 0))
                UIVideoRecord.Show();
            else
                DialogShop.Show(3, true, null);
        }),
        [GoSceneQuest.WatchEnergy] = new(PopupBonusEnergy.Show),
        [GoSceneQuest.Clan] = To("ClanHome", LevelOfClans) with { IsWanted = HomeWays.Clan.IsWanted },
        // Before the first of the modes that each day names one of, nothing there can be flown.
        [GoSceneQuest.Daily_Event] = new(static () => UIEventList.Instance.Show(), HomeWays.ShipMissions.Level),
        [GoSceneQuest.Home] = To("Home"),
        [GoSceneQuest.Share_Invite] = new(static () => InviteFriends.Show(false, null), HomeWays.Friends.Level),
    };

    /// <summary>The hangar would begin with a ship on sale, where nothing can be raised.</summary>
    static void GoToRaise()
    {
        (ItemManager.shipRecommend, ItemManager.clickUpgradeHome) = (CheckNotiUpgrade.ShipToRaise, 2);
        Load("Upgrade");
    }

    /// <summary>None for a quest without a place of its own, or whose place is closed or not open yet.</summary>
    public static Action? To(GoSceneQuest place) => Ways.TryGetValue(place, out Way? way) && way.IsWanted() && LevelOf(place) == 0 ? way.Go : null;

    /// <summary>The campaign level that opens the place; 0 once it is open.</summary>
    public static int LevelOf(GoSceneQuest place) => Ways.TryGetValue(place, out Way? way) && HomeWays.Level < way.Opens ? way.Opens : 0;

    /// <summary>For the button of a row whose place is not open yet: the level, and a press that tells it.</summary>
    public static TaskEntry Lock(TaskEntry entry, GoSceneQuest place) => entry.State == TaskState.Open && LevelOf(place) is > 0 and var level
        ? entry with { State = TaskState.Locked, Word = Say("title_level_with_value", level), Press = () => ToastManager.instance.Show(Say(LocalizationKey.msg_pass_x_lv_campaign_first, level - 1)) }
        : entry;

    /// <summary>What the next scene shall open is said beforehand.</summary>
    static void Load(string scene, bool _ = true)
    {
        ItemManager.isHome = false;
        PopupManager.Instance.HideAllPopup(() => WaitScene.LoadScene(scene));
    }
}
